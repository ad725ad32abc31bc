#pragma once

#include "engine/graphics/ARenderer.h"
#include "engine/graphics/Sprite.h"

namespace engine
{

/// Stands a sprite in the world, facing -z. One unit of the sprite is one unit of the world.
class SpriteRenderer : public ARenderer
{
public:
    Ref<engine::Sprite> Sprite;
    engine::Color Color;
    bool FlipX = false;
    bool FlipY = false;

    static void Describe(TypeDescription<SpriteRenderer>& type);

private:
    void Collect(const DrawView& view, DrawList& list) override;
    void Build();

    Mesh _mesh;
    /// What the mesh was made for.
    Rect _uv, _area;
    Color32 _builtColor{0, 0, 0, 0};
};

} // namespace engine
