#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/graphics/Texture.h"
#include "graphics/world/SkarnWorldGraphics.h"

namespace skarn
{

/// The dusk on the clouds below and around the land that is known. It follows when land comes into view.
class GroundDusk : public engine::Component
{
public:
    engine::Ref<SkarnWorldGraphics> World;
    engine::Ref<engine::Material> Material;
    /// In the world.
    float Height = -7.26f;
    /// From the middle of the nearest cell, in cell radii: where it begins to fade, and where it ends.
    glm::vec2 Reach{1.12f, 3.2f};
    /// Seconds until it has followed.
    float FadeTime = 3;

    static void Describe(engine::TypeDescription<GroundDusk>& type);

private:
    void OnCreated() override;
    void OnLateFrame() override;
    void Draw();

    engine::Mesh _floor;
    /// Red is how dark it was, green how dark it becomes.
    engine::Texture _dark;
    std::vector<glm::ivec2> _known;
    int _groundVersion = -1;
    float _faded = 1;
};

} // namespace skarn
