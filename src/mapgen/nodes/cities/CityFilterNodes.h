#pragma once

#include "mapgen/data/MapGenerationResult.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"

namespace vexa
{

/// Clears the cells of cities out of a map.
class CityFilterNode : public TexturePreviewTriggerNode
{
public:
    /// Everything up to `Radius` around each city; the other two switches do not count then.
    bool ClearInRadius = false;
    int Radius = 1;
    bool ClearCityTiles = false;
    bool ClearCityOwnedLand = false;

    static void Describe(engine::TypeDescription<CityFilterNode>& type);

protected:
    CityFilterNode() { AddInput<std::vector<MapGeneratedCity>>("GeneratedCities"); }

    /// A copy without what stands on the cells.
    template <class T>
    HexValueMap<T> FilterMap(const HexValueMap<T>& map, const std::vector<MapGeneratedCity>& cities) const;
};

class CityFilterForObjectMapNode : public CityFilterNode
{
public:
    CityFilterForObjectMapNode();

protected:
    std::string_view PortName() const override { return "FilteredMapObjectData"; }
    std::any Result() const override { return _result; }
    void Clear() override { _result = {}; }
    bool Compute() override;
    std::shared_ptr<TextureColorData> OnRequestTextureColorData() const override;

private:
    std::shared_ptr<const ObjectMap> _result;
};

class CityFilterForTerrainMapNode : public CityFilterNode
{
public:
    CityFilterForTerrainMapNode();

protected:
    std::string_view PortName() const override { return "FilteredTerrainMapData"; }
    std::any Result() const override { return _result; }
    void Clear() override { _result = {}; }
    bool Compute() override;
    std::shared_ptr<TextureColorData> OnRequestTextureColorData() const override;

private:
    TerrainMapData _result;
};

} // namespace vexa
