#pragma once

#include "engine/graphics/Material.h"
#include "engine/object/SceneObject.h"
#include "hexmap/presets/AMapObjectPreset.h"

#include <cstdint>
#include <glm/vec3.hpp>

namespace vexa
{

/// What kind of ground a cell is. One terrain can be several.
enum class TerrainTag : std::int32_t
{
    NONE = 0,
    Land = 1,
    Water = 2,
    StructureAllowed = 4,
    Impassable = 8,
    Hills = 16,
    Mountains = 32,
    ALL = 63
};

constexpr TerrainTag operator|(TerrainTag a, TerrainTag b)
{
    return static_cast<TerrainTag>(static_cast<std::int32_t>(a) | static_cast<std::int32_t>(b));
}
constexpr TerrainTag operator&(TerrainTag a, TerrainTag b)
{
    return static_cast<TerrainTag>(static_cast<std::int32_t>(a) & static_cast<std::int32_t>(b));
}
constexpr TerrainTag operator~(TerrainTag a)
{
    return static_cast<TerrainTag>(~static_cast<std::int32_t>(a));
}

/// The ground of a cell: in the game, one preset per height.
class TerrainTilePreset : public AMapObjectPreset
{
public:
    std::string TitleTerm;
    TerrainTag TerrainTags = TerrainTag::NONE;
    /// Models for the top, of which a cell gets one.
    std::vector<engine::Ref<engine::SceneObject>> Tiles;
    engine::Ref<engine::SceneObject> Side;
    /// Stands in for top and sides when there is one.
    engine::Ref<engine::SceneObject> CustomColumn;
    std::vector<engine::Ref<engine::SceneObject>> AdditionalTiles;
    /// 0 is the lowest land; water lies below it.
    int HeightLevel = 0;
    int MovementCost = 1;
    /// Where a unit stands on it.
    glm::vec3 UnitModelOffset{0};
    engine::Ref<engine::Material> MergedMaterial;
    engine::Ref<engine::Material> MergedFogMaterial;

    static void Describe(engine::TypeDescription<TerrainTilePreset>& type);
};

} // namespace vexa
