#pragma once

#include "engine/graphics/MeshFilter.h"

namespace vexa
{

struct SubMeshDetail;
class MeshArrays;

/// Writes what the world's shaders read beside the triangles: where a mesh's colours lie in the shared texture, and
/// where on the map it stands. It works on a mesh of its own, or while a mesh is being merged; nobody changes one once
/// it is made, so any number of meshes may share it.
class IMeshModification
{
public:
    virtual ~IMeshModification() = default;

    virtual std::size_t GetFinalVertexCount(const engine::Mesh& mesh) const = 0;
    virtual std::size_t GetFinalIndexCount(const engine::Mesh& mesh) const = 0;

    /// Changes the mesh itself. `meshLocalToWorld` says where it stands; null is the middle of the world.
    virtual void Apply(engine::Mesh& mesh, const glm::mat4* meshLocalToWorld = nullptr) const = 0;
    /// Changes the copy that only this filter shows.
    virtual void Apply(engine::MeshFilter& meshFilter) const = 0;
    /// Adds the changed mesh to a merged one that lies in a space of its own.
    virtual void Apply(const engine::Mesh& mesh, SubMeshDetail& subMeshDetail, MeshArrays& meshArrays,
                       const glm::mat4& meshLocalToWorld, const glm::mat4& containerWorldToLocal) const = 0;
    virtual void Apply(const engine::Mesh& mesh, SubMeshDetail& subMeshDetail, MeshArrays& meshArrays,
                       const glm::mat4& meshTransform) const = 0;
};

} // namespace vexa
