#pragma once

#include "hexmap/cities/CityDevelopment.h"
#include "hexmap/presets/BaseUnitPreset.h"
#include "hexmap/research/ResearchTree.h"
#include "hexmap/research/TechnologyInfo.h"
#include "hexmap/units/ABaseUnit.h"

namespace vexa
{

// What technologies there are. Who uses one asks whether it is valid, takes the cost, and applies it.

/// Is used on a cell.
class IOnCellTechnology
{
public:
    virtual ~IOnCellTechnology() = default;
    virtual bool IsValidFor(IGameWorldState& world, ABaseCell& cell) const = 0;
};

/// Is used by the unit on the cell.
class IOnCellUnitTechnology : public virtual IOnCellTechnology
{
};

class OnCellTechnologyPreset : public TechnologyPreset, public virtual IOnCellTechnology
{
public:
    std::vector<CurrencyAmountInt> BaseCost;

    std::vector<CurrencyAmountInt> UseCost() const override { return BaseCost; }
    static void Describe(engine::TypeDescription<OnCellTechnologyPreset>& type);
};

// --- To build ---

class ABuildStructureTechnologyPreset : public OnCellTechnologyPreset
{
public:
    engine::Ref<ABuildablePreset> BuildablePreset;
    static void Describe(engine::TypeDescription<ABuildStructureTechnologyPreset>& type);
};

class BuildStructureTechnologyPreset : public ABuildStructureTechnologyPreset, public ITechnologyInfo
{
public:
    bool OnlyOnOwnedCell = true;
    /// Empty lists allow everything.
    std::vector<engine::Ref<TerrainTilePreset>> AllowedTilePresets;
    std::vector<engine::Ref<AMapObjectPreset>> RequiredMapObjectPresets;
    std::vector<std::string> ForbiddenTags;
    std::int32_t LockedInfoPriority = 0;

    bool IsValidFor(IGameWorldState& world, ABaseCell& cell) const override;
    /// About the objects that it requires, once its research is available.
    bool GetTechnologyWithInfo(const Technology& technology, TechnologyInfoDictionary& dictionary) const override;
    void GetCurrentInfoForObject(const IMapObject& mapObject, const Technology& technology, IGameWorldState& world,
                                 PriorityList<UniversalTranslation>& infoList) const override;
    static void Describe(engine::TypeDescription<BuildStructureTechnologyPreset>& type);

protected:
    std::optional<CurrencyAmountInt> InfoReward() const override;
};

/// In cities.
class BuildUnitTechnologyPreset : public TechnologyPreset
{
public:
    engine::Ref<BaseUnitPreset> UnlockedUnitPreset;
    int Order = 0;

    std::vector<CurrencyAmountInt> UseCost() const override { return {UnlockedUnitPreset->BuildCost}; }
    static void Describe(engine::TypeDescription<BuildUnitTechnologyPreset>& type);
};

// --- To take something from the map ---

class ARemoveMapObjectTechnologyPreset : public OnCellTechnologyPreset
{
public:
    bool OnlyOnOwnedCell = true;
    bool OnlyByUnit = false;
    std::vector<engine::Ref<AMapObjectPreset>> ForbiddingObjects;

    bool IsValidFor(IGameWorldState& world, ABaseCell& cell) const override;
    /// Null when there is nothing of the kind.
    virtual IMapObject* GetMapObjectToRemove(const ABaseCell& cell) const = 0;
    /// The camera goes there and the object goes away. Ask IsValidFor first.
    virtual void ApplyTechnology(IGameWorldState& world, ABaseCell& onCell) const;

    static void Describe(engine::TypeDescription<ARemoveMapObjectTechnologyPreset>& type);

protected:
    /// What the object gives.
    virtual void Reward(IGameWorldState& world, ABaseCell& onCell, IMapObject& mapObject) const {}
};

class RemoveMapObjectTechnologyPreset : public ARemoveMapObjectTechnologyPreset
{
public:
    engine::Ref<AMapObjectPreset> RemovableObjectPreset;

    IMapObject* GetMapObjectToRemove(const ABaseCell& cell) const override;
    static void Describe(engine::TypeDescription<RemoveMapObjectTechnologyPreset>& type);
};

class RemoveMapObjectsTechnologyPreset : public ARemoveMapObjectTechnologyPreset
{
public:
    std::vector<engine::Ref<AMapObjectPreset>> RemovableObjects;

