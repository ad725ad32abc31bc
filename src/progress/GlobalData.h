#pragma once

#include "foundation/saving/JsonDataStorage.h"
#include "progress/AppDataSO.h"
#include "progress/MainCampaignSO.h"
#include "progress/StatisticsSO.h"

namespace skarn
{

/// Which worlds there are, as far as their save files go. A service; whoever knows the worlds implements it.
class IWorldSaves
{
public:
    struct SaveFile
    {
        std::string SaveId;
        std::string SaveKey;
    };

    virtual ~IWorldSaves() = default;
    /// In the order of the worlds.
    virtual std::vector<SaveFile> GetWorldSaves() const = 0;
};

/// The way to everything that the game remembers for long. Each file is read when it is first asked for and stays open
/// for the whole run. Whoever changes something marks it dirty, on the object or on its storage.
class GlobalData
{
public:
    static vexa::JsonDataStorageDirty<AppDataSO>& ApplicationDS();
    static AppDataSO& ApplicationData() { return ApplicationDS().Data(); }

    static vexa::JsonDataStorageDirty<StatisticsSO>& StatisticsDS();
    static StatisticsSO& StatisticsData() { return StatisticsDS().Data(); }

    /// Worlds count from 0. Null for one that does not exist, or while nobody knows the worlds.
    static MainCampaignSO* GetWorldCampaignData(std::int32_t worldIndex);
    static MainCampaignSO* MainCampaignData() { return GetWorldCampaignData(0); }
};

class AnalyticIDs
{
public:
    /// A level's name in analytics: "1_12". Both numbers count from 1.
    static std::string GetFormatedLevel(std::int32_t worldNumber, std::int32_t levelNumber);
};

} // namespace skarn
