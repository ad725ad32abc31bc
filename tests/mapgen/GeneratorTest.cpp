#include "mapgen/SkarnNodeMapGenerator.h"

#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/content/Content.h"
#include "engine/object/Scene.h"
#include "engine/ui/widgets/Button.h"
#include "mapgen/nodes/ExportNodes.h"
#include "mapgen/nodes/MapObjectWeightsNode.h"
#include "mapgen/noise/TerrainSettings.h"
#include "mapgen/preview/ShowMapPreview.h"
#include "skarn/GameContent.h"

#include <gtest/gtest.h>
#include <thread>

using namespace vexa;
using skarn::SkarnNodeMapGenerator;
using skarn::WaterObstacleType;

namespace
{

using Result = std::shared_ptr<MapGenerationResult>;

/// The game's own generators.
class Generator : public testing::Test
{
protected:
    Generator()
    {
        engine::Context::Reset();
        skarn::OpenGameContent();
        Water = Find<TerrainTilePreset>("Water");
        Hero = Find<MapObjectPreset>("Fox");
        Owned = Find<MapObjectPreset>("OwnedLand");
        for (const char* name : {"Frost", "Sun", "Fern", "Ember", "Night"})
            Biomes.emplace_back(Find<skarn::SkarnBiomePreset>(name));
        for (const char* name : {"LowLand", "MiddleLand", "HighLand"})
            Heights.emplace_back(Find<TerrainTilePreset>(name));
    }
    ~Generator() override { engine::Context::Reset(); }

    template <class T>
    static T* Find(const char* name)
    {
        return engine::Content::Get().Find<T>(name);
    }
    static std::unique_ptr<SkarnNodeMapGenerator> Make(const char* name)
    {
        return engine::Content::Get().Copy(*Find<SkarnNodeMapGenerator>(name));
    }
    void Choose(SkarnNodeMapGenerator& generator, std::size_t biomes, std::size_t heights) const
    {
        generator.SetBiomes({Biomes.begin(), Biomes.begin() + static_cast<std::ptrdiff_t>(biomes)});
        generator.SetHeights({Heights.begin(), Heights.begin() + static_cast<std::ptrdiff_t>(heights)});
    }
    static void Unlink(const SkarnNodeMapGenerator& generator, const char* node, const char* input)
    {
        engine::GraphPort* port = generator.GetNode(node)->Port(input);
        port->Disconnect(*port->Connections().front());
    }
    /// Null when there is no map.
    static Result Generate(SkarnNodeMapGenerator& generator, Size size, std::int32_t seed)
    {
        Result result;
        const bool done = generator.GenerateMap({size, HexGridType::even_q}, seed,
                                                {&generator, [&](bool, const Result& map) { result = map; }});
        EXPECT_EQ(done, result != nullptr);
        return result;
    }

    /// From north to south. A biome is a small letter where the land is low, a large one higher up, and a digit at the
    /// top; ~ is water, @ the hero.
    std::string Draw(const MapGenerationResult& map) const
    {
        const PresetMap& terrain = *map.TerrainObjectMap;
        std::string text;
        for (int y = terrain.Height(); y-- > 0; text += '\n')
            for (int x = 0; x < terrain.Width(); ++x)
            {
                const PresetList& objects = map.ObjectMaps[0].GetValueAt(x, y);
                const auto biome = std::ranges::find(Biomes, map.BiomeObjectMap->GetValueAt(x, y)) - Biomes.begin();
                const auto height = std::ranges::find(Heights, terrain.GetValueAt(x, y)) - Heights.begin();
                const char* letters[] = {"rsfen", "RSFEN", "12345"};
                text += terrain.GetValueAt(x, y) == Water             ? '~'
                        : !objects.empty() && objects.front() == Hero ? '@'
                                                                      : letters[height][biome];
            }
        return text;
    }

