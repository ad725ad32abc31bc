#include "engine/graphics/Mesh.h"

#include <glm/common.hpp>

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

} // namespace engine
