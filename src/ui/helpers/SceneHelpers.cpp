/*
 * Three small components that fit their own object to something else. One copies a target's
 * position in the late frame, one stretches a square to the camera's viewport whenever its size
 * changes, and one decides once at the start whether its object stays on.
 */
#include "ui/helpers/SceneHelpers.h"

#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"

namespace skarn
{

void SyncObjectPosition::SyncNow()
{
    if (TargetTransform)
        GetTransform().SetPosition(TargetTransform->Position());
}

void SyncObjectPosition::OnLateFrame()
{
    // The exchange stores the version just seen and returns the one before, so the position is
    // copied only after the target's version has changed.
    if (TargetTransform && TargetTransform->Version() != std::exchange(_version, TargetTransform->Version()))
        SyncNow();
}

void SyncObjectPosition::Describe(engine::TypeDescription<SyncObjectPosition>& type)
{
    type.Field("TargetTransform", &SyncObjectPosition::TargetTransform);
}

void CoverAlphaQuad::OnCreated()
{
    // The corners reach from -1 to 1, so the square is 2 units wide: a BaseScale of 0.5 makes it
    // just as wide as the viewport, 1 twice as wide.
    _quad.SetVertices({{1, 1, 0}, {1, -1, 0}, {-1, -1, 0}, {-1, 1, 0}});
    _quad.SetUv(0, {{1, 1}, {1, 0}, {0, 0}, {0, 1}});
    _quad.SetIndices({0, 1, 2, 2, 3, 0});
    if (auto* filter = GetSceneObject().GetComponent<engine::MeshFilter>())
        filter->SharedMesh = &_quad;
    CameraController->OnOrthographicSizeChangedEvent.Add(this, &CoverAlphaQuad::SetSize);
    // Sized once by hand, so that the square fits before the first change event.
    const glm::vec2 size = CameraController->GetOrthoViewportWindowSize();
    SetSize(size.x, size.y);
}

void CoverAlphaQuad::SetSize(float width, float height)
{
    GetTransform().SetLocalScale({BaseScale.x * width, BaseScale.y * height, GetTransform().LocalScale().z});
}

void CoverAlphaQuad::Describe(engine::TypeDescription<CoverAlphaQuad>& type)
{
    type.Field("BaseScale", &CoverAlphaQuad::BaseScale);
    type.Field("CameraController", &CoverAlphaQuad::CameraController);
}

void PlatformObjectDisabler::OnStarted()
{
    // There are no other phones yet.
    if (DisableInRelease || DisableInAndroid)
        GetSceneObject().SetActive(false);
}

void PlatformObjectDisabler::Describe(engine::TypeDescription<PlatformObjectDisabler>& type)
{
    type.Field("DisableInIos", &PlatformObjectDisabler::DisableInIos);
    type.Field("DisableInAndroid", &PlatformObjectDisabler::DisableInAndroid);
    type.Field("DisableInRelease", &PlatformObjectDisabler::DisableInRelease);
}

} // namespace skarn
