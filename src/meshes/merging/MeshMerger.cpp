/*
 * Gathers meshes into one group per material and lets the groups rebuild their merged meshes
 * together. Enqueuing and removing raise _dirtyFlag; Apply, called by hand or from OnLateFrame,
 * returns at once while it is down. Groups ask DefaultMeshContainerFactory for the scene objects
 * that they draw with, and the merger owns the groups as well as the meshes behind these objects.
 * A merged mesh is found again by the group number in its id, a group by the address of its
 * material.
 */
#include "meshes/merging/MeshMerger.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/object/SceneObject.h"

#include <stdexcept>

namespace vexa
{

void RendererSettings::Describe(engine::TypeDescription<RendererSettings>& type)
{
    type.Field("ProbesEnabled", &RendererSettings::ProbesEnabled);
    type.Field("ReceiveShadows", &RendererSettings::ReceiveShadows);
    type.Field("CastShadows", &RendererSettings::CastShadows);
    type.Field("DynamicOccluded", &RendererSettings::DynamicOccluded);
    type.Field("ChangeMaterial", &RendererSettings::ChangeMaterial);
    type.Field("NewMaterial", &RendererSettings::NewMaterial);
}

void MaterialRendererSettings::Describe(engine::TypeDescription<MaterialRendererSettings>& type)
{
    type.Field("TargetMaterial", &MaterialRendererSettings::TargetMaterial);
    type.Field("Settings", &MaterialRendererSettings::Settings);
}

void MeshMerger::Describe(engine::TypeDescription<MeshMerger>& type)
{
    type.Field("SpecifyTargetTransform", &MeshMerger::SpecifyTargetTransform);
    type.Field("TargetTransform", &MeshMerger::TargetTransform);
    type.Field("MarkMeshDynamic", &MeshMerger::MarkMeshDynamic);
    type.Field("AutoApply", &MeshMerger::AutoApply);
    type.Field("ApplyWorldToLocalMatrix", &MeshMerger::ApplyWorldToLocalMatrix);
    type.Field("RendererSettings", &MeshMerger::RendererSettings);
    type.Field("CustomSettings", &MeshMerger::CustomSettings);
}

MaterialMeshGroup* MeshMerger::FindGroup(const engine::Material* material) const
{
    for (const auto& group : _groups)
        if (group->Material() == material)
            return group.get();
    return nullptr;
}

// initializeFirstContainer counts only for a new group; one that exists is returned as it is.
MaterialMeshGroup& MeshMerger::GroupOf(const engine::Ref<engine::Material>& material, bool initializeFirstContainer)
{
    if (MaterialMeshGroup* group = FindGroup(material.Get()))
        return *group;
    // The lambda keeps a bare this, which holds because the groups are members and go with the
    // merger. Each group lies behind a unique_ptr, so the returned reference stays good when
    // _groups grows.
    return *_groups.emplace_back(std::make_unique<MaterialMeshGroup>(
        material, GetSceneObject(),
        [this](engine::SceneObject& parent, const engine::Ref<engine::Material>& drawnWith) -> engine::MeshFilter&
        { return DefaultMeshContainerFactory(parent, drawnWith); },
        initializeFirstContainer));
}

// A mesh above the limit fits into no container, not even an empty one, so it is turned away
// before it is enqueued.
void MeshMerger::CheckSize(const engine::Mesh& mesh)
{
    if (mesh.Vertices().size() > SubMeshContainer::MostVertices)
        throw std::invalid_argument("Model is too large (>65,535)");
}

MergedMeshID MeshMerger::EnqueueFilter(engine::MeshFilter& meshFilter,
                                       std::shared_ptr<const IMeshModification> modification)
{
    const auto* renderer = meshFilter.GetSceneObject().GetComponent<engine::ARenderer>();
    // SharedMesh is tested first because the next test reads through it. Nothing has changed yet
    // on this way out: no group is made and the flag stays as it was.
    if (!meshFilter.SharedMesh || !meshFilter.SharedMesh->IsFromContent() || !renderer)
        return MergedMeshID::GetInvalid();
    // Comes before the flag and GroupOf, so that a throw leaves no empty group behind.
    CheckSize(*meshFilter.SharedMesh);
    _dirtyFlag = true;
    return GroupOf(renderer->SharedMaterial(), false).EnqueueMesh(meshFilter, std::move(modification));
}

MergedMeshID MeshMerger::EnqueueMesh(const engine::Ref<engine::Material>& material, const engine::Mesh& mesh,
                                     const glm::mat4& localToWorld,
                                     std::shared_ptr<const IMeshModification> modification)
{
    CheckSize(mesh);
    _dirtyFlag = true;
    return GroupOf(material, false).EnqueueMesh(mesh, localToWorld, std::move(modification));
}

bool MeshMerger::EnqueueMeshRemoval(const MergedMeshID& mergedMeshID)
{
    for (const auto& group : _groups)
        if (group->ID() == mergedMeshID.GroupID())
        {
            const bool removes = group->EnqueueMeshRemoval(mergedMeshID);
            // Or, not plain assignment: a removal that fails must not take back the flag of an
            // earlier change.
            _dirtyFlag |= removes;
            return removes;
        }
    return false;
}

// Leaves _dirtyFlag alone, as no mesh is added. For a material that has a group already, this does
// nothing.
void MeshMerger::InitializeMaterialMergedMesh(const engine::Ref<engine::Material>& material)
{
    GroupOf(material, true);
}

// An empty TargetTransform falls back to the merger's own transform even when
// SpecifyTargetTransform is set.
engine::Transform& MeshMerger::GetTargetTransform() const
{
    return SpecifyTargetTransform && TargetTransform ? *TargetTransform : GetTransform();
}

void MeshMerger::Apply(OnMergeAction onMergeAction)
{
    if (!_dirtyFlag)
        return;
    const glm::mat4 worldToLocal = GetTargetTransform().WorldToLocal();
    bool needsAnother = false;
    // The |= calls Apply on every group, even after one has returned true; a short-circuiting ||
    // would skip the rest.
    for (const auto& group : _groups)
        needsAnother |= group->Apply(ApplyWorldToLocalMatrix ? &worldToLocal : nullptr, onMergeAction);
    // Written last: the flag stays up when a group asks for another round, and also when one
    // throws.
    _dirtyFlag = needsAnother;
}

void MeshMerger::OnLateFrame()
{
    if (AutoApply)
        Apply();
}

engine::MeshFilter& MeshMerger::DefaultMeshContainerFactory(engine::SceneObject& parent,
                                                            const engine::Ref<engine::Material>& material)
{
    // It is auto because inside the class RendererSettings names the member and hides the type.
    // The first entry for the material wins and replaces the defaults as a whole. Settings are
    // read when an object is made; changing them later does not touch its renderer.
    const auto* settings = &RendererSettings;
    for (const MaterialRendererSettings& custom : CustomSettings)
        if (custom.TargetMaterial == material)
        {
            settings = &custom.Settings;
            break;
        }

    // _meshes owns the mesh, the filter only refers to it. The unique_ptr keeps its address when
    // the list grows.
    engine::Mesh& mesh = *_meshes.emplace_back(std::make_unique<engine::Mesh>(parent.Name()));
    if (MarkMeshDynamic)
        mesh.MarkDynamic();
    engine::SceneObject& object = engine::SceneObject::Create(parent.Name(), &parent);
    object.SetLayer(parent.Layer());
    auto& filter = object.AddComponent<engine::MeshFilter>();
    filter.SharedMesh = &mesh;
    auto& renderer = object.AddComponent<engine::MeshRenderer>();
    // Only the drawing changes: the group is still filed under the old material, and
    // GetMergedMeshForMaterial has to be asked with that one.
    renderer.SetSharedMaterial(settings->ChangeMaterial ? settings->NewMaterial : material);
    renderer.CastShadows = settings->CastShadows;
    renderer.ReceiveShadows = settings->ReceiveShadows;
    return filter;
}

// Empty for a material without a group, else one filter for each container. The pointers own
// nothing.
std::vector<engine::MeshFilter*> MeshMerger::GetMergedMeshForMaterial(const engine::Material* material) const
{
    std::vector<engine::MeshFilter*> filters;
    if (const MaterialMeshGroup* group = FindGroup(material))
        for (const auto& container : group->SubMeshContainers())
            filters.push_back(container->MeshFilter.Get());
    return filters;
}

std::vector<engine::MeshFilter*> MeshMerger::GetMergedMeshes() const
{
    std::vector<engine::MeshFilter*> filters;
    for (const auto& group : _groups)
        for (const auto& container : group->SubMeshContainers())
            filters.push_back(container->MeshFilter.Get());
    return filters;
}

} // namespace vexa
