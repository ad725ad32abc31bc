#include "engine/graphics/Mesh.h"

#include <glm/common.hpp>
#include <utility>

namespace engine
{

void Mesh::Changed()
{
    ++_version;
}

void Mesh::SetVertices(std::vector<glm::vec3> vertices)
{
    _lists.Vertices = std::move(vertices);
    _boundsAreRight = false;
    Changed();
}

void Mesh::SetNormals(std::vector<glm::vec3> normals)
{
    _lists.Normals = std::move(normals);
    Changed();
}

void Mesh::SetColors(std::vector<Color32> colors)
{
    _lists.Colors = std::move(colors);
    Changed();
}

void Mesh::SetUv(int channel, std::vector<glm::vec2> uv)
{
    _lists.Uv[channel] = std::move(uv);
    Changed();
}

void Mesh::SetIndices(std::vector<std::uint32_t> indices)
{
    _lists.Indices = std::move(indices);
    Changed();
}

void Mesh::SetExtra(std::vector<glm::vec4> extra)
{
    _lists.Extra = std::move(extra);
    Changed();
}

void Mesh::Clear()
{
    SetLists({});
    _boneWeights.clear();
    _bindPoses.clear();
}

MeshLists Mesh::TakeLists()
{
    MeshLists lists = std::exchange(_lists, {});
    _boundsAreRight = false;
    Changed();
    return lists;
}

void Mesh::SetLists(MeshLists lists)
{
    _lists = std::move(lists);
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
        const std::vector<glm::vec3>& vertices = _lists.Vertices;
        _bounds = vertices.empty() ? Bounds{} : Bounds{vertices.front(), vertices.front()};
        for (const glm::vec3& vertex : vertices)
        {
            _bounds.Min = glm::min(_bounds.Min, vertex);
            _bounds.Max = glm::max(_bounds.Max, vertex);
        }
        _boundsAreRight = true;
    }
    return _bounds;
}

} // namespace engine
