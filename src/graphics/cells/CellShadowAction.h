#pragma once

#include "engine/object/Transform.h"
#include "foundation/sequencing/TweenSequenceAction.h"

namespace skarn
{

/// Lets the shadow of a single cell come up and grow, or sink and shrink. Used again and again.
class CellShadowAction : public vexa::TweenSequenceAction
{
public:
    /// Of a hidden shadow.
    static constexpr float YOffset = -10;

    // With `setAnimationParams` it starts from the other end, else from where it is.

    void StartShowAnimation(engine::Transform& target, float duration, float delay, bool setAnimationParams);
    void StartHideAnimation(engine::Transform& target, float duration, float delay, bool setAnimationParams);

protected:
    void SetAsComplete() override;

private:
    void Start(engine::Transform& target, bool show, float duration, float delay, bool setAnimationParams);
    static void Put(engine::Transform& target, bool shown);

    engine::Ref<engine::Transform> _targetTransform;
    bool _shows = false;
};

} // namespace skarn
