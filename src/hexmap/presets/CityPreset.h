#pragma once

#include "economy/CurrencyAmount.h"
#include "engine/object/SceneObject.h"
#include "hexmap/coordinates/CubeCoordinates.h"
#include "hexmap/presets/AMapObjectPreset.h"

namespace vexa
{

/// What a city gains with one of its levels.
struct CityLevelBonus
{
    int LevelUpPopulation = 0;
    int AdditionalStructures = 0;
    int AdditionalUnitCap = 0;
    /// Cells around the city.
    std::vector<CubeCoordinates> AdditionalLand;

    static void Describe(engine::TypeDescription<CityLevelBonus>& type);
};

class CityPreset : public AMapObjectPreset
{
public:
    CityPreset() { Tags = {"_City"}; }

    /// Its model, one per level.
    std::vector<engine::Ref<engine::SceneObject>> LevelTemplates;
    std::vector<CityLevelBonus> CityLevelBonuses;
    std::vector<CurrencyAmountInt> BaseEarningsPerLevel;

    /// Of all levels up to this one.
    int GetTotalStructuresCount(int level) const { return Total(level, &CityLevelBonus::AdditionalStructures); }
    int GetTotalUnitCap(int level) const { return Total(level, &CityLevelBonus::AdditionalUnitCap); }
    /// Levels beyond the table are like its last one. Throws std::out_of_range when there is none.
    const CityLevelBonus& GetCurrentLevelBonus(int level) const;

    static void Describe(engine::TypeDescription<CityPreset>& type);

private:
    int Total(int level, int CityLevelBonus::*gain) const;
};

class ResearchTree;

/// A race that a player can be.
class PlayerPreset : public engine::Asset
{
public:
    engine::Ref<vexa::CityPreset> CityPreset;
    engine::Ref<vexa::ResearchTree> ResearchTree;
    std::string RaceTitle;
    std::string RaceDescription;
    engine::Color RaceColor;
    engine::Ref<engine::Sprite> RaceIcon;

    static void Describe(engine::TypeDescription<PlayerPreset>& type);
};

} // namespace vexa
