#pragma once

#include "meshes/merging/SubMesh.h"
#include "meshes/modifications/UvChange.h"

#include <span>

namespace vexa
{

/// The lists in which a merged mesh is put together: its own, which it is without in the meantime. There is a vertex, a
/// normal and a Uv for every vertex; the other lists are empty or have one entry each, too. Triangles count vertices
/// from the start of the merged mesh.
class MeshArrays
{
public:
    MeshArrays() = default;
    /// With all that is in the mesh already.
    explicit MeshArrays(engine::Mesh& mesh);

    std::vector<glm::vec3> Vertices;
    std::vector<glm::vec3> Normals;
    std::vector<std::uint32_t> Triangles;
    std::vector<glm::vec2> Uvs;
    std::vector<glm::vec2> Uvs2;
    std::vector<glm::vec2> Uvs3;
    std::vector<engine::Color32> Color32;

    /// Where the next mesh goes.
    std::size_t VertexOffset = 0;
    std::size_t TriangleOffset = 0;
    std::size_t MeshOffset = 0;

    bool IsUV2Set() const { return !Uvs2.empty(); }
    bool IsUV3Set() const { return !Uvs3.empty(); }

    /// For so many in all.
    void Reserve(std::size_t vertexCount, std::size_t indexCount);
    void MoveTo(engine::Mesh& mesh);

    /// Adds a mesh behind the others and writes its place into `record`. What it lacks is filled: up, (0, 0), white;
    /// and so are the others where it brings something new.
    void Append(const engine::Mesh& mesh, SubMeshDetail& record, const glm::mat4& place, const UvChange& change = {});

    /// Moves a mesh down to where the next one goes.
    void CopyMeshToCurrentOffset(SubMeshDetail& record);
    /// Drops everything behind the last mesh.
    void CutOffUnusedListRange();

    /// Moves a part of a list towards its start. An error when it would go the other way.
    template <class T>
    static void CopyDownwards(std::vector<T>& list, std::size_t from, std::size_t to, std::size_t count)
    {
        CheckDirection(from, to);
        if (from != to)
            std::copy_n(list.begin() + static_cast<std::ptrdiff_t>(from), count,
                        list.begin() + static_cast<std::ptrdiff_t>(to));
    }

private:
    static void CheckDirection(std::size_t from, std::size_t to);
    template <class Use>
    void ForEachOptional(Use use)
    {
        use(Uvs2, glm::vec2(0));
        use(Uvs3, glm::vec2(0));
        use(Color32, engine::Color32(255, 255, 255, 255));
    }
};

} // namespace vexa
