#include "meshes/merging/MeshArrays.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/mat3x3.hpp>
#include <stdexcept>

namespace vexa
{

MeshArrays::MeshArrays(engine::Mesh& mesh)
{
    engine::MeshLists lists = mesh.TakeLists();
    Vertices = std::move(lists.Vertices);
    Normals = std::move(lists.Normals);
    Triangles = std::move(lists.Indices);
    Uvs = std::move(lists.Uv[0]);
    Uvs2 = std::move(lists.Uv[1]);
    Uvs3 = std::move(lists.Uv[2]);
    Color32 = std::move(lists.Colors);
    VertexOffset = Vertices.size();
    TriangleOffset = Triangles.size();
}

void MeshArrays::MoveTo(engine::Mesh& mesh)
{
    mesh.SetLists({.Vertices = std::move(Vertices),
                   .Normals = std::move(Normals),
                   .Colors = std::move(Color32),
                   .Uv = {std::move(Uvs), std::move(Uvs2), std::move(Uvs3)},
                   .Indices = std::move(Triangles),
                   .Extra = {}});
}

void MeshArrays::Reserve(std::size_t vertexCount, std::size_t indexCount)
{
    Vertices.reserve(vertexCount);
    Normals.reserve(vertexCount);
    Uvs.reserve(vertexCount);
    Uvs2.reserve(vertexCount);
    Uvs3.reserve(vertexCount);
    Color32.reserve(vertexCount);
    Triangles.reserve(indexCount);
}

void MeshArrays::Append(const engine::Mesh& mesh, SubMeshDetail& record, const glm::mat4& place, const UvChange& change)
{
    const std::size_t first = Vertices.size(), end = first + mesh.Vertices().size();
    record.VertexStart = VertexOffset;
    record.IndexStart = TriangleOffset;
    record.MeshIndex = MeshOffset;

    for (const std::uint32_t index : mesh.Indices())
        Triangles.push_back(static_cast<std::uint32_t>(first) + index);
    for (const glm::vec3& vertex : mesh.Vertices())
        Vertices.emplace_back(place * glm::vec4(vertex, 1));
    const glm::mat3 turn(place);
    for (const glm::vec3& normal : mesh.Normals())
    {
        const glm::vec3 turned = turn * normal;
        const float length = glm::length(turned);
        Normals.push_back(length > 0 ? turned / length : normal);
    }
    Normals.resize(end, glm::vec3(0, 1, 0));
    for (const glm::vec2& uv : mesh.Uv())
        Uvs.push_back(change.Offset + change.Scale * uv);
    Uvs.resize(end, change.Offset);

    // A list that only some of the meshes need must still have an entry for every vertex.
    if (change.Uv2)
    {
        Uvs2.resize(first, glm::vec2(0));
        Uvs2.resize(end, *change.Uv2);
    }
    if (change.Uv3)
    {
        Uvs3.resize(first, glm::vec2(0));
        Uvs3.resize(end, *change.Uv3);
    }
    if (!mesh.Colors().empty())
    {
        Color32.resize(first, engine::Color32(255, 255, 255, 255));
        Color32.insert(Color32.end(), mesh.Colors().begin(), mesh.Colors().end());
    }
    ForEachOptional(
        [&](auto& list, const auto& none)
        {
            if (!list.empty())
                list.resize(end, none);
        });

    VertexOffset = end;
    TriangleOffset = Triangles.size();
    ++MeshOffset;
}

void MeshArrays::CopyMeshToCurrentOffset(SubMeshDetail& record)
{
    const std::size_t count = record.VertexCount, from = record.VertexStart;
    if (from != VertexOffset)
    {
        CopyDownwards(Vertices, from, VertexOffset, count);
        CopyDownwards(Normals, from, VertexOffset, count);
        CopyDownwards(Uvs, from, VertexOffset, count);
        ForEachOptional(
            [&](auto& list, const auto&)
            {
                if (!list.empty())
                    CopyDownwards(list, from, VertexOffset, count);
            });
    }
    CopyDownwards(Triangles, record.IndexStart, TriangleOffset, record.IndexCount);
    const auto down = static_cast<std::uint32_t>(from - VertexOffset);
    for (std::uint32_t& index : std::span(Triangles).subspan(TriangleOffset, record.IndexCount))
        index -= down;

    record.VertexStart = VertexOffset;
    record.IndexStart = TriangleOffset;
    record.MeshIndex = MeshOffset;
    VertexOffset += count;
    TriangleOffset += record.IndexCount;
    ++MeshOffset;
}

void MeshArrays::CutOffUnusedListRange()
{
    Vertices.resize(VertexOffset);
    Normals.resize(VertexOffset);
    Uvs.resize(VertexOffset);
    Triangles.resize(TriangleOffset);
    ForEachOptional(
        [&](auto& list, const auto& none)
        {
            if (!list.empty())
                list.resize(VertexOffset, none);
        });
}

void MeshArrays::CheckDirection(std::size_t from, std::size_t to)
{
    if (from < to)
        throw std::invalid_argument("Lists are only moved towards their start");
}

} // namespace vexa
