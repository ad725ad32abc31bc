#include "engine/graphics/ARenderer.h"

#include "engine/graphics/Graphics.h"
#include "engine/object/SceneObject.h"

namespace engine
{

void ARenderer::OnEnabled()
{
    Graphics::Get().Add(*this);
}

void ARenderer::OnDisabled()
{
    Graphics::Get().Remove(*this);
}

void ARenderer::SetSharedMaterial(const Ref<engine::Material>& material)
{
    if (Materials.empty())
        Materials.push_back(material);
    else
        Materials.front() = material;
}

Material& ARenderer::OwnMaterial()
{
    const Ref<engine::Material> shared = SharedMaterial();
    if (!_ownMaterial || shared != _ownMaterial.get())
    {
        auto own = shared ? shared->Copy() : std::make_unique<engine::Material>();
        _ownMaterial = std::move(own);
        SetSharedMaterial(_ownMaterial.get());
    }
    return *_ownMaterial;
}

void ARenderer::Draw(const DrawView& view, DrawList& list)
{
    if (view.Layers.Has(GetSceneObject().Layer()) && CastShadows != ShadowCasting::ShadowsOnly)
        Collect(view, list);
}

DrawCall ARenderer::Call(const DrawView& view, const Mesh& mesh, const glm::mat4& localToWorld) const
{
    DrawCall call;
    call.Mesh = &mesh;
    call.Overrides = _properties.Empty() ? nullptr : &_properties;
    call.LocalToWorld = localToWorld;
    call.Order = Order;
    call.Distance = view.DistanceTo(glm::vec3(localToWorld * glm::vec4(mesh.GetBounds().Center(), 1)));
    return call;
}

void ARenderer::Add(DrawList& list, DrawCall call, const engine::Material* fallback) const
{
    call.Material = fallback;
    if (Materials.empty())
        list.Add(call);
    for (const Ref<engine::Material>& material : Materials)
    {
        call.Material = material ? material.Get() : fallback;
        list.Add(call);
    }
}

} // namespace engine
