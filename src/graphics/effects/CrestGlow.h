#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/graphics/MeshRenderer.h"
#include "graphics/world/SkarnWorldGraphics.h"

namespace skarn
{

/// The light of a wave: it shines on all land near the crest, and stands as pale shafts over the cells that are lifted.
class CrestGlow : public engine::Component
{
public:
    engine::Ref<SkarnWorldGraphics> World;
    /// Draws the shafts.
    engine::Ref<engine::Material> ShaftMaterial;

    static void Describe(engine::TypeDescription<CrestGlow>& type);

private:
    void OnCreated() override;
    void OnLateFrame() override;
    void MakeShafts();

    engine::Mesh _shafts;
    std::size_t _cells = 0;
    engine::Ref<engine::MeshRenderer> _renderer;
    float _radius = -1000;
    float _speed = 0;
};

} // namespace skarn
