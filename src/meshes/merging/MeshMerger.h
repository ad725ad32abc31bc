#pragma once

#include "engine/graphics/ARenderer.h"
#include "meshes/merging/MaterialMeshGroup.h"

namespace vexa
{

/// How merged meshes are drawn.
struct RendererSettings
{
    bool ProbesEnabled = false;
    bool ReceiveShadows = false;
    engine::ShadowCasting CastShadows = engine::ShadowCasting::Off;
    bool DynamicOccluded = false;
    /// Draws with another material than the one that they were merged under.
    bool ChangeMaterial = false;
    engine::Ref<engine::Material> NewMaterial;

    static void Describe(engine::TypeDescription<RendererSettings>& type);
};

struct MaterialRendererSettings
{
    engine::Ref<engine::Material> TargetMaterial;
    RendererSettings Settings;

    static void Describe(engine::TypeDescription<MaterialRendererSettings>& type);
};

/// Draws thousands of small meshes as a few large ones, one or more for each material. Meshes come and go by their
/// ids; all changes of a frame are applied together, after everything else has moved.
class MeshMerger : public engine::Component
{
public:
    /// Vertices are kept in the space of this object: whatever moves it moves all of them. Without one, the merger's
    /// own.
    bool SpecifyTargetTransform = false;
    engine::Ref<engine::Transform> TargetTransform;
    bool MarkMeshDynamic = true;
    /// Every frame, unasked.
    bool AutoApply = true;
    /// Off: vertices stay as they were in the world when they came, and are moved by the merger's own object.
    bool ApplyWorldToLocalMatrix = true;
    vexa::RendererSettings RendererSettings;
    std::vector<MaterialRendererSettings> CustomSettings;

    /// The mesh of a filter as it is and stands now. An invalid id for meshes made while the game runs, and where there
    /// is no renderer.
    MergedMeshID EnqueueFilter(engine::MeshFilter& meshFilter,
                               std::shared_ptr<const IMeshModification> modification = nullptr);
    MergedMeshID EnqueueMesh(const engine::Ref<engine::Material>& material, const engine::Mesh& mesh,
                             const glm::mat4& localToWorld,
                             std::shared_ptr<const IMeshModification> modification = nullptr);
    /// False when the merger does not have it.
    bool EnqueueMeshRemoval(const MergedMeshID& mergedMeshID);
    /// Makes the first object for a material before there is anything to draw.
    void InitializeMaterialMergedMesh(const engine::Ref<engine::Material>& material);

    void Apply(OnMergeAction onMergeAction = OnMergeAction::None);

    std::vector<engine::MeshFilter*> GetMergedMeshForMaterial(const engine::Material* material) const;
    std::vector<engine::MeshFilter*> GetMergedMeshes() const;
    engine::Transform& GetTargetTransform() const;

    static void Describe(engine::TypeDescription<MeshMerger>& type);

private:
    void OnLateFrame() override;

    MaterialMeshGroup* FindGroup(const engine::Material* material) const;
    MaterialMeshGroup& GroupOf(const engine::Ref<engine::Material>& material, bool initializeFirstContainer);
    engine::MeshFilter& DefaultMeshContainerFactory(engine::SceneObject& parent,
                                                    const engine::Ref<engine::Material>& material);
    static void CheckSize(const engine::Mesh& mesh);

    /// In the order in which they were made. There are too few of them for a table.
    std::vector<std::unique_ptr<MaterialMeshGroup>> _groups;
    std::vector<std::unique_ptr<engine::Mesh>> _meshes;
    bool _dirtyFlag = false;
};

} // namespace vexa
