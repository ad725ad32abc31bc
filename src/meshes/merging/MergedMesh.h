#pragma once

#include "meshes/merging/MaterialMeshGroup.h"

namespace vexa
{

/// Merges meshes that never change into a few large ones, once: those of its children, of a list, or of filters that
/// were enqueued before. Nothing can be taken out again; a later merge adds to the same meshes. Each vertex remembers
/// by a bone weight which mesh it came from.
class MergedMesh : public engine::Component
{
public:
    static constexpr std::size_t MostVertices = 65535;

    std::vector<engine::Ref<engine::MeshFilter>> Filters;
    /// For filters that are enqueued: merged meshes lie under this object and in its space.
    bool SpecifyTargetTransform = false;
    engine::Ref<engine::Transform> TargetTransform;

    void MergeMeshFilters();
    void MergeChildren() { MergeBelow(OnMergeAction::None); }
    void MergeChildrenAndDisableRenderer() { MergeBelow(OnMergeAction::DisableRenderer); }
    void MergeChildrenAndDeactivate() { MergeBelow(OnMergeAction::DeactivateParentGO); }
    void MergeChildrenAndDestroy() { MergeBelow(OnMergeAction::DestroyParentGO); }
    /// Leaves out meshes made while the game runs, and filters without a renderer.
    void MergeCustomOldschool(const std::vector<engine::MeshFilter*>& meshFilters,
                              OnMergeAction onMergeAction = OnMergeAction::None);

    MergedMesh& EnqueueFilter(engine::MeshFilter& meshFilter);
    /// Those of the object and of all that is active below it; nothing for none.
    MergedMesh& EnqueueFilter(const engine::SceneObject* parentSceneObject);
    void MergeEnqueued(OnMergeAction onMergeAction = OnMergeAction::None);

    /// Takes away everything that was merged, and the list. The sources stay as the merge left them.
    void Clear();

    std::vector<engine::MeshFilter*> GetMergedMeshes() const;

    static void Describe(engine::TypeDescription<MergedMesh>& type);

private:
    struct Container
    {
        engine::Ref<engine::MeshFilter> Filter;
        std::unique_ptr<engine::Mesh> Mesh;
        std::vector<engine::Ref<engine::MeshFilter>> Waiting;
        /// With those that wait.
        std::size_t VertexCount = 0;
        int MeshCount = 0;
    };
    struct Group
    {
        engine::Ref<engine::Material> Material;
        engine::Ref<engine::SceneObject> Parent;
        std::vector<Container> Containers;
    };

    void MergeBelow(OnMergeAction onMergeAction);
    void Enqueue(engine::MeshFilter& filter, engine::SceneObject& parent);
    static Container MakeContainer(const Group& group);
    static void Merge(Container& container, const glm::mat4& worldToLocal, OnMergeAction onMergeAction);

    std::vector<Group> _groups;
};

} // namespace vexa
