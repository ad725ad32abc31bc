#include "hexmap/presets/CityPreset.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Sprite.h"
#include "hexmap/research/ResearchTree.h"

#include <algorithm>

namespace vexa
{

int CityPreset::Total(int level, int CityLevelBonus::*gain) const
{
    int total = 0;
    for (int i = 0; i <= level && i < static_cast<int>(CityLevelBonuses.size()); ++i)
        total += CityLevelBonuses[static_cast<std::size_t>(i)].*gain;
    return total;
}

const CityLevelBonus& CityPreset::GetCurrentLevelBonus(int level) const
{
    return CityLevelBonuses.at(
        static_cast<std::size_t>(std::min(level, static_cast<int>(CityLevelBonuses.size()) - 1)));
}

void CityLevelBonus::Describe(engine::TypeDescription<CityLevelBonus>& type)
{
    type.Field("LevelUpPopulation", &CityLevelBonus::LevelUpPopulation);
    type.Field("AdditionalStructures", &CityLevelBonus::AdditionalStructures);
    type.Field("AdditionalUnitCap", &CityLevelBonus::AdditionalUnitCap);
    type.Field("AdditionalLand", &CityLevelBonus::AdditionalLand);
}

void CityPreset::Describe(engine::TypeDescription<CityPreset>& type)
{
    type.Extends<AMapObjectPreset>();
    type.Field("LevelTemplates", &CityPreset::LevelTemplates);
    type.Field("CityLevelBonuses", &CityPreset::CityLevelBonuses);
    type.Field("BaseEarningsPerLevel", &CityPreset::BaseEarningsPerLevel);
}

void PlayerPreset::Describe(engine::TypeDescription<PlayerPreset>& type)
{
    type.Field("CityPreset", &PlayerPreset::CityPreset);
    type.Field("ResearchTree", &PlayerPreset::ResearchTree);
    type.Field("RaceTitle", &PlayerPreset::RaceTitle);
    type.Field("RaceDescription", &PlayerPreset::RaceDescription);
    type.Field("RaceColor", &PlayerPreset::RaceColor);
    type.Field("RaceIcon", &PlayerPreset::RaceIcon);
}

} // namespace vexa
