#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "view/screens/ABaseViewBehaviour.h"
#include "view/texts/UniversalTranslation.h"

namespace skarn
{

/// What the player wants to know in a pause: which level it is, and how many moves are left for which stars.
class PausedLevelDisplay : public vexa::AViewBehaviour
{
public:
    engine::Ref<vexa::SingleIntParam> LevelNumber;
    engine::Ref<engine::Label> TurnsText;
    std::vector<engine::Ref<engine::Image>> Stars;
    engine::Ref<engine::Sprite> FullStar;
    engine::Ref<engine::Sprite> EmptyStar;

    static void Describe(engine::TypeDescription<PausedLevelDisplay>& type);

protected:
    void OnShow() override;
};

} // namespace skarn
