#include "mapgen/nodes/HistogramLimitsRedistributionNode.h"

#include "engine/describe/TypeDescription.h"
#include "mapgen/data/Histogram.h"

namespace vexa
{

HistogramLimitsRedistributionNode::HistogramLimitsRedistributionNode() : LimitsJobNode("MapObjPresetLimits")
{
    AddInput<Shared<HeightMap>>("HeightMap");
    AddInput<std::vector<MapObjectPresetWeight>>("MapObjectPresetWeights");
}

std::function<std::vector<MapObjectPresetLimit>()> HistogramLimitsRedistributionNode::PrepareJob()
{
    Shared<HeightMap> heights;
    std::vector<MapObjectPresetWeight> weights;
    if (!Pull("HeightMap", heights) || !Pull("MapObjectPresetWeights", weights) || weights.empty())
        return {};
    return [=, samples = HistogramSamples, ignoreZero = IgnoreMapZeroValues]
    { return RedistributeData(*heights, weights, samples, ignoreZero); };
}

std::vector<MapObjectPresetLimit> HistogramLimitsRedistributionNode::RedistributeData(
    const HeightMap& heights, std::span<const MapObjectPresetWeight> weights, int samples, bool ignoreZero)
{
    float sum = 0;
    for (const MapObjectPresetWeight& weight : weights)
        sum += weight.Weight;
    std::vector<float> levels;
    float level = 0;
    for (const MapObjectPresetWeight& weight : weights)
        levels.push_back(level += weight.Weight / sum);

    const std::vector<float> limits =
        Histogram(heights.Values(), samples, ignoreZero).GetApproximateDistribution(levels);
    std::vector<MapObjectPresetLimit> result;
    for (std::size_t i = 0; i < weights.size(); ++i)
        result.push_back({weights[i].MapObjectPreset, limits[i]});
    return result;
}

void HistogramLimitsRedistributionNode::Describe(engine::TypeDescription<HistogramLimitsRedistributionNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("HistogramSamples", &HistogramLimitsRedistributionNode::HistogramSamples);
    type.Field("IgnoreMapZeroValues", &HistogramLimitsRedistributionNode::IgnoreMapZeroValues);
}

} // namespace vexa
