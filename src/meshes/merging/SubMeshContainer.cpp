/*
 * Rebuilds one merged mesh from what stays and what is new. The updater first counts what stays,
 * then TryToAddNewMesh takes additions while there is room, and ApplyUpdate closes the gaps,
 * appends and hands the lists back to the mesh. Records must be marked for deletion before the
 * updater is made, or their room is not counted as free.
 */
#include "meshes/merging/SubMeshContainer.h"

#include "meshes/modifications/IMeshModification.h"

namespace vexa
{

SubMeshContainerUpdater::SubMeshContainerUpdater(SubMeshContainer& targetContainer) : _targetContainer(targetContainer)
{
    for (const auto& record : targetContainer.SubMeshInfos)
    {
        if (record->IsMarkedForDeletion)
        {
            _hasMeshesToRemove = true;
            continue;
        }
        _currentVertexCount += record->VertexCount;
        _currentIndexCount += record->IndexCount;
    }
}

bool SubMeshContainerUpdater::TryToAddNewMesh(const EnqueuedMesh& newMesh)
{
    const SubMeshDetail& record = *newMesh.SubMeshDetail;
    // Exactly 65534 still fits. With 60000 vertices held and 10000 of them marked, counting starts
    // at 50000: a mesh of 15534 is taken, one of 15535 is not.
    if (_currentVertexCount + record.VertexCount > SubMeshContainer::MostVertices)
        return false;
    // Only the address is kept, so the enqueued mesh must stay where it is until ApplyUpdate is
    // done.
    _additions.push_back(&newMesh);
    _currentVertexCount += record.VertexCount;
    _currentIndexCount += record.IndexCount;
    return true;
}

void SubMeshContainerUpdater::ApplyUpdate(const glm::mat4* worldToLocal)
{
    if (!_hasMeshesToRemove && _additions.empty())
        return;
    MeshArrays arrays(_targetContainer.MergedMesh());
    arrays.MeshOffset = _targetContainer.MeshCount();
    if (_hasMeshesToRemove)
        CloseGaps(arrays);
    // All that it may ever hold: memory that is not written to costs nothing, and land that grows with every move would
    // else be copied again and again. Trees may have more triangles than vertices, but not twice as many.
    arrays.Reserve(SubMeshContainer::MostVertices, 6 * SubMeshContainer::MostVertices);
    for (const EnqueuedMesh* addition : _additions)
    {
        AddMeshToContainer(*addition, arrays, worldToLocal);
        addition->SubMeshDetail->IsMerged = true;
        _targetContainer.SubMeshInfos.push_back(addition->SubMeshDetail);
    }
    // Read before MoveTo gives the lists away.
    _targetContainer.VertexCount = arrays.Vertices.size();
    _targetContainer.IndexCount = arrays.Triangles.size();
    arrays.MoveTo(_targetContainer.MergedMesh());
}

// Say meshes of 100, 50 and 200 vertices lie in a row and the second is marked: VertexOffset
// becomes 100, and the third moves down from 150 to 100.
void SubMeshContainerUpdater::CloseGaps(MeshArrays& arrays)
{
    auto& records = _targetContainer.SubMeshInfos;
    // What stands before the first gap stays; everything behind it moves down.
    std::size_t kept = 0;
    bool hasGap = false;
    for (std::size_t i = 0; i < records.size(); ++i)
    {
        const std::shared_ptr<SubMeshDetail> record = records[i];
        if (record->IsMarkedForDeletion)
        {
            // Only the first gap sets the offsets. After that they follow the meshes that are
            // moved down, and a later gap is closed by not copying it.
            if (!hasGap)
            {
                arrays.VertexOffset = record->VertexStart;
                arrays.TriangleOffset = record->IndexStart;
                arrays.MeshOffset = record->MeshIndex;
            }
            hasGap = true;
            record->IsReleased = true;
            continue;
        }
        if (hasGap)
            arrays.CopyMeshToCurrentOffset(*record);
        // kept never passes i, so no record is overwritten before it is read.
        records[kept++] = record;
    }
    records.resize(kept);
    arrays.CutOffUnusedListRange();
}

// The product applies place first, then worldToLocal. A modification gets the two matrices apart
// and joins them itself.
void SubMeshContainerUpdater::AddMeshToContainer(const EnqueuedMesh& addition, MeshArrays& arrays,
                                                 const glm::mat4* worldToLocal)
{
    const glm::mat4& place = addition.LocalToWorldMatrix;
    SubMeshDetail& record = *addition.SubMeshDetail;
    if (!addition.MeshModification)
        arrays.Append(*addition.Mesh, record, worldToLocal ? *worldToLocal * place : place);
    else if (worldToLocal)
        addition.MeshModification->Apply(*addition.Mesh, record, arrays, place, *worldToLocal);
    else
        addition.MeshModification->Apply(*addition.Mesh, record, arrays, place);
}

} // namespace vexa
