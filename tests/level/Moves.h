#pragma once

#include "level/world/SkarnGameWorld.h"

#include <algorithm>
#include <vector>

namespace skarn
{

/// What a player may do: take in a biome, or step up or down.
struct Move
{
    SkarnBiomePreset* Biome = nullptr;
    int HeightDelta = 0;
};

/// What it wins at the edge of the region. Other heights are worth less, they cost a move.
inline float Worth(const SkarnGameWorld& world, const Move& move)
{
    const SkarnGameWorld::EdgeLand edge = world.CountEdge();
    const auto cellsAt = [](const std::vector<int>& cells, int height)
    {
        const auto at = static_cast<std::size_t>(height);
        return at < cells.size() ? static_cast<float>(cells[at]) : 0;
    };
    const int height = world.CurrentHeightLevel();
    if (move.Biome)
        return cellsAt(edge.at(move.Biome), height);
    float best = 0;
    for (int steps = 1; steps < 3; ++steps)
        for (const auto& [biome, cells] : edge)
            best = std::max(best, cellsAt(cells, height + steps * move.HeightDelta) / static_cast<float>(steps + 1));
    return best;
}

/// Those that may win something, now or on the way to it.
inline std::vector<Move> PossibleMoves(const SkarnGameWorld& world)
{
    std::vector<Move> moves;
    for (const auto& biome : world.Data().BiomesInGame)
        moves.push_back({biome.Get(), 0});
    moves.insert(moves.end(), {{nullptr, -1}, {nullptr, 1}});
    std::erase_if(moves, [&](const Move& move) { return Worth(world, move) == 0; });
    return moves;
}

/// The one that wins most of what is seen.
inline Move GreedyMove(const SkarnGameWorld& world)
{
    const std::vector<Move> moves = PossibleMoves(world);
    return *std::ranges::max_element(moves, {}, [&](const Move& move) { return Worth(world, move); });
}

} // namespace skarn
