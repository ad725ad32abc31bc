#include "engine/graphics/Mesh.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace engine
{

void Mesh::Changed()
{
    ++_version;
}

void Mesh::SetVertices(std::vector<glm::vec3> vertices)
{
    _vertices = std::move(vertices);
    _boundsAreRight = false;
    Changed();
}

void Mesh::SetNormals(std::vector<glm::vec3> normals)
{
    _normals = std::move(normals);
    Changed();
}

void Mesh::SetColors(std::vector<Color32> colors)
{
    _colors = std::move(colors);
    Changed();
}

void Mesh::SetUv(int channel, std::vector<glm::vec2> uv)
{
    _uv[channel] = std::move(uv);
    Changed();
}

void Mesh::SetIndices(std::vector<std::uint32_t> indices)
{
    _indices = std::move(indices);
    Changed();
}

void Mesh::SetExtra(std::vector<glm::vec4> extra)
{
    _extra = std::move(extra);
    Changed();
}

void Mesh::Clear()
{
    _vertices.clear();
    _normals.clear();
    _colors.clear();
    for (auto& uv : _uv)
        uv.clear();
    _indices.clear();
    _extra.clear();
    _boneWeights.clear();
    _bindPoses.clear();
    _boundsAreRight = false;
    Changed();
}

std::unique_ptr<Mesh> Mesh::Copy() const
{
    auto copy = std::make_unique<Mesh>(*this);
    copy->_fromContent = false;
    return copy;
}

const Bounds& Mesh::GetBounds() const
{
    if (!_boundsAreRight)
    {
        _bounds = _vertices.empty() ? Bounds{} : Bounds{_vertices.front(), _vertices.front()};
        for (const glm::vec3& vertex : _vertices)
        {
            _bounds.Min = glm::min(_bounds.Min, vertex);
            _bounds.Max = glm::max(_bounds.Max, vertex);
        }
        _boundsAreRight = true;
    }
    return _bounds;
}

void Mesh::RecalculateNormals()
{
    std::vector<glm::vec3> normals(_vertices.size(), glm::vec3(0));
    for (std::size_t i = 0; i + 2 < _indices.size(); i += 3)
    {
        const std::uint32_t a = _indices[i], b = _indices[i + 1], c = _indices[i + 2];
        if (a >= normals.size() || b >= normals.size() || c >= normals.size())
            continue;
        // Clockwise in a left-handed world: this points to the viewer, and large triangles count more.
        const glm::vec3 normal = glm::cross(_vertices[b] - _vertices[a], _vertices[c] - _vertices[a]);
        normals[a] += normal;
        normals[b] += normal;
        normals[c] += normal;
    }
    for (glm::vec3& normal : normals)
    {
        const float length = glm::length(normal);
        normal = length > 0 ? normal / length : glm::vec3(0, 1, 0);
    }
    SetNormals(std::move(normals));
}

} // namespace engine
