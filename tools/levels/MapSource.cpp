#include "MapSource.h"

#include "campaign/SkarnLevelManager.h"
#include "engine/content/Content.h"
#include "foundation/helpers/MathHelper.h"
#include "level/heroes/SkarnPlayerHeroPreset.h"
#include "level/objects/SpecialMapObjectPresets.h"
#include "level/spells/HeroSpellPresets.h"
#include "mapgen/SkarnNodeMapGenerator.h"

#include <algorithm>
#include <stdexcept>

using namespace vexa;
using skarn::SkarnNodeMapGenerator;

namespace simulator
{
namespace
{

LookOrder LooksOf(int seed)
{
    engine::Random random(seed);
    LookOrder order{};
    auto next = order.begin();
    for (const Direction direction : MathHelper::RandomItemEnumerate(AllDirections, random))
        *next++ = static_cast<std::uint8_t>(direction);
    return order;
}

} // namespace

struct MapSource::Inside
{
    std::unique_ptr<SkarnNodeMapGenerator> Dry, Wet;
    SkarnNodeMapGenerator::Biomes Biomes;
    SkarnNodeMapGenerator::Heights Heights;
    engine::Ref<MapObjectPreset> Hero;
    std::vector<std::pair<engine::Ref<MapObjectRestrictionPreset>, Thing>> Rules;

