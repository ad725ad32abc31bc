#pragma once

#include "engine/base/Signal.h"
#include "mapgen/data/MapGenerationResult.h"
#include "mapgen/data/TextureColorData.h"
#include "mapgen/graph/TriggerNode.h"
#include "mapgen/positions/HexGridPositionGenerator.h"

namespace vexa
{

// Where results leave the generator. A node without a valid input gives an empty one.

/// T is what arrives at the node's one input.
template <class T>
class ExportTriggerNode : public TriggerNode
{
public:
    /// Called with the result and its stamp each time there is a new one.
    engine::Signal<const T&, std::int32_t> OnReady;

    bool ValidateData() override { return UpdateData({}); }
    bool UpdateData(std::string_view) override { return IsDataValid(); }

protected:
    explicit ExportTriggerNode(std::string input) { AddInput<T>(std::move(input)); }

    /// Takes the result from the node before, which works it out when it has to.
    T Get()
    {
        T result{};
        const Stamps stamps = TryGetValidInputValue(Ports().front()->Name(), result);
        SetDataStamp(stamps.Data);
        return stamps.IsValid() ? result : T{};
    }

    void OnInputDataChange(std::string_view, const std::any&) override
    {
        const T result = Get();
        if (IsDataValid())
            OnReady.Dispatch(result, DataStamp());
    }
};

class TerrainExportNode : public ExportTriggerNode<TerrainMapData>
{
public:
    TerrainExportNode() : ExportTriggerNode("TerrainMapData") {}

    Shared<PresetMap> GetTerrainMap() { return Get().TerrainMap; }
};

class BiomeExportNode : public ExportTriggerNode<BiomeMapData>
{
public:
    BiomeExportNode() : ExportTriggerNode("BiomeMapData") {}

    Shared<BiomeMap> GetBiomeMap() { return Get().BiomeMap; }
};

class ObjectMapExportNode : public ExportTriggerNode<Shared<ObjectMap>>
{
public:
    ObjectMapExportNode() : ExportTriggerNode("ObjectMap") {}

    /// What the level calls the map.
    std::string ObjectMapID;

    Shared<ObjectMap> GetObjectMap() { return Get(); }

    static void Describe(engine::TypeDescription<ObjectMapExportNode>& type);
};

class CitiesExportNode : public ExportTriggerNode<std::vector<MapGeneratedCity>>
{
public:
    CitiesExportNode() : ExportTriggerNode("Cities") {}

    std::vector<MapGeneratedCity> GetCities() { return Get(); }
};

class TilePositionExportNode : public ExportTriggerNode<Shared<APositionGenerator>>
{
public:
    TilePositionExportNode() : ExportTriggerNode("PositionGenerator") {}

    Shared<APositionGenerator> GetPositionGenerator() { return Get(); }
};

/// A picture of what some node of the graph made.
class PreviewTextureExportNode : public ExportTriggerNode<std::shared_ptr<TextureColorData>>
{
public:
    PreviewTextureExportNode() : ExportTriggerNode("PreviewTextureData") {}

    /// Tells of each new picture. Else there is one only when somebody asks.
    bool Enabled = false;
    std::string ID;
    /// As small hexagons instead of single pixels.
    bool DrawHexMap = true;
    bool DrawHexMapShadow = true;
    /// Behind the hexagons.
    engine::Color HexBaseColor = engine::Color::Clear();

    /// Draws into the texture, or a new one when there is none, and gives it back. Null without a valid input: then the
    /// texture stays as it was.
    std::shared_ptr<engine::Texture> GetOrUpdateTexture(std::shared_ptr<engine::Texture> destination);

    static void Describe(engine::TypeDescription<PreviewTextureExportNode>& type);

protected:
    void OnInputDataChange(std::string_view sourcePort, const std::any& parameter) override
    {
        if (Enabled)
            ExportTriggerNode::OnInputDataChange(sourcePort, parameter);
    }
};

} // namespace vexa