    /// What holds for every map that the game may ask for.
    void Check(const MapGenerationResult& map, std::size_t biomes, std::size_t heights, bool allReachable) const
    {
        const PresetMap& terrain = *map.TerrainObjectMap;
        const ObjectMap& objects = map.ObjectMaps[0];
        const auto isOneOf = [](const auto& all, std::size_t count, const auto& preset)
        {
            return std::find(all.begin(), all.begin() + static_cast<std::ptrdiff_t>(count), preset) !=
                   all.begin() + static_cast<std::ptrdiff_t>(count);
        };
        int land = 0;
        int hero = -1;
        for (int i = 0; i < terrain.Length(); ++i)
        {
            ASSERT_TRUE(terrain[i] == Water || isOneOf(Heights, heights, terrain[i]));
            ASSERT_TRUE(isOneOf(Biomes, biomes, (*map.BiomeObjectMap)[i]));
            land += terrain[i] != Water;
            if (objects[i].empty() || objects[i].front() != Hero)
                continue;
            ASSERT_EQ(hero, -1) << "two heroes";
            hero = i;
        }
        ASSERT_GE(hero, 0);
        ASSERT_TRUE(terrain[hero] != Water && objects[hero].back() == Owned);
        if (!allReachable)
            return;
        std::vector<bool> seen(static_cast<std::size_t>(terrain.Length()));
        std::vector<int> reached{hero};
        seen[static_cast<std::size_t>(hero)] = true;
        for (std::size_t i = 0; i < reached.size(); ++i)
            for (const auto& next : terrain.GetNearValueEntries(terrain.IndexToPosition(reached[i])))
            {
                const int cell = next.X + next.Y * terrain.Width();
                if (!next.IsValid || next.Value == Water || seen[static_cast<std::size_t>(cell)])
                    continue;
                seen[static_cast<std::size_t>(cell)] = true;
                reached.push_back(cell);
            }
        ASSERT_EQ(static_cast<int>(reached.size()), land) << "cells that nobody can reach";
    }

