#include "mapgen/NodeMapGenerator.h"

#include "engine/base/Log.h"
#include "engine/describe/TypeDescription.h"
#include "mapgen/nodes/ExportNodes.h"
#include "mapgen/nodes/InputNodes.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <utility>

namespace vexa
{

namespace
{

constexpr std::string_view GlobalSeed = "global";

bool IsSizeValid(Size size)
{
    return size.Width > 0 && size.Height > 0 && std::int64_t{size.Width} * size.Height <= NodeMapGenerator::MaxCells;
}

/// Goes back from a node that has no result to the one that is to blame.
std::string WhyMissing(const engine::GraphNode& node)
{
    std::vector<std::string> free;
    for (const auto& port : node.Ports())
    {
        if (!port->IsInput())
            continue;
        if (!port->IsConnected())
        {
            free.push_back(port->Name());
            continue;
        }
        const engine::GraphPort& source = *port->Connections().front();
        auto* trigger = dynamic_cast<TriggerNode*>(&source.Node());
        // A node that gave up at its first input has not asked the others yet.
        if (trigger && !trigger->UpdateDataIfNotValid(source.Name()))
            return WhyMissing(*trigger);
    }
    const std::string reason =
        free.empty() ? "an input or setting is empty" : fmt::format("nothing is linked to {}", fmt::join(free, ", "));
    return fmt::format("\"{}\" has no result, {}", node.Name, reason);
}

} // namespace

std::vector<TriggerNode*> NodeMapGenerator::SetInputs(const MapTypeSettings& settings, std::int32_t seed)
{
    auto* seedNode = GetNode<SeedNode>();
    auto* settingsNode = GetNode<MapSettingsNode>();
    const Size size = settings.GetSize();
    if (!IsSizeValid(size))
        engine::LogError("[{}] There are no maps of {} x {} cells", Name(), size.Width, size.Height);
    else if (!seedNode || !settingsNode)
        engine::LogError("[{}] The graph needs a SeedNode and a MapSettingsNode", Name());
    else if (HasNoCycle())
    {
        SetSeed(seed, GlobalSeed);
        settingsNode->MapTypeSettings = settings;
        return {seedNode, settingsNode};
    }
    return {};
}

bool NodeMapGenerator::GenerateMap(const MapTypeSettings& settings, std::int32_t seed, const MapReady& callback)
{
    const std::vector<TriggerNode*> changed = SetInputs(settings, seed);
    if (changed.empty())
        return false;
    std::shared_ptr<MapGenerationResult> result;
    const bool works = engine::Guard([this] { return fmt::format("[{}] GenerateMap", Name()); },
                                     [&]
                                     {
                                         InvalidateAndTriggerNodes(changed);
                                         result = CollectResult(!AsyncProcessing);
                                     });
    if (result && callback)
        callback(true, result);
    else if (works && !result && AsyncProcessing)
        WaitForResult(callback);
    return works && (result || AsyncProcessing);
}

std::shared_ptr<MapGenerationResult> NodeMapGenerator::CollectResult(bool explain)
{
    auto result = std::make_shared<MapGenerationResult>();
    result->MapVersion = Version;
    result->TeamRelationsManager = std::make_shared<TeamRelationsManager>(EntityRelation::Enemy);

    const auto take = [&](auto* exportNode, auto get, std::string_view what)
    {
        auto map = exportNode ? (exportNode->*get)() : nullptr;
        if (!map && explain)
            engine::LogError("[{}] There is no {}: {}", Name(), what,
                             exportNode ? WhyMissing(*exportNode) : "the graph does not export one");
        return map;
    };
    result->TerrainObjectMap = take(GetNode<TerrainExportNode>(), &TerrainExportNode::GetTerrainMap, "terrain");
    if (!result->TerrainObjectMap)
        return nullptr;
    result->BiomeObjectMap = take(GetNode<BiomeExportNode>(), &BiomeExportNode::GetBiomeMap, "biome map");
    if (!result->BiomeObjectMap)
        return nullptr;
    for (ObjectMapExportNode* node : GetNodes<ObjectMapExportNode>())
    {
        const Shared<ObjectMap> map = take(node, &ObjectMapExportNode::GetObjectMap, "map of objects");
        if (!map)
            return nullptr;
        result->ObjectMaps.emplace_back(*map, node->ObjectMapID);
    }
    if (auto* cities = GetNode<CitiesExportNode>())
        result->Cities = cities->GetCities();
    return result;
}

void NodeMapGenerator::WaitForResult(const MapReady& callback)
{
    _waiting = callback;
    if (auto* node = GetNode<TerrainExportNode>())
        node->OnReady.Add(this, &NodeMapGenerator::OnExportReady<TerrainMapData>);
    if (auto* node = GetNode<BiomeExportNode>())
        node->OnReady.Add(this, &NodeMapGenerator::OnExportReady<BiomeMapData>);
    for (ObjectMapExportNode* node : GetNodes<ObjectMapExportNode>())
        node->OnReady.Add(this, &NodeMapGenerator::OnExportReady<Shared<ObjectMap>>);
}

template <class T>
void NodeMapGenerator::OnExportReady(const T&, std::int32_t)
{
    if (!_waiting)
        return;
    if (const std::shared_ptr<MapGenerationResult> result = CollectResult(false))
        std::exchange(_waiting, {})(true, result);
}

std::shared_ptr<engine::Texture> NodeMapGenerator::GenerateMapPreview(const MapTypeSettings& settings,
                                                                      std::int32_t seed, std::string_view id,
                                                                      const PreviewReady& callback,
                                                                      std::shared_ptr<engine::Texture> destination)
{
    const std::vector<TriggerNode*> changed = SetInputs(settings, seed);
    if (changed.empty())
    {
        callback(false, nullptr);
        return nullptr;
    }
    InvalidateNodes(changed);
    return GenerateMapPreview(id, callback, std::move(destination));
}

std::shared_ptr<engine::Texture> NodeMapGenerator::GenerateMapPreview(int width, int height, std::int32_t seed,
                                                                      std::string_view id, const PreviewReady& callback,
                                                                      std::shared_ptr<engine::Texture> destination)
{
    const auto* node = GetNode<MapSettingsNode>();
    MapTypeSettings settings = node ? node->MapTypeSettings : MapTypeSettings();
    settings.RectSize = {width, height};
    return GenerateMapPreview(settings, seed, id, callback, std::move(destination));
}

std::shared_ptr<engine::Texture> NodeMapGenerator::GenerateMapPreview(std::string_view id, const PreviewReady& callback,
                                                                      std::shared_ptr<engine::Texture> destination)
{
    std::shared_ptr<engine::Texture> texture;
    engine::Guard([this] { return fmt::format("[{}] GenerateMapPreview", Name()); },
                  [&]
                  {
                      if (!HasNoCycle())
                          return;
                      for (PreviewTextureExportNode* node : GetNodes<PreviewTextureExportNode>())
                          if (!texture && node->ID == id)
                              texture = node->GetOrUpdateTexture(destination);
                  });
    callback(texture != nullptr, texture);
    return texture;
}

HexSize NodeMapGenerator::GetHexSize() const
{
    const auto* node = GetNode<MapSettingsNode>();
    return node ? node->HexSize : HexSize();
}

float NodeMapGenerator::GetHexLevelHeightOffset() const
{
    const auto* node = GetNode<MapSettingsNode>();
    return node ? node->TerrainHeightOffset : -1;
}

engine::Ref<BiomeTextureSettings> NodeMapGenerator::GetBiomeTextureSettings() const
{
    const auto* node = GetNode<MapSettingsNode>();
    return node ? node->BiomeTextureSettings : nullptr;
}

void NodeMapGenerator::SetSeed(std::int32_t seed, std::string_view seedId)
{
    for (SeedNode* node : GetNodes<SeedNode>())
        if (node->SeedID == seedId)
            node->Seed = seed;
}

std::int32_t NodeMapGenerator::GetSeed(std::string_view seedId) const
{
    for (const SeedNode* node : GetNodes<SeedNode>())
        if (node->SeedID == seedId)
            return node->Seed;
    return -1;
}

void NodeMapGenerator::VisitMapObjectPresets(engine::FunctionRef<void(AMapObjectPreset&)> visit) const
{
    for (const IMapObjectRegister* node : GetNodes<IMapObjectRegister>())
        node->VisitMapObjectPresets(visit);
}

void NodeMapGenerator::Describe(engine::TypeDescription<NodeMapGenerator>& type)
{
    type.Extends<TriggerNodeGraph>();
    type.Field("Version", &NodeMapGenerator::Version);
    type.Field("Currencies", &NodeMapGenerator::Currencies);
}

} // namespace vexa
