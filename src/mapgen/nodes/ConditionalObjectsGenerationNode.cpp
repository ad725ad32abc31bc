#include "mapgen/nodes/ConditionalObjectsGenerationNode.h"

#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/helpers/MathHelper.h"

#include <cmath>

namespace vexa
{

ConditionalObjectsGenerationNode::ConditionalObjectsGenerationNode() : ThreadedJobTriggerNode("ResultingObjectMap")
{
    AddInput<TerrainMapData>("SourceTerrainMap");
    AddInput<Shared<ObjectMap>>("SourceMapObjectsData");
    AddInput<Shared<ObjectMap>>("DestinationMapObjectsData");
    AddInput<std::vector<ObjectReplacement>>("AdditionalReplacementsData");
    AddInput<std::int32_t>("Seed");
}

std::function<Shared<ObjectMap>()> ConditionalObjectsGenerationNode::PrepareJob()
{
    TerrainMapData terrain;
    Shared<ObjectMap> source;
    const bool hasTerrain = Pull("SourceTerrainMap", terrain);
    const bool hasSource = Pull("SourceMapObjectsData", source);
    if (!hasTerrain && !hasSource)
        return {};

    Shared<ObjectMap> destination;
    if (!IsInputConnected("DestinationMapObjectsData"))
        destination = hasTerrain
                          ? std::make_shared<ObjectMap>(terrain.TerrainMap->GetSize(), terrain.TerrainMap->HexGridType)
                          : std::make_shared<ObjectMap>(source->GetSize(), source->HexGridType);
    else if (!Pull("DestinationMapObjectsData", destination) ||
             (hasTerrain && !AreOfOneSize(*terrain.TerrainMap, *destination)))
        return {};

    std::vector<ObjectReplacement> rules = Replacements;
    std::vector<ObjectReplacement> further;
    if (Pull("AdditionalReplacementsData", further))
        rules.insert(rules.end(), further.begin(), further.end());

    return [=, seed = PullSeed(Seed)]
    {
        auto result = destination->GetCopy();
        // Nothing can stand where there is no ground.
        if (hasTerrain)
            ReplaceObjects(*terrain.TerrainMap, *result, rules, seed);
        return result;
    };
}

void ConditionalObjectsGenerationNode::ReplaceObjects(const PresetMap& terrain, ObjectMap& destination,
                                                      const std::vector<ObjectReplacement>& rules, std::int32_t seed)
{
    engine::Random random(seed);
    RandomIndexEnumerator cells(destination.Length(), random);
    for (const ObjectReplacement& rule : rules)
    {
        if (!rule.NewPreset || !rule.NewPreset->MapObject)
            throw std::invalid_argument("A rule for scattering things does not say what to put where");
        const bool isShare = rule.ReplacementBy == ObjectReplacement::ReplacementType::Ratio;
        const float share = std::ceil(rule.Ratio * static_cast<float>(destination.Length() - 1));
        float left = isShare ? share : static_cast<float>(rule.Count);
        cells.Reset();
        while (cells.MoveNext() && left > 0)
        {
            const int cell = cells.Current();
            if (!rule.NewPreset->CanBeSpawnedOnTile(terrain[cell].Get(), destination[cell]))
                continue;
            destination[cell].push_back(rule.NewPreset->MapObject);
            --left;
        }
    }
}

void ConditionalObjectsGenerationNode::VisitMapObjectPresets(engine::FunctionRef<void(AMapObjectPreset&)> visit) const
{
    for (const ObjectReplacement& rule : Replacements)
        if (rule.NewPreset && rule.NewPreset->MapObject)
            visit(*rule.NewPreset->MapObject);
}

void ConditionalObjectsGenerationNode::Describe(engine::TypeDescription<ConditionalObjectsGenerationNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("Seed", &ConditionalObjectsGenerationNode::Seed);
    type.Field("Replacements", &ConditionalObjectsGenerationNode::Replacements);
}

} // namespace vexa
