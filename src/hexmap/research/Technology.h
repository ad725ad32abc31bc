#pragma once

#include "economy/CurrencyAmount.h"
#include "engine/content/Asset.h"
#include "engine/graphics/Sprite.h"

#include <memory>
#include <string>
#include <vector>

namespace vexa
{

class IGameWorldState;
class Player;
class Research;
class TechnologyPreset;

/// What a save keeps of a player's technology.
class TechnologyPersistentData
{
public:
    TechnologyPersistentData() = default;
    explicit TechnologyPersistentData(const TechnologyPreset& preset);
    virtual ~TechnologyPersistentData() = default;

    bool IsUnlocked = false;
    engine::Ref<const TechnologyPreset> Preset;
    static void Describe(engine::TypeDescription<TechnologyPersistentData>& type);
};

/// Something that research gives a player: to build, to gather, to be stronger. Shared by all players.
class TechnologyPreset : public engine::Asset
{
public:
    std::string TitleTerm;
    std::string DescriptionTerm;
    engine::Ref<engine::Sprite> Icon;
    bool ShowInResearch = true;

    /// A record for a player who does not have it yet.
    virtual std::shared_ptr<TechnologyPersistentData> CreateTechnologyData() const;
    /// For each use; only the first entry counts.
    virtual std::vector<CurrencyAmountInt> UseCost() const { return {}; }
    /// When a player gets it, and when a game is loaded in which it has it.
    virtual void OnUnlockTechnology(Player& player, IGameWorldState& world) const {}
    virtual void OnLoadUnlockedTechnology(Player& player, IGameWorldState& world) const {}

    static void Describe(engine::TypeDescription<TechnologyPreset>& type);

protected:
    TechnologyPreset() = default;
};

/// A technology in the tree of one player.
class Technology
{
public:
    engine::Ref<const TechnologyPreset> Preset;
    /// Null until a saved game is linked.
    std::shared_ptr<TechnologyPersistentData> Data;
    /// Null for what is there from the start.
    Research* ParentResearch = nullptr;

    virtual ~Technology() = default;
    virtual bool IsUnlocked() const { return Data && Data->IsUnlocked; }
    virtual void Unlock();

    static void Describe(engine::TypeDescription<Technology>& type);
};

/// One that needs no research.
class UnlockedTechnology : public Technology
{
public:
    bool IsUnlocked() const override { return true; }
    void Unlock() override {}
};

} // namespace vexa
