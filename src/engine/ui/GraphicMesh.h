#pragma once

#include "engine/base/Rect.h"
#include "engine/base/Ref.h"
#include "engine/graphics/Texture.h"

#include <cstdint>
#include <glm/vec4.hpp>
#include <vector>

namespace engine
{

struct GraphicVertex
{
    glm::vec2 Position{0};
    glm::vec2 Uv{0};
    Color32 Tint;
    /// How the shader of the interface reads the texture: see `GraphicMesh`.
    glm::vec4 Reading{0};
};

/// What a graphic looks like, in its own space: triangles with their pictures. Plain data.
class GraphicMesh
{
public:
    /// Triangles that are drawn with the same textures. Pictures and letters come from two textures at once, so that a
    /// label on a button needs no call of its own.
    struct Part
    {
        Ref<Texture> Picture;
        Ref<Texture> Letters;
        std::size_t FirstIndex = 0;
    };

    std::vector<GraphicVertex> Vertices;
    std::vector<std::uint32_t> Indices;
    std::vector<Part> Parts;

    void Clear();

    /// A part of a texture; without a texture, one colour.
    void AddPicture(const Ref<Texture>& texture, const Rect& area, const Rect& uv, Color32 tint);
    /// Any convex shape of a texture; without a texture, of one colour. Corners in the order of the clock.
    void AddShape(const Ref<Texture>& texture, const GraphicVertex* corners, std::size_t count);

    /// One letter from a distance field. Its edge is moved outwards by `growth` and blurred over `softness`, both in
    /// pixels of the atlas. `slant` moves the top to the right, in parts of the height.
    void AddLetter(const Ref<Texture>& page, int channel, const Rect& area, const Rect& uv, Color32 tint, float growth,
                   float softness, float slant, float baseline);

private:
    void Use(const Ref<Texture>& texture, Ref<Texture> Part::*kind);
    void AddQuad(const Rect& area, const Rect& uv, Color32 tint, const glm::vec4& reading);
};

} // namespace engine
