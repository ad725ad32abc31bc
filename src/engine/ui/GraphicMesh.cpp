#include "engine/ui/GraphicMesh.h"

namespace engine
{
namespace
{

/// The first number of `Reading`; a letter has 2 plus its channel.
constexpr float ReadsNothing = 0;
constexpr float ReadsPicture = 1;
constexpr float ReadsLetter = 2;

} // namespace

void GraphicMesh::Clear()
{
    Vertices.clear();
    Indices.clear();
    Parts.clear();
}

void GraphicMesh::Use(const Ref<Texture>& texture, Ref<Texture> Part::*kind)
{
    if (!Parts.empty())
    {
        Ref<Texture>& used = Parts.back().*kind;
        if (!texture || used == texture)
            return;
        if (!used)
        {
            used = texture;
            return;
        }
    }
    Part& part = Parts.emplace_back();
    part.FirstIndex = Indices.size();
    part.*kind = texture;
}

void GraphicMesh::AddQuad(const Rect& area, const Rect& uv, Color32 tint, const glm::vec4& reading)
{
    const auto first = static_cast<std::uint32_t>(Vertices.size());
    const glm::vec2 min = area.Min(), max = area.Max(), uvMin = uv.Min(), uvMax = uv.Max();
    Vertices.push_back({min, uvMin, tint, reading});
    Vertices.push_back({{min.x, max.y}, {uvMin.x, uvMax.y}, tint, reading});
    Vertices.push_back({max, uvMax, tint, reading});
    Vertices.push_back({{max.x, min.y}, {uvMax.x, uvMin.y}, tint, reading});
    for (const std::uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u})
        Indices.push_back(first + corner);
}

void GraphicMesh::AddPicture(const Ref<Texture>& texture, const Rect& area, const Rect& uv, Color32 tint)
{
    Use(texture, &Part::Picture);
    AddQuad(area, uv, tint, {texture ? ReadsPicture : ReadsNothing, 0, 0, 0});
}

void GraphicMesh::AddShape(const Ref<Texture>& texture, const GraphicVertex* corners, std::size_t count)
{
    if (count < 3)
        return;
    Use(texture, &Part::Picture);
    const auto first = static_cast<std::uint32_t>(Vertices.size());
    for (std::size_t i = 0; i < count; ++i)
    {
        Vertices.push_back(corners[i]);
        Vertices.back().Reading.x = texture ? ReadsPicture : ReadsNothing;
    }
    for (std::uint32_t i = 2; i < count; ++i)
        Indices.insert(Indices.end(), {first, first + i - 1, first + i});
}

void GraphicMesh::AddLetter(const Ref<Texture>& page, int channel, const Rect& area, const Rect& uv, Color32 tint,
                            float growth, float softness, float slant, float baseline)
{
    Use(page, &Part::Letters);
    AddQuad(area, uv, tint, {ReadsLetter + static_cast<float>(channel), growth, softness, 0});
    if (slant == 0)
        return;
    for (std::size_t i = Vertices.size() - 4; i < Vertices.size(); ++i)
        Vertices[i].Position.x += (Vertices[i].Position.y - baseline) * slant;
}

} // namespace engine
