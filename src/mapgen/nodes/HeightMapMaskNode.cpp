#include "mapgen/nodes/HeightMapMaskNode.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

HeightMapMaskNode::HeightMapMaskNode() : HeightMapJobNode("ResultHeightMap")
{
    AddInput<Shared<HeightMap>>("HeightMap");
    AddInput<TerrainMapData>("MaskingTerrainMapData");
}

std::function<Shared<HeightMap>()> HeightMapMaskNode::PrepareJob()
{
    Shared<HeightMap> heights;
    TerrainMapData terrain;
    if (!Pull("HeightMap", heights) || !Pull("MaskingTerrainMapData", terrain) ||
        !AreOfOneSize(*terrain.TerrainMap, *heights))
        return {};
    return [=, masks = MapObjPresetMasks, defaultMask = DefaultMask, normalize = Normalize]
    {
        auto result = heights->GetCopy();
        for (int i = 0; i < result->Length(); ++i)
        {
            const auto own = std::ranges::find(masks, (*terrain.TerrainMap)[i], &MapObjectPresetMask::MapObjectPreset);
            const MaskDefinition& mask = own == masks.end() ? defaultMask : *own;
            (*result)[i] = mask.ApplyMaskEffect((*result)[i]);
        }
        if (normalize && result->Length() > 0)
        {
            const auto [lowest, highest] = std::ranges::minmax(result->Values());
            NormalizeHeights(*result, lowest, highest);
        }
        return result;
    };
}

void HeightMapMaskNode::Describe(engine::TypeDescription<HeightMapMaskNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("Normalize", &HeightMapMaskNode::Normalize);
    type.Field("DefaultMask", &HeightMapMaskNode::DefaultMask);
    type.Field("MapObjPresetMasks", &HeightMapMaskNode::MapObjPresetMasks);
}

} // namespace vexa
