#include "level/boosters/BoosterManager.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "level/events/LevelEvents.h"
#include "level/world/SkarnGameWorld.h"
#include "services/analytics/IAnalytics.h"

namespace skarn
{

int BoosterManager::GetBoosterRemaining(const ABaseBoosterPreset& booster) const
{
    const auto* currencies = vexa::AGame::Service<vexa::ICurrencyManager>();
    const auto* pocket = currencies && currencies->GlobalWallet() && booster.BoosterCurrency
                             ? currencies->GetIntCurrencyPocket(*booster.BoosterCurrency)
                             : nullptr;
    return pocket ? static_cast<int>(pocket->Value()) : 0;
}

void BoosterManager::UseBooster(const ABaseBoosterPreset& booster, SkarnGameWorld& world,
                                engine::Delegate<> boostCompletedCallback) const
{
    if (GetBoosterRemaining(booster) < 1)
        return boostCompletedCallback();
    world.MapEventAggregator->Trigger(BoosterActivatedEvent(&booster));
    vexa::AGame::Service<vexa::ICurrencyManager>()->SpendCurrency(*booster.BoosterCurrency, 1,
                                                                  vexa::DirtyFlag::OnApplicationPause);
    world.MapEventAggregator->Trigger(ComboCounterEvent(ComboEventType::Reset, 0));
    booster.DoBoosterAction(world, std::move(boostCompletedCallback));
    if (auto* analytics = vexa::AGame::Service<vexa::IAnalytics>())
        analytics->LogEvent("mana_potion_used", {{"type", booster.BoosterCurrency->UniqueID},
                                                 {"level", std::to_string(world.Data().LevelNumber())}});
}

void BoosterManager::Describe(engine::TypeDescription<BoosterManager>& type)
{
    type.Extends<AServiceManager<BoosterManager>>();
    type.Field("Boosters", &BoosterManager::Boosters);
}

} // namespace skarn
