#pragma once

#include "economy/CurrencyDefinition.h"
#include "engine/base/Delegate.h"
#include "hexmap/coordinates/HexSize.h"
#include "hexmap/world/IMapGeneratorPresets.h"
#include "mapgen/data/MapGenerationResult.h"
#include "mapgen/graph/TriggerNodeGraph.h"
#include "mapgen/IMapObjectRegister.h"
#include "mapgen/positions/MapTypeSettings.h"

#include <memory>
#include <string_view>

namespace engine
{
class Texture;
}

namespace vexa
{

class BiomeTextureSettings;

using MapReady = engine::Delegate<bool, const std::shared_ptr<MapGenerationResult>&>;
using PreviewReady = engine::Delegate<bool, const std::shared_ptr<engine::Texture>&>;

/// Makes maps: a graph that a designer builds from inputs, steps and exports. Levels give it a seed and a shape and get
/// a finished map.
class NodeMapGenerator : public TriggerNodeGraph, public IMapObjectRegister, public IMapGeneratorPresets
{
public:
    /// Larger maps are refused.
    static constexpr std::int64_t MaxCells = 256 * 256;

    /// Each map says by which version it was made.
    vexa::Version Version;
    /// What players collect on the map; a level counts its progress in the first.
    std::vector<engine::Ref<ABaseCurrencyDefinition>> Currencies;

    /// The same seed and settings give the same map. Calls `callback` with the map before it returns true. When there
    /// can be no map it returns false, the log says why, and nothing is called. A graph that works beside the game
    /// returns true at once and calls in a later frame.
    bool GenerateMap(const MapTypeSettings& settings, std::int32_t seed, const MapReady& callback);

    /// A picture of the map from the preview export of this ID, drawn into `destination` when there is one. Null, and
    /// false for the callback, when there is none.
    std::shared_ptr<engine::Texture> GenerateMapPreview(const MapTypeSettings& settings, std::int32_t seed,
                                                        std::string_view id, const PreviewReady& callback = {},
                                                        std::shared_ptr<engine::Texture> destination = nullptr);
    /// In the shape and grid that the graph is set to; a hexagon keeps its own size.
    std::shared_ptr<engine::Texture> GenerateMapPreview(int width, int height, std::int32_t seed, std::string_view id,
                                                        const PreviewReady& callback = {},
                                                        std::shared_ptr<engine::Texture> destination = nullptr);
    /// Of the map as it is now.
    std::shared_ptr<engine::Texture> GenerateMapPreview(std::string_view id, const PreviewReady& callback = {},
                                                        std::shared_ptr<engine::Texture> destination = nullptr);

    /// Of a cell in the world.
    HexSize GetHexSize() const;
    /// From one height to the next in the world; -1 when the graph has no map settings.
    float GetHexLevelHeightOffset() const;
    engine::Ref<BiomeTextureSettings> GetBiomeTextureSettings() const;

    /// Changes nothing yet: the next map is made with it.
    void SetSeed(std::int32_t seed, std::string_view seedId);
    /// -1 when no seed has that id.
    std::int32_t GetSeed(std::string_view seedId) const;

    void VisitMapObjectPresets(engine::FunctionRef<void(AMapObjectPreset&)> visit) const override;

    /// Every node of this class, in the order of the graph.
    template <class T>
    std::vector<T*> GetNodes() const
    {
        std::vector<T*> found;
        for (const auto& node : Nodes())
            if (T* typed = dynamic_cast<T*>(node.get()))
                found.push_back(typed);
        return found;
    }

    static void Describe(engine::TypeDescription<NodeMapGenerator>& type);

private:
    /// Gives the graph its seed and shape. Returns the nodes that changed, or nothing when it cannot work.
    std::vector<TriggerNode*> SetInputs(const MapTypeSettings& settings, std::int32_t seed);
    /// Null while some export has no result; `explain` puts the reason into the log.
    std::shared_ptr<MapGenerationResult> CollectResult(bool explain);
    void WaitForResult(const MapReady& callback);
    template <class T>
    void OnExportReady(const T&, std::int32_t);

    /// For a map that is worked out beside the game.
    MapReady _waiting;
};

} // namespace vexa
