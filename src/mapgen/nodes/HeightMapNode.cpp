#include "mapgen/nodes/HeightMapNode.h"

#include "engine/describe/TypeDescription.h"

#include <limits>

namespace vexa
{

HeightMapNode::HeightMapNode() : HeightMapJobNode("HeightMap")
{
    AddInput<engine::Ref<TerrainSettings>>("TerrainSettings");
    AddInput<Shared<APositionGenerator>>("PositionGenerator");
    AddInput<std::int32_t>("Seed");
}

std::function<Shared<HeightMap>()> HeightMapNode::PrepareJob()
{
    Shared<APositionGenerator> positions;
    engine::Ref<TerrainSettings> terrain;
    if (!Pull("PositionGenerator", positions) || !Pull("TerrainSettings", terrain))
        return {};
    return [=, seed = PullSeed(Seed), normalize = NormalizeMap]
    { return CalculateHeights(*terrain, *positions, seed, normalize); };
}

Shared<HeightMap> HeightMapNode::CalculateHeights(const TerrainSettings& terrain, const APositionGenerator& positions,
                                                  std::int32_t seed, bool normalize)
{
    constexpr float none = std::numeric_limits<float>::lowest();
    const MapTypeSettings& settings = positions.Settings();
    const Size size = settings.GetSize();
    auto heights = std::make_shared<HeightMap>(size, settings.HexGridType,
                                               std::vector<float>(static_cast<std::size_t>(size.Length()), none));
    const TerrainNoiseGenerator noise = terrain.GetGenerator(seed);
    float lowest = std::numeric_limits<float>::max();
    float highest = none;
    const auto cells = settings.GetGridPositionGenerator();
    while (cells->MoveNext())
    {
        const Position2D cell = cells->Current();
        const float height = noise.CalculateHeight(positions.GetPosition2D(cell));
        heights->SetValueAt_noCheck(cell.x, cell.y, height);
        lowest = std::min(lowest, height);
        highest = std::max(highest, height);
    }
    if (normalize)
        NormalizeHeights(*heights, lowest, highest);
    return heights;
}

void HeightMapNode::Describe(engine::TypeDescription<HeightMapNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("Seed", &HeightMapNode::Seed);
    type.Field("NormalizeMap", &HeightMapNode::NormalizeMap);
}

void NormalizeHeights(HeightMap& heights, float lowest, float highest)
{
    const float range = highest - lowest;
    for (int i = 0; i < heights.Length(); ++i)
        heights[i] = range > 0 ? (heights[i] - lowest) / range : 0;
}

} // namespace vexa
