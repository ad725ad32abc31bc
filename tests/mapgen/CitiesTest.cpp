#include "hexmap/presets/MapObjectPreset.h"
#include "mapgen/graph/TriggerNodeGraph.h"
#include "mapgen/nodes/cities/CityFilterNodes.h"
#include "mapgen/nodes/cities/CityPickerNode.h"
#include "mapgen/nodes/cities/CityPositionEvaluateNode.h"
#include "mapgen/nodes/cities/CityValueIncreaseNode.h"

#include <gtest/gtest.h>

using namespace vexa;

namespace
{

template <class T>
class Given : public InputTriggerNode
{
public:
    Given() { AddOutput<T>("Out"); }
    std::any GetValue(const engine::GraphPort&) override { return Value; }
    T Value;
};

/// Ore lies around two places of a plain, more of it around the second.
struct Cities : testing::Test
{
    static constexpr Size MapSize{14, 14};
    static constexpr Position2D Good{4, 4};
    static constexpr Position2D Best{9, 9};

    TerrainTilePreset Land;
    MapObjectPreset Ore;
    MapObjectPreset Tree;
    SpawnRestrictionGateNode Anywhere;
    MapObjectRestrictionPreset PlaceTree;
    CityGeneratorSettings Rules;

    TriggerNodeGraph Graph;
    Given<TerrainMapData>& Terrain = Graph.AddNode<Given<TerrainMapData>>("terrain");
    Given<Shared<ObjectMap>>& Objects = Graph.AddNode<Given<Shared<ObjectMap>>>("objects");
    CityPositionEvaluateNode& Evaluate = Graph.AddNode<CityPositionEvaluateNode>("evaluate");
    CityPickerNode& Picker = Graph.AddNode<CityPickerNode>("picker");
    CityFilterForObjectMapNode& Filter = Graph.AddNode<CityFilterForObjectMapNode>("filter");
    CityValueIncreaseNode& Increase = Graph.AddNode<CityValueIncreaseNode>("increase");

    Cities()
    {
        for (const char* link :
             {"terrain.Out -> evaluate.SourceTerrainMap", "objects.Out -> evaluate.SourceMapObjectsData",
              "evaluate.CityValueMaps -> picker.CityValueMaps", "objects.Out -> filter.MapObjectData",
              "picker.Cities -> filter.GeneratedCities", "filter.FilteredMapObjectData -> increase.ObjectMap",
              "terrain.Out -> increase.TerrainMap", "picker.Cities -> increase.GeneratedCities"})
            Graph.Link(link);

        const auto even_q = HexGridType::even_q;
        Terrain.Value.TerrainMap = std::make_shared<PresetMap>(
            MapSize, even_q, std::vector<engine::Ref<AMapObjectPreset>>(MapSize.Length(), &Land));
        const auto objects = std::make_shared<ObjectMap>(MapSize, even_q);
        objects->SetOnSpiral(objects->ToCube(Good), 1, {&Ore});
        objects->SetOnSpiral(objects->ToCube(Best), 2, {&Ore});
        Objects.Value = objects;

        Anywhere.Gate = LogicGate::TRUE;
        PlaceTree.MapObject = &Tree;
        PlaceTree.Logic = &Anywhere;
        Rules.Data.MapObjectValues = {{&Ore, 2}, {&Tree, 1}};
        for (const int player : {1, 2})
            Evaluate.PlayerCityDefinitions.push_back(
                {.CityGeneratorSettings = &Rules, .PlayerNumber = player, .Amount = {AmountType::Absolute, 2.0f}});
        Evaluate.PlayerCityDefinitions[0].CityLandRadius = 2;
    }

    template <class T, class Node>
    static T Result(Node& node, const char* port)
    {
        std::any value;
        EXPECT_TRUE(node.TryGetValidValue(*node.Port(port), value).IsValid());
        return std::any_cast<T>(value);
    }
    static int Count(const ObjectMap& map, Position2D centre, const AMapObjectPreset* preset)
    {
        int count = 0;
        for (const auto& cell : map.GetNearValueEntries(centre))
            count += static_cast<int>(std::ranges::count(cell.Value, preset, &engine::Ref<AMapObjectPreset>::Get));
        return count;
    }
};

TEST_F(Cities, TakeTheBestPlacesInTurnsAndKeepApart)
{
    const auto cities = Result<std::vector<MapGeneratedCity>>(Picker, "Cities");
    ASSERT_EQ(cities.size(), 4u);
    EXPECT_EQ(cities[0].OffsetPosition, Best);
    EXPECT_EQ(cities[0].CityLand.size(), 12u);
    for (std::size_t i = 0; i < cities.size(); ++i)
    {
        EXPECT_EQ(cities[i].PlayerNumber, i % 2 == 0 ? 1 : 2);
        const Position2D at = cities[i].OffsetPosition;
        EXPECT_TRUE(at.x >= 2 && at.y >= 2 && at.x < 12 && at.y < 12) << at.ToString();
        HexMapMask taken(MapSize, HexGridType::even_q);
        taken.SetOnSpiral(taken.ToCube(at), Picker.MinCitiesSpacing + 1, true);
        for (std::size_t other = 0; other < i; ++other)
            EXPECT_FALSE(taken.GetValueEntryAt(cities[other].OffsetPosition).Value);
    }

    Rules.Data.CanNotSpawnOn = {&Land};
    Evaluate.InvalidateAndUpdate();
    EXPECT_TRUE(Result<std::vector<MapGeneratedCity>>(Picker, "Cities").empty());
}

TEST_F(Cities, GetEnoughAroundThem)
{
    Evaluate.PlayerCityDefinitions.resize(1);
    Evaluate.PlayerCityDefinitions[0].Amount.AbsoluteValue = 1;
    Filter.ClearInRadius = true;
    Increase.AdditionSettings.CityGeneratorSettings = &Rules;
    Increase.AdditionSettings.MinimumAmountsNear = {{{&PlaceTree}, 4}};

    EXPECT_EQ(Count(*Objects.Value, Best, &Ore), 6);
    auto map = Result<Shared<ObjectMap>>(Increase, "ResultObjectMap");
    EXPECT_EQ(Count(*map, Best, &Ore), 0);
    EXPECT_EQ(Count(*map, Best, &Tree), 4);

    // Twelve ores and four trees are worth 28.
    Increase.AdditionSettings.MinimumValue = 30;
    Increase.AdditionSettings.AdditionalObjects = {&PlaceTree};
    Increase.InvalidateAndUpdate();
    map = Result<Shared<ObjectMap>>(Increase, "ResultObjectMap");
    int trees = 0;
    for (const PresetList& cell : map->Values())
        trees += static_cast<int>(std::ranges::count(cell, &Tree, &engine::Ref<AMapObjectPreset>::Get));
    EXPECT_EQ(trees, 6);
}

} // namespace
