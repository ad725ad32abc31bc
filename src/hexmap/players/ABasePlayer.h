#pragma once

#include "economy/Wallet.h"
#include "hexmap/camera/CameraPreset.h"
#include "hexmap/ownership/Ownership.h"
#include "hexmap/presets/TerrainTilePreset.h"
#include "hexmap/turns/PlayerBrain.h"

namespace vexa
{

/// A player's currencies in a save.
class PlayerWalletData : public BaseWalletData
{
public:
    std::int32_t PlayerNumber = -1;
    void WriteDefaults() override;
    static void Describe(engine::TypeDescription<PlayerWalletData>& type);
};

/// What every player's saved record offers.
class IPlayerPersistentData : public IOwnerEntityData, public virtual IUniqueEntity
{
public:
    virtual std::int32_t PlayerNumber() const = 0;
    /// The asset; the player gets a copy.
    virtual PlayerBrain* Brain() const = 0;
    virtual IWalletData& WalletData() = 0;
};

/// One side of a match: what it owns, its currencies, its brain, and how it last looked at the map.
class ABasePlayer : public AOwnerObject
{
public:
    /// How the camera stood at the end of its last turn.
    CameraPreset LastCameraPreset;

    virtual IPlayerPersistentData* BaseData() const = 0;
    virtual void Initialize(ISaveObjectDirty* saveObject, std::span<ABaseCurrencyDefinition* const> currencies,
                            const TeamRelationsManager* relations);

    std::int32_t EntityID() const override { return BaseData()->EntityID(); }
    std::int32_t PlayerNumber() const { return BaseData()->PlayerNumber(); }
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
    const TeamRelationsManager* RelationsManager() const { return _relationsManager; }
    /// For players that belong to teams.
    virtual std::int32_t TeamNumber() const { return -1; }
    void OnDestroyed() override;

private:
    std::unique_ptr<vexa::Wallet> _wallet;
    TerrainTag _allowUnitMovementMask = TerrainTag::NONE;
    const TeamRelationsManager* _relationsManager = nullptr;
};

/// A player's saved record.
class PlayerPersistentData : public IPlayerPersistentData
{
public:
    PlayerPersistentData() = default;
    explicit PlayerPersistentData(std::int32_t entityID) : _entityID(entityID) {}

    std::int32_t Number = 0;
    std::int32_t TeamNumber = 0;
    bool IsDefeated = false;
    engine::Color Color;
    engine::Ref<PlayerBrain> BrainAsset;
    vexa::PlayerWalletData PlayerWalletData;
    std::int32_t CapitalCityEID = 0;

    std::int32_t EntityID() const override { return _entityID; }
    std::int32_t PlayerNumber() const override { return Number; }
    PlayerBrain* Brain() const override { return BrainAsset.Get(); }
    IWalletData& WalletData() override { return PlayerWalletData; }
    const std::vector<std::int32_t>& OwnedEntities() const override { return _ownedEntities.All(); }
    void RegisterOwnedObject(std::int32_t entityID) override { _ownedEntities.Register(entityID); }
    bool UnregisterOwnedObject(std::int32_t entityID) override { return _ownedEntities.Unregister(entityID); }

    static void Describe(engine::TypeDescription<PlayerPersistentData>& type);

private:
    std::int32_t _entityID = 0;
    OwnedEntityIDs _ownedEntities;
};

/// A player of a match between teams.
class Player : public ABasePlayer
{
public:
    std::shared_ptr<PlayerPersistentData> Data;
    /// Technologies switch these on.
    bool CanDisbandUnits = false;
    bool CanDestroyBuildings = false;

    using ABasePlayer::Initialize;
    void Initialize(std::shared_ptr<PlayerPersistentData> record, ISaveObjectDirty* saveObject,
                    std::span<ABaseCurrencyDefinition* const> currencies, const TeamRelationsManager* relations);
    IPlayerPersistentData* BaseData() const override { return Data.get(); }
    std::int32_t TeamNumber() const override { return Data->TeamNumber; }
};

/// Owned by itself, friendly within a team, else what the manager says; undefined when one is missing.
EntityRelation GetRelation(const TeamRelationsManager& relations, const Player* player1, const Player* player2);

} // namespace vexa
