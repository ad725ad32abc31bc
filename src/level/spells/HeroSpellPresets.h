#pragma once

#include "hexmap/coordinates/Direction.h"
#include "hexmap/entities/Buildables.h"
#include "level/spells/ASkarnHeroSpellPreset.h"
#include "level/spells/SpellActions.h"

namespace skarn
{

/// What all spells do when they are cast: count it, and choose their targets only when their turn comes.
class ASkarnCountedSpellPreset : public ASkarnHeroSpellPreset
{
public:
    std::shared_ptr<vexa::ASequenceAction> GetSpellSAction(SkarnGameWorld& world, int level,
                                                           const std::string& heroId) const override;

protected:
    /// Projectiles or things.
    virtual int GetCount(int level) const = 0;
    virtual void Cast(SkarnGameWorld& world, int level) const = 0;
};

class SkarnHeroSpellFireballPreset : public ASkarnCountedSpellPreset
{
public:
    engine::Ref<engine::SceneObject> FireballProjectileTemplate;
    engine::Ref<engine::SceneObject> FireballProjectileExplosionTemplate;
    std::string ProjectileCountLocParam = "projectileCount";

    bool WillHaveEffect(const SkarnGameWorld& world) const override;
    std::vector<LevelUpParam> GetSpellParamValues(int level) const override;

    static void Describe(engine::TypeDescription<SkarnHeroSpellFireballPreset>& type);

protected:
    int GetCount(int level) const override;
    void Cast(SkarnGameWorld& world, int level) const override;
};

/// Shoots where a line takes the most land; when no line takes any, the hero leaps to the edge of the region.
class SkarnHeroSpellProjectileShotPreset : public ASkarnCountedSpellPreset
{
public:
    engine::Ref<engine::SceneObject> ProjectileTemplate;
    engine::Ref<engine::SceneObject> LandParticlesTemplate;
    std::int32_t DefaultConvertLength = 0;
    std::int32_t DefaultNumberOfProjectiles = 0;
    std::string ProjectileCountLocParam = "projectileCount";
    std::string RangeLocParam = "range";

    bool WillHaveEffect(const SkarnGameWorld&) const override { return true; }
    std::vector<LevelUpParam> GetSpellParamValues(int level) const override;

    /// `Undefined` when there is nothing to win.
    static vexa::Direction GetBestDirectionToConvert(const SkarnHexCell& center, int length);
    /// Owned land at the edge of the region; null when there is none.
    static SkarnHexCell* GetNewCell(const SkarnGameWorld& world);

    static void Describe(engine::TypeDescription<SkarnHeroSpellProjectileShotPreset>& type);

protected:
    int GetCount(int level) const override;
    void Cast(SkarnGameWorld& world, int level) const override;

private:
    int GetLength(int level) const;
    void Shoot(SkarnGameWorld& world, int length) const;
};

/// Puts things on the map.
class SkarnHeroSpellSpawnObjectPreset : public ASkarnCountedSpellPreset
{
public:
    engine::Ref<vexa::ABuildablePreset> ObjectToSpawn;
    engine::Ref<engine::SceneObject> SpawnParticlesTemplate;
    std::string SpawnedCountParam = "spawnCount";

    bool WillHaveEffect(const SkarnGameWorld& world) const override;
    std::vector<LevelUpParam> GetSpellParamValues(int level) const override;

    static void Describe(engine::TypeDescription<SkarnHeroSpellSpawnObjectPreset>& type);

protected:
    int GetCount(int level) const override;
    void Cast(SkarnGameWorld& world, int level) const override;
    std::shared_ptr<PlayerSpawnObjectSpellSAction> MakeAction(SkarnGameWorld& world, int level,
                                                              PlayerSpawnObjectSpellSAction::Setup setup) const;
    /// Right after what plays now.
    void CastNext(SkarnGameWorld& world, int level, PlayerSpawnObjectSpellSAction::Setup setup) const;
};

class SkarnHeroSpellSpawnGeyserPreset : public SkarnHeroSpellSpawnObjectPreset
{
public:
    std::string ProjectileCountLocParam = "projectileCount";
    std::string RangeLocParam = "range";

    std::vector<LevelUpParam> GetSpellParamValues(int level) const override;
    static void Describe(engine::TypeDescription<SkarnHeroSpellSpawnGeyserPreset>& type);

protected:
    void Cast(SkarnGameWorld& world, int level) const override;
};

class SkarnHeroSpellSpawnRunestonePreset : public SkarnHeroSpellSpawnObjectPreset
{
public:
    std::string RangeLocParam = "range";

    std::vector<LevelUpParam> GetSpellParamValues(int level) const override;
    static void Describe(engine::TypeDescription<SkarnHeroSpellSpawnRunestonePreset>& type);

protected:
    void Cast(SkarnGameWorld& world, int level) const override;
};

class SkarnHeroSpellSpawnVolcanoPreset : public SkarnHeroSpellSpawnObjectPreset
{
protected:
    void Cast(SkarnGameWorld& world, int level) const override;
};

} // namespace skarn
