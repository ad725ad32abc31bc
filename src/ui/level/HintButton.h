#pragma once

#include "engine/object/Component.h"

namespace skarn
{

/// A button that can be pointed out to the player: with a large mark at once, or a small one to whoever hesitates.
class HintButton : public engine::Component
{
public:
    enum class Type
    {
        None,
        Small,
        Large
    };

    engine::Ref<engine::SceneObject> SmallHint;
    engine::Ref<engine::SceneObject> LargeHint;

    /// `hintDelay` is in seconds of the clock on the wall, whatever the game's speed.
    void SetHintState(Type hintType, int hintDelay);

    static void Describe(engine::TypeDescription<HintButton>& type);

protected:
    void OnDisabled() override { StopSmallHintDelay(); }

private:
    void StartSmallHintDelay(int hintDelay);
    void StopSmallHintDelay();
    engine::Routine ShowSmallHintLater(int hintDelay);

    engine::RoutineHandle _smallHintDelay;
};

} // namespace skarn
