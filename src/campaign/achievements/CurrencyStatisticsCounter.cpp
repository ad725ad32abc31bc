#include "campaign/achievements/CurrencyStatisticsCounter.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"
#include "progress/GlobalData.h"

namespace skarn
{

void CurrencyStatisticsCounter::Describe(engine::TypeDescription<CurrencyStatisticsCounter>& type)
{
    type.Field("CoinsCurrency", &CurrencyStatisticsCounter::CoinsCurrency);
    type.Field("ManaPotionCurrency", &CurrencyStatisticsCounter::ManaPotionCurrency);
    type.Field("GemCurrency", &CurrencyStatisticsCounter::GemCurrency);
}

engine::Routine CurrencyStatisticsCounter::ListenToWallet()
{
    co_await engine::Until(&vexa::ICurrencyManager::IsWalletLoaded);
    vexa::AGame::Service<vexa::ICurrencyManager>()->GlobalWallet()->SignalOnCurrencyChange.Add(
        this, &CurrencyStatisticsCounter::OnCurrencyChange);
}

void CurrencyStatisticsCounter::OnCurrencyChange(vexa::ACurrencyPocket& pocket, const engine::Value& change)
{
    const auto* record = change.As<const vexa::Wallet::ChangeRecord<std::int32_t>>();
    const std::int32_t difference = record ? record->Change.Difference() : 0;
    if (difference == 0)
        return;

    StatisticsSO& statistics = GlobalData::StatisticsData();
    const auto count = [&](std::int32_t StatisticsSO::*number, engine::Event<>& counted)
    {
        statistics.*number += std::abs(difference);
        statistics.SetDirty(vexa::DirtyFlag::OnApplicationPause);
        counted.Dispatch();
    };
    const vexa::ABaseCurrencyDefinition* currency = pocket.BaseDefinition();
    const auto* heroes = vexa::AGame::Service<SkarnHeroManager>();
    if (CoinsCurrency == currency)
        difference > 0 ? count(&StatisticsSO::CollectedCoins, OnCoinsCollected)
                       : count(&StatisticsSO::SpentCoins, OnCoinsSpent);
    else if (difference > 0 && heroes && heroes->GetHeroByFragments(currency))
        count(&StatisticsSO::CollectedFragments, OnFragmentCollected);
    else if (difference < 0 && GemCurrency == currency)
        count(&StatisticsSO::SpentGems, OnGemsSpent);
    else if (difference < 0 && ManaPotionCurrency == currency)
        count(&StatisticsSO::UsedManaPotions, OnManaPotionUsed);
}

} // namespace skarn
