#pragma once

#include "economy/Wallet.h"
#include "hexmap/camera/CameraPreset.h"
#include "hexmap/presets/CityPreset.h"
#include "hexmap/presets/TerrainTilePreset.h"
#include "hexmap/records/MapObjectRecords.h"
#include "hexmap/turns/PlayerBrain.h"

namespace vexa
{

struct AvailableTechnology;
class ResearchPersistentData;
enum class ResearchScope;
class ResearchTree;
class Technology;

/// A player's currencies in a save.
class PlayerWalletData : public BaseWalletData
{
public:
    std::int32_t PlayerNumber = -1;
    void WriteDefaults() override;
    static void Describe(engine::TypeDescription<PlayerWalletData>& type);
};

/// A player's record. Which of it stands in a save, and under which names, is up to the game's own record.
class IPlayerPersistentData : public AUniqueEntityPersistentData, public OwnerEntityData
{
public:
    using AUniqueEntityPersistentData::AUniqueEntityPersistentData;

    std::int32_t PlayerNumber = 0;
    engine::Ref<vexa::PlayerPreset> PlayerPreset;
    bool IsDefeated = false;
    engine::Color Color;
    /// The asset; the player gets a copy.
    engine::Ref<PlayerBrain> Brain;
    vexa::PlayerWalletData PlayerWalletData;
};

/// One side of a match: what it owns, its currencies, its brain, and how it last looked at the map.
class ABasePlayer : public AOwnerObject
{
public:
    /// How the camera stood at the end of its last turn.
    CameraPreset LastCameraPreset;

    virtual IPlayerPersistentData* BaseData() const = 0;
    virtual void Initialize(ISaveObjectDirty* saveObject,
                            std::span<const engine::Ref<ABaseCurrencyDefinition>> currencies,
                            const IRelationsManager* relations);

    std::int32_t EntityID() const override { return BaseData()->EntityID(); }
    std::int32_t PlayerNumber() const { return BaseData()->PlayerNumber; }
    /// Does a person play it on this device?
    bool IsLocalPlayer() const;
    /// Null before Initialize.
    vexa::Wallet* Wallet() const { return _wallet.get(); }
    /// A fresh copy each time.
    std::shared_ptr<PlayerBrain> GetBrainInstance() const;

    /// Where its units may go.
    TerrainTag AllowUnitMovementMask() const { return _allowUnitMovementMask; }
    void AllowUnitMovementOn(TerrainTag terrain) { _allowUnitMovementMask = _allowUnitMovementMask | terrain; }

    EntityRelation GetRelationTo(const IRelatedEntity* otherEntity) const override;

protected:
    IOwnerEntityData* OwnerEntityData() const override { return BaseData(); }
    void OnDestroyed() override;

private:
    std::unique_ptr<vexa::Wallet> _wallet;
    TerrainTag _allowUnitMovementMask = TerrainTag::NONE;
    const IRelationsManager* _relationsManager = nullptr;
};

class PlayerPersistentData : public IPlayerPersistentData
{
public:
    using IPlayerPersistentData::IPlayerPersistentData;

    std::int32_t TeamNumber = 0;
    std::int32_t CapitalCityEID = 0;
    /// The asset; the player gets a copy.
    engine::Ref<ResearchTree> ResearchTreePreset;
    /// One for each research of the tree.
    std::vector<std::shared_ptr<vexa::ResearchPersistentData>> ResearchPersistentData;

    static void Describe(engine::TypeDescription<PlayerPersistentData>& type);
};

/// A player of a match between teams.
class Player : public ABasePlayer
{
public:
    std::shared_ptr<PlayerPersistentData> Data;
    /// The player's own; null when there is nothing to research.
    std::unique_ptr<vexa::ResearchTree> ResearchTree;
    /// Technologies switch these on.
    bool CanDisbandUnits = false;
    bool CanDestroyBuildings = false;

    Player();
    ~Player() override;
    using ABasePlayer::Initialize;
    void Initialize(std::shared_ptr<PlayerPersistentData> record, ISaveObjectDirty* saveObject,
                    std::span<const engine::Ref<ABaseCurrencyDefinition>> currencies,
                    const IRelationsManager* relations);
    IPlayerPersistentData* BaseData() const override { return Data.get(); }
    std::int32_t TeamNumber() const { return Data->TeamNumber; }
    const vexa::CityPreset* CityPreset() const
    {
        return Data->PlayerPreset ? Data->PlayerPreset->CityPreset.Get() : nullptr;
    }
    /// Those that build units, known or not; empty without research.
    std::vector<Technology*> GetUnitTechnologies() const;
    /// What it could build in its cities, with prices.
    std::vector<AvailableTechnology> GetUnitTechnologies(ResearchScope scope) const;
    /// After the number of its cities changed.
    void UpdateResearchCostIncrement();
};

/// The player at the top of whatever this is, the entity itself included; null when there is none.
Player* CastToPlayerOwner(const IRelatedEntity* relatedEntity);
inline Player* CastRootOwnerToPlayer(const IOwnedEntity* ownedEntity)
{
    return CastToPlayerOwner(ownedEntity);
}
inline Player* GetRootPlayerOwner(const IOwnerEntity* ownerEntity)
{
    return CastToPlayerOwner(ownerEntity);
}

} // namespace vexa
