#pragma once

#include "core/AServiceManager.h"
#include "foundation/saving/JsonDataStorage.h"
#include "level/heroes/HeroUnlockReward.h"
#include "level/heroes/SkarnHeroesPersistentData.h"

namespace skarn
{

class SkarnHeroNotificationManager;

/// The heroes that there are, which of them the player has, their levels, and who plays.
class SkarnHeroManager : public vexa::AServiceManager<SkarnHeroManager>
{
public:
    static constexpr int HeroMaxLevelDefault = 4;

    /// In the order in which they are shown. An empty list means all that there are, as they are written.
    std::vector<engine::Ref<SkarnPlayerHeroPreset>> Heroes;
    engine::Ref<SkarnHeroNotificationManager> HeroNotification;

    engine::Event<> OnHeroChanged;
    engine::Event<> OnHeroUnlocked;
    engine::Event<> OnHeroUpgraded;

    // Null when there is none.

    SkarnPlayerHeroPreset* GetHeroByID(const std::string& id) const;
    SkarnPlayerHeroPreset* GetCurrentHero() const { return GetHeroByID(_heroesData->GetSelectedHeroID()); }
    SkarnPlayerHeroPreset* GetHeroByFragments(const vexa::ABaseCurrencyDefinition* fragments) const;

    int GetCurrentHeroLevel() const;
    /// What a list of pieces means: those in it, or the pieces of all heroes when it is empty.
    using PiecesList = std::vector<engine::Ref<vexa::CurrencyDefinitionInt>>;
    static PiecesList ListedOrAllPieces(const PiecesList& listed);
    /// 1 for a currency that is no hero's.
    float GetHeroRarityMultiplier(const vexa::ABaseCurrencyDefinition& fragments) const;
    /// The levels of all heroes that the player has, together.
    int GetUpgradedHeroesCount() const;
    int GetUnlockedHeroesCount() const;
    bool IsHeroUnlocked(const SkarnPlayerHeroPreset& hero) const;
    /// Has their hero joined, with something left to learn? True for a currency that is no hero's.
    bool CanUse(const vexa::ABaseCurrencyDefinition& fragments) const;

    void UnlockHero(const SkarnPlayerHeroPreset& hero);
    void ChangeToHero(const std::string& id);
    /// For whoever has stored an upgrade or a new hero itself.
    void HeroUpgraded() { OnHeroUpgraded.Dispatch(); }
    void HeroUnlocked() { OnHeroUnlocked.Dispatch(); }

    /// Call SaveHeroes after a change.
    SkarnHeroesPersistentData& HeroesData() const { return *_heroesData; }
    void SaveHeroes() { _storage->SetDirty(vexa::DirtyFlag::OnEndOfFrame); }

    static void Describe(engine::TypeDescription<SkarnHeroManager>& type);

protected:
    void RegisterOnCreate() override;
    void UnregisterOnTeardown() override;

private:
    void OnStarted() override;
    /// When it is read, so that what is wrong with a hero keeps the scene from loading.
    void FillHeroes();

    std::unique_ptr<vexa::JsonDataStorageDirty<SkarnHeroesPersistentData>> _storage;
    SkarnHeroesPersistentData* _heroesData = nullptr;
    HeroUnlockRewardClaimer _claimer;
};

} // namespace skarn
