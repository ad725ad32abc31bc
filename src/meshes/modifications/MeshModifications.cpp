/*
 * Turns a UvChange into texture coordinates, either in a mesh of its own or while appending to a
 * merged one.
 */
#include "meshes/modifications/MeshModifications.h"

#include "engine/object/Transform.h"
#include "meshes/merging/MeshArrays.h"

#include <stdexcept>

namespace vexa
{

void AMeshUVModification::Apply(const engine::Mesh& srcMesh, engine::Mesh& destMesh,
                                const glm::mat4* meshLocalToWorld) const
{
    const UvChange change = ChangeAlone(meshLocalToWorld ? *meshLocalToWorld : glm::mat4(1));
    // A copy, because source and destination may be the same mesh. With scale 0.5 and offset 0.25,
    // a coordinate of 1 becomes 0.75.
    std::vector<glm::vec2> uvs = srcMesh.Uv();
    const std::size_t count = uvs.size();
    for (glm::vec2& uv : uvs)
        uv = change.Offset + change.Scale * uv;
    destMesh.SetUv(0, std::move(uvs));
    if (change.Uv2)
        destMesh.SetUv(1, std::vector(count, *change.Uv2));
    if (change.Uv3)
        destMesh.SetUv(2, std::vector(count, *change.Uv3));
}

void AMeshUVModification::Apply(engine::MeshFilter& meshFilter) const
{
    // Taken before OwnMesh, which may change what the filter shows.
    const engine::Ref<engine::Mesh> source = meshFilter.SharedMesh;
    Apply(*source, meshFilter.OwnMesh(), &meshFilter.GetTransform().LocalToWorld());
}

void AMeshUVModification::Apply(const engine::Mesh& mesh, SubMeshDetail& subMeshDetail, MeshArrays& meshArrays,
                                const glm::mat4& meshTransform) const
{
    // The change sees the same matrix as the vertices, so an origin is written in the merged
    // mesh's space.
    meshArrays.Append(mesh, subMeshDetail, meshTransform, ChangeFor(meshTransform));
}

// The overloads for a single mesh and for a filter both end here, so both throw.
void MeshUV2Modification::Apply(const engine::Mesh&, engine::Mesh&, const glm::mat4*) const
{
    throw std::logic_error("This modification is only for meshes that are being merged");
}

} // namespace vexa
