#pragma once

#include "hexmap/entities/AMapObject.h"
#include "hexmap/paths/Pathfinding.h"
#include "hexmap/units/IBaseUnitData.h"
#include "hexmap/units/UnitState.h"

#include <optional>

namespace vexa
{

class ATransportUnit;
class IGameWorldState;

/// What a technology adds to units on certain ground.
class UnitBonusStats : public engine::Asset
{
public:
    int Defense = 0;
    static void Describe(engine::TypeDescription<UnitBonusStats>& type);
};

class IUnitBonusStatsProvider
{
public:
    virtual ~IUnitBonusStatsProvider() = default;
    virtual const vexa::UnitBonusStats* UnitBonusStats() const = 0;
};

/// A piece that moves over the map and fights: it stands on a cell or in a transport, belongs to a player through the
/// tree of owners, and gets new points with every turn. What happens when it is told to move or to attack is up to the
/// game; these are the rules to do it with.
class ABaseUnit : public AOwnedOwnerObject,
                  public virtual IMapObject,
                  public virtual IVisualMapEntity,
                  public ISelectableMapObject,
                  public IOnWorldAwake,
                  public ICellMovable
{
public:
    engine::Event<ABaseUnit&> OnStateChanged;
    engine::Event<ABaseUnit&> OnUnitSelected;
    engine::Event<ABaseUnit&> OnUnitDeselected;
    engine::Event<bool> OnUnitMovingChange;

    /// The technologies that help it where it stands.
    std::vector<const IUnitBonusStatsProvider*> Bonuses;

    virtual IBaseUnitData* BaseData() const = 0;
    std::int32_t EntityID() const override { return BaseData()->BaseUnitPersistentData()->EntityID(); }
    BaseUnitPersistentData* PersistentData() const override
    {
        return BaseData() ? BaseData()->BaseUnitPersistentData() : nullptr;
    }
    const AMapObjectPreset* SelectablePreset() const override { return Preset(); }
    ABaseUnit* AsUnit() override { return this; }
    bool IsDestroyed() const { return !BaseData() || BaseData()->HitPoints() <= 0; }

    IMapEntityGraphic* Graphic() const override { return _graphic.get(); }
    void SetGraphic(std::unique_ptr<IMapEntityGraphic> graphic) { _graphic = std::move(graphic); }
    void UpdateGraphic();

    // --- Where it is ---

    IMapEntityLocation* EntityLocation() const override { return _entityLocation.Get(); }
    virtual void SetEntityLocation(IMapEntityLocation* location);
    /// Null in a transport and off the map.
    ABaseCell* Cell() const { return CastToBaseCell(EntityLocation()); }
    /// The one that carries it, if any.
    ATransportUnit* CastLocationToTransportUnit() const;
    /// That of its cell; 0 when it stands on none.
    glm::vec3 GetPosition() const override;
    bool IsMoving() const { return _isMoving; }
    void SetIsMoving(bool moving);

    // --- Its turn ---

    void OnWorldAwake(IGameWorldState&) override { UpdateUnitStatBonuses(); }
    /// Anew from the technologies of its player.
    virtual void UpdateUnitStatBonuses();
    virtual void OnStartTurn(IGameWorldState& world);
    virtual void OnEndTurn(IGameWorldState& world);
    void ResetMovementPoints() { BaseData()->SetMovementPoints(BaseData()->TotalMovementPoints()); }
    void ResetActionPoints() { BaseData()->SetActionPoints(BaseData()->TotalActionPoints()); }
    void ResetHitPoints(bool notify) { BaseData()->SetHitPoints(BaseData()->TotalHitPoints(), notify); }
    /// False when there is none left. The last one ends its movement too.
    bool SpendActionPoint();
    /// Is there something on its cell that a unit can use?
    bool CanGatherResources(IGameWorldState& world) const;
    bool IsReadyToLevelUp() const;
    /// One level at a time; the kills beyond it count for the next.
    bool LevelUp();

    // --- Marks and taps ---

    const std::shared_ptr<vexa::UnitState>& UnitState() const { return _unitState; }
    void SetUnitState(std::shared_ptr<vexa::UnitState> state);
    /// As far as the present state lets it.
    void SetState(std::shared_ptr<vexa::UnitState> state);
    template <class T>
    void SetNewState(EntityRelation relation)
    {
        SetState(std::make_shared<T>(*this, relation));
    }
    template <class T>
    bool IsInState() const
    {
        return dynamic_cast<const T*>(_unitState.get()) != nullptr;
    }
    /// Still what it is to the player who looks at it.
    void UnMark();
    virtual void UnitSelectedHandler(EntityRelation relation);
    virtual void UnitDeselectedHandler() { OnUnitDeselected.Dispatch(*this); }
    virtual void OnClicked();

    // --- Where it may go ---

    bool IsCellVisible(const ABaseCell& cell) const override;
    /// Ground is closed when it is forbidden and neither the unit nor its player is allowed on it.
    bool IsCellAccessible(const ABaseCell& cell) const override;
    bool IsCellMovableTo(const ABaseCell& cell) const override { return !cell.IsTaken(); }
    bool IsCellTraversable(const ABaseCell& cell, const ABaseCell& fromCell) const override;
    int GetMovementCost(const ABaseCell& fromCell, const ABaseCell& toCell, int currentCost) const override;
    int MovementPoints() const override { return BaseData()->MovementPoints(); }

    /// All cells that it can go to with so many times its movement points. Kept until the next ones, its next place or
    /// the turn's end.
    const CellPaths& CreateCachedPaths(float movementFactor, bool useVisibilityCheck);
    /// The same without keeping them.
    CellPaths CreatePaths(float movementFactor, bool useVisibilityCheck) const;
    CellPaths CachePathsInDistance(int maxDistance, bool useVisibilityCheck) const;
    const CellPaths* GetCurrentCachedPaths() const { return _cachedPaths ? &*_cachedPaths : nullptr; }
    void ReleaseCachedPaths() { _cachedPaths.reset(); }
    virtual bool IsAnyPathAvailable(bool useVisibilityCheck) const;
    /// As much of the path as it can walk now.
    virtual CellPath GetPathTowards(const CellPath& cellPath) const;
    /// To any of these cells, however far: a cached path, else the cheapest way through them.
    CellPath FindCellPath(std::span<ABaseCell* const> cells, const ABaseCell& destination) const;
    std::vector<ABaseCell*> FindPath(std::span<ABaseCell* const> cells, const ABaseCell& destination) const
    {
        return FindCellPath(cells, destination).Path;
    }
    /// Without the neighbours that the cells keep, it looks for them among these cells.
    virtual GraphEdges GetGraphEdges(std::span<ABaseCell* const> cells, bool cachedNeighbors = true) const;

    // --- Fights ---

    virtual bool CanAttackUnit(const ABaseUnit& other, const ABaseCell& fromCell, bool onlyIfEnemy) const;
    bool CanAttackUnit(const ABaseUnit& other, bool onlyIfEnemy) const;
    /// The enemies that it can strike from where it stands.
    std::vector<ABaseUnit*> GetTargets(const IGameWorldState& world) const;
    /// In cells; ABaseCell::FarthestDistance when one of the two is on none.
    int GetDistanceTo(const ABaseCell* cell) const;
    int GetDistanceTo(const ABaseUnit& unit) const { return GetDistanceTo(unit.Cell()); }
    virtual bool IsUnitFriendly(const ABaseUnit& other) const;
    /// Strikes an enemy in range. Its action point and a kill are the caller's to count.
    virtual bool DealDamage(ABaseUnit& otherUnit);
    virtual void Defend(ABaseUnit& attacker, int damage) { TakeDamage(attacker, GetFinalDamageFrom(attacker, damage)); }
    /// The weaker the attacker and the stronger the defender, the less; never less than 1 nor more than the attack.
    virtual int GetFinalDamageFrom(const ABaseUnit& attacker, int attackDamage) const;
    int GetBonusDefence() const;
    virtual void TakeDamage(ABaseUnit& attacker, int damage);

    // --- Its end ---

    /// Defeated: out of the saved records too.
    void RemoveFromGameWorld() override;
    void Destroy() override;
    engine::Event<IMapEntity&>& OnMapEntityRemoveFromMap() override { return _onMapEntityRemoveFromMap; }
    engine::Event<IMapEntity&>& OnMapEntityDestroy() override { return _onMapEntityDestroy; }

protected:
    IOwnerEntityData* OwnerEntityData() const override { return PersistentData(); }
    void DispatchOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner) override;
    /// The new owner sees what is around it.
    void ParentOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner) override;
    /// Whoever derives has its data by now.
    void Initialize();
    virtual void OnUnitStateChanged() {}
    virtual void OnLeveledUp() {}
    void OnDestroyed() override;

private:
    std::shared_ptr<vexa::UnitState> _unitState;
    std::unique_ptr<IMapEntityGraphic> _graphic;
    engine::Ref<IMapEntityLocation> _entityLocation;
    std::optional<CellPaths> _cachedPaths;
    engine::Event<IMapEntity&> _onMapEntityRemoveFromMap;
    engine::Event<IMapEntity&> _onMapEntityDestroy;
    bool _isMoving = false;
};

/// Stands beside a unit that can rest.
class BasicUnitHealing : public engine::Component
{
public:
    /// On land of its own player.
    int OwnedLandMultiplier = 2;

    /// Only for one that is hurt and has done nothing in this turn.
    bool IsHealAvailable() const;
    int HealAmount() const;
    /// Gives the amount. Ask IsHealAvailable first.
    int Heal();

    static void Describe(engine::TypeDescription<BasicUnitHealing>& type);

private:
    void OnCreated() override;
    engine::Ref<ABaseUnit> _unit;
};

} // namespace vexa
