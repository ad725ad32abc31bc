#include "engine/graphics/MeshBuilder.h"

#include <glm/geometric.hpp>
#include <glm/mat3x3.hpp>
#include <glm/matrix.hpp>
#include <iterator>
#include <utility>

namespace engine
{

void MeshBuilder::Add(const Mesh& mesh, const glm::mat4& place, const glm::vec2& uvScale, const glm::vec2& uvOffset)
{
    const auto first = static_cast<std::uint32_t>(_vertices.size());
    for (const glm::vec3& vertex : mesh.Vertices())
        _vertices.emplace_back(place * glm::vec4(vertex, 1));
    const glm::mat3 turn(place);
    for (const glm::vec3& normal : mesh.Normals())
    {
        const glm::vec3 turned = turn * normal;
        const float length = glm::length(turned);
        _normals.push_back(length > 0 ? turned / length : normal);
    }
    for (const glm::vec2& uv : mesh.Uv())
        _uv.push_back(uvOffset + uvScale * uv);
    _colors.insert(_colors.end(), mesh.Colors().begin(), mesh.Colors().end());
    _normals.resize(_vertices.size(), glm::vec3(0, 1, 0));
    _uv.resize(_vertices.size(), glm::vec2(0));
    _colors.resize(_vertices.size());

    // Mirrored triangles have to run the other way round to face outwards.
    const bool mirrored = glm::determinant(turn) < 0;
    const std::vector<std::uint32_t>& indices = mesh.Indices();
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
        _indices.insert(_indices.end(), {first + indices[i], first + indices[i + (mirrored ? 2 : 1)],
                                         first + indices[i + (mirrored ? 1 : 2)]});
}

void MeshBuilder::AddQuad(const glm::vec3 (&corners)[4], const Color32 (&colors)[4], const Rect& uv)
{
    const auto first = static_cast<std::uint32_t>(_vertices.size());
    const glm::vec2 low = uv.Min(), high = uv.Max();
    _vertices.insert(_vertices.end(), std::begin(corners), std::end(corners));
    _colors.insert(_colors.end(), std::begin(colors), std::end(colors));
    _uv.insert(_uv.end(), {{low.x, low.y}, {low.x, high.y}, {high.x, high.y}, {high.x, low.y}});
    _normals.resize(_vertices.size(), glm::vec3(0, 1, 0));
    _indices.insert(_indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void MeshBuilder::MoveTo(Mesh& mesh)
{
    mesh.SetVertices(std::exchange(_vertices, {}));
    mesh.SetNormals(std::exchange(_normals, {}));
    mesh.SetUv(0, std::exchange(_uv, {}));
    mesh.SetColors(std::exchange(_colors, {}));
    mesh.SetIndices(std::exchange(_indices, {}));
}

} // namespace engine
