/*
 * Paints water into a copy of the terrain, in one of four shapes. Compute pulls the inputs, lets
 * GenerateObstacles pick the shape and run a WaterPainter, and keeps the changed heights in a
 * member. The biomes go out through the base class, while GetValue serves the heights from that
 * member. Clear therefore has to reset both.
 */
#include "mapgen/nodes/SkarnWaterGenerationNode.h"

#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "hexmap/coordinates/HeadingExtensions.h"

namespace skarn
{

using vexa::Position2D;

namespace
{

/// Draws water on a map. The order of the draws makes the levels: it must stay as it is.
class WaterPainter
{
public:
    // Paints straight into the caller's map through a reference, so the map must outlive the
    // painter.
    WaterPainter(vexa::PresetMap& map, const engine::Ref<vexa::AMapObjectPreset>& water, std::int32_t seed)
        : _map(map), _water(water), _random(seed), _width(map.Width()), _height(map.Height())
    {
    }

    Position2D Lake()
    {
        // An even side has two middle cells and a draw picks one: width 6 gives 3 or 2. An odd
        // side takes no draw: width 5 gives 2.
        const int x = _width / 2 - (_width % 2 == 0 ? _random.Next(0, 2) : 0);
        const int y = _height / 2 - (_height % 2 == 0 ? _random.Next(0, 2) : 0);
        // If either side is shorter than 4 cells, the lake is a single cell.
        _map.SetOnSpiral(_map.ToCube({x, y}), _width >= 4 && _height >= 4 ? 1 : 0, _water);
        return {x, y};
    }

    /// From south to north; each step goes to one of the three cells ahead.
    void RiverAlongRows()
    {
        const int gap = _random.Next(0, _height);
        // The river keeps to the middle part of the map: with width 10, third is 3, and x stays
        // within 3 to 6 at the start and after each step.
        const int third = _width / 3;
        int x = _random.Next(third, _width - third);
        for (int row = 0; row < _height; ++row)
        {
            // The ford row takes no draw and leaves x alone, so the river goes on from the column
            // it had reached.
            if (row == gap)
                continue;
            Put(x, row);
            const auto step = TurnClockwiseXTimes(vexa::Direction::NW, _random.Next(0, 3));
            const Position2D ahead = (_map.ToCube({x, row}) + vexa::CubeCoordinates::GetBaseDirectionVector(step))
                                         .ToOffsetCoord(_map.HexGridType);
            x = std::clamp(ahead.x, third, _width - third - 1);
            // The cell ahead may already lie in the ford row, which has to stay dry.
            if (ahead.y != gap)
                Put(x, ahead.y);
        }
    }

    void RiverAlongColumns()
    {
        const int gap = _random.Next(0, _width);
        const int third = _height / 3;
        int y = _random.Next(third, _height - third);
        for (int column = 0; column < _width; ++column)
        {
            // Moves on in the gap column too, so the path continues across the ford.
            y = NextRow(y, column);
            if (column != gap)
                Put(column, y);
        }
    }

    /// From a cell to the eastern or western edge.
    void RiverToEdge(Position2D from)
    {
        const int step = _random.Next(0, 2) == 0 ? 1 : -1;
        int y = from.y;
        // Starts in the lake's own column, so that river and lake join, and ends when the column
        // leaves the map.
        for (int column = from.x; column >= 0 && column < _width; column += step)
        {
            y = NextRow(y, column);
            Put(column, y);
        }
    }

    void Squares()
    {
        int start = 0;
        for (int column = 0; column < _width; column += 2)
        {
            // Rows start at 0 and 1 in turn and odd columns are left out, so no two ponds touch.
            // Draws 0 to 7 out of 0 to 9 make a pond, which is 8 in 10.
            for (int row = start; row < _height; row += 2)
                if (_random.Next(0, 10) <= 7)
                    Put(column, row);
            start = 1 - start;
        }
    }

private:
    void Put(int x, int y) { _map.SetValueAt(x, y, _water); }

