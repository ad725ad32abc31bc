#include "graphics/parallax/Parallax2DLayer.h"

#include "core/TransformExtensions.h"
#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <stdexcept>

using engine::RectTransform;

namespace skarn
{
namespace
{

/// Without a rectangle there is nothing to move, and one of no size could not be held.
RectTransform* WithArea(const engine::SceneObject& object)
{
    auto* rectangle = dynamic_cast<RectTransform*>(&object.GetTransform());
    return rectangle && rectangle->Size().x > 0 && rectangle->Size().y > 0 ? rectangle : nullptr;
}

engine::SceneObject& MakeHolder(engine::SceneObject* parent, const engine::SceneObject& like)
{
    auto& holder = engine::SceneObject::Create("ParallaxHolder", parent, std::make_unique<RectTransform>());
    if (like.OwnLayer())
        holder.SetLayer(*like.OwnLayer());
    return holder;
}

/// One that keeps its size and stands in the middle of what it lies in.
void StandInTheMiddle(RectTransform& rectangle, const glm::vec2& size)
{
    rectangle.SetAnchors(glm::vec2(0.5f), glm::vec2(0.5f));
    rectangle.SetSize(size);
}

} // namespace

void Parallax2DLayer::Initialize()
{
    if (_initialized)
        return;
    switch (ControlType)
    {
    case ParallaxControlType::CreateParent:
        MakeParentHolder();
        break;
    case ParallaxControlType::CreateChild:
        MakeChildHolder();
        break;
    case ParallaxControlType::Manual:
        break;
    default:
        throw std::out_of_range("ControlType");
    }
    if (!ParentTransform || !ChildTransform)
        return;
    Expand();
    FindConstrainedRegion();
    _initialized = true;
}

void Parallax2DLayer::MakeParentHolder()
{
    RectTransform* content = WithArea(GetSceneObject());
    if (!content)
        return;
    engine::SceneObject& object = GetSceneObject();
    const glm::vec2 size = content->Size();
    auto& holder = MakeHolder(object.Parent(), object);
    holder.SetSiblingIndex(object.SiblingIndex());
    RectTransform& place = RectTransform::On(holder);
    place.SetPivot(content->Pivot());
    place.SetAnchors(content->AnchorMin(), content->AnchorMax());
    place.SetSizeDelta(content->SizeDelta());
    place.SetAnchoredPosition3D(content->AnchoredPosition3D());
    place.SetLocalRotation(content->LocalRotation());
    place.SetLocalScale(content->LocalScale());
    StandInTheMiddle(*content, size);
    object.SetParent(&holder);
    // What stands where its holder stands has no offset of its own.
    content->SetLocalPosition(glm::vec3(0));
    ParentTransform = &place;
    ChildTransform = content;
}

void Parallax2DLayer::MakeChildHolder()
{
    RectTransform* fixed = WithArea(GetSceneObject());
    if (!fixed)
        return;
    auto& holder = MakeHolder(nullptr, GetSceneObject());
    vexa::ReparentChildren(GetSceneObject(), holder, false);
    holder.SetParent(&GetSceneObject(), false);
    RectTransform& content = RectTransform::On(holder);
    content.SetPivot(fixed->Pivot());
    StandInTheMiddle(content, fixed->Size());
    content.SetLocalPosition(glm::vec3(0));
    ParentTransform = fixed;
    ChildTransform = &content;
}

void Parallax2DLayer::Expand()
{
    if (std::max({AutoExpandLeft, AutoExpandRight, AutoExpandTop, AutoExpandBottom}) <= 0)
        return;
    const glm::vec2 movement = DepthFactor * Depth() * Reach();
    const float left = movement.x * AutoExpandLeft, right = movement.x * AutoExpandRight;
    const float bottom = movement.y * AutoExpandBottom, top = movement.y * AutoExpandTop;
    _childOffset = {(right - left) / 2, (bottom - top) / 2};
    ChildTransform->SetSizeDelta(ChildTransform->SizeDelta() + glm::vec2(left + right, top + bottom));
}

void Parallax2DLayer::FindConstrainedRegion()
{
    _lowest = glm::vec2(-10000);
    _highest = glm::vec2(10000);
    const RectTransform* around = ParentTransform->ParentRect();
    if (!around || !(ConstrainLeft || ConstrainRight || ConstrainTop || ConstrainBottom))
        return;
    glm::vec2 areaMin(std::numeric_limits<float>::max()), areaMax(std::numeric_limits<float>::lowest());
    for (const glm::vec3& corner : around->WorldCorners())
    {
        const glm::vec2 point(ChildTransform->InverseTransformPoint(corner));
        areaMin = glm::min(areaMin, point);
        areaMax = glm::max(areaMax, point);
    }
    const glm::vec2 min = ChildTransform->GetRect().Min(), max = ChildTransform->GetRect().Max();
    if (max.x >= areaMax.x)
        _highest.x = areaMin.x - min.x;
    if (min.x <= areaMin.x)
        _lowest.x = areaMax.x - max.x;
    if (max.y >= areaMax.y)
        _highest.y = areaMin.y - min.y;
    if (min.y <= areaMin.y)
        _lowest.y = areaMax.y - max.y;
}

void Parallax2DLayer::UpdateLayer(const glm::vec2& viewDirection)
{
    Initialize();
    if (!_initialized || !ChildTransform)
        return;
    glm::vec2 offset = viewDirection * Reach() * Depth() * DepthFactor;
    if (ConstrainLeft)
        offset.x = std::min(offset.x, _highest.x);
    if (ConstrainRight)
        offset.x = std::max(offset.x, _lowest.x);
    if (ConstrainTop)
        offset.y = std::max(offset.y, _lowest.y);
    if (ConstrainBottom)
        offset.y = std::min(offset.y, _highest.y);
    ChildTransform->SetLocalPosition(glm::vec3(offset + _childOffset, 0));
}

void Parallax2DLayer::Describe(engine::TypeDescription<Parallax2DLayer>& type)
{
    type.Extends<AParallaxLayer>();
    type.Field("ConstrainTop", &Parallax2DLayer::ConstrainTop);
    type.Field("ConstrainBottom", &Parallax2DLayer::ConstrainBottom);
    type.Field("ConstrainLeft", &Parallax2DLayer::ConstrainLeft);
    type.Field("ConstrainRight", &Parallax2DLayer::ConstrainRight);
    type.Field("AutoExpandTop", &Parallax2DLayer::AutoExpandTop);
    type.Field("AutoExpandBottom", &Parallax2DLayer::AutoExpandBottom);
    type.Field("AutoExpandLeft", &Parallax2DLayer::AutoExpandLeft);
    type.Field("AutoExpandRight", &Parallax2DLayer::AutoExpandRight);
    type.Field("ControlType", &Parallax2DLayer::ControlType);
    type.Field("ParentTransform", &Parallax2DLayer::ParentTransform);
    type.Field("ChildTransform", &Parallax2DLayer::ChildTransform);
}

} // namespace skarn
