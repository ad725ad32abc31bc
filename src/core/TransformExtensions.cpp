#include "core/TransformExtensions.h"

#include "engine/object/SceneObject.h"
#include "engine/ui/RectTransform.h"

#include <stdexcept>

namespace vexa
{

void SetAnchor(engine::RectTransform& rectangle, AnchorPresets allign, int offsetX, int offsetY)
{
    struct Anchors
    {
        glm::vec2 Min, Max;
    };
    static constexpr Anchors presets[] = {
        {{0, 1}, {0, 1}},             // TopLeft
        {{0.5f, 1}, {0.5f, 1}},       // TopCenter
        {{1, 1}, {1, 1}},             // TopRight
        {{0, 0.5f}, {0, 0.5f}},       // MiddleLeft
        {{0.5f, 0.5f}, {0.5f, 0.5f}}, // MiddleCenter
        {{1, 0.5f}, {1, 0.5f}},       // MiddleRight
        {{0, 0}, {0, 0}},             // BottomLeft
        {{0.5f, 0}, {0.5f, 0}},       // BottonCenter
        {{1, 0}, {1, 0}},             // BottomRight
        {{0, 0}, {1, 0}},             // BottomStretch
        {{0, 0}, {0, 1}},             // VertStretchLeft
        {{1, 0}, {1, 1}},             // VertStretchRight
        {{0.5f, 0}, {0.5f, 1}},       // VertStretchCenter
        {{0, 1}, {1, 1}},             // HorStretchTop
        {{0, 0.5f}, {1, 0.5f}},       // HorStretchMiddle
        {{0, 0}, {1, 0}},             // HorStretchBottom
        {{0, 0}, {1, 1}},             // StretchAll
    };
    rectangle.SetAnchoredPosition({offsetX, offsetY});
    const auto index = static_cast<std::size_t>(allign);
    if (index < std::size(presets))
        rectangle.SetAnchors(presets[index].Min, presets[index].Max);
}

glm::vec3 PointRelativeLocalToWorldSpace(const engine::RectTransform& rectangle, const glm::vec3& point)
{
    const glm::vec2 pivot = rectangle.Pivot();
    const glm::vec2 size = rectangle.Size();
    const glm::vec4 local((point.x - pivot.x) * size.x, (point.y - (1 - pivot.y)) * size.y, point.z, 1);
    const glm::vec4 world = rectangle.LocalToWorld() * local;
    return glm::vec3(world) / world.w;
}

void ReparentChildren(engine::SceneObject& object, engine::SceneObject& newParent, bool worldPositionStays)
{
    if (newParent.IsWithin(object))
        throw std::invalid_argument("ReparentChildren - the new parent lies below the old one");
    while (engine::SceneObject* child = object.FirstChild())
        child->SetParent(&newParent, worldPositionStays);
}

void DestroyChildrenImmediate(engine::SceneObject& object)
{
    while (engine::SceneObject* child = object.FirstChild())
        engine::DestroyNow(child);
}

} // namespace vexa
