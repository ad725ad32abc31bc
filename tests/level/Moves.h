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

/// What of it is seen at the edge of the region.
inline int EdgeCells(const SkarnGameWorld& world, const SkarnBiomePreset& biome, int height)
{
    return static_cast<int>(std::ranges::count_if(world.RevealedUnownedCells(),
                                                  [&](const SkarnHexCell* cell)
                                                  {
                                                      return cell->Biome() == &biome && cell->IsConvertible() &&
                                                             cell->TerrainHeightLevel() == height &&
                                                             cell->IsNeighbouringCell();
                                                  }));
}

/// Other heights are worth less, they cost a move.
inline float Worth(const SkarnGameWorld& world, const Move& move)
{
    const int height = world.CurrentHeightLevel();
    if (move.Biome)
        return static_cast<float>(EdgeCells(world, *move.Biome, height));
    float best = 0;
    for (int steps = 1; steps < 3; ++steps)
        for (const auto& biome : world.Data().BiomesInGame)
            best = std::max(best, static_cast<float>(EdgeCells(world, *biome, height + steps * move.HeightDelta)) /
                                      static_cast<float>(steps + 1));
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
