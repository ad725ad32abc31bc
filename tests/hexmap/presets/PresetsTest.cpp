#include "hexmap/players/TeamRelationsManager.h"
#include "hexmap/presets/BiomeTextureSettings.h"
#include "hexmap/presets/CityPreset.h"
#include "hexmap/presets/SpawnRestrictions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace vexa;
using testing::ElementsAre;

namespace
{

using Objects = std::vector<engine::Ref<AMapObjectPreset>>;

TEST(Presets, TakeEachTagOnce)
{
    TerrainTilePreset preset;
    preset.AddToTagsUnique("a");
    preset.AddToTagsUnique("a");
    preset.AddToTagsUnique(std::vector<std::string>{"b", "a", "c"});
    EXPECT_THAT(preset.Tags, ElementsAre("a", "b", "c"));
}

TEST(Presets, BiomesLearnTheirPartOfTheAtlas)
{
    engine::Texture atlas(8, 4);
    BiomeTilePreset biome;
    BiomeTextureSettings settings;
    settings.AtlasTexture = &atlas;
    settings.BiomeSubTextureSize = {2, 2};
    settings.BiomeOffsets = {{&biome, {3, 1}}, {nullptr, {0, 0}}};
    settings.ApplySettingsToTilePresets();
    EXPECT_EQ(biome.TextureScale(), glm::vec2(0.25f, 0.5f));
    EXPECT_EQ(biome.TextureOffset(), glm::vec2(0.75f, 0.5f));
    EXPECT_EQ(biome.OffsetIndex(), 3);
}

TEST(Presets, CitiesGrowByTheirBonuses)
{
    CityPreset city;
    city.CityLevelBonuses = {{.AdditionalStructures = 1}, {.AdditionalStructures = 2}, {.AdditionalStructures = 4}};
    EXPECT_EQ(city.GetTotalStructuresCount(-1), 0);
    EXPECT_EQ(city.GetTotalStructuresCount(1), 3);
    EXPECT_EQ(city.GetTotalStructuresCount(9), 7);
    EXPECT_EQ(city.GetCurrentLevelBonus(9).AdditionalStructures, 4);
    EXPECT_THROW(city.GetCurrentLevelBonus(-1), std::out_of_range);
}

TEST(SpawnRestrictions, DecideByGroundAndByWhatIsThere)
{
    TerrainTilePreset land;
    TerrainTilePreset water;
    water.Tags = {"wet"};
    CityPreset tree;
    CityPreset rock;
    rock.Tags = {"hard"};

    SpawnRestrictionGateNode always;
    always.Gate = LogicGate::TRUE;
    MapObjectAddedNode notOnWater;
    notOnWater.Negate = true;
    notOnWater.MapObjectPreset = &water;
    CellTagsRestrictionNode onHard;
    onHard.Tags = {"soft", "hard"};

    MapObjectRestrictionPreset rule;
    rule.MapObject = &tree;
    rule.Logic = &always;
    EXPECT_FALSE(rule.CanBeSpawnedOnTile(nullptr, {}));
    EXPECT_TRUE(rule.CanBeSpawnedOnTile(&water, Objects{&rock}));
    EXPECT_FALSE(rule.CanBeSpawnedOnTile(&land, Objects{&rock, &tree}));
    rule.CanBeSpawnedOnItself = true;
    EXPECT_TRUE(rule.CanBeSpawnedOnTile(&land, Objects{&tree}));
    rule.OnlyOnEmptyTile = true;
    EXPECT_FALSE(rule.CanBeSpawnedOnTile(&land, Objects{&rock}));

    SpawnRestrictionGateNode dry;
    dry.Inputs = {&notOnWater};
    rule.Logic = &dry;
    EXPECT_TRUE(rule.CanBeSpawnedOnTile(&land, {}));
    EXPECT_FALSE(rule.CanBeSpawnedOnTile(&water, {}));
    dry.Inputs.emplace_back(&onHard);
    rule.OnlyOnEmptyTile = false;
    EXPECT_TRUE(rule.CanBeSpawnedOnTile(&land, Objects{&rock}));
    EXPECT_FALSE(rule.CanBeSpawnedOnTile(&land, Objects{&tree}));

    // Only cells can be asked about.
    EXPECT_FALSE(onHard.GetState(LogicParams::Empty()));
    EXPECT_THROW(notOnWater.GetState(LogicParams::Empty()), std::bad_cast);
}

TEST(TeamRelationsManager, KnowsTeamsInEitherOrder)
{
    TeamRelationsManager relations(EntityRelation::Enemy);
    relations.Relations = {{1, 3, EntityRelation::Neutral}};
    EXPECT_EQ(relations.GetRelation(2, 2), EntityRelation::Friendly);
    EXPECT_EQ(relations.GetRelation(3, 1), EntityRelation::Neutral);
    EXPECT_EQ(relations.GetRelation(1, 2), EntityRelation::Enemy);
}

} // namespace
