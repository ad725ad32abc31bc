#pragma once

#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "foundation/sequencing/ASequenceAction.h"

namespace engine
{
class Graphic;
}

namespace vexa
{

/// Leads the colour of something on the screen to another one: a cover that fades away.
class GraphicColorSequenceAction : public ASequenceAction
{
public:
    GraphicColorSequenceAction(engine::Graphic& graphic, const engine::Color& targetColor, float duration,
                               bool disableOnComplete);

    void Update(float parentDeltaTime) override;
    void Play() override;
    bool Reset(float delay, bool completeActiveTween, bool withCallbacks) override;

protected:
    void SetAsComplete() override;

private:
    engine::Ref<engine::Graphic> _graphic;
    engine::Color _startColor;
    engine::Color _targetColor;
    float _duration;
    float _progress = 0;
    bool _disableOnComplete;
};

} // namespace vexa