    template <class T>
    static T* Find(const char* name)
    {
        return engine::Content::Get().Find<T>(name);
    }
    /// As T, what is placed as that thing.
    template <class T>
    const T& PresetOf(Thing thing) const
    {
        const auto rule = std::ranges::find(Rules, thing, [](const auto& each) { return each.second; });
        return dynamic_cast<const T&>(*rule->first->MapObject);
    }
};

MapSource::MapSource() : _inside(std::make_unique<Inside>())
{
    Inside& in = *_inside;
    in.Dry = engine::Content::Get().Copy(*Inside::Find<SkarnNodeMapGenerator>("BasicGenerator"));
    in.Wet = engine::Content::Get().Copy(*Inside::Find<SkarnNodeMapGenerator>("WaterGenerator"));
    in.Hero = Inside::Find<MapObjectPreset>("Fox");
    for (const char* name : {"Frost", "Sun", "Fern", "Ember", "Night"})
        in.Biomes.emplace_back(Inside::Find<skarn::SkarnBiomePreset>(name));
    for (const char* name : {"LowLand", "MiddleLand", "HighLand"})
        in.Heights.emplace_back(Inside::Find<TerrainTilePreset>(name));
    for (const auto& [name, thing] : {std::pair{"PlaceGeyser", Thing::Geyser},
                                      {"PlaceVolcano", Thing::Volcano},
                                      {"PlaceOracle", Thing::Oracle},
                                      {"PlaceRunestoneOne", Thing::RunestoneOne},
                                      {"PlaceRunestoneTriangle", Thing::RunestoneTriangle},
                                      {"PlaceRunestoneAll", Thing::RunestoneAll}})
        in.Rules.emplace_back(Inside::Find<MapObjectRestrictionPreset>(name), thing);
}

MapSource::~MapSource() = default;

const skarn::AWorldDefinitionPreset& MapSource::World(int number) const
{
    const auto* levels = engine::Content::Get().FindTemplate("Campaign")->GetComponent<skarn::SkarnLevelManager>();
    return *levels->WorldPresets.at(static_cast<std::size_t>(number) - 1);
}

MapOrder MapSource::OrderOf(const skarn::LevelSettingsStruct& level) const
{
    const Size size = level.MapTypeSettings.GetSize();
    MapOrder order{size.Width, size.Height, level.NumberOfBiomes, level.NumberOfHeights, level.Seed};
    if (level.WaterObstaclesEnabled)
        order.Water = static_cast<WaterKind>(level.WaterObstacleType);
    for (const ObjectReplacement& object : level.SpecialObjects)
        for (const auto& [rule, thing] : _inside->Rules)
            if (rule == object.NewPreset)
                order.Things.push_back({thing, object.Count});
    return order;
}

int MapSource::CompletionTurns(int world, const MapOrder& order, float share, float difficulty) const
{
    skarn::LevelSettingsStruct level;
    level.MapTypeSettings = {{order.Width, order.Height}, HexGridType::even_q};
    level.NumberOfBiomes = order.Biomes;
    level.NumberOfHeights = order.Heights;
    level.SpecialObjects = {{.Ratio = share}};
    level.DifficultyMod = difficulty;
    level.WaterObstaclesEnabled = order.Water != WaterKind::Dry;
    if (level.WaterObstaclesEnabled)
        level.WaterObstacleType = static_cast<skarn::WaterObstacleType>(order.Water);
    return World(world).GetCompletionTurns(level);
}

Cast MapSource::Hero(int level, const std::string& name) const
{
    const auto& hero = *Inside::Find<skarn::SkarnPlayerHeroPreset>(name.c_str());
    const skarn::ASkarnHeroSpellPreset& spell = *hero.Spell;
    const int projectiles = spell.Sum(level, &skarn::AdditionalProjectilesLevelUp::AdditionalProjectiles);
    Cast cast{.Cost = hero.GetManaCostForLevel(level),
              .Count = 1 + projectiles,
              .Reach = spell.Sum(level, &skarn::AdditionalConvertedAreaLevelUp::AdditionalArea),
              .StartMana = hero.GetStartingMana(level)};
    if (const auto* shot = dynamic_cast<const skarn::SkarnHeroSpellProjectileShotPreset*>(&spell))
    {
        cast.What = Spell::Shot;
        cast.Count += shot->DefaultNumberOfProjectiles - 1;
        cast.Reach += shot->DefaultConvertLength;
    }
    else if (const auto* spawned = dynamic_cast<const skarn::SkarnHeroSpellSpawnObjectPreset*>(&spell))
    {
        const auto rule = std::ranges::find_if(_inside->Rules, [spawned](const auto& each)
                                               { return each.first->MapObject == spawned->ObjectToSpawn; });
        if (rule == _inside->Rules.end())
            throw std::runtime_error("Rules.cpp doesn't know what the spell of " + name + " puts on the map");
        cast.What = Spell::Thing;
        cast.Spawns = rule->second;
        cast.Count = 1 + spell.Sum(level, &skarn::AdditionalObjectsSpawnedLevelUp::Count);
        cast.Reach += spell.Sum(level, &skarn::AdditionalGeyserRangeLevelUp::AdditionalRange);
        cast.MoreProjectiles = projectiles;
        cast.AtOnce = std::ranges::any_of(spell.LevelUpSettings,
                                          [level](const auto& each)
                                          {
                                              return each->RequiredLevel <= level &&
                                                     dynamic_cast<const skarn::AutomaticallyTriggerAfterSpawnLevelUp*>(
                                                         each.Get());
                                          });
    }
    else if (!dynamic_cast<const skarn::SkarnHeroSpellFireballPreset*>(&spell))
        throw std::runtime_error("Rules.cpp doesn't know the kind of spell that " + name + " has");
    return cast;
}

ThingNumbers MapSource::Things() const
{
    const auto& geyser = _inside->PresetOf<skarn::SkarnGeyserMapObjectPreset>(Thing::Geyser);
    const auto& oracle = _inside->PresetOf<skarn::SkarnOracleMapObjectPreset>(Thing::Oracle);
    const auto& runestone = _inside->PresetOf<skarn::SkarnRunestoneMapObjectPreset>(Thing::RunestoneOne);
    return {geyser.NumberToConvert, geyser.Range, oracle.NumberToConvert, runestone.ConvertLength, LooksOf(0)};
}

std::unique_ptr<Map> MapSource::Make(const MapOrder& order, int runestoneLength)
{
    Inside& in = *_inside;
    const bool wet = order.Water != WaterKind::Dry;
    SkarnNodeMapGenerator& generator = wet ? *in.Wet : *in.Dry;
    generator.SetBiomes({in.Biomes.begin(), in.Biomes.begin() + order.Biomes});
    generator.SetHeights({in.Heights.begin(), in.Heights.begin() + order.Heights});
    if (wet)
        generator.TryToSetWaterObstacleType(static_cast<skarn::WaterObstacleType>(order.Water));
    std::vector<ObjectReplacement> rules;
    for (const Placed& placed : order.Things)
        for (const auto& [rule, thing] : in.Rules)
            if (placed.What == thing)
                rules.push_back({rule, ObjectReplacement::ReplacementType::Count, placed.Count, 0});
    generator.SetSpecialObjects(rules);

    std::shared_ptr<MapGenerationResult> result;
    generator.GenerateMap({{order.Width, order.Height}, HexGridType::even_q}, order.Seed,
                          {&generator, [&](bool, const std::shared_ptr<MapGenerationResult>& made) { result = made; }});
    if (!result)
        throw std::runtime_error("no map");

    auto map = std::make_unique<Map>();
    const PresetMap& ground = *result->TerrainObjectMap;
    map->Width = order.Width;
    map->Height = order.Height;
    map->Count = ground.Length();
    map->Biomes = order.Biomes;
    map->Heights = order.Heights;
    for (int i = 0; i < map->Count; ++i)
    {
        const auto height = std::ranges::find(in.Heights, ground[i]);
        map->Level[i] =
            height == in.Heights.end() ? Map::Water : static_cast<std::uint8_t>(height - in.Heights.begin());
        map->Land += !map->IsWater(i);
        map->Biome[i] =
            static_cast<std::uint8_t>(std::ranges::find(in.Biomes, (*result->BiomeObjectMap)[i]) - in.Biomes.begin());
        const auto near = ground.GetNearValueEntries(ground.IndexToPosition(i));
        for (int d = 0; d < 6; ++d)
            map->Next[i][d] =
                near[d].IsValid ? static_cast<std::uint8_t>(near[d].X + near[d].Y * map->Width) : Map::None;
        for (const auto& thing : result->ObjectMaps[0][i])
        {
            if (thing == in.Hero)
                map->Hero = i;
            for (const auto& [rule, kind] : in.Rules)
                if (rule->MapObject == thing)
                    map->On[i] = kind;
        }
    }
    map->FillSets();
    const LookOrder looks = LooksOf(generator.GetSeed("global"));
    for (int i = 0; i < map->Count; ++i)
        if (!map->IsWater(i))
            map->Facing[i] = static_cast<std::uint8_t>(BestDirection(*map, {}, i, runestoneLength, looks));
    return map;
}

} // namespace simulator
