#include "hexmap/units/ABaseUnit.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "hexmap/cells/HexCell.h"
#include "hexmap/land/OwnedLand.h"
#include "hexmap/players/ABasePlayer.h"
#include "hexmap/presets/BaseUnitPreset.h"
#include "hexmap/research/TechnologyPresets.h"

namespace vexa
{

// --- Life ---

void ABaseUnit::Initialize()
{
    Bonuses.clear();
    SetUnitState(std::make_shared<UnitStateNormal>(*this, EntityRelation::Undefined));
}

void ABaseUnit::UpdateGraphic()
{
    if (_graphic)
        _graphic->UpdateState(*this);
}

void ABaseUnit::RemoveFromGameWorld()
{
    _onMapEntityRemoveFromMap.Dispatch(*this);
    _onMapEntityRemoveFromMap.Clear();
    OnUnitSelected.Clear();
    OnUnitDeselected.Clear();
    UnregisterAllOwnedEntities(true, false);
    UnregisterFromOwner(true);
    SetEntityLocation(nullptr);
    Destroy();
}

void ABaseUnit::Destroy()
{
    engine::DestroyNow(&GetSceneObject());
}

void ABaseUnit::OnDestroyed()
{
    SetUnitState(nullptr);
    UnregisterAllOwnedEntities(false, true);
    UnregisterFromOwnerSilently(false);
    _onMapEntityDestroy.Dispatch(*this);
    _onMapEntityDestroy.Clear();
    if (const auto graphic = std::move(_graphic))
        graphic->Destroy();
    SetEntityLocation(nullptr);
}

void ABaseUnit::SetEntityLocation(IMapEntityLocation* location)
{
    _entityLocation = location;
    ReleaseCachedPaths();
    UpdateUnitStatBonuses();
}

void ABaseUnit::DispatchOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner)
{
    UpdateUnitStatBonuses();
    AOwnedOwnerObject::DispatchOwnerChanged(newOwner, previousOwner);
}

void ABaseUnit::ParentOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner)
{
    AOwnedOwnerObject::ParentOwnerChanged(newOwner, previousOwner);
    auto* bus = AGame::Service<IMapEventAggregator>();
    const ABaseCell* cell = Cell();
    const Player* player = GetRootPlayerOwner(newOwner);
    if (bus && cell && player)
        bus->Trigger(RevealCellsInRadiusEvent(dynamic_cast<const AHexagonCell&>(*cell).CubeCoord(),
                                              BaseData()->ViewDistance(), player->PlayerNumber()));
}

glm::vec3 ABaseUnit::GetPosition() const
{
    const ABaseCell* cell = Cell();
    return cell ? cell->GetTransform().LocalPosition() : glm::vec3(0);
}

void ABaseUnit::SetIsMoving(bool moving)
{
    if (_isMoving == moving)
        return;
    _isMoving = moving;
    OnUnitMovingChange.Dispatch(moving);
}

// --- Its turn ---

void ABaseUnit::OnStartTurn(IGameWorldState&)
{
    ResetMovementPoints();
    ResetActionPoints();
    SetNewState<UnitStateNormal>(EntityRelation::Owned);
}

void ABaseUnit::OnEndTurn(IGameWorldState&)
{
    ReleaseCachedPaths();
    SetNewState<UnitStateNormal>(EntityRelation::Undefined);
}

void ABaseUnit::UpdateUnitStatBonuses()
{
    Bonuses.clear();
    const Player* player = CastRootOwnerToPlayer(this);
    if (!player || !player->ResearchTree)
        return;
    for (const auto* technology : player->ResearchTree->GetUnlockedTechnologyPresets<UnitBonusStatsTechnologyPreset>())
        if (technology->IsValidFor(*this))
            Bonuses.push_back(technology);
}

bool ABaseUnit::SpendActionPoint()
{
    const int points = BaseData()->ActionPoints();
    if (points <= 0)
        return false;
    BaseData()->SetActionPoints(points - 1);
    if (points == 1)
        BaseData()->SetMovementPoints(0);
    return true;
}

bool ABaseUnit::CanGatherResources(IGameWorldState& world) const
{
    const Player* player = CastRootOwnerToPlayer(this);
    ABaseCell* cell = Cell();
    return player && player->ResearchTree && cell &&
           IsAnyCellUnitTechnologyAvailable(*player->ResearchTree, world, *cell);
}

bool ABaseUnit::IsReadyToLevelUp() const
{
    const IBaseUnitData& data = *BaseData();
    return data.Level() < data.MaxLevel() && data.KillCount() >= data.KillCountToLevelUp();
}

bool ABaseUnit::LevelUp()
{
    if (!IsReadyToLevelUp())
        return false;
    IBaseUnitData& data = *BaseData();
    data.SetKillCount(data.KillCount() - data.KillCountToLevelUp());
    data.SetLevel(data.Level() + 1);
    OnLeveledUp();
    return true;
}

// --- Marks and taps ---

void ABaseUnit::SetUnitState(std::shared_ptr<vexa::UnitState> state)
{
    _unitState = std::move(state);
    OnUnitStateChanged();
    OnStateChanged.Dispatch(*this);
}

void ABaseUnit::SetState(std::shared_ptr<vexa::UnitState> state)
{
    if (const auto present = _unitState)
        present->MakeTransition(std::move(state));
}

void ABaseUnit::UnMark()
{
    if (_unitState)
        SetNewState<UnitStateNormal>(_unitState->Relation());
}

void ABaseUnit::UnitSelectedHandler(EntityRelation relation)
{
    SetNewState<UnitStateMarkedAsSelected>(relation);
    OnUnitSelected.Dispatch(*this);
}

void ABaseUnit::OnClicked()
{
    if (auto* bus = AGame::Service<IMapEventAggregator>())
        bus->Trigger(UnitClickedEvent(this));
}

// --- Rest ---

void BasicUnitHealing::OnCreated()
{
    _unit = GetSceneObject().GetComponent<ABaseUnit>();
}

bool BasicUnitHealing::IsHealAvailable() const
{
    const IBaseUnitData* data = _unit ? _unit->BaseData() : nullptr;
    const auto* healable = dynamic_cast<const IHealableUnit*>(data);
    return healable && healable->IsHealAvailable() && data->ActionPoints() == data->TotalActionPoints() &&
           data->MovementPoints() == data->TotalMovementPoints() && data->HitPoints() < data->TotalHitPoints();
}

int BasicUnitHealing::HealAmount() const
{
    const auto* healable = _unit ? dynamic_cast<const IHealableUnit*>(_unit->BaseData()) : nullptr;
    if (!healable || !healable->IsHealAvailable())
        return 0;
    const ABaseCell* cell = _unit->Cell();
    const Player* player = CastRootOwnerToPlayer(_unit.Get());
    const bool isOwnLand = cell && player && GetLandPlayer(*cell) == player;
    return healable->BaseHealAmount() * (isOwnLand ? OwnedLandMultiplier : 1);
}

int BasicUnitHealing::Heal()
{
    const int amount = HealAmount();
    if (amount <= 0)
        return 0;
    _unit->BaseData()->ChangeHitPointsBy(amount, true);
    return amount;
}

void BasicUnitHealing::Describe(engine::TypeDescription<BasicUnitHealing>& type)
{
    type.Field("OwnedLandMultiplier", &BasicUnitHealing::OwnedLandMultiplier);
}

void UnitBonusStats::Describe(engine::TypeDescription<UnitBonusStats>& type)
{
    type.Field("Defense", &UnitBonusStats::Defense);
}

} // namespace vexa
