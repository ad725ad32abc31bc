/*
 * Swaps the mesh of a filter for a changed copy, which it keeps alive, and back again.
 */
#include "meshes/modifications/MeshModificationWrapper.h"

#include "engine/object/SceneObject.h"

namespace vexa
{

void MeshModificationWrapper::OnCreated()
{
    _meshFilter = GetSceneObject().GetComponent<engine::MeshFilter>();
    if (_meshFilter)
        _originalMesh = _meshFilter->SharedMesh;
}

void MeshModificationWrapper::SetModifiedMesh(std::shared_ptr<engine::Mesh> modifiedMesh)
{
    if (!_meshFilter)
        return;
    // Set before the move empties the parameter, and before the earlier copy is let go.
    _meshFilter->SharedMesh = modifiedMesh.get();
    _modifiedMesh = std::move(modifiedMesh);
}

void MeshModificationWrapper::RestoreOriginalMesh()
{
    // The filter turns back first, so it never points to a copy that reset has freed.
    if (_meshFilter)
        _meshFilter->SharedMesh = _originalMesh;
    _modifiedMesh.reset();
}

void MeshModificationWrapper::SetNewOriginalMesh(const engine::Ref<engine::Mesh>& mesh)
{
    _originalMesh = mesh;
    RestoreOriginalMesh();
}

} // namespace vexa
