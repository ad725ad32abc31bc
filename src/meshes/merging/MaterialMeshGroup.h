#pragma once

#include "engine/graphics/Material.h"
#include "meshes/merging/SubMeshContainer.h"

#include <functional>
#include <unordered_map>

namespace vexa
{

/// What happens to a mesh's object once the mesh has been taken in.
enum class OnMergeAction
{
    None,
    DisableRenderer,
    DeactivateParentGO,
    /// Takes away the filter, not its object.
    DestroyParentGO
};

/// An error for a value that is none of them. Does nothing without a filter.
void Perform(OnMergeAction action, engine::MeshFilter* source);

/// Makes the object that shows a merged mesh: its filter has an empty mesh, and a renderer beside it.
using MeshContainerFactory =
    std::function<engine::MeshFilter&(engine::SceneObject& parent, const engine::Ref<engine::Material>& material)>;

/// Everything in a merger that is drawn with one material, in as many containers as it takes.
class MaterialMeshGroup
{
public:
    MaterialMeshGroup(const engine::Ref<engine::Material>& material, engine::SceneObject& parent,
                      MeshContainerFactory factoryMethod, bool initializeFirstContainer);

    std::uint16_t ID() const { return _id; }
    const engine::Ref<engine::Material>& Material() const { return _material; }
    const std::vector<std::unique_ptr<SubMeshContainer>>& SubMeshContainers() const { return _subMeshContainers; }

    MergedMeshID EnqueueMesh(engine::MeshFilter& meshFilter, std::shared_ptr<const IMeshModification> modification);
    MergedMeshID EnqueueMesh(const engine::Mesh& mesh, const glm::mat4& localToWorld,
                             std::shared_ptr<const IMeshModification> modification);
    /// False when it does not know the mesh, or no more.
    bool EnqueueMeshRemoval(const MergedMeshID& mergedMeshID);

    /// True when a mesh was taken out before it had been merged: it is seen for one frame and needs another call.
    bool Apply(const glm::mat4* containerWorldToLocal, OnMergeAction onMergeAction);

private:
    SubMeshContainer& GetNewMaterialGroupContainer();
    MergedMeshID RegisterEnqueuedMesh(EnqueuedMesh enqueuedMesh);
    MergedMeshID GetNewMeshID() { return {_id, ++_currentSubMeshID}; }

    std::uint16_t _id;
    engine::Ref<engine::Material> _material;
    engine::Ref<engine::SceneObject> _parent;
    MeshContainerFactory _containerFactory;
    /// Every mesh that is in or waits to get in.
    std::unordered_map<std::uint32_t, std::shared_ptr<SubMeshDetail>> _subMeshInfos;
    std::vector<std::unique_ptr<SubMeshContainer>> _subMeshContainers;
    std::vector<EnqueuedMesh> _subMeshAdditions;
    std::uint32_t _currentSubMeshID = 0;
    bool _dirtyFlag = false;
};

} // namespace vexa
