#pragma once

#include "meshes/merging/MeshArrays.h"

namespace vexa
{

/// One merged mesh, on an object of its own, and the record of every mesh in it.
class SubMeshContainer
{
public:
    /// More vertices do not fit: indices have 16 bits, and one number is left over.
    static constexpr std::size_t MostVertices = 65534;

    explicit SubMeshContainer(engine::MeshFilter& meshFilter) : MeshFilter(&meshFilter) {}

    engine::Ref<engine::MeshFilter> MeshFilter;
    engine::Mesh& MergedMesh() const { return *MeshFilter->SharedMesh; }
    /// In the order of the mesh: the record at n has the index n.
    std::vector<std::shared_ptr<SubMeshDetail>> SubMeshInfos;

    std::size_t VertexCount = 0;
    std::size_t IndexCount = 0;
    std::size_t MeshCount() const { return SubMeshInfos.size(); }
};

/// Collects what changes in a container, and then rebuilds it once.
class SubMeshContainerUpdater
{
public:
    explicit SubMeshContainerUpdater(SubMeshContainer& targetContainer);

    /// False when there is no room for it.
    bool TryToAddNewMesh(const EnqueuedMesh& newMesh);
    /// Nothing when nothing changes. `worldToLocal` may be null: then vertices stay where they are in the world.
    void ApplyUpdate(const glm::mat4* worldToLocal);

private:
    void CloseGaps(MeshArrays& arrays);
    static void AddMeshToContainer(const EnqueuedMesh& addition, MeshArrays& arrays, const glm::mat4* worldToLocal);

    SubMeshContainer& _targetContainer;
    std::vector<const EnqueuedMesh*> _additions;
    /// Of what stays and what comes.
    std::size_t _currentVertexCount = 0;
    std::size_t _currentIndexCount = 0;
    bool _hasMeshesToRemove = false;
};

} // namespace vexa
