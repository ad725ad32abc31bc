#pragma once

#include "engine/base/Described.h"
#include "engine/graphics/DrawList.h"
#include "engine/object/Component.h"

#include <memory>
#include <vector>

namespace engine
{

/// Whether something throws shadows. The look has soft discs instead of shadow maps: only ShadowsOnly changes what is
/// seen.
enum class ShadowCasting
{
    Off,
    On,
    TwoSided,
    ShadowsOnly
};

/// Base of the components that cameras draw: it says when and with which materials.
class ARenderer : public Component, private IDrawn
{
public:
    /// Shared ones: a change shows wherever they are used. The mesh is drawn once with each.
    std::vector<Ref<engine::Material>> Materials;
    /// Higher is drawn later, within one queue.
    int Order = 0;
    ShadowCasting CastShadows = ShadowCasting::Off;
    bool ReceiveShadows = false;

    /// The first of the materials, or none.
    Ref<engine::Material> SharedMaterial() const { return Materials.empty() ? nullptr : Materials.front(); }
    void SetSharedMaterial(const Ref<engine::Material>& material);
    /// A copy of the first material that only this renderer uses; made when first asked for.
    engine::Material& OwnMaterial();

    /// Values laid over the materials for this renderer alone.
    PropertyBlock& Properties() { return _properties; }
    const PropertyBlock& Properties() const { return _properties; }

    static void Describe(TypeDescription<ARenderer>& type);

protected:
    /// Adds the calls for one picture; the object is on one of its layers.
    virtual void Collect(const DrawView& view, DrawList& list) = 0;
    /// A call for a mesh that lacks only its material.
    DrawCall Call(const DrawView& view, const Mesh& mesh, const glm::mat4& localToWorld) const;
    /// Adds it once with each material, or with `fallback` when there is none.
    void Add(DrawList& list, DrawCall call, const engine::Material* fallback = nullptr) const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Draw(const DrawView& view, DrawList& list) final;

    PropertyBlock _properties;
    std::unique_ptr<engine::Material> _ownMaterial;
};

} // namespace engine
