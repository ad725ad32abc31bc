#include "ui/menu/WorldPreset.h"

#include "engine/describe/TypeDescription.h"
#include "progress/GlobalData.h"

namespace skarn
{

int WorldPreset::CurrentProgress() const
{
    const MainCampaignSO* campaign =
        LockedByDefault ? GlobalData::GetWorldCampaignData(RequiredWorldForUnlock) : nullptr;
    return campaign ? campaign->GetCompletedLevelsCount() : 0;
}

void WorldPreset::Describe(engine::TypeDescription<WorldPreset>& type)
{
    type.Field("WorldImage", &WorldPreset::WorldImage);
    type.Field("TitleTerm", &WorldPreset::TitleTerm);
    type.Field("LockedByDefault", &WorldPreset::LockedByDefault);
    type.Field("RequiredWorldForUnlock", &WorldPreset::RequiredWorldForUnlock);
    type.Field("RequiredLevelsForUnlock", &WorldPreset::RequiredLevelsForUnlock);
}

} // namespace skarn
