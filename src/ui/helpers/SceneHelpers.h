#pragma once

#include "engine/graphics/MeshFilter.h"
#include "hexmap/camera/CameraController.h"

namespace skarn
{

/// Keeps its object where another one is.
class SyncObjectPosition : public engine::Component
{
public:
    engine::Ref<engine::Transform> TargetTransform;

    void SyncNow();

    static void Describe(engine::TypeDescription<SyncObjectPosition>& type);

private:
    void OnLateFrame() override;

    std::uint32_t _version = 0;
};

/// A square that covers what an orthographic camera sees.
class CoverAlphaQuad : public engine::Component
{
public:
    glm::vec2 BaseScale{1};
    engine::Ref<vexa::CameraController> CameraController;

    void SetSize(float width, float height);

    static void Describe(engine::TypeDescription<CoverAlphaQuad>& type);

private:
    void OnCreated() override;

    engine::Mesh _quad;
};

/// Leaves its object out of some builds.
class PlatformObjectDisabler : public engine::Component
{
public:
    bool DisableInIos = false;
    bool DisableInAndroid = false;
    bool DisableInRelease = false;

    static void Describe(engine::TypeDescription<PlatformObjectDisabler>& type);

private:
    void OnStarted() override;
};

} // namespace skarn
