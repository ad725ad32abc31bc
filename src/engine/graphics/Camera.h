#pragma once

#include "engine/base/Described.h"
#include "engine/base/Rect.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/LayerMask.h"
#include "engine/graphics/Ray.h"
#include "engine/object/Component.h"

namespace engine
{

enum class CameraClear
{
    /// Fills the viewport with `ClearColor`.
    Color,
    /// Draws over what the cameras before it left.
    Depth,
    Nothing
};

/// Looks along its z axis and draws what lies on its layers. The cameras of a frame make one picture in their order.
class Camera : public Component
{
public:
    bool Orthographic = false;
    /// Half the height of what an orthographic camera sees, in the world's units.
    float OrthographicSize = 5;
    /// From the lower to the upper edge, in degrees.
    float FieldOfView = 60;
    float NearPlane = 0.3f;
    float FarPlane = 1000;
    /// Lower draws first.
    int Order = 0;
    /// Draws after the canvases that lie over the screen: for an interface of its own, with particles in it.
    bool OverScreenCanvases = false;
    /// The part of the target that it fills, in fractions.
    Rect Viewport{0, 0, 1, 1};
    LayerMask Layers;
    CameraClear Clear = CameraClear::Color;
    Color ClearColor{0, 0, 0, 1};
    /// None is the screen.
    Ref<RenderTexture> Target;

    /// Width by height of the picture: that of the viewport until it is set; 0 gives it back.
    float Aspect() const;
    void SetAspect(float aspect) { _aspect = aspect; }

    // Screen points are in pixels and viewport points in fractions, both from the lower left and with the distance
    // from the camera as z.

    glm::vec3 WorldToScreen(const glm::vec3& world) const;
    glm::vec3 ScreenToWorld(const glm::vec3& screen) const;
    glm::vec3 WorldToViewport(const glm::vec3& world) const;
    glm::vec3 ViewportToWorld(const glm::vec3& viewport) const;
    glm::vec3 ScreenToViewport(const glm::vec3& screen) const;
    glm::vec3 ViewportToScreen(const glm::vec3& viewport) const;
    /// Starts on the near plane.
    Ray ScreenToRay(const glm::vec2& screen) const;

    DrawView View() const;
    /// The viewport in pixels of the target.
    Rect PixelRect() const;

    static void Describe(TypeDescription<Camera>& type);

private:
    void OnEnabled() override;
    void OnDisabled() override;

    /// Half the width and height of what it sees at this distance.
    glm::vec2 HalfSizeAt(float distance) const;

    float _aspect = 0;
};

} // namespace engine
