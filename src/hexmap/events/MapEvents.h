#pragma once

#include "economy/CurrencyAmount.h"
#include "engine/base/Value.h"
#include "hexmap/coordinates/CubeCoordinates.h"
#include "hexmap/events/MapEventAggregator.h"

#include <glm/vec3.hpp>
#include <vector>

namespace vexa
{

class ABaseCell;
class ABaseUnit;
class AGameState;
class AGameStateController;
class BaseCity;
class CellPath;
class IMapEntity;
class IOwnerEntity;
class Research;
class TechnologyPreset;

// What the parts of a level tell each other. Records hold plain pointers: they are read while the event is raised and
// not kept.

// --- The turn ---

struct GameStateChangedEvent : IEvent
{
    GameStateChangedEvent(AGameStateController* controller, AGameState* state)
        : GameStateController(controller), GameState(state)
    {
    }
    AGameStateController* GameStateController;
    AGameState* GameState;
};

struct AddCurrencyToPlayerEvent : IEvent
{
    AddCurrencyToPlayerEvent(std::vector<CurrencyAmountInt> amounts, int playerNumber, IMapEntity* source = nullptr,
                             engine::Value param = {})
        : CurrencyAmountsInt(std::move(amounts)), ToPlayerNumber(playerNumber), SourceEntity(source),
          Param(std::move(param))
    {
    }
    AddCurrencyToPlayerEvent(CurrencyAmountInt amount, int playerNumber, IMapEntity* source = nullptr,
                             engine::Value param = {})
        : AddCurrencyToPlayerEvent(std::vector{std::move(amount)}, playerNumber, source, std::move(param))
    {
    }
    std::vector<CurrencyAmountInt> CurrencyAmountsInt;
    int ToPlayerNumber;
    IMapEntity* SourceEntity;
    engine::Value Param;
};

struct EndTurnClickedEvent : IEvent
{
};

struct EndTurnEvent : IPlayerActionEvent
{
    explicit EndTurnEvent(int playerNumber) : PlayerNumber(playerNumber) {}
    int PlayerNumber;
};

struct LocalPlayerUpdateActionsEvent : IEvent
{
};
struct PerTurnIncomeChangedEvent : IEvent
{
};

struct SetObserverEvent : IEvent
{
    explicit SetObserverEvent(int playerNumber) : ObserverPlayerNumber(playerNumber) {}
    int ObserverPlayerNumber;
};

struct SkipAnimationEvent : IEvent
{
};

// --- Selection ---

struct DeselectAllEvent : IEvent
{
};
struct UpdateSelectionEvent : IEvent
{
};

struct SelectCellEvent : IEvent
{
    explicit SelectCellEvent(ABaseCell* cell) : Cell(cell) {}
    ABaseCell* Cell;
};
struct SelectUnitEvent : IEvent
{
    explicit SelectUnitEvent(ABaseUnit* unit) : Unit(unit) {}
    ABaseUnit* Unit;
};
struct SelectUnitOnCellEvent : IEvent
{
    explicit SelectUnitOnCellEvent(ABaseCell* cell) : Cell(cell) {}
    ABaseCell* Cell;
};

// --- Cells ---

struct CellClickedEvent : IEvent
{
    CellClickedEvent(ABaseCell* cell, const glm::vec3& position) : Cell(cell), Position(position) {}
    ABaseCell* Cell;
    /// Of the tap, in the world.
    glm::vec3 Position;
};
struct CellHighlightedEvent : IEvent
{
    explicit CellHighlightedEvent(ABaseCell* cell) : Cell(cell) {}
    ABaseCell* Cell;
};
struct CellDehighlightedEvent : IEvent
{
    explicit CellDehighlightedEvent(ABaseCell* cell) : Cell(cell) {}
    ABaseCell* Cell;
};
struct CellSelectedEvent : IEvent
{
    explicit CellSelectedEvent(ABaseCell* cell) : Cell(cell) {}
    ABaseCell* Cell;
};
struct CellDeselectedEvent : IEvent
{
    explicit CellDeselectedEvent(ABaseCell* cell) : Cell(cell) {}
    ABaseCell* Cell;
};

struct CellChangeEvent : IEvent
{
    enum class ChangeType
    {
        EntityAdded,
        EntityRemove
    };
    CellChangeEvent(ABaseCell* cell, ChangeType change, IMapEntity* entity)
        : Cell(cell), Change(change), MapEntity(entity)
    {
    }
    ABaseCell* Cell;
    ChangeType Change;
    IMapEntity* MapEntity;
};

struct RevealCellsInRadiusEvent : IEvent
{
    RevealCellsInRadiusEvent(const CubeCoordinates& center, int radius, int playerNumber)
        : CenterHexPosition(center), Radius(radius), ForPlayerNumber(playerNumber)
    {
    }
    CubeCoordinates CenterHexPosition;
    int Radius;
    int ForPlayerNumber;
};

/// The first thing that a player sees is its city: the map opens up around it, ring after ring.
struct DoSpiralRevealEvent : IEvent
{
    DoSpiralRevealEvent(const vexa::CubeCoordinates& center, vexa::HexGridType gridType, int observer)
        : CubeCoordinates(center), HexGridType(gridType), Observer(observer)
    {
    }
    vexa::CubeCoordinates CubeCoordinates;
    vexa::HexGridType HexGridType;
    int Observer;
};

// --- Units and cities ---

struct UnitClickedEvent : IEvent
{
    explicit UnitClickedEvent(ABaseUnit* unit) : Unit(unit) {}
    ABaseUnit* Unit;
};
struct UnitMoveEvent : IPlayerActionEvent
{
    UnitMoveEvent(ABaseUnit* unit, const vexa::CellPath* path, int playerNumber)
        : Unit(unit), CellPath(path), PlayerNumber(playerNumber)
    {
    }
    ABaseUnit* Unit;
    const vexa::CellPath* CellPath;
    int PlayerNumber;
};
struct UnitAttackEvent : IPlayerActionEvent
{
    UnitAttackEvent(ABaseUnit* attacker, ABaseUnit* target, int playerNumber, bool replaceDefeatedUnit)
        : Attacker(attacker), Target(target), PlayerNumber(playerNumber), ReplaceDefeatedUnit(replaceDefeatedUnit)
    {
    }
    ABaseUnit* Attacker;
    ABaseUnit* Target;
    int PlayerNumber;
    bool ReplaceDefeatedUnit;
};
struct UnitAttackedEvent : IEvent
{
    UnitAttackedEvent(ABaseUnit* attacker, ABaseUnit* defender, int damage)
        : Attacker(attacker), Defender(defender), Damage(damage)
    {
    }
    ABaseUnit* Attacker;
    ABaseUnit* Defender;
    int Damage;
};
struct UnitLevelUpEvent : IPlayerActionEvent
{
    explicit UnitLevelUpEvent(ABaseUnit* unit) : Unit(unit) {}
    ABaseUnit* Unit;
};
struct CaptureCityByUnitEvent : IPlayerActionEvent
{
    explicit CaptureCityByUnitEvent(ABaseUnit* unit) : CaptureByUnit(unit) {}
    ABaseUnit* CaptureByUnit;
};
struct AddPopulationToCityEvent : IEvent
{
    AddPopulationToCityEvent(BaseCity* city, int amount, IMapEntity* source, engine::Value param = {})
        : TargetCity(city), Amount(amount), SourceEntity(source), Param(std::move(param))
    {
    }
    BaseCity* TargetCity;
    int Amount;
    IMapEntity* SourceEntity;
    engine::Value Param;
};
struct CityLevelledUpEvent : IEvent
{
    explicit CityLevelledUpEvent(BaseCity* city) : City(city) {}
    BaseCity* City;
};

// --- Actors and research ---

struct ActorsChangedEvent : IEvent
{
    explicit ActorsChangedEvent(int count) : ActorCount(count) {}
    int ActorCount;
};
struct SelectNextActorEvent : IEvent
{
};
struct UseTechnologyOnCellEvent : IPlayerActionEvent
{
    UseTechnologyOnCellEvent(const vexa::TechnologyPreset* technology, ABaseCell* cell, IOwnerEntity* overrideOwner,
                             int playerNumber)
        : TechnologyPreset(technology), OnCell(cell), OverrideOwner(overrideOwner), PlayerNumber(playerNumber)
    {
    }
    const vexa::TechnologyPreset* TechnologyPreset;
    ABaseCell* OnCell;
    IOwnerEntity* OverrideOwner;
    int PlayerNumber;
};
struct AvailableResearchChangedEvent : IEvent
{
    explicit AvailableResearchChangedEvent(int count) : AvailableResearchCount(count) {}
    int AvailableResearchCount;
};
struct ResearchUnlockedEvent : IEvent
{
    explicit ResearchUnlockedEvent(vexa::Research* research) : Research(research) {}
    vexa::Research* Research;
};

} // namespace vexa
