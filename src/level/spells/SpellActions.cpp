#include "level/spells/SpellActions.h"

#include "engine/motion/TransformTweens.h"
#include "foundation/helpers/MathHelper.h"
#include "hexmap/camera/CameraController.h"
#include "hexmap/coordinates/HeadingExtensions.h"
#include "level/events/LevelEvents.h"
#include "level/objects/SkarnForest.h"
#include "level/spells/HeroMoves.h"
#include "level/waves/ConvertSelectedCellsSAction.h"

#include <algorithm>
#include <cmath>

namespace skarn
{
namespace
{

/// How much faster a hero comes to rest once all is won: nobody waits for that.
constexpr float LastSpeed = 5;
/// How much faster what a hero has thrown comes to be seen.
constexpr float ThrowSpeed = 6;

void Tell(const SkarnGameWorld& world, const auto& event)
{
    world.MapEventAggregator->Trigger(event);
}
void ShakeLightly(const SkarnGameWorld& world)
{
    Tell(world, ShakeCameraEvent(ShakeCameraEvent::ShakeType::light));
}

void LookAt(const SkarnGameWorld& world, const glm::vec3& position, float zoomSize, float seconds)
{
    FocusCameraEvent focus(position, zoomSize);
    focus.Duration = seconds;
    Tell(world, world.IsTooFastToFollow() ? FocusCameraEvent() : focus);
}

} // namespace

// --- Fireball ---

engine::Routine PlayerFireballSpellSAction::RoutineMethod()
{
    constexpr float SecondsBeforeCast = 0.5f;
    constexpr float CastSeconds = 0.5f;
    constexpr float FlightSeconds = 1;
    constexpr float ExplosionSeconds = 1.2f;
    co_await engine::NextFrame();

    RaiseCombo();
    if (World().ConvertedAll())
        co_return;
    SkarnPlayerHeroUnit& hero = *World().PlayerHeroUnit;
    LookAt(World(), hero.GetPosition(), 10 * CellRadius(), SecondsBeforeCast);
    co_await Pass(SecondsBeforeCast, DeltaTime);
    hero.SetAnimationScale(TimeScale());
    hero.TriggerCastSpellAnimation();
    World().PlayInChain("Player_Cast_Flare");
    co_await Pass(CastSeconds, DeltaTime);

    const SkarnHexCell* target = PickTarget(World().RevealedUnownedCells());
    if (!target)
        co_return;
    Convert(World().CellsWithin(*target, _areaOfConverting));
    const glm::vec3 from = hero.GetPosition();
    const glm::vec3 to = target->GetTransform().Position();
    const bool isLookedAt = !World().IsTooFastToFollow();
    if (!isLookedAt)
        Tell(World(), FocusCameraEvent());
    SetUpWave(to, std::max(1.0f, ExtentFrom(to) + 1) + 2 * CellRadius());
    co_await engine::NextFrame();

    StartWave({.ConvertTime = (isLookedAt ? SecondsToLook : 0) + FlightSeconds});
    Rush(ThrowSpeed);
    co_await MoveWaveUntil(FlightSeconds);
    Rush(1);
    if (isLookedAt)
        Tell(World(), FocusCameraEvent(to, 8 * CellRadius()));
    // It shows high over the middle of the way and falls steeply.
    const FlightPath path{{(from + to) / 2.0f + glm::vec3(0, 20, 0), (from + 2.0f * to) / 3.0f + glm::vec3(0, 15, 0),
                           (from + 3.0f * to) / 4.0f + glm::vec3(0, 10, 0), to}};
    co_await Throw(_projectile, path);
    ShakeLightly(World());
    ShowBurst(World(), _explosion, to, static_cast<float>(_areaOfConverting / 2 + 1));
    World().PlayInChain("Player_Cast_Flare_Impact");

    float lingering = ExplosionSeconds;
    for (; MoveWave(); lingering -= DeltaTime)
        co_await engine::NextFrame();
    Rush(LastSpeed);
    co_await Pass(lingering, DeltaTime);
}

// --- Shot ---

engine::Routine PlayerProjectileShotSpellAction::RoutineMethod()
{
    constexpr float TurnSeconds = 0.5f;
    constexpr float SwingSeconds = 0.5f;
    constexpr float ConvertSeconds = 1;
    co_await engine::NextFrame();

    SkarnPlayerHeroUnit& hero = *World().PlayerHeroUnit;
    ConvertLines(*hero.Cell, false);
    const glm::vec3 center = hero.Cell->GetTransform().Position();
    SetUpWave(center, ExtentFrom(center) + 4 * CellRadius());
    co_await engine::NextFrame();

    const float convertSeconds = ConvertSeconds + FocusOn(FlightStart(), 8 * CellRadius());
    co_await TurnHero(hero, vexa::ToQuaternion(Directions().front()), TurnSeconds, DeltaTime);
    hero.TriggerCastSpellAnimation();
    // With haste the ring leaves when the hero has swung its staff.
    Rush(convertSeconds / SwingSeconds);
    for (StartWave({.ConvertTime = convertSeconds, .PayHeight = PayHeight()}); MoveWave();)
    {
        MoveProjectiles();
        co_await engine::NextFrame();
    }
    Rush(LastSpeed);
    co_await TurnHero(hero, vexa::ToQuaternion(vexa::Direction::S), TurnSeconds, DeltaTime);
}

void PlayerProjectileShotSpellAction::OnWaveLeaves()
{
    Rush(1);
    ShakeLightly(World());
    World().PlayInChain("Hex_Rune_Stone_Activation");
}

void PlayerProjectileShotSpellAction::OnProjectilesFly()
{
    const float seconds = Distance() / ActionsRadiusDelays::RadiusAnimationSpeed * 0.5f;
    if (Flights().size() > 1)
        LookAt(World(), World().PlayerHeroUnit->GetPosition(), Distance() + 2 * CellRadius(), seconds);
    else if (!World().IsTooFastToFollow())
    {
        // The camera rides along with a single one.
        FocusCameraEvent focus(Flights().front().Target);
        focus.Duration = seconds;
        Tell(World(), focus);
    }
}

// --- Leap ---

void PlayerMoveHeroSpellSAction::ConvertAroundTarget()
{
    SkarnCells around;
    for (const vexa::Direction side : vexa::AllDirections)
        if (SkarnHexCell* cell = _targetCell->Neighbor(side); cell && !cell->IsOwned() && cell->IsConvertible())
            around.push_back(cell);
    Convert(around);
    const glm::vec3 center = _targetCell->GetTransform().Position();
    SetUpWave(center, ExtentFrom(center) + 2 * CellRadius());
    StartWave({.PayHeight = center.y});
}

engine::Routine PlayerMoveHeroSpellSAction::RoutineMethod()
{
    constexpr float TurnSeconds = 1;
    constexpr float RestSeconds = 1;
    constexpr float LeapSeconds = 0.3f;
    constexpr float FallSeconds = 0.2f;
    const glm::vec3 high(0, 80, 0);
    co_await engine::NextFrame();

    ConvertAroundTarget();
    SkarnPlayerHeroUnit& hero = *World().PlayerHeroUnit;
    const glm::vec3 there = _targetCell->GetTransform().Position();
    const glm::vec3 way = there - hero.GetPosition();
    Rush(LastSpeed);
    if (glm::length(way) > 0)
        co_await TurnHero(hero, glm::angleAxis(std::atan2(way.x, way.z), glm::vec3(0, 1, 0)), TurnSeconds, DeltaTime);
    co_await Pass(RestSeconds, DeltaTime);

    const auto modelPlace = [&hero]
    {
        const engine::Transform* model = hero.Graphic() ? hero.Graphic()->ModelTransform() : nullptr;
        return model ? model->Position() : hero.GetPosition();
    };
    Rush(1);
    World().PlayInChain("Hex_Oracle");
    ShowBurst(World(), _landParticles, modelPlace(), 3);
    ShakeLightly(World());
    // This frame still has the time of one that rushes.
    co_await engine::NextFrame();
    co_await MoveHero(hero, modelPlace() + high, LeapSeconds, DeltaTime);
    FocusOn(there, 8 * CellRadius());
    co_await Pass(RestSeconds, DeltaTime);

    // The ring grows while the hero falls.
    bool isMoving = true;
    for (float time = 0; time <= FallSeconds;)
    {
        time += DeltaTime;
        const float left = std::max(0.0f, 1 - time / FallSeconds);
        hero.MoveToPosition(there + high * (left * left)); // Slower near the ground, or nobody would see him come.
        isMoving = MoveWave();
        co_await engine::NextFrame();
    }
    World().PlayInChain("Hex_Rune_Stone_Impact");
    ShowBurst(World(), _landParticles, there, 5);
    ShakeLightly(World());
    while (isMoving && MoveWave())
        co_await engine::NextFrame();

    hero.Cell = _targetCell;
    World().RecalculateDistanceFromOrigin();
    // All land is framed together with the hero.
    Tell(World(), ActShownEvent());
    Rush(LastSpeed);
    co_await TurnHero(hero, vexa::ToQuaternion(vexa::Direction::S), TurnSeconds, DeltaTime);
    Rush(2 * LastSpeed);
    co_await Pass(RestSeconds, DeltaTime);
}

// --- Things ---

SkarnCells PlayerSpawnObjectSpellSAction::ChooseCells() const
{
    SkarnCells cells;
    for (SkarnHexCell* cell : vexa::MathHelper::RandomItemEnumerate(_world->RevealedUnownedCells()))
        if (cell->IsRevealed() && !cell->IsOwned() && cell->IsConvertible() &&
            !cell->GetCellEntityOfType<ISpecialMapObject>())
            cells.push_back(cell);
    // Beside the region first, and there where no trees are in the way.
    std::ranges::stable_sort(
        cells, {},
        [](const SkarnHexCell* cell)
        { return std::pair(!cell->IsNeighbouringCell(), cell->GetCellEntityOfType<SkarnForest>() != nullptr); });
    cells.resize(std::min(cells.size(), static_cast<std::size_t>(std::max(0, _numberOfSpawnedObjects))));
    return cells;
}

engine::Routine PlayerSpawnObjectSpellSAction::RoutineMethod()
{
    constexpr float CastSeconds = 0.6f;
    constexpr float FrameSeconds = 1;
    constexpr float SecondsBetween = 0.2f;
    const SkarnCells cells = ChooseCells();
    if (cells.empty())
        co_return;

    _world->PlayerHeroUnit->SetAnimationScale(TimeScale());
    _world->PlayerHeroUnit->TriggerCastSpellAnimation();
    _world->PlayInChain("Hero_Spell_Cast");
    co_await Pass(CastSeconds, DeltaTime);

    glm::vec3 lowest = cells.front()->GetTransform().Position();
    glm::vec3 highest = lowest;
    for (const SkarnHexCell* cell : cells)
    {
        const glm::vec3 place = cell->GetTransform().Position();
        lowest = {std::min(lowest.x, place.x), lowest.y, std::min(lowest.z, place.z)};
        highest = {std::max(highest.x, place.x), highest.y, std::max(highest.z, place.z)};
    }
    const glm::vec3 size = highest - lowest;
    LookAt(*_world, (highest + lowest) / 2.0f,
           std::max(size.x, size.z) + 10 * _world->WorldGraphics->HexSize().OuterRadius, FrameSeconds);
    co_await Pass(FrameSeconds, DeltaTime);

    for (SkarnHexCell* cell : cells)
    {
        co_await Pass(SecondsBetween, DeltaTime);
        ShowBurst(*_world, _spawnParticles, cell->GetTransform().Position());
        _world->PlayInChain("Hero_Spell_Spawn");
        cell->Looks().ClearTrees(SecondsBetween / LocalTimeScale());
        co_await Pass(SecondsBetween, DeltaTime);
        Spawn(*cell);
    }
    Tell(*_world, ActShownEvent());
    co_await Pass(_revealTime, DeltaTime);
}

void PlayerSpawnObjectSpellSAction::Spawn(SkarnHexCell& cell)
{
    const auto object = _world->CreateNewBuildableMapObject(*_objectToSpawn, cell, nullptr, vexa::Direction::N);
    if (!object)
        return;
    if (_setupObject)
        _setupObject(*object);
    if (_triggerSpawnedObjects && dynamic_cast<ISpecialMapObject*>(object.get()))
        _world->PlayNext(std::make_shared<ConvertSelectedCellsSAction>(*_world, cell, SkarnCells{&cell}, true));
    Rise(*object);
    ShakeLightly(*_world);
}

void PlayerSpawnObjectSpellSAction::Rise(const vexa::IBuildableMapObject& object) const
{
    engine::Transform* model = object.Graphic() ? object.Graphic()->ModelTransform() : nullptr;
    if (!model)
        return;
    const glm::vec3 place = object.GetPosition();
    model->SetPosition(place - glm::vec3(0, 3, 0));
    engine::TweenPosition(*model, place, _revealTime / (TimeScale() > 0 ? TimeScale() : 1))
        ->SetEase(engine::Ease::OutBack);
}

void PlayerSpawnObjectSpellSAction::SetAsComplete()
{
    ARoutineSequenceAction::SetAsComplete();
    if (_world && _world->PlayerHeroUnit)
        _world->PlayerHeroUnit->SetAnimationScale(1);
}

} // namespace skarn
