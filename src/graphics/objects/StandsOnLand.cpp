#include "graphics/objects/StandsOnLand.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/object/SceneObject.h"
#include "graphics/ground/SoftShadows.h"

namespace skarn
{

void StandsOnLand::Describe(engine::TypeDescription<StandsOnLand>& type)
{
    type.Field("ShadowMaterial", &StandsOnLand::ShadowMaterial);
    type.Field("ShadowSize", &StandsOnLand::ShadowSize);
}

void StandsOnLand::OnStarted()
{
    if (!ShadowMaterial)
        return;
    SoftShadows shadow;
    shadow.Add(glm::vec3(0), ShadowSize.x, ShadowSize.y);
    _shadow = shadow.Make();
    engine::SceneObject& object = engine::SceneObject::Create("Shadow", &GetSceneObject());
    // It falls away from the sun, wherever the model looks.
    object.GetTransform().SetLocalPosition(glm::vec3(0));
    object.GetTransform().SetRotation({1, 0, 0, 0});
    object.AddComponent<engine::MeshFilter>().SharedMesh = _shadow.get();
    object.AddComponent<engine::MeshRenderer>().SetSharedMaterial(ShadowMaterial);
}

void StandsOnLand::OnLateFrame()
{
    if (_placeVersion == GetTransform().Version())
        return;
    _placeVersion = GetTransform().Version();
    for (auto* renderer : GetSceneObject().GetComponentsInChildren<engine::ARenderer>(true))
        SetFoot(*renderer, GetTransform().Position());
}

} // namespace skarn