    IMapObject* GetMapObjectToRemove(const ABaseCell& cell) const override;
    static void Describe(engine::TypeDescription<RemoveMapObjectsTechnologyPreset>& type);
};

/// Takes an object for what it gives.
class AGatherTechnologyPreset : public RemoveMapObjectTechnologyPreset, public ITechnologyInfo
{
public:
    /// What it gives, whatever object it is asked about.
    std::optional<UniversalTranslation> TryGetMainInfo() const;
    /// Everything there is to say about the object that it takes.
    void GetMapObjectRelevantInfo(const Research& research, MapObjectInfoDictionary& dictionary) const;
    bool GetTechnologyWithInfo(const Technology& technology, TechnologyInfoDictionary& dictionary) const override;
    void GetCurrentInfoForObject(const IMapObject& mapObject, const Technology& technology, IGameWorldState& world,
                                 PriorityList<UniversalTranslation>& infoList) const override;
    static void Describe(engine::TypeDescription<AGatherTechnologyPreset>& type);

private:
    std::int32_t LockedPriority() const { return LockedInfo ? LockedInfo->Priority : 0; }
};

/// Gives currency to the player whose land it is.
class GatherResourceTechnologyPreset : public AGatherTechnologyPreset
{
public:
    std::vector<CurrencyAmountInt> OneTimeRewards;
    static void Describe(engine::TypeDescription<GatherResourceTechnologyPreset>& type);

protected:
    std::optional<CurrencyAmountInt> InfoReward() const override;
    void Reward(IGameWorldState& world, ABaseCell& onCell, IMapObject& mapObject) const override;
    void Pay(IGameWorldState& world, const Player* player, IMapObject& mapObject) const;
};

/// To the player whose unit gathers it, which takes the unit an action.
class GatherResourceWithUnitTechnologyPreset : public GatherResourceTechnologyPreset, public IOnCellUnitTechnology
{
public:
    bool IsValidFor(IGameWorldState& world, ABaseCell& cell) const override;

protected:
    void Reward(IGameWorldState& world, ABaseCell& onCell, IMapObject& mapObject) const override;
};

/// Gives population to the city whose land it is.
class GatherCityResourceTechnologyPreset : public AGatherTechnologyPreset, public ICityDevelopmentSourcePreset
{
public:
    CurrencyAmountInt Population;

    CurrencyAmountInt BasePopulation() const override { return Population; }
    CurrencyAmountInt GetTotalPopulation(IGameWorldState&, ABaseCell&) const override { return Population; }
    static void Describe(engine::TypeDescription<GatherCityResourceTechnologyPreset>& type);

protected:
    std::optional<CurrencyAmountInt> InfoReward() const override { return Population; }
    void Reward(IGameWorldState& world, ABaseCell& onCell, IMapObject& mapObject) const override;
};

// --- For the whole player ---

/// That a player still has after loading.
class APlayerTechnologyPreset : public TechnologyPreset
{
public:
    void OnLoadUnlockedTechnology(Player& player, IGameWorldState& world) const override
    {
        OnUnlockTechnology(player, world);
    }
};

class DestroyBuildingsTechnology : public APlayerTechnologyPreset
{
public:
    void OnUnlockTechnology(Player& player, IGameWorldState& world) const override;
};

class DisbandUnitsTechnology : public APlayerTechnologyPreset
{
public:
    void OnUnlockTechnology(Player& player, IGameWorldState& world) const override;
};

/// Lets units cross more ground.
class UnitMovementTechnologyPreset : public APlayerTechnologyPreset
{
public:
    TerrainTag AllowUnitMovementOn = TerrainTag::NONE;
    void OnUnlockTechnology(Player& player, IGameWorldState& world) const override;
    static void Describe(engine::TypeDescription<UnitMovementTechnologyPreset>& type);
};

/// Makes units stronger on certain ground or beside certain objects.
class UnitBonusStatsTechnologyPreset : public APlayerTechnologyPreset, public IUnitBonusStatsProvider
{
public:
    std::vector<engine::Ref<TerrainTilePreset>> SourceTiles;
    std::vector<engine::Ref<AMapObjectPreset>> SourceMapObjects;

    const vexa::UnitBonusStats* UnitBonusStats() const override { return BonusStats.Get(); }
    bool IsValidFor(const ABaseUnit& unit) const;
    void OnUnlockTechnology(Player& player, IGameWorldState& world) const override;
    static void Describe(engine::TypeDescription<UnitBonusStatsTechnologyPreset>& type);

    engine::Ref<vexa::UnitBonusStats> BonusStats;
};

/// Finds what lies hidden in the ground, for all players. The map keeps what was found.
class RevealResourceTechnology : public TechnologyPreset
{
public:
    engine::Ref<HiddenResourcePreset> ResourcePreset;
    std::vector<CurrencyAmountInt> BaseCost;

    std::vector<CurrencyAmountInt> UseCost() const override { return BaseCost; }
    void OnUnlockTechnology(Player& player, IGameWorldState& world) const override;
    static void Describe(engine::TypeDescription<RevealResourceTechnology>& type);
};

} // namespace vexa
