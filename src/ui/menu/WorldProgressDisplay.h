#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace skarn
{

/// How far the player has come in a world: the stars of the page that he plays on.
class WorldProgressDisplay : public engine::Component
{
public:
    engine::Ref<engine::Label> StarsText;
    engine::Ref<engine::Label> AllStarsText;
    /// Only for worlds that are open.
    std::vector<engine::Ref<engine::SceneObject>> HiddenWhenLocked;
    engine::Ref<engine::SceneObject> ShownWhenLocked;

    void Show(int world, bool unlocked);

    static void Describe(engine::TypeDescription<WorldProgressDisplay>& type);
};

/// A world as a small sign, with its progress around it.
class WorldProgressController : public engine::Component
{
public:
    engine::Ref<engine::Sprite> LockedMiddle;
    engine::Ref<engine::Sprite> CompletedSprite;
    engine::Ref<engine::Sprite> NotCompletedSprite;
    engine::Ref<engine::Image> Middle;
    engine::Ref<engine::Image> FillOutline;

    /// Progress goes from 0 to 1.
    void SetState(bool unlocked, float progress);

    static void Describe(engine::TypeDescription<WorldProgressController>& type);
};

} // namespace skarn
