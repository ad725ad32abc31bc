#include "progress/GlobalData.h"

#include "core/AGame.h"
#include "engine/base/Context.h"
#include "foundation/remote/RemoteConfigFetcher.h"
#include "foundation/saving/SavingSettings.h"

#include <memory>

namespace skarn
{
namespace
{

using vexa::JsonDataStorageDirty;
using vexa::RemoteConfigValue;

struct Storages
{
    std::unique_ptr<JsonDataStorageDirty<AppDataSO>> Application;
    std::unique_ptr<JsonDataStorageDirty<StatisticsSO>> Statistics;
    std::vector<std::unique_ptr<JsonDataStorageDirty<MainCampaignSO>>> Campaigns;
};

Storages& All()
{
    return engine::Context::Get<Storages>();
}

template <class T>
std::unique_ptr<JsonDataStorageDirty<T>> Open(const std::string& saveID)
{
    return std::make_unique<JsonDataStorageDirty<T>>(saveID, vexa::SavingSettings::Get().WordOf(saveID));
}

/// Stores what `read` makes of the remote value. One that is missing or makes no sense leaves the last good one.
template <class Read>
void Follow(AppDataSO& data, const char* key, Read read)
{
    vexa::RemoteConfigFetcher::GetValue(key, {&data, [read](const RemoteConfigValue& value)
                                              {
                                                  if (value.HasValue())
                                                      read(value);
                                              }});
}

/// For rewards: one below 0 would take money away.
float ReadMultiplier(const RemoteConfigValue& value)
{
    const float multiplier = value.FloatValue();
    if (multiplier < 0 || multiplier > 100)
        throw std::out_of_range("No rewards are multiplied by " + value.StringValue());
    return multiplier;
}

} // namespace

JsonDataStorageDirty<AppDataSO>& GlobalData::ApplicationDS()
{
    auto& storage = All().Application;
    if (!storage)
    {
        storage = Open<AppDataSO>("_uxr");
        AppDataSO& data = storage->Data();
        Follow(data, "fragment_reward_mult",
               [&data](const RemoteConfigValue& value) { data.FragmentRewardMultiplier = ReadMultiplier(value); });
        Follow(data, "coin_reward_mult",
               [&data](const RemoteConfigValue& value) { data.CoinRewardMultiplier = ReadMultiplier(value); });
        Follow(data, "vision_type",
               [&data](const RemoteConfigValue& value)
               {
                   const int type = value.IntValue();
                   if (type < static_cast<int>(VisionType::radiusOne) || type > static_cast<int>(VisionType::all))
                       throw std::out_of_range("Nobody sees as far as " + value.StringValue());
                   data.SelectedVisionType = static_cast<VisionType>(type);
               });
        data.SetDirty(vexa::DirtyFlag::OnApplicationPause);
    }
    return *storage;
}

JsonDataStorageDirty<StatisticsSO>& GlobalData::StatisticsDS()
{
    auto& storage = All().Statistics;
    if (!storage)
        storage = Open<StatisticsSO>("SStats");
    return *storage;
}

MainCampaignSO* GlobalData::GetWorldCampaignData(std::int32_t worldIndex)
{
    auto& campaigns = All().Campaigns;
    const auto index = static_cast<std::size_t>(worldIndex);
    if (worldIndex >= 0 && index < campaigns.size() && campaigns[index])
        return &campaigns[index]->Data();

    const auto* worlds = vexa::AGame::Service<IWorldSaves>();
    if (!worlds)
        return nullptr;
    const std::vector<IWorldSaves::SaveFile> files = worlds->GetWorldSaves();
    if (campaigns.empty())
        campaigns.resize(files.size());
    if (worldIndex < 0 || index >= campaigns.size() || index >= files.size())
        return nullptr;
    campaigns[index] =
        std::make_unique<JsonDataStorageDirty<MainCampaignSO>>(files[index].SaveId, files[index].SaveKey);
    return &campaigns[index]->Data();
}

std::string AnalyticIDs::GetFormatedLevel(std::int32_t worldNumber, std::int32_t levelNumber)
{
    return fmt::format("{}_{}", worldNumber, levelNumber);
}

} // namespace skarn
