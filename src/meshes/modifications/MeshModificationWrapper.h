#pragma once

#include "engine/graphics/MeshFilter.h"

namespace vexa
{

/// Beside a filter whose mesh gets other colours while the game runs: remembers what was shown first.
class MeshModificationWrapper : public engine::Component
{
public:
    engine::Mesh* OriginalMesh() const { return _originalMesh.Get(); }

    void SetModifiedMesh(std::shared_ptr<engine::Mesh> modifiedMesh);
    void RestoreOriginalMesh();
    /// From now on this is the one to go back to, and it is shown.
    void SetNewOriginalMesh(const engine::Ref<engine::Mesh>& mesh);

    static void Describe(engine::TypeDescription<MeshModificationWrapper>& type) {}

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::MeshFilter> _meshFilter;
    engine::Ref<engine::Mesh> _originalMesh;
    std::shared_ptr<engine::Mesh> _modifiedMesh;
};

} // namespace vexa
