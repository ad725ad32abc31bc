#include "campaign/achievements/Requirement.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "engine/describe/TypeRegistry.h"
#include "level/heroes/SkarnHeroManager.h"
#include "progress/GlobalData.h"

#include <stdexcept>

namespace skarn
{

bool ARequirement::IsMet() const
{
    const std::int32_t value = CurrentValue();
    switch (ActivationRule)
    {
    case NumberActivationRule::GreaterOrEqualsTo:
        return value >= ActivationVal;
    case NumberActivationRule::GreaterThan:
        return value > ActivationVal;
    case NumberActivationRule::EqualsTo:
        return value == ActivationVal;
    case NumberActivationRule::LessOrEqualsTo:
        return value <= ActivationVal;
    case NumberActivationRule::LessThan:
        return value < ActivationVal;
    }
    throw std::out_of_range("ActivationRule");
}

void ARequirement::Describe(engine::TypeDescription<ARequirement>& type)
{
    type.Field("StartVal", &ARequirement::StartVal);
    type.Field("ActivationRule", &ARequirement::ActivationRule);
    type.Field("ActivationVal", &ARequirement::ActivationVal);
}

namespace
{

std::int32_t OpenedGifts()
{
    return GlobalData::StatisticsData().GiftsOpened();
}

std::int32_t VideosWatched()
{
    return GlobalData::ApplicationData().VideoAdsCompleted;
}

std::int32_t WonLevels()
{
    std::int32_t won = 0;
    for (std::int32_t world = 0; const MainCampaignSO* levels = GlobalData::GetWorldCampaignData(world); ++world)
        won += levels->GetCompletedLevelsCount();
    return won;
}

template <int (SkarnHeroManager::*Count)() const>
std::int32_t CountHeroes()
{
    const auto* heroes = vexa::AGame::Service<SkarnHeroManager>();
    return heroes ? (heroes->*Count)() : 0;
}

/// Asks a function, or reads a field of the statistics.
template <auto Source>
class TRequirement : public ARequirement
{
public:
    std::int32_t SourceValue() const override
    {
        if constexpr (std::is_member_object_pointer_v<decltype(Source)>)
            return GlobalData::StatisticsData().*Source;
        else
            return Source();
    }
};

class ActivatedObjectsRequirement : public ARequirement
{
public:
    std::string ActivatedObjectId;

    std::int32_t SourceValue() const override
    {
        return GlobalData::StatisticsData().GetActivatedObjectsCount(ActivatedObjectId);
    }

    static void Describe(engine::TypeDescription<ActivatedObjectsRequirement>& type)
    {
        type.Extends<ARequirement>();
        type.Field("ActivatedObjectId", &ActivatedObjectsRequirement::ActivatedObjectId);
    }
};

class SpellsCastedRequirement : public ARequirement
{
public:
    std::string HeroId;

    std::int32_t SourceValue() const override { return GlobalData::StatisticsData().GetSpellContextCount(HeroId); }

    static void Describe(engine::TypeDescription<SpellsCastedRequirement>& type)
    {
        type.Extends<ARequirement>();
        type.Field("HeroId", &SpellsCastedRequirement::HeroId);
    }
};

} // namespace

void RegisterRequirements(engine::TypeRegistry& types)
{
    using Rule = NumberActivationRule;
    types.AddEnum<Rule>("NumberActivationRule", {{"GreaterOrEqualsTo", Rule::GreaterOrEqualsTo},
                                                 {"GreaterThan", Rule::GreaterThan},
                                                 {"EqualsTo", Rule::EqualsTo},
                                                 {"LessOrEqualsTo", Rule::LessOrEqualsTo},
                                                 {"LessThan", Rule::LessThan}});
    types.Add<ActivatedObjectsRequirement>("ActivatedObjectsRequirement");
    types.Add<TRequirement<&StatisticsSO::CollectedCoins>>("CollectedCoinsRequirement");
    types.Add<TRequirement<&StatisticsSO::CollectedFragments>>("CollectedFragmentsRequirement");
    types.Add<TRequirement<&StatisticsSO::ConvertedTiles>>("ConvertedTilesRequirement");
    types.Add<TRequirement<&OpenedGifts>>("OpenedGiftsRequirement");
    types.Add<SpellsCastedRequirement>("SpellsCastedRequirement");
    types.Add<TRequirement<&StatisticsSO::SpentCoins>>("SpentCoinsRequirement");
    types.Add<TRequirement<&StatisticsSO::SpentGems>>("SpentGemsRequirement");
    types.Add<TRequirement<&CountHeroes<&SkarnHeroManager::GetUnlockedHeroesCount>>>("UnlockedHeroesRequirement");
    types.Add<TRequirement<&CountHeroes<&SkarnHeroManager::GetUpgradedHeroesCount>>>("UpgradedHeroesRequirement");
    types.Add<TRequirement<&StatisticsSO::UsedManaPotions>>("UsedManaPotionsRequirement");
    types.Add<TRequirement<&VideosWatched>>("VideosWatchedRequirement");
    types.Add<TRequirement<&WonLevels>>("WonLevelsRequirement");
}

} // namespace skarn
