/*
 * Records what a waiting mesh needs until it is merged: its source, its place and the room that it
 * will take.
 */
#include "meshes/merging/SubMesh.h"

#include "engine/object/Transform.h"
#include "meshes/modifications/IMeshModification.h"

#include <fmt/format.h>

namespace vexa
{

std::string MergedMeshID::ToString() const
{
    return fmt::format("GID: {0}, ID: {1}", GroupID(), ID());
}

// Matrix and counts are taken now, but the mesh is only referred to and read at the merge, so it
// must live until then.
EnqueuedMesh::EnqueuedMesh(const engine::Mesh& mesh, const glm::mat4& localToWorld, const vexa::MergedMeshID& id,
                           std::shared_ptr<const IMeshModification> modification)
    : Mesh(&mesh), LocalToWorldMatrix(localToWorld), SubMeshDetail(std::make_shared<vexa::SubMeshDetail>()),
      MeshModification(std::move(modification))
{
    SubMeshDetail->MergedMeshID = id;
    // Reads the member, since the parameter of nearly the same name has been moved from.
    // TryToAddNewMesh relies on these counts.
    SubMeshDetail->VertexCount =
        MeshModification ? MeshModification->GetFinalVertexCount(mesh) : mesh.Vertices().size();
    SubMeshDetail->IndexCount = MeshModification ? MeshModification->GetFinalIndexCount(mesh) : mesh.Indices().size();
}

// The filter must have a mesh. Moving it later does not move what was enqueued.
EnqueuedMesh::EnqueuedMesh(engine::MeshFilter& filter, const vexa::MergedMeshID& id,
                           std::shared_ptr<const IMeshModification> modification)
    : EnqueuedMesh(*filter.SharedMesh, filter.GetTransform().LocalToWorld(), id, std::move(modification))
{
    Filter = &filter;
}

} // namespace vexa
