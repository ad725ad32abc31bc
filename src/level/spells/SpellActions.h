#pragma once

#include "level/waves/LineShotWave.h"

#include <functional>

namespace skarn
{

/// The hero calls a fireball down on wild land. Several of one cast choose their targets one after the other.
class PlayerFireballSpellSAction : public ConversionWave
{
public:
    /// `areaOfConverting` 0 is the target alone.
    PlayerFireballSpellSAction(SkarnGameWorld& world, engine::Ref<engine::SceneObject> projectile,
                               engine::Ref<engine::SceneObject> explosion, int areaOfConverting)
        : ConversionWave(world), _projectile(std::move(projectile)), _explosion(std::move(explosion)),
          _areaOfConverting(areaOfConverting)
    {
    }

protected:
    engine::Routine RoutineMethod() override;

private:
    engine::Ref<engine::SceneObject> _projectile;
    engine::Ref<engine::SceneObject> _explosion;
    int _areaOfConverting;
};

/// The hero shoots along straight lines.
class PlayerProjectileShotSpellAction : public LineShotWave
{
public:
    using LineShotWave::LineShotWave;

protected:
    engine::Routine RoutineMethod() override;
    void OnWaveLeaves() override;
    void OnProjectilesFly() override;
};

/// The hero leaps to another cell and wins the land around it.
class PlayerMoveHeroSpellSAction : public ConversionWave
{
public:
    PlayerMoveHeroSpellSAction(SkarnGameWorld& world, SkarnHexCell& targetCell,
                               engine::Ref<engine::SceneObject> landParticles)
        : ConversionWave(world), _targetCell(&targetCell), _landParticles(std::move(landParticles))
    {
    }

protected:
    engine::Routine RoutineMethod() override;

private:
    void ConvertAroundTarget();

    engine::Ref<SkarnHexCell> _targetCell;
    engine::Ref<engine::SceneObject> _landParticles;
};

/// The hero puts things on wild land beside the region.
class PlayerSpawnObjectSpellSAction : public vexa::ARoutineSequenceAction
{
public:
    using Setup = std::function<void(vexa::IBuildableMapObject&)>;

    /// With `triggerSpawnedObjects` those that act when they are won do it at once.
    PlayerSpawnObjectSpellSAction(SkarnGameWorld& world, const vexa::ABuildablePreset& mapObjectToSpawn,
                                  engine::Ref<engine::SceneObject> spawnParticles, int numberOfSpawnedObjects,
                                  bool triggerSpawnedObjects, float revealTime, Setup setupObject)
        : _world(&world), _objectToSpawn(&mapObjectToSpawn), _spawnParticles(std::move(spawnParticles)),
          _numberOfSpawnedObjects(numberOfSpawnedObjects), _triggerSpawnedObjects(triggerSpawnedObjects),
          _revealTime(revealTime), _setupObject(std::move(setupObject))
    {
    }

protected:
    engine::Routine RoutineMethod() override;
    void HandleRoutineStarted() override { SetLocalTimeScale(_world->NextActSpeed()); }
    void SetAsComplete() override;

private:
    SkarnCells ChooseCells() const;
    void Spawn(SkarnHexCell& cell);
    void Rise(const vexa::IBuildableMapObject& object) const;

    engine::Ref<SkarnGameWorld> _world;
    engine::Ref<const vexa::ABuildablePreset> _objectToSpawn;
    engine::Ref<engine::SceneObject> _spawnParticles;
    int _numberOfSpawnedObjects;
    bool _triggerSpawnedObjects;
    float _revealTime;
    Setup _setupObject;
};

} // namespace skarn
