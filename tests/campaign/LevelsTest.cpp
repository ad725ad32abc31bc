#include "campaign/SkarnLevelManager.h"
#include "CampaignGame.h"
#include "level/heroes/SkarnHeroManager.h"
#include "mapgen/SkarnMapObstaclePreset.h"

#include <set>

using namespace skarn;

namespace
{

using Cells = std::map<std::pair<int, int>, const SkarnCellPersistentData*>;

/// All land that hangs together with this cell.
Cells ReachedFrom(vexa::Position2D start, const Cells& land, vexa::HexGridType grid)
{
    Cells reached;
    std::vector<vexa::Position2D> open{start};
    while (!open.empty())
    {
        const vexa::Position2D position = open.back();
        open.pop_back();
        const auto cell = land.find({position.x, position.y});
        if (cell == land.end() || !reached.insert(*cell).second)
            continue;
        for (const vexa::CubeCoordinates& step : vexa::CubeCoordinates::BaseDirectionVectors)
            open.push_back((vexa::CubeCoordinates::FromOffsetCoords(position, grid) + step).ToOffsetCoord(grid));
    }
    return reached;
}

class LevelsTest : public CampaignGame
{
protected:
    static void Check(const SkarnMapData& level)
    {
        Cells land;
        std::set<const vexa::BiomeTilePreset*> seen;
        for (const auto& cell : level.GetCellData())
            if (!dynamic_cast<const SkarnMapObstaclePreset*>(cell->GetTerrainTilePreset().Get()))
            {
                land[{cell->OffsetPosition.x, cell->OffsetPosition.y}] = cell.get();
                seen.insert(cell->GetBiomeTilePreset().Get());
            }
        EXPECT_EQ(ReachedFrom(level.PlayerCharacterPosition, land, level.HexGridType()).size(), land.size());

        std::set<const vexa::BiomeTilePreset*> offered;
        for (const auto& biome : level.BiomesInGame)
            offered.insert(biome.Get());
        EXPECT_EQ(offered.size(), level.BiomesInGame.size());
        EXPECT_EQ(offered, seen) << "a button for every colour, and no other one";
        EXPECT_FALSE(offered.contains(level.OwnedBiome.Get()));
        EXPECT_GE(offered.size(), 3u);

        EXPECT_EQ(level.PlayerCharecterPreset, vexa::AGame::Service<SkarnHeroManager>()->GetCurrentHero());
        const int turns = level.PersistentData().CompletionTurns;
        EXPECT_TRUE(turns >= 4 && turns <= 40) << turns;
    }

    /// The same for the same land in other colours.
    static std::string LandOf(const SkarnMapData& level)
    {
        std::string land = std::to_string(level.GetMapSize().Width);
        std::map<const void*, char> kinds;
        for (const auto& cell : level.GetCellData())
            for (const void* kind : {static_cast<const void*>(cell->GetTerrainTilePreset().Get()),
                                     static_cast<const void*>(cell->GetBiomeTilePreset().Get())})
                land += kinds.try_emplace(kind, static_cast<char>('a' + kinds.size())).first->second;
        return land;
    }
};

/// Players may go as far as they like: here it is the chosen pages, and fourteen of those without end.
TEST_F(LevelsTest, EveryLevelOfEveryWorldIsSound)
{
    const auto& levels = *vexa::AGame::Service<SkarnLevelManager>();
    constexpr int chosen = 36 * MainCampaignSO::LevelsPerPage;
    constexpr int comesAgainAfter = 8 * MainCampaignSO::LevelsPerPage;
    for (int world = 0; world < static_cast<int>(levels.WorldPresets.size()); ++world)
    {
        std::vector<int> turns;
        std::set<std::string> lands;
        for (int level = 0; level < 50 * MainCampaignSO::LevelsPerPage && !HasFailure(); ++level)
        {
            SCOPED_TRACE(AnalyticIDs::GetFormatedLevel(world + 1, level + 1));
            std::shared_ptr<SkarnMapData> data;
            ASSERT_TRUE(levels.MakeMapData(world, level, [&](const auto& made) { data = made; }));
            Check(*data);
            EXPECT_TRUE(level >= chosen || lands.insert(LandOf(*data)).second) << "an earlier level has this land";
            turns.push_back(data->PersistentData().CompletionTurns);
            // With much fewer turns than at first, nobody could win it, and the campaign would end here.
            EXPECT_TRUE(level < chosen || 4 * turns.back() >= 3 * turns[chosen + (level - chosen) % comesAgainAfter]);
        }
    }
}

/// What a designer gets wrong costs a level at most.
TEST_F(LevelsTest, ImpossibleSettingsAreNoLevelOrTheNearestPossible)
{
    AWorldDefinitionPreset& world = *vexa::AGame::Service<SkarnLevelManager>()->WorldPresets.front();
    auto& endless = dynamic_cast<InfinityLevelDefinition&>(*world.InfinityLevelDefinition);
    endless.GlobalModifications.ModifyHeights = endless.GlobalModifications.ModifyBiomes = true;
    endless.GlobalModifications.HeightsMod = endless.GlobalModifications.BiomesMod = {ModificationType::Addition, 0, 1};
    const auto grown = world.GetLevelSettings(900);
    ASSERT_TRUE(grown);
    EXPECT_EQ(grown->NumberOfHeights, 3);
    EXPECT_EQ(grown->NumberOfBiomes, 4);

    const std::function<void()> mistakes[] = {
        [&] { endless.LevelCountPerPage = 0; },
        [&] { endless.SourcePageDefinitions.clear(); },
        [&] { world.DefaultDifficultyModifier = 0; },
        [&] { world.LevelPerPage = 0; },
    };
    for (const auto& make : mistakes)
    {
        make();
        EXPECT_FALSE(world.GetLevelSettings(900));
    }
    EXPECT_FALSE(world.GetLevelSettings(-1));
}

} // namespace
