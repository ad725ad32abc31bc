/*
 * Remembers where the object has been and draws a band along it that turns towards the viewer.
 * OnLateFrame ages the points, drops the old ones and adds a new one once the object has moved far
 * enough. Collect has Build turn them into a mesh for the eye of the view at hand, then adds a
 * draw call for it.
 */
#include "engine/graphics/TrailRenderer.h"

#include "engine/base/Clock.h"
#include "engine/graphics/DefaultMaterials.h"
#include "engine/object/Transform.h"

#include <glm/geometric.hpp>

namespace engine
{

void TrailRenderer::OnDisabled()
{
    ARenderer::OnDisabled();
    Clear();
}

void TrailRenderer::OnLateFrame()
{
    const float seconds = Clock::Get().DeltaTime();
    for (Point& point : _points)
        point.Age += seconds;
    // The oldest point is at the back, so the loop can stop at the first one that is young enough.
    while (!_points.empty() && _points.back().Age > Time)
        _points.pop_back();
    const glm::vec3 position = GetTransform().Position();
    if (_points.empty() || glm::distance(_points.front().Position, position) >= MinDistance)
        _points.push_front({position, 0});
}

void TrailRenderer::Build(const glm::vec3& eye)
{
    // The band begins at the object itself, between two points of its way.
    std::vector<Point> way{{GetTransform().Position(), 0}};
    // Points that coincide would give no direction for the band, so they are left out.
    for (const Point& point : _points)
        if (glm::distance(way.back().Position, point.Position) > 1e-4f)
            way.push_back(point);

    std::vector<glm::vec3> vertices;
    std::vector<Color32> colors;
    std::vector<glm::vec2> uv;
    std::vector<std::uint32_t> indices;
    const Rect part = Sprite ? Sprite->UvRect() : Rect{0, 0, 1, 1};
    for (std::size_t i = 0; i < way.size() && way.size() > 1; ++i)
    {
        // From the next point to the previous one; at either end the point itself stands in for
        // the missing neighbour. Its cross product with the way to the eye gives the band's
        // sideways direction.
        const glm::vec3 along = way[i > 0 ? i - 1 : 0].Position - way[std::min(i + 1, way.size() - 1)].Position;
        const glm::vec3 across = glm::cross(along, eye - way[i].Position);
        const float length = glm::length(across);
        const float place = Time > 0 ? std::min(way[i].Age / Time, 1.0f) : 1.0f;
        // Without a curve the band narrows to nothing: Width 1, Time 0.5 and Age 0.25 give place
        // 0.5 and width 0.5, a quarter to each side.
        const float width = Width * (WidthAlong.IsEmpty() ? 1 - place : WidthAlong.At(place));
        const glm::vec3 half = length > 0 ? across * (width / 2 / length) : glm::vec3(0);
        vertices.insert(vertices.end(), {way[i].Position - half, way[i].Position + half});
        colors.insert(colors.end(), 2, ColorAlong.At(place));
        const float v = part.y + part.height * place;
        uv.insert(uv.end(), {{part.x, v}, {part.x + part.width, v}});
        if (i > 0)
        {
            // Two triangles join this pair of corners to the one before: for i = 1, last is 4 and
            // the indices are 0, 1, 2 and 2, 1, 3.
            const auto last = static_cast<std::uint32_t>(vertices.size());
            indices.insert(indices.end(), {last - 4, last - 3, last - 2, last - 2, last - 3, last - 1});
        }
    }
    _mesh.MarkDynamic();
    _mesh.SetVertices(std::move(vertices));
    _mesh.SetColors(std::move(colors));
    _mesh.SetUv(0, std::move(uv));
    _mesh.SetIndices(std::move(indices));
}

void TrailRenderer::Collect(const DrawView& view, DrawList& list)
{
    Build(view.Eye);
    // The vertices are already in world space, hence the identity matrix.
    DrawCall call = Call(view, _mesh, glm::mat4(1));
    call.Texture = Sprite ? Sprite->GetTexture().Get() : nullptr;
    const DefaultMaterials& materials = DefaultMaterials::Get();
    Add(list, call, Glows ? &materials.Glow() : &materials.Sprite());
}

} // namespace engine
