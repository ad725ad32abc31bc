#pragma once

#include "engine/ui/Label.h"
#include "view/texts/UniversalTranslation.h"

namespace skarn
{

/// How far the player has come in a world: the stars of the page that he plays on, and the next level.
class WorldProgressDisplay : public engine::Component
{
public:
    engine::Ref<engine::Label> StarsText;
    engine::Ref<engine::Label> AllStarsText;
    engine::Ref<vexa::SingleIntParam> NextLevel;
    /// Only for worlds that are open.
    std::vector<engine::Ref<engine::SceneObject>> HiddenWhenLocked;

    void Show(int world, bool unlocked);

    static void Describe(engine::TypeDescription<WorldProgressDisplay>& type);
};

} // namespace skarn
