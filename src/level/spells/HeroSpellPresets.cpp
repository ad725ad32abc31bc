#include "level/spells/HeroSpellPresets.h"

#include "engine/describe/TypeDescription.h"
#include "foundation/helpers/MathHelper.h"
#include "foundation/sequencing/CallbackSequenceAction.h"
#include "level/objects/SpecialMapObjectPresets.h"
#include "progress/GlobalData.h"

#include <algorithm>

using vexa::Direction;

namespace skarn
{
namespace
{

constexpr float RiseSeconds = 0.5f;

/// Nobody's land. A spell finds no use for water.
bool IsWild(const SkarnHexCell* cell)
{
    return !cell->IsOwned() && cell->IsConvertible();
}

/// What a shot is worth that begins here. Water right beside the hero counts as well, but not alone.
int CountWins(const SkarnHexCell& first, Direction direction, int length)
{
    int won = 0;
    for (const SkarnHexCell* cell = &first; cell && won < length; cell = cell->Neighbor(direction))
        won += IsWild(cell);
    const bool isAtWater = !first.IsOwned() && !first.IsConvertible();
    return won > 0 ? std::min(length, won + isAtWater) : 0;
}

LevelUpParam Number(const std::string& name, int value)
{
    return {name, std::to_string(value)};
}

/// For spells that put things of class T on the map.
template <class T>
PlayerSpawnObjectSpellSAction::Setup AddRange(int range)
{
    return [range](vexa::IBuildableMapObject& object)
    {
        if (T* own = dynamic_cast<T*>(&object))
            own->AdditionalRange += range;
    };
}

} // namespace

std::shared_ptr<vexa::ASequenceAction> ASkarnCountedSpellPreset::GetSpellSAction(SkarnGameWorld& world, int level,
                                                                                 const std::string& heroId) const
{
    GlobalData::StatisticsData().AddSpellCount(heroId, 1, GetCount(level));
    GlobalData::StatisticsDS().SetDirty(vexa::DirtyFlag::OnApplicationPause);
    return std::make_shared<vexa::CallbackSequenceAction>(&world, [this, &world, level] { Cast(world, level); });
}

// --- Fireballs ---

int SkarnHeroSpellFireballPreset::GetCount(int level) const
{
    return 1 + Sum(level, &AdditionalProjectilesLevelUp::AdditionalProjectiles);
}

void SkarnHeroSpellFireballPreset::Cast(SkarnGameWorld& world, int level) const
{
    const int area = Sum(level, &AdditionalConvertedAreaLevelUp::AdditionalArea);
    for (int i = 0; i < GetCount(level); ++i)
        world.PlayNext(std::make_shared<PlayerFireballSpellSAction>(world, FireballProjectileTemplate,
                                                                    FireballProjectileExplosionTemplate, area));
}

bool SkarnHeroSpellFireballPreset::WillHaveEffect(const SkarnGameWorld& world) const
{
    return std::ranges::any_of(world.RevealedUnownedCells(), IsWild);
}

std::vector<LevelUpParam> SkarnHeroSpellFireballPreset::GetSpellParamValues(int level) const
{
    return {Number(ProjectileCountLocParam, GetCount(level))};
}

// --- Shots ---

int SkarnHeroSpellProjectileShotPreset::GetCount(int level) const
{
    return DefaultNumberOfProjectiles + Sum(level, &AdditionalProjectilesLevelUp::AdditionalProjectiles);
}

int SkarnHeroSpellProjectileShotPreset::GetLength(int level) const
{
    return DefaultConvertLength + Sum(level, &AdditionalConvertedAreaLevelUp::AdditionalArea);
}

void SkarnHeroSpellProjectileShotPreset::Cast(SkarnGameWorld& world, int level) const
{
    const int length = GetLength(level);
    // Each one sees the land that those before it have won.
    for (int i = 0; i < GetCount(level); ++i)
        world.PlayNext(
            std::make_shared<vexa::CallbackSequenceAction>(&world, [this, &world, length] { Shoot(world, length); }));
}

void SkarnHeroSpellProjectileShotPreset::Shoot(SkarnGameWorld& world, int length) const
{
    const Direction direction = GetBestDirectionToConvert(*world.PlayerHeroUnit->Cell, length);
    if (direction != Direction::Undefined)
        return world.PlayNext(std::make_shared<PlayerProjectileShotSpellAction>(world, ProjectileTemplate, length,
                                                                                std::vector{direction}));
    if (SkarnHexCell* cell = GetNewCell(world))
        world.PlayNext(std::make_shared<PlayerMoveHeroSpellSAction>(world, *cell, LandParticlesTemplate));
}

Direction SkarnHeroSpellProjectileShotPreset::GetBestDirectionToConvert(const SkarnHexCell& center, int length)
{
    Direction best = Direction::Undefined;
    int bestCount = 0;
    for (const Direction direction : vexa::MathHelper::RandomItemEnumerate(vexa::AllDirections))
    {
        const SkarnHexCell* first = center.Neighbor(direction);
        const int count = first ? CountWins(*first, direction, length) : 0;
        if (count > bestCount)
        {
            bestCount = count;
            best = direction;
        }
        if (count >= length)
            break;
    }
    return best;
}

SkarnHexCell* SkarnHeroSpellProjectileShotPreset::GetNewCell(const SkarnGameWorld& world)
{
    for (const SkarnHexCell* cell : vexa::MathHelper::RandomItemEnumerate(world.RevealedUnownedCells()))
    {
        if (!IsWild(cell))
            continue;
        for (const Direction side : vexa::AllDirections)
            if (SkarnHexCell* edge = cell->Neighbor(side); edge && edge->IsOwned())
                return edge;
    }
    return nullptr;
}

std::vector<LevelUpParam> SkarnHeroSpellProjectileShotPreset::GetSpellParamValues(int level) const
{
    return {Number(ProjectileCountLocParam, GetCount(level)), Number(RangeLocParam, GetLength(level))};
}

// --- Things ---

int SkarnHeroSpellSpawnObjectPreset::GetCount(int level) const
{
    return 1 + Sum(level, &AdditionalObjectsSpawnedLevelUp::Count);
}

std::shared_ptr<PlayerSpawnObjectSpellSAction>
SkarnHeroSpellSpawnObjectPreset::MakeAction(SkarnGameWorld& world, int level,
                                            PlayerSpawnObjectSpellSAction::Setup setup) const
{
    const bool wakes =
        std::ranges::any_of(LevelUpSettings,
                            [level](const auto& settings)
                            {
                                return dynamic_cast<const AutomaticallyTriggerAfterSpawnLevelUp*>(settings.Get()) &&
                                       settings->RequiredLevel <= level;
                            });
    return std::make_shared<PlayerSpawnObjectSpellSAction>(world, *ObjectToSpawn, SpawnParticlesTemplate,
                                                           GetCount(level), wakes, RiseSeconds, std::move(setup));
}

void SkarnHeroSpellSpawnObjectPreset::Cast(SkarnGameWorld& world, int level) const
{
    CastNext(world, level, {});
}

void SkarnHeroSpellSpawnObjectPreset::CastNext(SkarnGameWorld& world, int level,
                                               PlayerSpawnObjectSpellSAction::Setup setup) const
{
    world.PlayNext(MakeAction(world, level, std::move(setup)));
}

bool SkarnHeroSpellSpawnObjectPreset::WillHaveEffect(const SkarnGameWorld& world) const
{
    return std::ranges::any_of(world.RevealedUnownedCells(), [](const SkarnHexCell* cell)
                               { return IsWild(cell) && !cell->GetCellEntityOfType<ISpecialMapObject>(); });
}

std::vector<LevelUpParam> SkarnHeroSpellSpawnObjectPreset::GetSpellParamValues(int level) const
{
    return {Number(SpawnedCountParam, GetCount(level))};
}

void SkarnHeroSpellSpawnGeyserPreset::Cast(SkarnGameWorld& world, int level) const
{
    const int projectiles = Sum(level, &AdditionalProjectilesLevelUp::AdditionalProjectiles);
    const auto addRange = AddRange<SkarnGeyserMapObject>(Sum(level, &AdditionalGeyserRangeLevelUp::AdditionalRange));
    CastNext(world, level,
             [projectiles, addRange](vexa::IBuildableMapObject& object)
             {
                 addRange(object);
                 if (auto* geyser = dynamic_cast<SkarnGeyserMapObject*>(&object))
                     geyser->AdditionalCellsToConvert += projectiles;
             });
}

std::vector<LevelUpParam> SkarnHeroSpellSpawnGeyserPreset::GetSpellParamValues(int level) const
{
    auto values = SkarnHeroSpellSpawnObjectPreset::GetSpellParamValues(level);
    if (const auto* geyser = dynamic_cast<const SkarnGeyserMapObjectPreset*>(ObjectToSpawn.Get()))
    {
        values.push_back(
            Number(ProjectileCountLocParam,
                   Sum(level, &AdditionalProjectilesLevelUp::AdditionalProjectiles) + geyser->NumberToConvert));
        values.push_back(
            Number(RangeLocParam, Sum(level, &AdditionalGeyserRangeLevelUp::AdditionalRange) + geyser->Range));
    }
    return values;
}

void SkarnHeroSpellSpawnRunestonePreset::Cast(SkarnGameWorld& world, int level) const
{
    const auto addRange =
        AddRange<SkarnRunestoneMapObject>(Sum(level, &AdditionalConvertedAreaLevelUp::AdditionalArea));
    CastNext(world, level,
             [addRange](vexa::IBuildableMapObject& object)
             {
                 addRange(object);
                 // It has looked as far as it would reach without.
                 if (auto* stone = dynamic_cast<SkarnRunestoneMapObject*>(&object))
                     stone->GenerateDirections(0);
             });
}

std::vector<LevelUpParam> SkarnHeroSpellSpawnRunestonePreset::GetSpellParamValues(int level) const
{
    auto values = SkarnHeroSpellSpawnObjectPreset::GetSpellParamValues(level);
    if (const auto* runestone = dynamic_cast<const SkarnRunestoneMapObjectPreset*>(ObjectToSpawn.Get()))
        values.push_back(Number(RangeLocParam, Sum(level, &AdditionalConvertedAreaLevelUp::AdditionalArea) +
                                                   runestone->ConvertLength));
    return values;
}

void SkarnHeroSpellSpawnVolcanoPreset::Cast(SkarnGameWorld& world, int level) const
{
    CastNext(world, level,
             AddRange<SkarnVolcanoMapObject>(Sum(level, &AdditionalConvertedAreaLevelUp::AdditionalArea)));
}

void SkarnHeroSpellFireballPreset::Describe(engine::TypeDescription<SkarnHeroSpellFireballPreset>& type)
{
    using Self = SkarnHeroSpellFireballPreset;
    type.Extends<ASkarnHeroSpellPreset>();
    type.Field("FireballProjectileTemplate", &Self::FireballProjectileTemplate);
    type.Field("FireballProjectileExplosionTemplate", &Self::FireballProjectileExplosionTemplate);
}

void SkarnHeroSpellProjectileShotPreset::Describe(engine::TypeDescription<SkarnHeroSpellProjectileShotPreset>& type)
{
    using Self = SkarnHeroSpellProjectileShotPreset;
    type.Extends<ASkarnHeroSpellPreset>();
    type.Field("ProjectileTemplate", &Self::ProjectileTemplate);
    type.Field("LandParticlesTemplate", &Self::LandParticlesTemplate);
    type.Field("DefaultConvertLength", &Self::DefaultConvertLength);
    type.Field("DefaultNumberOfProjectiles", &Self::DefaultNumberOfProjectiles);
}

void SkarnHeroSpellSpawnObjectPreset::Describe(engine::TypeDescription<SkarnHeroSpellSpawnObjectPreset>& type)
{
    type.Extends<ASkarnHeroSpellPreset>();
    type.Field("ObjectToSpawn", &SkarnHeroSpellSpawnObjectPreset::ObjectToSpawn);
    type.Field("SpawnParticlesTemplate", &SkarnHeroSpellSpawnObjectPreset::SpawnParticlesTemplate);
}

void SkarnHeroSpellSpawnGeyserPreset::Describe(engine::TypeDescription<SkarnHeroSpellSpawnGeyserPreset>& type)
{
    type.Extends<SkarnHeroSpellSpawnObjectPreset>();
}

void SkarnHeroSpellSpawnRunestonePreset::Describe(engine::TypeDescription<SkarnHeroSpellSpawnRunestonePreset>& type)
{
    type.Extends<SkarnHeroSpellSpawnObjectPreset>();
}

} // namespace skarn
