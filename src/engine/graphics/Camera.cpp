/*
 * Converts positions between world, viewport and screen, and packs what the camera sees into a
 * DrawView. Viewport fractions are the middle ground: the transform and HalfSizeAt lead from there
 * to the world, PixelRect leads to the screen, and the longer conversions chain both. Sizes are
 * worked out anew on each call, so a resized target or screen counts at once. While enabled, the
 * camera is registered with Graphics.
 */
#include "engine/graphics/Camera.h"

#include "engine/base/Screen.h"
#include "engine/graphics/Graphics.h"
#include "engine/object/SceneObject.h"

#include <cmath>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/trigonometric.hpp>

namespace engine
{
namespace
{

float DivideOrZero(float a, float b)
{
    return b != 0 ? a / b : 0.0f;
}

} // namespace

void Camera::OnEnabled()
{
    Graphics::Get().Add(*this);
}

void Camera::OnDisabled()
{
    Graphics::Get().Remove(*this);
}

Rect Camera::PixelRect() const
{
    const RenderTexture* target = Target.Get();
    const glm::vec2 size = target ? glm::vec2(target->Size()) : Screen::Get().Size();
    return {Viewport.x * size.x, Viewport.y * size.y, Viewport.width * size.x, Viewport.height * size.y};
}

float Camera::Aspect() const
{
    if (_aspect > 0)
        return _aspect;
    const Rect pixels = PixelRect();
    // An empty viewport gives 1, so that no division by zero reaches the projection. A viewport of
    // 1080 x 2340 pixels gives about 0.46.
    return pixels.width > 0 && pixels.height > 0 ? pixels.width / pixels.height : 1.0f;
}

glm::vec2 Camera::HalfSizeAt(float distance) const
{
    // With 60 degrees, the half height at distance 10 is 10 * tan(30 degrees), about 5.77. An
    // orthographic camera ignores the distance.
    const float height = Orthographic ? OrthographicSize : distance * std::tan(glm::radians(FieldOfView) / 2);
    return {height * Aspect(), height};
}

glm::vec3 Camera::WorldToViewport(const glm::vec3& world) const
{
    const Transform& transform = GetTransform();
    // The conjugate undoes the rotation only while the quaternion has unit length. Scale is left
    // out, as in View, so that points land where they are drawn.
    const glm::vec3 local = glm::conjugate(transform.Rotation()) * (world - transform.Position());
    const glm::vec2 half = HalfSizeAt(local.z);
    // At the upper edge local.y equals half.y, which gives 0.5 + 1 / 2 = 1. At distance 0 a
    // perspective camera has no extent, and the point falls to the middle.
    return {0.5f + DivideOrZero(local.x, half.x) / 2, 0.5f + DivideOrZero(local.y, half.y) / 2, local.z};
}

glm::vec3 Camera::ViewportToWorld(const glm::vec3& viewport) const
{
    const Transform& transform = GetTransform();
    const glm::vec2 half = HalfSizeAt(viewport.z);
    // A fraction of 0.75 becomes 0.5, half way from the middle to the edge.
    const glm::vec3 local((viewport.x * 2 - 1) * half.x, (viewport.y * 2 - 1) * half.y, viewport.z);
    return transform.Position() + transform.Rotation() * local;
}

glm::vec3 Camera::ViewportToScreen(const glm::vec3& viewport) const
{
    const Rect pixels = PixelRect();
    return {pixels.x + viewport.x * pixels.width, pixels.y + viewport.y * pixels.height, viewport.z};
}

glm::vec3 Camera::ScreenToViewport(const glm::vec3& screen) const
{
    const Rect pixels = PixelRect();
    return {DivideOrZero(screen.x - pixels.x, pixels.width), DivideOrZero(screen.y - pixels.y, pixels.height),
            screen.z};
}

glm::vec3 Camera::WorldToScreen(const glm::vec3& world) const
{
    return ViewportToScreen(WorldToViewport(world));
}

glm::vec3 Camera::ScreenToWorld(const glm::vec3& screen) const
{
    return ViewportToWorld(ScreenToViewport(screen));
}

Ray Camera::ScreenToRay(const glm::vec2& screen) const
{
    const glm::vec3 start = ScreenToWorld({screen, NearPlane});
    // A second point under the same pixel, one unit deeper, gives the direction for both
    // projections.
    const glm::vec3 further = ScreenToWorld({screen, NearPlane + 1});
    return {start, glm::normalize(further - start)};
}

DrawView Camera::View() const
{
    const Transform& transform = GetTransform();
    DrawView view;
    // Not the inverse of the world matrix: a camera does not shrink the world when it stands in something scaled.
    const glm::mat3 turn = glm::mat3_cast(glm::conjugate(transform.Rotation()));
    view.WorldToView = glm::mat4(turn);
    // The position is turned before it is negated, because the matrix turns a point first and
    // moves it afterwards.
    view.WorldToView[3] = glm::vec4(-(turn * transform.Position()), 1);
    view.Eye = transform.Position();
    view.Right = transform.Right();
    view.Up = transform.Up();
    view.Forward = transform.Forward();
    const float aspect = Aspect();
    view.Projection = Orthographic ? glm::orthoLH_NO(-OrthographicSize * aspect, OrthographicSize * aspect,
                                                     -OrthographicSize, OrthographicSize, NearPlane, FarPlane)
                                   : glm::perspectiveLH_NO(glm::radians(FieldOfView), aspect, NearPlane, FarPlane);
    view.Viewport = PixelRect();
    view.Layers = Layers;
    view.Camera = this;
    return view;
}

} // namespace engine
