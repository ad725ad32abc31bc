#include "level/objects/ObjectActions.h"

#include "level/events/LevelEvents.h"
#include "level/objects/SpecialMapObjectPresets.h"

#include <algorithm>

namespace skarn
{
namespace
{

void Shake(const SkarnGameWorld& world, ShakeCameraEvent::ShakeType strength)
{
    world.MapEventAggregator->Trigger(ShakeCameraEvent(strength));
}

} // namespace

// --- Geyser ---

engine::Routine GeyserRevealCellsSAction::RoutineMethod()
{
    constexpr float FlightSeconds = 0.5f;
    co_await engine::NextFrame();

    SkarnHexCell* target = PickTarget(*_cellsToChooseFrom);
    if (!target)
    {
        if (_isLastProjectile)
            _geyserObject->SetDeactivatedState();
        co_return;
    }
    if (_incrementCombo)
        RaiseCombo();
    Convert({target});
    const glm::vec3 from = _geyserObject->GetPosition();
    const glm::vec3 to = target->GetTransform().Position();
    SetUpWave(to, std::max(1.0f, ExtentFrom(to) + 1) + 2 * CellRadius());
    // With haste only the first drop waits for the camera; then it is there, until it goes home.
    const bool isAwaited = _incrementCombo || World().Haste == 0 || World().IsTooFastToFollow();
    const float wait = isAwaited ? FocusOn(from, 3 * Distance()) : 0;
    co_await engine::NextFrame();

    StartWave({.ConvertTime = wait + FlightSeconds, .PayHeight = from.y});
    co_await MoveWaveUntil(FlightSeconds);
    Explode();
    if (!World().IsTooFastToFollow() && !IsInSight(to, 3 * Distance()))
        World().MapEventAggregator->Trigger(FocusCameraEvent(to));
    const auto& preset = static_cast<const SkarnGeyserMapObjectPreset&>(*_geyserObject->BuildablePreset());
    const glm::vec3 up(0, 10, 0);
    const FlightPath path{{from, from + up, to + up, to}};
    co_await Throw(preset.GeyserProjectileTemplate, path);
    ShowBurst(World(), preset.GeyserExplosionTemplate, to);
    World().PlayInChain("Hex_Geyser_Impact");
    while (MoveWave())
        co_await engine::NextFrame();
}

void GeyserRevealCellsSAction::Explode()
{
    Shake(World(), ShakeCameraEvent::ShakeType::light);
    _geyserObject->TriggerAnimation("Explode");
    World().PlayInChain("Hex_Geyser");
    if (_isLastProjectile)
        _geyserObject->SetDeactivatedState();
}

// --- Oracle ---

ConversionResult OracleSAction::CellsToUncover() const
{
    ConversionResult cells;
    const auto uncover = [&cells](SkarnHexCell* cell)
    {
        cells.CellsToUpdate.push_back(cell);
        if (cell->IsRevealed())
            return;
        cells.CellsToReveal.push_back(cell);
        if (cell->IsShadow())
            cells.ShadowsToHide.push_back(cell);
    };
    uncover(_targetCell.Get());
    for (const vexa::Direction side : vexa::AllDirections)
        if (SkarnHexCell* cell = _targetCell->Neighbor(side))
            uncover(cell);

    const vexa::HexGridType grid = _targetCell->HexGridType;
    const auto center = vexa::CubeCoordinates::FromOffsetCoords(_targetCell->OffsetCoord(), grid);
    for (const vexa::CubeCoordinates& away : vexa::CubeCoordinates::LengthTwoDirectionVectors)
        if (SkarnHexCell* cell = World().GetCell((center + away).ToOffsetCoord(grid));
            cell && !cell->IsRevealed() && !cell->IsShadow())
            cells.ShadowsToReveal.push_back(cell);
    return cells;
}

engine::Routine OracleSAction::RoutineMethod()
{
    constexpr float SecondsAtOracle = 0.3f;
    constexpr float SecondsToGoThere = 1.5f;
    co_await engine::NextFrame();

    RaiseCombo();
    Reveal(CellsToUncover());
    const glm::vec3 target = _targetCell->GetTransform().Position();
    SetUpWave(target, 6 * CellRadius());
    // With haste the eye goes on from place to place, once the oracle is awake, until it sees all of them from home.
    const bool isAtOracle = _isFirst || World().Haste == 0 || World().IsTooFastToFollow();
    const float leaveAt = isAtOracle ? SecondsAtOracle * ActionsRadiusDelays::RadiusAnimationSpeed : 0;
    StartWave({.ConvertTime = isAtOracle ? FocusOn(_oracleMapObject->GetPosition(), 8 * CellRadius()) : 0});

    const auto& preset = static_cast<const SkarnOracleMapObjectPreset&>(*_oracleMapObject->BuildablePreset());
    bool hasGoneThere = false;
    for (bool hasPuffed = false; MoveWaveSteadily();)
    {
        if (!hasGoneThere && !World().IsTooFastToFollow() && WaveRadius() > leaveAt)
        {
            hasGoneThere = true;
            FocusCameraEvent focus(target, 3 * Distance());
            focus.Duration = SecondsToGoThere / LocalTimeScale();
            World().MapEventAggregator->Trigger(focus);
        }
        // With haste as soon as the land rises there.
        if (!hasPuffed && (World().Haste == 0 ? Radius() > -Looks().CellRevealOffset : RevealRadius() > 0))
        {
            hasPuffed = true;
            ShowBurst(World(), preset.OracleRevealParticlesTemplate, target + glm::vec3(0, 0.5f, 0));
            World().PlayInChain("Hex_Oracle_Impact");
        }
        co_await engine::NextFrame();
    }
}

void OracleSAction::OnWaveLeaves()
{
    _oracleMapObject->TriggerOracleAnimation();
    World().PlayInChain("Hex_Oracle");
    Shake(World(), ShakeCameraEvent::ShakeType::light);
}

// --- Volcano ---

engine::Routine VolcanoSAction::RoutineMethod()
{
    co_await engine::NextFrame();

    RaiseCombo();
    const glm::vec3 center = _volcanoObject->GetPosition();
    Convert(_cellsToConvertInput, _forceConvert);
    SetUpWave(center, ExtentFrom(center) + 2 * CellRadius());
    const float wait = FocusOn(center, std::max(3 * Distance(), 8 * CellRadius()));
    co_await engine::NextFrame();

    for (StartWave({.ConvertTime = wait, .PayHeight = center.y}); MoveWave();)
        co_await engine::NextFrame();
}

void VolcanoSAction::OnWaveLeaves()
{
    Shake(World(), ShakeCameraEvent::ShakeType::medium);
    _volcanoObject->TriggerAnimation("Explode");
    _volcanoObject->SetDeactivatedState();
    World().PlayInChain("Hex_Volcano");
}

// --- Runestone ---

engine::Routine RunestoneSAction::RoutineMethod()
{
    co_await engine::NextFrame();

    RaiseCombo();
    const glm::vec3 center = _runestoneMapObject->GetPosition();
    ConvertLines(_runestoneMapObject->Cell(), true);
    _speedModifier = HasTakenNothing() ? 1.5f : 1;
    SetUpWave(center, std::max(ExtentFrom(center), MaxDistance()) + 4 * CellRadius());
    co_await engine::NextFrame();

    const float wait = FocusOn(FlightStart(), 10 * CellRadius());
    for (StartWave({.ConvertTime = wait, .PayHeight = PayHeight()}); MoveWave(_speedModifier);)
    {
        MoveProjectiles();
        co_await engine::NextFrame();
    }
}

void RunestoneSAction::OnWaveLeaves()
{
    _runestoneMapObject->TriggerAnimation("Activate");
    Shake(World(), ShakeCameraEvent::ShakeType::light);
    World().PlayInChain("Hex_Rune_Stone_Activation");
}

void RunestoneSAction::OnProjectilesFly()
{
    // They take its light along: later it would go out like a lamp.
    _runestoneMapObject->SetDeactivatedState();
    const bool isOne = Flights().size() == 1;
    // A single one that wins nothing leaves the map: the camera stays with the land.
    if (World().IsTooFastToFollow() || (isOne && HasTakenNothing()))
        return;
    FocusCameraEvent focus = isOne
                                 ? FocusCameraEvent(Flights().front().Target, 8 * CellRadius())
                                 : FocusCameraEvent(_runestoneMapObject->GetPosition(), Distance() + 2 * CellRadius());
    focus.Duration = Distance() / ActionsRadiusDelays::RadiusAnimationSpeed * 0.5f;
    World().MapEventAggregator->Trigger(focus);
}

} // namespace skarn
