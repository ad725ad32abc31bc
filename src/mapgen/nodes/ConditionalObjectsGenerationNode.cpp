#include "mapgen/nodes/ConditionalObjectsGenerationNode.h"

#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/helpers/MathHelper.h"
#include "mapgen/data/PresetColors.h"

#include <cmath>

namespace vexa
{

ConditionalObjectsGenerationNode::ConditionalObjectsGenerationNode()
{
    AddInput<TerrainMapData>("SourceTerrainMap");
    AddInput<ObjectMap>("SourceMapObjectsData");
    AddInput<ObjectMap>("DestinationMapObjectsData");
    AddInput<std::vector<ObjectReplacement>>("AdditionalReplacementsData");
    AddInput<std::int32_t>("Seed");
    AddOutput<ObjectMap>("ResultingObjectMap");
}

std::function<std::shared_ptr<const ObjectMap>()> ConditionalObjectsGenerationNode::PrepareJob()
{
    TerrainMapData terrain;
    std::shared_ptr<const ObjectMap> source;
    const bool hasTerrain = TryGetValidInputValue("SourceTerrainMap", terrain).IsValid() && terrain;
    const bool hasSource = TryGetValidInputValue("SourceMapObjectsData", source).IsValid() && source;
    if (!hasTerrain && !hasSource)
        return {};

    std::shared_ptr<const ObjectMap> destination;
    if (!IsInputConnected("DestinationMapObjectsData"))
        destination = hasTerrain
                          ? std::make_shared<ObjectMap>(terrain.TerrainMap->GetSize(), terrain.TerrainMap->HexGridType)
                          : std::make_shared<ObjectMap>(source->GetSize(), source->HexGridType);
    else if (!TryGetValidInputValue("DestinationMapObjectsData", destination).IsValid() || !destination ||
             (hasTerrain && !AreOfOneSize(*terrain.TerrainMap, *destination)))
        return {};

    std::vector<ObjectReplacement> rules = Replacements;
    std::vector<ObjectReplacement> further;
    if (TryGetValidInputValue("AdditionalReplacementsData", further).IsValid())
        rules.insert(rules.end(), further.begin(), further.end());

    return [=, seed = PullSeed(Seed)]
    {
        auto result = std::make_shared<ObjectMap>(*destination);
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

std::shared_ptr<TextureColorData> ConditionalObjectsGenerationNode::OnRequestTextureColorData() const
{
    return JobOutput() ? TextureColorData::Of(*JobOutput(), ColorOfObjects) : nullptr;
}

void ConditionalObjectsGenerationNode::Describe(engine::TypeDescription<ConditionalObjectsGenerationNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("Seed", &ConditionalObjectsGenerationNode::Seed);
    type.Field("Replacements", &ConditionalObjectsGenerationNode::Replacements);
}

} // namespace vexa
