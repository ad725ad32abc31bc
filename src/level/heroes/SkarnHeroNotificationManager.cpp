#include "level/heroes/SkarnHeroNotificationManager.h"

#include "economy/CurrencyManager.h"
#include "level/heroes/SkarnHeroManager.h"

namespace skarn
{

void SkarnHeroNotificationManager::Initialize(SkarnHeroManager& heroManager)
{
    _heroManager = &heroManager;
    _possibleUpgrades.clear();
    for (const auto& hero : heroManager.Heroes)
        _possibleUpgrades[hero->HeroId];
    UpdatePossibleUpgrades();
    const auto* currencies = vexa::AGame::Service<vexa::ICurrencyManager>();
    if (auto* wallet = currencies ? currencies->GlobalWallet() : nullptr)
        wallet->SignalOnCurrencyChange.Add(this, &SkarnHeroNotificationManager::OnCurrencyChange);
    // Heroes also come as rewards, which cost nothing.
    heroManager.OnHeroUnlocked.Add(this, &SkarnHeroNotificationManager::Refresh);
    heroManager.OnHeroUpgraded.Add(this, &SkarnHeroNotificationManager::Refresh);
}

void SkarnHeroNotificationManager::OnCurrencyChange(vexa::ACurrencyPocket&, const engine::Value&)
{
    Refresh();
}

void SkarnHeroNotificationManager::Refresh()
{
    UpdatePossibleUpgrades();
    OnChange.Dispatch();
}

void SkarnHeroNotificationManager::UpdatePossibleUpgrades()
{
    const auto* currencies = vexa::AGame::Service<vexa::ICurrencyManager>();
    if (!_heroManager || !currencies || !currencies->GlobalWallet())
        return;
    for (const auto& hero : _heroManager->Heroes)
    {
        const auto data = _heroManager->HeroesData().TryGetHeroData(hero->HeroId);
        const bool upgrade = data && data->Unlocked &&
                             hero->HasEnoughCurrencyToUpgrade(*currencies, static_cast<int>(data->HeroLevel) + 1);
        const bool unlock = data && !data->Unlocked && hero->HasEnoughCurrencyToUnlock(*currencies);
        UpgradesPossible& known = _possibleUpgrades[hero->HeroId];
        const bool isNew = upgrade != known.PossibleUpgrade || unlock != known.PossibleUnlock;
        known = {upgrade, unlock, known.PlayerAlreadyCheckedFlag && !isNew};
    }
}

void SkarnHeroNotificationManager::SetPlayerChecked(const std::string& heroId)
{
    if (const auto hero = _possibleUpgrades.find(heroId); hero != _possibleUpgrades.end())
        hero->second.PlayerAlreadyCheckedFlag = true;
    OnChange.Dispatch();
}

UpgradesPossible SkarnHeroNotificationManager::IsPossibleNewUpgrade() const
{
    UpgradesPossible any;
    for (const auto& [heroId, possible] : _possibleUpgrades)
        if (!possible.PlayerAlreadyCheckedFlag)
        {
            any.PossibleUpgrade |= possible.PossibleUpgrade;
            any.PossibleUnlock |= possible.PossibleUnlock;
        }
    return any;
}

UpgradesPossible SkarnHeroNotificationManager::IsPossibleNewUpgrade(const std::string& heroId) const
{
    const auto hero = _possibleUpgrades.find(heroId);
    return hero == _possibleUpgrades.end() || hero->second.PlayerAlreadyCheckedFlag ? UpgradesPossible() : hero->second;
}

} // namespace skarn