    engine::Ref<TerrainTilePreset> Water;
    engine::Ref<MapObjectPreset> Hero;
    engine::Ref<MapObjectPreset> Owned;
    SkarnNodeMapGenerator::Biomes Biomes;
    SkarnNodeMapGenerator::Heights Heights;
};

TEST_F(Generator, MakesSoundMapsOfEverySize)
{
    const auto basic = Make("BasicGenerator");
    const auto water = Make("WaterGenerator");
    std::int32_t seed = 0;
    for (std::size_t biomes = 1; biomes <= 5; ++biomes)
    {
        const std::size_t heights = 1 + biomes % 3;
        Choose(*basic, biomes, heights);
        Choose(*water, biomes, heights);
        for (int width = 3; width <= 40; ++width)
            for (int height = 3 + (width + static_cast<int>(biomes)) % 5; height <= 40; height += 5)
            {
                SCOPED_TRACE(testing::Message() << width << " x " << height << ", seed " << ++seed);
                const Result dry = Generate(*basic, {width, height}, seed);
                ASSERT_TRUE(dry);
                Check(*dry, biomes, heights, true);

                const auto type = static_cast<WaterObstacleType>(seed % 4);
                water->TryToSetWaterObstacleType(type);
                const Result wet = Generate(*water, {width, height}, seed);
                ASSERT_TRUE(wet);
                // A lake touches the edge of a map that is four cells wide or high, and can cut it in two.
                const bool isLake = type == WaterObstacleType::center || type == WaterObstacleType::riverLake;
                Check(*wet, biomes, heights, !isLake || (width != 4 && height != 4));
                if (seed % 16 == 0)
                {
                    ASSERT_EQ(Draw(*Generate(*water, {width, height}, seed)), Draw(*wet));
                }
            }
    }
}

// Levels must be the same on every device. When somebody tunes the content these maps change, and are kept anew.
TEST_F(Generator, KeepsItsMaps)
{
    const struct
    {
        const char* Name;
        WaterObstacleType Type;
        Size MapSize;
        std::int32_t Seed;
        std::string Map;
    } kept[] = {
        {"BasicGenerator", {}, {9, 8}, 1, R"(
nfsffnENN
errssfSN5
serrRR144
RsSR@1331
SSFN51331
S34EE4S33
54NNeffSF
55SnneeSE
)"},
        {"WaterGenerator", WaterObstacleType::center, {8, 8}, 2, R"(
21441SSE
21433Rrf
24~~~Frs
53~~~@er
eFF~2SEN
neEFFFNN
nneEnnSN
ennnfffS
)"},
        {"WaterGenerator", WaterObstacleType::river, {10, 7}, 3, R"(
R15545~5NF
SSnEnN~NEf
SSseen~eFF
2Ssef~feN3
1SSne~~E34
11RrRF3331
11rrr~2@22
)"},
        {"WaterGenerator", WaterObstacleType::riverLake, {7, 9}, -4, R"(
R111334
R144545
RFN3E4N
SN~~~Nn
SS~~~~~
2Ss~eef
2SS@sfS
12ReFF3
1RffsF1
)"},
        {"WaterGenerator", WaterObstacleType::squares, {8, 7}, 2'000'000'000, R"(
~eSr~fnn
rR~FEf~n
~E23~Rss
NF~45R~s
~EE3311S
sN~E35~2
~nEF~4@1
)"},
    };
    for (const auto& each : kept)
    {
        const auto generator = Make(each.Name);
        Choose(*generator, 5, 3);
        generator->TryToSetWaterObstacleType(each.Type);
        EXPECT_EQ("\n" + Draw(*Generate(*generator, each.MapSize, each.Seed)), each.Map);
    }
}

TEST_F(Generator, WrongInputGivesOneLineAndNoMap)
{
    const struct
    {
        const char* Line;
        Size MapSize;
        void (*Spoil)(SkarnNodeMapGenerator&);
    } cases[] = {
        {"There are no maps of 0 x 5 cells", {0, 5}, [](auto&) {}},
        {"There are no maps of -3 x 5 cells", {-3, 5}, [](auto&) {}},
        {"There are no maps of 2000000000 x 2000000000 cells", {2'000'000'000, 2'000'000'000}, [](auto&) {}},
        {"There is no map of objects: \"start\" has no result, an input or setting is empty",
         {5, 5},
         [](auto& generator) { generator.SetHero(nullptr); }},
        {"There is no biome map: \"biomeLimits\" has no result", {5, 5}, [](auto& all) { all.SetBiomes({}); }},
        {"There is no terrain: \"terrain\" has no result, nothing is linked to HeightMap",
         {5, 5},
         [](auto& generator) { Unlink(generator, "terrain", "HeightMap"); }},
        {"There is no terrain: \"positions\" has no result, nothing is linked to MapTypeSettings",
         {5, 5},
         [](auto& generator) { Unlink(generator, "positions", "MapTypeSettings"); }},
        {"There is no terrain: \"heights\" has no result, nothing is linked to PositionGenerator",
         {5, 5},
         [](auto& generator) { Unlink(generator, "heights", "PositionGenerator"); }},
        {"These nodes wait for each other: objects -> objects",
         {5, 5},
         [](auto& generator) { generator.Link("objects.ResultingObjectMap -> objects.SourceMapObjectsData"); }},
        {"A noise layer has no settings",
         {5, 5},
         [](auto& generator) { Find<TerrainSettings>("HeightNoise")->NoiseLayers[0].NoiseSettings = nullptr; }},
    };
    for (const auto& each : cases)
    {
        const auto generator = Make("BasicGenerator");
        engine::LogCapture log;
        each.Spoil(*generator);
        const std::size_t before = log.Lines().size();
        EXPECT_FALSE(Generate(*generator, each.MapSize, 1)) << each.Line;
        ASSERT_EQ(log.Lines().size(), before + 1) << each.Line;
        EXPECT_TRUE(log.Lines().back().find(each.Line) != std::string::npos) << log.Lines().back();
    }
}

TEST_F(Generator, KeepsChangesToCopiedNoiseAway)
{
    const auto own = engine::Content::Get().Copy(*Find<TerrainSettings>("HeightNoise"));
    own->CreateNoiseSettingsCopies();
    own->NoiseLayers[0].NoiseSettings->Strength = 5;
    const glm::vec3 at(1);
    EXPECT_FLOAT_EQ(own->GetGenerator(1).CalculateHeight(at),
                    5 * Find<TerrainSettings>("HeightNoise")->GetGenerator(1).CalculateHeight(at));
}

TEST_F(Generator, RemembersSharesThatLevelsInBetweenDoNotUse)
{
    const auto generator = Make("BasicGenerator");
    auto& weights = dynamic_cast<MapObjectWeightsNode&>(*generator->GetNode("heightWeights"));
    weights.MapObjectWeights = {{Heights[1], 3}};
    for (const std::size_t heights : {2, 1, 2})
    {
        Choose(*generator, 3, heights);
        const PresetMap& ground = *Generate(*generator, {20, 20}, 1)->TerrainObjectMap;
        EXPECT_NEAR(std::ranges::count(ground.Values(), Heights[0]), heights == 1 ? 400 : 400 * 0.5 / 3.5, 8);
    }
}

TEST_F(Generator, WorksBesideTheGameWhenAsked)
{
    const auto generator = Make("WaterGenerator");
    const std::string now = Draw(*Generate(*generator, {9, 9}, 3));
    generator->AsyncProcessing = true;
    Result later;
    EXPECT_TRUE(generator->GenerateMap({{9, 9}, HexGridType::even_q}, 3,
                                       {generator.get(), [&](bool, const Result& map) { later = map; }}));
    EXPECT_FALSE(later);
    while (!later)
    {
        std::this_thread::yield();
        engine::MainThread::RunPosted();
    }
    EXPECT_EQ(Draw(*later), now);
}

TEST_F(Generator, ShowsTheMapThatIsTypedIn)
{
    const auto load = engine::Scenes::Get().Load("SkarnCustomGame");
    while (!load->Done())
        engine::FrameLoop::Get().Run(0.1);
    ASSERT_FALSE(load->Failed());
    const auto* show = load->LoadedScene()->Find<ShowMapPreview>();
    auto* button = show->GetSceneObject().GetComponent<engine::Button>();
    const auto shown = [&] { return show->MapPreviewLoader->DestRawImage->GetTexture()->Size(); };
    show->WidthInput->SetText("12");
    show->HeightInput->SetText("6");
    button->Press();
    EXPECT_EQ(shown(), glm::ivec2(12, 6));
    EXPECT_EQ(show->MapPreviewLoader->GetTransform().LocalScale(), glm::vec3(1, 0.5f, 1));

    const engine::LogCapture log;
    for (const char* wrong : {"", "0", "-"})
    {
        show->WidthInput->SetText(wrong);
        button->Press();
        EXPECT_EQ(shown(), glm::ivec2(12, 6)) << wrong;
    }
}

TEST_F(Generator, DrawsPictures)
{
    const auto generator = Make("BasicGenerator");
    const auto texture = generator->GenerateMapPreview(6, 3, 1, "biomes");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->Size(), glm::ivec2(6, 3));
    EXPECT_EQ(generator->GenerateMapPreview(4, 4, 1, "heights", {}, texture), texture);
    EXPECT_EQ(generator->GenerateMapPreview("nothing"), nullptr);

    generator->GetNode<skarn::BiomeSettingsNode>()->SetBiomes({});
    EXPECT_EQ(generator->GenerateMapPreview("biomes", {}, texture), nullptr) << "an old picture passes for a new one";

    engine::LogCapture log;
    Unlink(*generator, "biomeHeights", "HeightMap");
    generator->Link("biomeHeights.ResultHeightMap -> biomeHeights.HeightMap");
    EXPECT_EQ(generator->GenerateMapPreview("biomes"), nullptr);
    EXPECT_TRUE(log.Has("wait for each other"));
}

} // namespace
