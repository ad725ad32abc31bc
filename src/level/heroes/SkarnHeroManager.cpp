#include "level/heroes/SkarnHeroManager.h"

#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/content/Content.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/saving/SavingSettings.h"
#include "level/heroes/SkarnHeroNotificationManager.h"

#include <algorithm>

namespace skarn
{

namespace
{

constexpr const char* SaveID = "SHeroes";

template <class Test>
SkarnPlayerHeroPreset* Find(const std::vector<engine::Ref<SkarnPlayerHeroPreset>>& heroes, Test test)
{
    const auto found = std::ranges::find_if(heroes, [&](const auto& hero) { return test(*hero); });
    return found == heroes.end() ? nullptr : found->Get();
}

/// Both lists of those who pay rewards; none before the player's money is there.
std::vector<std::vector<vexa::IRewardClaimer*>*> AllRewardClaimers()
{
    auto* rewards = dynamic_cast<vexa::GlobalCurrencyClaimer*>(vexa::AGame::Service<vexa::IGlobalCurrencyClaimer>());
    if (!rewards)
        return {};
    return {&rewards->RewardClaimer.RewardClaimers, &rewards->SilentRewardClaimer.RewardClaimers};
}

} // namespace

void SkarnHeroManager::RegisterOnCreate()
{
    AServiceManager::RegisterOnCreate();
    FillHeroes();
    for (const auto& hero : Heroes)
        if (!hero->Spell)
            engine::LogError("The hero {} has no spell", hero->Name());
    _storage = std::make_unique<vexa::JsonDataStorageDirty<SkarnHeroesPersistentData>>(
        SaveID, vexa::SavingSettings::Get().WordOf(SaveID));
    _heroesData = &_storage->Data();
    vexa::AGame::RegisterService<SkarnHeroesPersistentData>(_heroesData);
    _heroesData->InitializeHeroes(Heroes);
    SaveHeroes();
}

void SkarnHeroManager::UnregisterOnTeardown()
{
    for (auto* claimers : AllRewardClaimers())
        std::erase(*claimers, &_claimer);
    vexa::AGame::UnregisterService<SkarnHeroesPersistentData>(_heroesData);
    AServiceManager::UnregisterOnTeardown();
}

void SkarnHeroManager::OnStarted()
{
    for (auto* claimers : AllRewardClaimers())
        claimers->push_back(&_claimer);
    if (HeroNotification)
        HeroNotification->Initialize(*this);
}

void SkarnHeroManager::FillHeroes()
{
    Heroes = engine::Content::Get().ListedOrAll(Heroes);
    std::erase_if(Heroes, [](const auto& hero) { return hero->OnlyInLessons; });
}

SkarnPlayerHeroPreset* SkarnHeroManager::GetHeroByID(const std::string& id) const
{
    return Find(Heroes, [&](const auto& hero) { return hero.HeroId == id; });
}

SkarnPlayerHeroPreset* SkarnHeroManager::GetHeroByFragments(const vexa::ABaseCurrencyDefinition* fragments) const
{
    return Find(Heroes, [&](const auto& hero) { return hero.FragmentCurrency.Get() == fragments; });
}

SkarnHeroManager::PiecesList SkarnHeroManager::ListedOrAllPieces(const PiecesList& listed)
{
    const auto* manager = vexa::AGame::Service<SkarnHeroManager>();
    if (!listed.empty() || !manager)
        return listed;
    PiecesList all;
    for (const auto& hero : manager->Heroes)
        if (hero->FragmentCurrency)
            all.push_back(hero->FragmentCurrency);
    return all;
}

int SkarnHeroManager::GetCurrentHeroLevel() const
{
    const auto hero = _heroesData->TryGetHeroData(_heroesData->GetSelectedHeroID());
    return hero ? static_cast<int>(hero->HeroLevel) : 1;
}

float SkarnHeroManager::GetHeroRarityMultiplier(const vexa::ABaseCurrencyDefinition& fragments) const
{
    const auto* hero =
        Find(Heroes, [&](const auto& candidate)
             { return candidate.FragmentCurrency && candidate.FragmentCurrency->UniqueID == fragments.UniqueID; });
    return hero ? hero->FragmentRarityMultiplier : 1;
}

int SkarnHeroManager::GetUpgradedHeroesCount() const
{
    int levels = 0;
    for (const auto& hero : Heroes)
        if (const auto data = _heroesData->TryGetHeroData(hero->HeroId); data && data->Unlocked)
            levels += static_cast<int>(data->HeroLevel);
    return levels;
}

int SkarnHeroManager::GetUnlockedHeroesCount() const
{
    return static_cast<int>(std::ranges::count_if(Heroes, [this](const auto& hero) { return IsHeroUnlocked(*hero); }));
}

bool SkarnHeroManager::IsHeroUnlocked(const SkarnPlayerHeroPreset& hero) const
{
    const auto data = _heroesData->TryGetHeroData(hero.HeroId);
    return data && data->Unlocked;
}

bool SkarnHeroManager::CanUse(const vexa::ABaseCurrencyDefinition& fragments) const
{
    const auto* hero = GetHeroByFragments(&fragments);
    const auto data = hero ? _heroesData->TryGetHeroData(hero->HeroId) : std::nullopt;
    return !hero || (data && data->Unlocked && static_cast<int>(data->HeroLevel) < HeroMaxLevelDefault);
}

void SkarnHeroManager::UnlockHero(const SkarnPlayerHeroPreset& hero)
{
    auto data = _heroesData->TryGetHeroData(hero.HeroId);
    if (!data)
        return;
    data->Unlocked = true;
    _heroesData->SetHeroData(*data);
    SaveHeroes();
    OnHeroUnlocked.Dispatch();
}

void SkarnHeroManager::ChangeToHero(const std::string& id)
{
    _heroesData->SetSelectedHero(id);
    SaveHeroes();
    OnHeroChanged.Dispatch();
}

void SkarnHeroManager::Describe(engine::TypeDescription<SkarnHeroManager>& type)
{
    type.Extends<AServiceManager<SkarnHeroManager>>();
    type.Field("Heroes", &SkarnHeroManager::Heroes);
    type.AfterRead(&SkarnHeroManager::FillHeroes);
    type.Field("HeroNotification", &SkarnHeroManager::HeroNotification);
}

} // namespace skarn
