#include "mapgen/data/Histogram.h"
#include "mapgen/data/TextureColorData.h"
#include "mapgen/nodes/ConditionalObjectsGenerationNode.h"
#include "mapgen/nodes/GenerateBiomeMapNode.h"
#include "mapgen/nodes/HistogramLimitsRedistributionNode.h"
#include "mapgen/nodes/ReplaceTerrainBasedOnNeighboursNode.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

using namespace vexa;
using testing::ElementsAre;

namespace
{

using Tile = engine::Ref<AMapObjectPreset>;
constexpr auto even_q = HexGridType::even_q;

TEST(ValueMap, GuardsItsEdges)
{
    HexValueMap<int> map({3, 2}, even_q, {0, 1, 2, 3, 4, 5});
    EXPECT_EQ(map.GetValueAt(3, 0), 3);
    EXPECT_THROW(map.GetValueAt(0, 2), std::out_of_range);
    EXPECT_FALSE(map.GetValueEntryAt(3, 0).IsValid);
    map.SetValueAt(3, 0, 9);
    map.SetValueEntry({1, 0, 9, false});
    EXPECT_THAT(map.Values(), ElementsAre(0, 1, 2, 3, 4, 5));
    EXPECT_EQ(map.IndexToPosition(4), Position2D(1, 1));
    EXPECT_THROW(HexValueMap<int>({-1, 0}, even_q), std::invalid_argument);
    EXPECT_THROW(HexValueMap<int>({2, 2}, even_q, {1}), std::invalid_argument);
    EXPECT_EQ(HexValueMap<int>({0, 5}, even_q).Length(), 0);

    std::vector<int> near;
    for (const auto& entry : map.GetNearValueEntries(Position2D(0, 0)))
        near.push_back(entry.IsValid ? entry.Value : -1);
    EXPECT_THAT(near, ElementsAre(3, 1, -1, -1, -1, -1));
    map.SetOnSpiral(map.ToCube({0, 0}), 1, 7);
    EXPECT_THAT(map.Values(), ElementsAre(7, 7, 2, 7, 4, 5));
}

TEST(HexMapMask, FindsTheHighestFreeCell)
{
    const ValueMap<float> values({2, 2}, {5, 9, 9, 7});
    HexMapMask taken({2, 2}, even_q);
    taken[1] = true;
    EXPECT_EQ(taken.GetMaskedMaxValue(values).Position(), Position2D(0, 1));
    taken[0] = true;
    EXPECT_EQ(taken.GetMaskedMaxValue(ValueMap<float>({2, 2}, {9, 5, 5, 7})).Position(), Position2D(1, 1));
    EXPECT_THROW(taken.GetMaskedMaxValue(ValueMap<float>({4, 1})), std::invalid_argument);
}

TEST(Histogram, FindsBelowWhatAShareLies)
{
    const std::vector<float> values{0.05f, 0.15f, 0.25f, 0.35f, 0.45f, 0.55f, 0.65f, 0.75f, 0.85f, 0.95f};
    const std::vector<float> halves{0.5f, 1};
    const auto limits = Histogram(values, 30, false).GetApproximateDistribution(halves);
    EXPECT_NEAR(limits[0], 17 * 0.95f / 30, 1e-5f);
    EXPECT_EQ(limits[1], 1);

    const std::vector<float> flat(4);
    EXPECT_THAT(Histogram(flat, 30, true).GetApproximateDistribution(halves), ElementsAre(0, 0));
    EXPECT_EQ(Histogram(flat, 30, false).GetApproximateDistribution(halves).back(), 1);
}

TEST(HistogramLimitsRedistributionNode, GivesEachPresetItsShare)
{
    TerrainTilePreset low;
    TerrainTilePreset high;
    std::vector<float> heights;
    for (int i = 0; i < 1000; ++i)
        heights.push_back(static_cast<float>(i * i) / (999 * 999));
    const std::vector<MapObjectPresetWeight> weights{{&low, 0.3f}, {&high, 0.9f}};
    const auto limits =
        HistogramLimitsRedistributionNode::RedistributeData(HeightMap({1000, 1}, even_q, heights), weights, 256, false);
    EXPECT_TRUE(limits[0].Preset == &low && limits[1].Preset == &high);
    EXPECT_NEAR(std::ranges::count_if(heights, [&](float height) { return height < limits[0].Limit; }), 250, 10);
}

TEST(MaskDefinition, ChangesHeights)
{
    EXPECT_EQ((MaskDefinition{MaskEffect::NoEffect, 3}.ApplyMaskEffect(0.5f)), 0.5f);
    EXPECT_EQ((MaskDefinition{MaskEffect::Constant, 3}.ApplyMaskEffect(0.5f)), 3);
    EXPECT_EQ((MaskDefinition{MaskEffect::Multiplication, 3}.ApplyMaskEffect(0.5f)), 1.5f);
    EXPECT_EQ((MaskDefinition{MaskEffect::Addition, 3}.ApplyMaskEffect(0.5f)), 3.5f);
}

TEST(ReplaceTerrainBasedOnNeighboursNode, SpreadsAlongItsWay)
{
    TerrainTilePreset a;
    TerrainTilePreset b;
    ReplaceTerrainBasedOnNeighboursNode node;
    node.TerrainToReplace = &a;
    node.TerrainReplacement = &b;
    node.NeighbourTerrainReplacementCondition = {&b};
    const auto replaced = [&](std::vector<Tile> row)
    {
        const auto map = std::make_shared<PresetMap>(Size(1, 4), even_q, std::move(row));
        const TerrainMapData result = node.UpdateTerrainData({nullptr, map});
        std::string text;
        for (const Tile& tile : result.TerrainMap->Values())
            text += tile == &a ? 'a' : 'b';
        return text;
    };
    EXPECT_EQ(replaced({&b, &a, &a, &a}), "bbbb");
    EXPECT_EQ(replaced({&a, &a, &a, &b}), "aabb");
}

TEST(GenerateBiomeMapNode, FillsRegionsOrFollowsTheLand)
{
    std::array<BiomeTilePreset, 8> biomes;
    TerrainTilePreset water;
    GenerateBiomeMapNode node;
    node.BiomesSettings = {&biomes[0], &biomes[1], &biomes[2], &biomes[3], &biomes[4], &biomes[5], &biomes[6]};
    node.WaterMapObject = &water;
    const auto generate = [&](int side, std::int32_t seed)
    {
        std::vector<float> heights;
        for (int i = 0; i < side * side; ++i)
            heights.push_back(static_cast<float>(i + 1) / static_cast<float>(side * side));
        const auto map = std::make_shared<HeightMap>(Size(side, side), even_q, std::move(heights));
        const auto ground = std::make_shared<PresetMap>(map->GetSize(), even_q);
        return node.GenerateBiomes(*map, {map, ground}, {{&water, 0.1f}, {nullptr, 1}}, seed)->Values();
    };
    const auto kinds = [](const std::vector<engine::Ref<BiomeTilePreset>>& map)
    {
        std::set<const BiomeTilePreset*> found;
        for (const auto& biome : map)
            found.insert(biome.Get());
        return found.size();
    };
    // The water and two, three or four regions.
    EXPECT_EQ(kinds(generate(12, 1)), 3u);
    EXPECT_EQ(kinds(generate(13, 1)), 4u);
    EXPECT_EQ(kinds(generate(18, 1)), 5u);
    EXPECT_EQ(generate(12, 1), generate(12, 1));
    EXPECT_NE(generate(12, 1), generate(12, 2));

    node.GenerateFromTerrain = true;
    const auto land = generate(10, 1);
    EXPECT_EQ(std::ranges::count(land, &biomes[6], &engine::Ref<BiomeTilePreset>::Get), 10) << "water";
    EXPECT_EQ(land.back(), &biomes[3]) << "rocks at the top";
}

TEST(ConditionalObjectsGenerationNode, ScattersByItsRules)
{
    TerrainTilePreset land;
    TerrainTilePreset tree;
    SpawnRestrictionGateNode always;
    always.Gate = LogicGate::TRUE;
    MapObjectRestrictionPreset where;
    where.MapObject = &tree;
    where.Logic = &always;
    const PresetMap terrain({10, 10}, even_q, std::vector<Tile>(100, &land));
    const auto count = [&](const std::vector<ObjectReplacement>& rules, std::int32_t seed)
    {
        ObjectMap objects({10, 10}, even_q);
        ConditionalObjectsGenerationNode::ReplaceObjects(terrain, objects, rules, seed);
        std::size_t most = 0;
        std::string cells;
        for (const PresetList& cell : objects.Values())
        {
            most = std::max(most, cell.size());
            cells += cell.empty() ? '.' : '#';
        }
        EXPECT_LE(most, 1u);
        return cells;
    };
    using Type = ObjectReplacement::ReplacementType;
    const std::string few = count({{&where, Type::Ratio, 0, 0.05f}}, 4);
    EXPECT_EQ(std::ranges::count(few, '#'), 5);
    EXPECT_EQ(count({{&where, Type::Ratio, 0, 0.05f}}, 4), few);
    EXPECT_NE(count({{&where, Type::Ratio, 0, 0.05f}}, 5), few);
    EXPECT_EQ(std::ranges::count(count({{&where, Type::Count, 60}, {&where, Type::Count, 90}}, 4), '#'), 100);
    EXPECT_EQ(std::ranges::count(count({{&where, Type::Count, -1}}, 4), '#'), 0);
    EXPECT_THROW(count({{}}, 4), std::invalid_argument);
}

TEST(TextureColorData, DrawsHexagons)
{
    const engine::Color32 red(200, 100, 50);
    TextureColorData colors({3, 2}, even_q, std::vector<engine::Color32>(6, red));
    EXPECT_EQ(colors.HexSize(), Size(13, 10));
    const auto texture = colors.UploadToTexture(true, true, nullptr);
    EXPECT_EQ(texture->Pixel(0, 0), colors.BaseColor);
    EXPECT_EQ(texture->Pixel(1, 0), engine::Color32(160, 80, 40, 204));
    EXPECT_EQ(texture->Pixel(2, 1), red);
    EXPECT_EQ(texture->Pixel(5, 0), colors.BaseColor) << "odd columns are raised";
    EXPECT_EQ(colors.UploadToTexture(false, false, texture), texture);
    EXPECT_EQ(texture->Size(), glm::ivec2(3, 2));
}

} // namespace
