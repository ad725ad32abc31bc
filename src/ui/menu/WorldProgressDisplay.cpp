#include "ui/menu/WorldProgressDisplay.h"

#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"
#include "progress/GlobalData.h"

namespace skarn
{

void WorldProgressDisplay::Show(int world, bool unlocked)
{
    for (const auto& object : HiddenWhenLocked)
        object->SetActive(unlocked);
    const MainCampaignSO* progress = GlobalData::GetWorldCampaignData(world);
    const int next = progress ? progress->GetCompletedLevelsCount() : 0;
    const int page = next / MainCampaignSO::LevelsPerPage;
    int stars = 0;
    for (int level = page * MainCampaignSO::LevelsPerPage; level < next; ++level)
        if (const LevelData* data = progress->TryGetLevelData(level))
            stars += data->Stars;
    StarsText->SetText(std::to_string(stars));
    AllStarsText->SetText("/" + std::to_string(MainCampaignSO::StarsPerPage));
    NextLevel->SetValue(next + 1);
}

void WorldProgressDisplay::Describe(engine::TypeDescription<WorldProgressDisplay>& type)
{
    type.Field("StarsText", &WorldProgressDisplay::StarsText);
    type.Field("AllStarsText", &WorldProgressDisplay::AllStarsText);
    type.Field("NextLevel", &WorldProgressDisplay::NextLevel);
    type.Field("HiddenWhenLocked", &WorldProgressDisplay::HiddenWhenLocked);
}

} // namespace skarn
