#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/data/PresetRules.h"
#include "mapgen/graph/ResultTriggerNode.h"
#include "mapgen/graph/ThreadedJobTriggerNode.h"

namespace vexa
{

using LimitsJobNode = ThreadedJobTriggerNode<ResultTriggerNode<std::vector<MapObjectPresetLimit>>>;

/// Finds the heights at which to cut a height map, so that each preset gets its share of the cells.
class HistogramLimitsRedistributionNode : public LimitsJobNode
{
public:
    HistogramLimitsRedistributionNode();

    /// How finely heights are told apart.
    int HistogramSamples = 30;
    bool IgnoreMapZeroValues = false;

    static std::vector<MapObjectPresetLimit> RedistributeData(const HeightMap& heights,
                                                              std::span<const MapObjectPresetWeight> weights,
                                                              int samples, bool ignoreZero);

    static void Describe(engine::TypeDescription<HistogramLimitsRedistributionNode>& type);

protected:
    std::function<std::vector<MapObjectPresetLimit>()> PrepareJob() override;
};

} // namespace vexa
