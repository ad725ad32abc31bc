#pragma once

#include "level/world/SkarnHexCell.h"

namespace skarn
{

enum class VisionType;

/// What a move or a spell does to the map, in the order in which the search met the cells.
struct ConversionResult
{
    SkarnCells CellsToConvert;       ///< seen, and won
    SkarnCells CellsToRevealConvert; ///< won before they were seen
    SkarnCells CellsToReveal;        ///< only come into view
    SkarnCells CellsToUpdate;        ///< all that were looked at
    SkarnCells CellsToPreUpdate;     ///< seen before, and not won
    SkarnCells NeighborCells;        ///< those of them that nobody owns
    SkarnCells ShadowsToReveal;
    SkarnCells ShadowsToHide;

    std::size_t WonCount() const { return CellsToConvert.size() + CellsToRevealConvert.size(); }
};

/// Follows connected land that the region can take in. It changes nothing but the cells' search tags; only map objects
/// on won land act at once, by queuing what they do.
class ConversionSearch
{
public:
    /// What matches has one of the two biomes, and its ground this height.
    ConversionSearch(SkarnGameWorld& world, const vexa::BiomeTilePreset* targetBiome,
                     const vexa::BiomeTilePreset* ownBiome, int height)
        : _world(world), _targetBiome(targetBiome), _ownBiome(ownBiome), _height(height)
    {
    }

    /// With `force` the cells to begin with are won whatever they are.
    ConversionResult Run(const SkarnCells& cellsToCheck, bool force, VisionType vision);

    /// So many rings of cells come into view beyond those that touch the region.
    static int RingsInSight(VisionType vision);
    /// The shadows around cells that come into view. Leaves out cells with the current search tag.
    static void AddShadowsAround(const SkarnCells& revealed, SkarnCells& shadowsToReveal);

private:
    bool IsConvertable(const SkarnHexCell& cell) const;
    void ProcessCell(SkarnHexCell& cell, bool force);
    void Reveal(SkarnHexCell& cell);
    void RevealObstaclesBehindObstacles();
    void RevealRing();

    SkarnGameWorld& _world;
    const vexa::BiomeTilePreset* _targetBiome;
    const vexa::BiomeTilePreset* _ownBiome;
    int _height;
    std::uint8_t _tag = 0;
    ConversionResult _found;
    /// Won cells whose neighbours have yet to be looked at.
    SkarnCells _spreading;
};

} // namespace skarn
