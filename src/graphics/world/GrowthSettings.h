#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/object/SceneObject.h"
#include "hexmap/presets/BiomeTilePreset.h"

#include <map>

namespace skarn
{

/// What grows on wild land: tufts, rocks, snow. Each biome has a few arrangements, made when they are first needed, and
/// a cell always gets the same one.
class GrowthSettings : public engine::Asset
{
public:
    struct Plant
    {
        /// One mesh.
        engine::Ref<engine::SceneObject> Template;
        /// On a cell, on average.
        float Count = 1;
        /// From the middle, in world units.
        glm::vec2 Away{1.3f, 2};
        /// How far it is turned to either side, in degrees.
        float Turn = 30;
        glm::vec2 Scale{0.85f, 1.2f};

        static void Describe(engine::TypeDescription<Plant>& type);
    };
    struct BiomeGrowth
    {
        /// None is water.
        engine::Ref<vexa::BiomeTilePreset> Biome;
        std::vector<Plant> Plants;

        static void Describe(engine::TypeDescription<BiomeGrowth>& type);
    };

    std::vector<BiomeGrowth> Biomes;
    int Arrangements = 6;

    /// Null for bare land. `place` is any number that stays the same for a cell.
    const engine::Mesh* MeshFor(const vexa::BiomeTilePreset* biome, int place) const;

    static void Describe(engine::TypeDescription<GrowthSettings>& type);

private:
    std::unique_ptr<engine::Mesh> Arrange(const BiomeGrowth& growth, int number) const;

    mutable std::map<std::pair<const BiomeGrowth*, int>, std::unique_ptr<engine::Mesh>> _meshes;
};

} // namespace skarn
