#pragma once

#include "economy/CurrencyDefinition.h"
#include "engine/base/Value.h"

namespace skarn
{

/// Counts what the player earns and spends.
class CurrencyStatisticsCounter : public engine::Component
{
public:
    engine::Ref<vexa::ABaseCurrencyDefinition> CoinsCurrency;
    engine::Ref<vexa::ABaseCurrencyDefinition> ManaPotionCurrency;
    engine::Ref<vexa::ABaseCurrencyDefinition> GemCurrency;

    engine::Event<> OnCoinsCollected;
    engine::Event<> OnFragmentCollected;
    engine::Event<> OnCoinsSpent;
    engine::Event<> OnGemsSpent;
    engine::Event<> OnManaPotionUsed;

    static void Describe(engine::TypeDescription<CurrencyStatisticsCounter>& type);

private:
    void OnStarted() override { StartRoutine(ListenToWallet()); }
    engine::Routine ListenToWallet();
    void OnCurrencyChange(vexa::ACurrencyPocket& pocket, const engine::Value& change);
};

} // namespace skarn