    /// A river that runs along the columns goes straight on or turns to the one side that is a neighbour.
    int NextRow(int y, int column)
    {
        // Only two rows of a column touch the cell in the column before: for an odd column the
        // same row or the one below it in number, for an even column the same or the next. Where
        // the clamp below takes a step back, the river goes straight on, which still touches.
        const int step = column % 2 != 0 ? _random.Next(-1, 1) : _random.Next(0, 2);
        const int third = _height / 3;
        return std::clamp(y + step, third, _height - third - 1);
    }

    vexa::PresetMap& _map;
    engine::Ref<vexa::AMapObjectPreset> _water;
    engine::Random _random;
    int _width;
    int _height;
};

} // namespace

SkarnWaterGenerationNode::SkarnWaterGenerationNode() : TexturePreviewTriggerNode("ResultingBiomeMap")
{
    AddInput<vexa::TerrainMapData>("SourceHeightsMap");
    AddInput<vexa::BiomeMapData>("SourceBiomeMap");
    AddInput<std::int32_t>("Seed");
    AddOutput<vexa::TerrainMapData>("ResultingHeightsMap");
}

std::any SkarnWaterGenerationNode::GetValue(const engine::GraphPort& port)
{
    return port.Name() == "ResultingHeightsMap" ? std::any(_resultTerrainData)
                                                : TexturePreviewTriggerNode::GetValue(port);
}

void SkarnWaterGenerationNode::Clear()
{
    TexturePreviewTriggerNode::Clear();
    _resultTerrainData = {};
}

std::optional<vexa::BiomeMapData> SkarnWaterGenerationNode::Compute()
{
    vexa::TerrainMapData terrain;
    vexa::BiomeMapData biomes;
    if (!Pull("SourceHeightsMap", terrain) || !Pull("SourceBiomeMap", biomes) || !ObstaclePreset)
        return {};
    auto map = terrain.TerrainMap->GetCopy();
    // The hero's place is drawn from the seed itself. With the same draws, the first would put both into one row.
    GenerateObstacles(*map, ObstacleType, ObstaclePreset, ~PullSeed(Seed));
    // Has to be set here, since GetValue and the picture read the heights from this member and not
    // from the returned value.
    _resultTerrainData = {terrain.HeightMap, map};
    return biomes;
}

void SkarnWaterGenerationNode::GenerateObstacles(vexa::PresetMap& terrain, WaterObstacleType type,
                                                 const engine::Ref<vexa::AMapObjectPreset>& obstacle, std::int32_t seed)
{
    // With no cells, the limits for the draws and clamps in the painter would be out of order.
    if (terrain.Length() == 0)
        return;
    WaterPainter painter(terrain, obstacle, seed);
    switch (type)
    {
    case WaterObstacleType::center:
        painter.Lake();
        break;
    case WaterObstacleType::river:
        // A map 20 wide and 12 high is crossed row by row in 12 steps. A square map is crossed
        // along its columns.
        if (terrain.Height() < terrain.Width())
            painter.RiverAlongRows();
        else
            painter.RiverAlongColumns();
        break;
    case WaterObstacleType::riverLake:
        painter.RiverToEdge(painter.Lake());
        break;
    case WaterObstacleType::squares:
        painter.Squares();
        break;
    }
}

std::shared_ptr<vexa::TextureColorData> SkarnWaterGenerationNode::OnRequestTextureColorData() const
{
    // Shows the heights with the water, not the biomes that the base class holds.
    return ColorsOf(_resultTerrainData);
}

void SkarnWaterGenerationNode::Describe(engine::TypeDescription<SkarnWaterGenerationNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("Seed", &SkarnWaterGenerationNode::Seed);
    type.Field("ObstacleType", &SkarnWaterGenerationNode::ObstacleType);
    type.Field("ObstaclePreset", &SkarnWaterGenerationNode::ObstaclePreset);
}

} // namespace skarn
