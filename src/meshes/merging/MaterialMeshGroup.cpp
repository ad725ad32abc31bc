#include "meshes/merging/MaterialMeshGroup.h"

#include "engine/base/Context.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/object/SceneObject.h"

#include <algorithm>
#include <stdexcept>

namespace vexa
{
namespace
{

/// One count for all mergers, so that a merger can tell the meshes of others from its own.
struct GroupCounter
{
    std::uint16_t Last = 0;
};

} // namespace

void Perform(OnMergeAction action, engine::MeshFilter* source)
{
    if (action < OnMergeAction::None || action > OnMergeAction::DestroyParentGO)
        throw std::out_of_range("onMergeAction");
    if (!source)
        return;
    if (action == OnMergeAction::DisableRenderer)
    {
        if (auto* renderer = source->GetSceneObject().GetComponent<engine::MeshRenderer>())
            renderer->SetEnabled(false);
    }
    else if (action == OnMergeAction::DeactivateParentGO)
        source->GetSceneObject().SetActive(false);
    else if (action == OnMergeAction::DestroyParentGO)
        engine::Destroy(source);
}

MaterialMeshGroup::MaterialMeshGroup(const engine::Ref<engine::Material>& material, engine::SceneObject& parent,
                                     MeshContainerFactory factoryMethod, bool initializeFirstContainer)
    : _id(++engine::Context::Get<GroupCounter>().Last), _material(material), _parent(&parent),
      _containerFactory(std::move(factoryMethod))
{
    if (initializeFirstContainer)
        GetNewMaterialGroupContainer();
}

SubMeshContainer& MaterialMeshGroup::GetNewMaterialGroupContainer()
{
    return *_subMeshContainers.emplace_back(std::make_unique<SubMeshContainer>(_containerFactory(*_parent, _material)));
}

MergedMeshID MaterialMeshGroup::EnqueueMesh(engine::MeshFilter& meshFilter,
                                            std::shared_ptr<const IMeshModification> modification)
{
    return RegisterEnqueuedMesh(EnqueuedMesh(meshFilter, GetNewMeshID(), std::move(modification)));
}

MergedMeshID MaterialMeshGroup::EnqueueMesh(const engine::Mesh& mesh, const glm::mat4& localToWorld,
                                            std::shared_ptr<const IMeshModification> modification)
{
    return RegisterEnqueuedMesh(EnqueuedMesh(mesh, localToWorld, GetNewMeshID(), std::move(modification)));
}

MergedMeshID MaterialMeshGroup::RegisterEnqueuedMesh(EnqueuedMesh enqueuedMesh)
{
    const MergedMeshID id = enqueuedMesh.SubMeshDetail->MergedMeshID;
    _subMeshInfos[id.ID()] = enqueuedMesh.SubMeshDetail;
    _subMeshAdditions.push_back(std::move(enqueuedMesh));
    _dirtyFlag = true;
    return id;
}

bool MaterialMeshGroup::EnqueueMeshRemoval(const MergedMeshID& mergedMeshID)
{
    const auto found = _subMeshInfos.find(mergedMeshID.ID());
    if (found == _subMeshInfos.end())
        return false;
    found->second->IsMarkedForDeletion = true;
    _subMeshInfos.erase(found);
    _dirtyFlag = true;
    return true;
}

bool MaterialMeshGroup::Apply(const glm::mat4* containerWorldToLocal, OnMergeAction onMergeAction)
{
    if (!_dirtyFlag)
        return false;
    std::vector<SubMeshContainerUpdater> updaters;
    updaters.reserve(_subMeshContainers.size() + 1);
    for (const auto& container : _subMeshContainers)
        updaters.emplace_back(*container);

    bool needsAnother = false;
    for (const EnqueuedMesh& addition : _subMeshAdditions)
    {
        // The mesh may have gone since.
        if (!addition.Mesh)
            continue;
        const auto taker = std::find_if(updaters.begin(), updaters.end(),
                                        [&](SubMeshContainerUpdater& one) { return one.TryToAddNewMesh(addition); });
        if (taker == updaters.end())
            updaters.emplace_back(GetNewMaterialGroupContainer()).TryToAddNewMesh(addition);
        needsAnother |= addition.SubMeshDetail->IsMarkedForDeletion;
        Perform(onMergeAction, addition.Filter.Get());
    }

    for (SubMeshContainerUpdater& updater : updaters)
        updater.ApplyUpdate(containerWorldToLocal);
    _subMeshAdditions.clear();
    _dirtyFlag = needsAnother;
    return needsAnother;
}

} // namespace vexa
