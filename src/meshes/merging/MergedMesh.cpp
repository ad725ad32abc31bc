#include "meshes/merging/MergedMesh.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/object/SceneObject.h"

#include <algorithm>
#include <stdexcept>

namespace vexa
{

void MergedMesh::Describe(engine::TypeDescription<MergedMesh>& type)
{
    type.Field("Filters", &MergedMesh::Filters);
    type.Field("SpecifyTargetTransform", &MergedMesh::SpecifyTargetTransform);
    type.Field("TargetTransform", &MergedMesh::TargetTransform);
    type.Method("MergeMeshFilters", &MergedMesh::MergeMeshFilters);
    type.Method("MergeChildren", &MergedMesh::MergeChildren);
    type.Method("MergeChildrenAndDisableRenderer", &MergedMesh::MergeChildrenAndDisableRenderer);
    type.Method("MergeChildrenAndDeactivate", &MergedMesh::MergeChildrenAndDeactivate);
    type.Method("MergeChildrenAndDestroy", &MergedMesh::MergeChildrenAndDestroy);
    type.Method("Clear", &MergedMesh::Clear);
}

void MergedMesh::MergeMeshFilters()
{
    std::vector<engine::MeshFilter*> filters;
    for (const auto& filter : Filters)
        if (filter)
            filters.push_back(filter.Get());
    MergeCustomOldschool(filters);
}

void MergedMesh::MergeBelow(OnMergeAction onMergeAction)
{
    MergeCustomOldschool(GetSceneObject().GetComponentsInChildren<engine::MeshFilter>(), onMergeAction);
}

void MergedMesh::MergeCustomOldschool(const std::vector<engine::MeshFilter*>& meshFilters, OnMergeAction onMergeAction)
{
    for (engine::MeshFilter* filter : meshFilters)
        Enqueue(*filter, GetSceneObject());
    MergeEnqueued(onMergeAction);
}

MergedMesh& MergedMesh::EnqueueFilter(engine::MeshFilter& meshFilter)
{
    Enqueue(meshFilter,
            SpecifyTargetTransform && TargetTransform ? TargetTransform->GetSceneObject() : GetSceneObject());
    return *this;
}

MergedMesh& MergedMesh::EnqueueFilter(const engine::SceneObject* parentSceneObject)
{
    if (parentSceneObject)
        for (engine::MeshFilter* filter : parentSceneObject->GetComponentsInChildren<engine::MeshFilter>())
            EnqueueFilter(*filter);
    return *this;
}

void MergedMesh::Enqueue(engine::MeshFilter& filter, engine::SceneObject& parent)
{
    const auto* renderer = filter.GetSceneObject().GetComponent<engine::ARenderer>();
    if (!filter.SharedMesh || !filter.SharedMesh->IsFromContent() || !renderer)
        return;
    const std::size_t vertices = filter.SharedMesh->Vertices().size();
    if (vertices > MostVertices)
        throw std::invalid_argument("Model is too large (>65,535)");

    const engine::Ref<engine::Material> material = renderer->SharedMaterial();
    auto group = std::ranges::find(_groups, material, &Group::Material);
    if (group == _groups.end())
        group = _groups.insert(_groups.end(), Group{material, &parent, {}});
    auto container = std::ranges::find_if(group->Containers, [&](const Container& one)
                                          { return one.VertexCount + vertices <= MostVertices; });
    if (container == group->Containers.end())
        container = group->Containers.insert(group->Containers.end(), MakeContainer(*group));
    container->Waiting.emplace_back(&filter);
    container->VertexCount += vertices;
}

MergedMesh::Container MergedMesh::MakeContainer(const Group& group)
{
    Container container;
    container.Mesh = std::make_unique<engine::Mesh>(group.Parent->Name());
    engine::SceneObject& object = engine::SceneObject::Create(group.Parent->Name(), group.Parent.Get());
    object.SetLayer(group.Parent->Layer());
    container.Filter = &object.AddComponent<engine::MeshFilter>();
    container.Filter->SharedMesh = container.Mesh.get();
    object.AddComponent<engine::MeshRenderer>().SetSharedMaterial(group.Material);
    return container;
}

void MergedMesh::MergeEnqueued(OnMergeAction onMergeAction)
{
    for (Group& group : _groups)
        for (Container& container : group.Containers)
            if (!container.Waiting.empty() && group.Parent)
                Merge(container, group.Parent->GetTransform().WorldToLocal(), onMergeAction);
}

void MergedMesh::Merge(Container& container, const glm::mat4& worldToLocal, OnMergeAction onMergeAction)
{
    MeshArrays arrays(*container.Mesh);
    std::vector<engine::BoneWeight> weights = container.Mesh->BoneWeights();
    for (const engine::Ref<engine::MeshFilter>& filter : std::exchange(container.Waiting, {}))
    {
        if (!filter || !filter->SharedMesh)
            continue;
        SubMeshDetail place;
        arrays.Append(*filter->SharedMesh, place, worldToLocal * filter->GetTransform().LocalToWorld());
        weights.resize(arrays.Vertices.size(), {{container.MeshCount++, 0, 0, 0}, {1, 0, 0, 0}});
        Perform(onMergeAction, filter.Get());
    }
    arrays.MoveTo(*container.Mesh);
    container.Mesh->SetBoneWeights(std::move(weights));
    container.Mesh->SetBindPoses(std::vector(static_cast<std::size_t>(container.MeshCount), glm::mat4(1)));
}

void MergedMesh::Clear()
{
    for (const Group& group : _groups)
        for (const Container& container : group.Containers)
            if (container.Filter)
                engine::Destroy(&container.Filter->GetSceneObject());
    _groups.clear();
    Filters.clear();
}

std::vector<engine::MeshFilter*> MergedMesh::GetMergedMeshes() const
{
    std::vector<engine::MeshFilter*> filters;
    for (const Group& group : _groups)
        for (const Container& container : group.Containers)
            filters.push_back(container.Filter.Get());
    return filters;
}

} // namespace vexa
