#include "ui/menu/WorldProgressDisplay.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "progress/GlobalData.h"

namespace skarn
{

void WorldProgressDisplay::Show(int world, bool unlocked)
{
    for (const auto& object : HiddenWhenLocked)
        object->SetActive(unlocked);
    if (ShownWhenLocked)
        ShownWhenLocked->SetActive(!unlocked);
    const MainCampaignSO* progress = GlobalData::GetWorldCampaignData(world);
    const int next = progress ? progress->GetCompletedLevelsCount() : 0;
    const int page = next / MainCampaignSO::LevelsPerPage;
    int stars = 0;
    for (int level = page * MainCampaignSO::LevelsPerPage; level < next; ++level)
        if (const LevelData* data = progress->TryGetLevelData(level))
            stars += data->Stars;
    StarsText->SetText(std::to_string(stars));
    AllStarsText->SetText("/" + std::to_string(MainCampaignSO::StarsPerPage));
}

void WorldProgressDisplay::Describe(engine::TypeDescription<WorldProgressDisplay>& type)
{
    type.Field("StarsText", &WorldProgressDisplay::StarsText);
    type.Field("AllStarsText", &WorldProgressDisplay::AllStarsText);
    type.Field("HiddenWhenLocked", &WorldProgressDisplay::HiddenWhenLocked);
    type.Field("ShownWhenLocked", &WorldProgressDisplay::ShownWhenLocked);
}

void WorldProgressController::SetState(bool unlocked, float progress)
{
    FillOutline->GetSceneObject().SetActive(unlocked);
    FillOutline->SetFillAmount(progress);
    Middle->SetSprite(!unlocked ? LockedMiddle : progress >= 1 ? CompletedSprite : NotCompletedSprite);
}

void WorldProgressController::Describe(engine::TypeDescription<WorldProgressController>& type)
{
    type.Field("LockedMiddle", &WorldProgressController::LockedMiddle);
    type.Field("CompletedSprite", &WorldProgressController::CompletedSprite);
    type.Field("NotCompletedSprite", &WorldProgressController::NotCompletedSprite);
    type.Field("Middle", &WorldProgressController::Middle);
    type.Field("FillOutline", &WorldProgressController::FillOutline);
}

} // namespace skarn
