#pragma once

#include "engine/content/Content.h"
#include "level/HeadlessLevel.h"
#include "level/heroes/SkarnHeroManager.h"
#include "level/Moves.h"
#include "mapgen/nodes/GameInputNodes.h"
#include "mapgen/SkarnNodeMapGenerator.h"

namespace skarn
{

/// A level on one of the game's own maps. The game's content is open already.
class GeneratedLevel : public HeadlessLevel
{
public:
    struct Order
    {
        vexa::Size Size{8, 8};
        std::int32_t Seed = 1;
        int Biomes = 4;
        int Heights = 2;
        /// For three stars.
        int Turns = 1000;
        std::optional<WaterObstacleType> Water;
        /// Of each kind that acts when its cell is won.
        int Things = 0;
        std::vector<const char*> Kinds{"PlaceVolcano",           "PlaceGeyser",      "PlaceOracle", "PlaceRunestoneOne",
                                       "PlaceRunestoneTriangle", "PlaceRunestoneAll"};
        /// One without spells when there is none.
        SkarnPlayerHeroPreset* Hero = nullptr;
        std::uint32_t HeroLevel = 1;
    };

    explicit GeneratedLevel(const Order& order)
    {
        auto& generator = Find<SkarnNodeMapGenerator>(order.Water ? "WaterGenerator" : "BasicGenerator");
        SkarnNodeMapGenerator::Biomes biomes;
        for (const char* name : {"Frost", "Sun", "Fern", "Ember"})
            if (static_cast<int>(biomes.size()) < order.Biomes)
                biomes.emplace_back(&Find<SkarnBiomePreset>(name));
        SkarnNodeMapGenerator::Heights heights;
        for (const char* name : {"LowLand", "MiddleLand", "HighLand"})
            if (static_cast<int>(heights.size()) < order.Heights)
                heights.emplace_back(&Find<vexa::TerrainTilePreset>(name));
        generator.SetBiomes(biomes);
        generator.SetHeights(heights);
        SkarnNodeMapGenerator::SpecialObjects things;
        for (const char* place : order.Kinds)
            if (order.Things > 0)
                things.push_back({.NewPreset = &Find<vexa::MapObjectRestrictionPreset>(place), .Count = order.Things});
        generator.SetSpecialObjects(things);
        SkarnPlayerHeroPreset& hero = order.Hero ? *order.Hero : _hero;
        generator.SetHero(&hero);
        SelectHero(hero.HeroId, order.HeroLevel);
        if (order.Water)
            generator.TryToSetWaterObstacleType(*order.Water);
        std::shared_ptr<vexa::MapGenerationResult> map;
        generator.GenerateMap({order.Size, vexa::HexGridType::even_q}, order.Seed,
                              {&generator, [&](bool, const auto& made) { map = made; }});
        if (!map)
            throw std::logic_error("There is no map");
        map->Players.emplace_back().PlayerNumber = 1;
        Start(std::make_shared<SkarnMapData>(1, 0, 1.0f, order.Turns, &Find<SkarnBiomePreset>("Night"), biomes,
                                             &generator, *map));
        BeginTurns();
    }

    /// Any move that may win something, now or on the way to it.
    Move RandomMove(engine::Random& random) const
    {
        const std::vector<Move> moves = PossibleMoves(*World);
        return moves.at(static_cast<std::size_t>(random.Next(static_cast<std::int32_t>(moves.size()))));
    }
    /// By the buttons. It has yet to play.
    void Ask(const Move& move)
    {
        if (move.Biome)
            Bus.Trigger(PlayerChangedBiomeEvent(World->CurrentPlayer(), move.Biome));
        else
            Bus.Trigger(PlayerChangedHeightEvent(World->CurrentPlayer(), move.HeightDelta));
    }

private:
    template <class T>
    static T& Find(const char* name)
    {
        return *engine::Content::Get().Find<T>(name);
    }

    /// As the hero who plays.
    static void SelectHero(const std::string& id, std::uint32_t level)
    {
        BeginGame();
        if (!vexa::AGame::Service<SkarnHeroManager>())
        {
            engine::BuildScope build;
            engine::SceneObject::Create("Heroes").AddComponent<SkarnHeroManager>().RegInGlobalManager = true;
        }
        auto& heroes = vexa::AGame::Service<SkarnHeroManager>()->HeroesData();
        heroes.SetHeroData({id, true, level}).SetSelectedHero(id);
    }

    SkarnPlayerHeroPreset _hero;
};

} // namespace skarn
