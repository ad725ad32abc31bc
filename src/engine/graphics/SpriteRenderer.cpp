/*
 * Draws a sprite as a rectangle of two triangles. Collect leaves out sprites that are missing or
 * fully transparent, has Build bring the mesh up to date, and adds a draw call with the sprite's
 * texture. The mesh is kept between calls and changed only where its input did.
 */
#include "engine/graphics/SpriteRenderer.h"

#include "engine/graphics/DefaultMaterials.h"
#include "engine/object/Transform.h"

namespace engine
{

void SpriteRenderer::Build()
{
    const glm::vec2 size = Sprite->Size();
    // The pivot lies at the origin: size (2, 4) with pivot (0.5, 0.5) begins at (-1, -2).
    Rect area{-Sprite->Pivot().x * size.x, -Sprite->Pivot().y * size.y, size.x, size.y};
    Rect uv = Sprite->UvRect();
    // Starts at the far edge with a negative width: x 0.25 and width 0.5 become 0.75 and -0.5.
    if (FlipX)
        uv = {uv.x + uv.width, uv.y, -uv.width, uv.height};
    if (FlipY)
        uv = {uv.x, uv.y + uv.height, uv.width, -uv.height};
    // An empty mesh is always built, even if the remembered rectangles happen to match.
    if (uv != _uv || area != _area || _mesh.Vertices().empty())
    {
        const glm::vec2 a = area.Min(), b = area.Max(), s = uv.Min(), t = uv.Max();
        _mesh.SetVertices({{a.x, a.y, 0}, {a.x, b.y, 0}, {b.x, b.y, 0}, {b.x, a.y, 0}});
        _mesh.SetUv(0, {{s.x, s.y}, {s.x, t.y}, {t.x, t.y}, {t.x, s.y}});
        _mesh.SetIndices({0, 1, 2, 0, 2, 3});
        _uv = uv;
        _area = area;
    }
    // Colours are checked apart from the shape, so a fade does not rebuild the vertices.
    const Color32 color(Color);
    if (color != _builtColor || _mesh.Colors().empty())
        _mesh.SetColors(std::vector<Color32>(4, _builtColor = color));
}

void SpriteRenderer::Collect(const DrawView& view, DrawList& list)
{
    if (!Sprite || Color.a <= 0)
        return;
    Build();
    DrawCall call = Call(view, _mesh, GetTransform().LocalToWorld());
    call.Texture = Sprite->GetTexture().Get();
    call.Joins = true;
    Add(list, call, &DefaultMaterials::Get().Sprite());
}

} // namespace engine
