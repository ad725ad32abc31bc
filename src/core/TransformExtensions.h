#pragma once

#include <glm/vec3.hpp>

namespace engine
{
class RectTransform;
class SceneObject;
} // namespace engine

namespace vexa
{

/// Where a rectangle hangs on its parent.
enum class AnchorPresets
{
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    BottomLeft,
    BottonCenter,
    BottomRight,
    BottomStretch,
    VertStretchLeft,
    VertStretchRight,
    VertStretchCenter,
    HorStretchTop,
    HorStretchMiddle,
    HorStretchBottom,
    StretchAll
};

void SetAnchor(engine::RectTransform& rectangle, AnchorPresets allign, int offsetX = 0, int offsetY = 0);

/// The place in the world of a point that is given in parts of the rectangle's size; y counts from its top.
glm::vec3 PointRelativeLocalToWorldSpace(const engine::RectTransform& rectangle, const glm::vec3& point);

/// Moves all children in their order. They cannot go below themselves.
void ReparentChildren(engine::SceneObject& object, engine::SceneObject& newParent, bool worldPositionStays);

void DestroyChildrenImmediate(engine::SceneObject& object);

} // namespace vexa
