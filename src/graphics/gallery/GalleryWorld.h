#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/object/Component.h"
#include "graphics/LevelGround.h"

#include <memory>
#include <string>
#include <vector>

namespace skarn
{

/// Shows the level's look without a level: a map from a few lines of text, with a wave half way through it.
class GalleryWorld : public engine::Component
{
public:
    /// One text a row, one word a cell: ".." nothing, "~~" water, else a biome (S H J C P for frost, sun, fern, ember,
    /// night, O for the player's land), a height, and what stands there: t trees, v volcano, g geyser, r runestone,
    /// o oracle, h the hero.
    std::vector<std::string> Map;
    std::string Hero = "fox";

    engine::Ref<engine::Material> TopMaterial;
    engine::Ref<engine::Material> WallMaterial;
    engine::Ref<engine::Material> OwnedTopMaterial;
    engine::Ref<engine::Material> OwnedWallMaterial;
    engine::Ref<engine::Material> WaterMaterial;
    engine::Ref<engine::Material> ThingMaterial;
    engine::Ref<engine::Material> ShadowMaterial;
    engine::Ref<engine::Material> SkirtMaterial;
    engine::Ref<engine::Material> ShaftMaterial;
    /// When there is one, a tap on land lays a lid of it on the cell, or takes it off again.
    engine::Ref<engine::Material> TappedMaterial;

    /// In the world's units.
    float WaveRadius = 9.75f;
    float WaveSpread = 4.5f;
    float WaveHeight = 2.2f;

    const glm::vec3& HeroPosition() const { return _heroPosition; }

    static void Describe(engine::TypeDescription<GalleryWorld>& type);

private:
    struct Cell
    {
        glm::ivec2 Place{0};
        char Biome = 0;
        char Thing = 0;
        float Height = 0;
        bool IsOwned() const { return Biome == 'O'; }
        bool IsWater() const { return Biome == '~'; }
    };
    struct Shadow
    {
        glm::vec3 Position;
        float Length;
        float Width;
    };

    void OnCreated() override;

    void ReadMap();
    void BuildLand();
    void BuildThings();
    void BuildShadows();
    void BuildSkirt();
    void BuildShafts();
    void BuildTappableCells();
    /// The top of the land there, or far below when there is none.
    float HeightAt(const glm::vec2& point) const;
    float LiftOf(const Cell& cell) const;
    void Put(const std::string& model, const Cell& cell, const glm::vec3& offset, const glm::vec3& turn, float scale);
    void Show(const char* name, engine::Mesh& mesh, const engine::Ref<engine::Material>& material);

    std::vector<Cell> _cells;
    LevelGround _ground{3};
    glm::vec3 _heroPosition{0};
    std::vector<Shadow> _shadows;
    std::vector<std::unique_ptr<engine::Mesh>> _meshes;
};

} // namespace skarn
