#pragma once

#include "engine/base/Ref.h"
#include "hexmap/presets/BiomeTilePreset.h"
#include "mapgen/data/HexValueMap.h"

#include <memory>

namespace vexa
{

// What travels between the nodes of the generator and out of it.

/// Who publishes a map does not change it afterwards, so maps are shared, not copied.
template <class T>
using Shared = std::shared_ptr<const T>;

using HeightMap = HexValueMap<float>;
using PresetMap = HexValueMap<engine::Ref<AMapObjectPreset>>;
using BiomeMap = HexValueMap<engine::Ref<BiomeTilePreset>>;

using PresetList = std::vector<engine::Ref<AMapObjectPreset>>;
/// The things on each cell, in the order in which they were put there.
using ObjectMap = HexValueMap<PresetList>;

/// The heights and the ground that was made of them.
struct TerrainMapData
{
    Shared<vexa::HeightMap> HeightMap;
    Shared<PresetMap> TerrainMap;

    explicit operator bool() const { return TerrainMap != nullptr; }
};

struct BiomeMapData
{
    Shared<vexa::BiomeMap> BiomeMap;

    explicit operator bool() const { return BiomeMap != nullptr; }
};

/// An object map as a level gets it.
class NamedObjectMap : public ObjectMap
{
public:
    using ObjectMap::ObjectMap;
    NamedObjectMap(ObjectMap map, std::string id) : ObjectMap(std::move(map)), MapID(std::move(id)) {}

    std::string MapID;
};

/// Maps that are read side by side have to be.
template <class A, class B>
bool AreOfOneSize(const ValueMap<A>& a, const ValueMap<B>& b)
{
    return a.GetSize() == b.GetSize();
}

/// True marks a cell that is taken.
class HexMapMask : public HexValueMap<bool>
{
public:
    using HexValueMap<bool>::HexValueMap;

    /// The first of the highest cells that are free. When none is free it is cell (0, 0), which the caller can tell by
    /// looking at the mask.
    template <class T>
    MapEntry<T> GetMaskedMaxValue(const ValueMap<T>& map) const
    {
        if (map.GetSize() != GetSize())
            throw std::invalid_argument("Mask and ValueMap have different sizes!");
        MapEntry<T> best = map.GetValueEntryAt(0, 0);
        bool isBestTaken = best.IsValid && (*this)[0];
        for (int i = 1; i < map.Length(); ++i)
            if (!(*this)[i] && (isBestTaken || map[i] > best.Value))
            {
                best.Set(map.IndexToPosition(i), map[i]);
                isBestTaken = false;
            }
        return best;
    }
};

} // namespace vexa
