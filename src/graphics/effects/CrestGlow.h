#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/ParticleSystem.h"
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
    /// Flies up from each cell that the crest passes, so many at a time.
    engine::Ref<engine::ParticleSystem> Sparks;
    std::int32_t SparksPerCell = 3;

    static void Describe(engine::TypeDescription<CrestGlow>& type);

private:
    void OnCreated() override;
    void OnLateFrame() override;
    void MakeShafts();
    void LetSparksFly(float from, float to);

    engine::Mesh _shafts;
    std::size_t _cells = 0;
    engine::Ref<engine::MeshRenderer> _renderer;
    float _radius = -1000;
};

} // namespace skarn
