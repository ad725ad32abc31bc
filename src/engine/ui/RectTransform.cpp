#include "engine/ui/RectTransform.h"

#include "engine/object/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"

namespace engine
{
namespace
{

/// Above 0 while a whole canvas moves: its picture stays as it is.
int movingCanvas = 0;

} // namespace

RectTransform& RectTransform::On(const SceneObject& object)
{
    if (auto* area = dynamic_cast<RectTransform*>(&object.GetTransform()))
        return *area;
    return const_cast<SceneObject&>(object).AddComponent<RectTransform>();
}

RectTransform* RectTransform::ParentRect() const
{
    return dynamic_cast<RectTransform*>(Parent());
}

void RectTransform::Settle() const
{
    SeekCanvas();
    Layouts::Get().Settle();
}

void RectTransform::SeekCanvas() const
{
    if (_soughtCanvas || GetSceneObject().Parent())
        return;
    _soughtCanvas = true;
    if (auto* canvas = GetSceneObject().GetComponent<Canvas>())
        canvas->Place();
}

void RectTransform::WorkOut() const
{
    if (_sizeIsRight)
        return;
    Rect outer;
    if (const RectTransform* parent = ParentRect())
    {
        parent->WorkOut();
        outer = Rect::FromCorners(-parent->_pivot * parent->_size, (1.0f - parent->_pivot) * parent->_size);
    }
    else
        SeekCanvas();
    _size = outer.Size() * (_anchorMax - _anchorMin) + _sizeDelta;
    _reference = outer.Min() + outer.Size() * glm::mix(_anchorMin, _anchorMax, _pivot);
    _sizeIsRight = true;
}

void RectTransform::Invalidate()
{
    if (_isCanvas)
    {
        Redraw();
        ++movingCanvas;
        Transform::Invalidate();
        --movingCanvas;
        return;
    }
    if (movingCanvas == 0)
        Redraw();
    Transform::Invalidate();
}

void RectTransform::SetDrawnBy(Canvas* canvas)
{
    _drawnBy = canvas;
}

void RectTransform::Redraw()
{
    if (Canvas* canvas = _drawnBy.Get())
        canvas->Redraw();
}

void RectTransform::Regather()
{
    if (Canvas* canvas = _drawnBy.Get())
        canvas->Regather();
}

void RectTransform::InvalidateSize()
{
    if (_arrangers > 0)
        Layouts::Get().Mark(*this);
    if (!_sizeIsRight)
        return;
    _sizeIsRight = false;
    Redraw();
    Invalidate();
    for (std::size_t i = 0; i < GetSceneObject().ChildCount(); ++i)
        if (auto* child = dynamic_cast<RectTransform*>(&GetSceneObject().Child(i).GetTransform()))
            child->InvalidateSize();
}

void RectTransform::Changed()
{
    InvalidateSize();
    Invalidate();
    if (RectTransform* parent = ParentRect(); parent && parent->_arrangers > 0)
        Layouts::Get().Mark(*parent);
}

void RectTransform::OnPlaceInTreeChanged()
{
    // One of its own is a part of the picture of the one around it.
    for (const bool withOwn : {true, false})
        if (auto* canvas = GetSceneObject().GetComponentInParents<Canvas>(withOwn))
            canvas->Regather();
    Changed();
}

void RectTransform::OnEnabled()
{
    if (RectTransform* parent = ParentRect(); parent && parent->_arrangers > 0)
        Layouts::Get().Mark(*parent);
}

void RectTransform::OnDisabled()
{
    OnEnabled();
}

void RectTransform::SetAnchorMin(const glm::vec2& fraction)
{
    SetAnchors(fraction, _anchorMax);
}

void RectTransform::SetAnchorMax(const glm::vec2& fraction)
{
    SetAnchors(_anchorMin, fraction);
}

void RectTransform::SetAnchors(const glm::vec2& min, const glm::vec2& max)
{
    if (min == _anchorMin && max == _anchorMax)
        return;
    _anchorMin = min;
    _anchorMax = max;
    Changed();
}

void RectTransform::SetPivot(const glm::vec2& fraction)
{
    if (fraction == _pivot)
        return;
    _pivot = fraction;
    Changed();
}

glm::vec3 RectTransform::AnchoredPosition3D() const
{
    Settle();
    return _position;
}

void RectTransform::SetAnchoredPosition(const glm::vec2& position)
{
    SetAnchoredPosition3D({position, _position.z});
}

void RectTransform::SetAnchoredPosition3D(const glm::vec3& position)
{
    if (position == _position)
        return;
    _position = position;
    Invalidate();
}

glm::vec2 RectTransform::Size() const
{
    Settle();
    WorkOut();
    return _size;
}

void RectTransform::SetSize(const glm::vec2& size)
{
    Settle();
    WorkOut();
    SetSizeDelta(size - (_size - _sizeDelta));
}

glm::vec2 RectTransform::SizeDelta() const
{
    Settle();
    return _sizeDelta;
}

void RectTransform::SetSizeDelta(const glm::vec2& delta)
{
    if (delta == _sizeDelta)
        return;
    _sizeDelta = delta;
    Changed();
}

glm::vec2 RectTransform::OffsetMin() const
{
    return AnchoredPosition() - SizeDelta() * _pivot;
}

void RectTransform::SetOffsetMin(const glm::vec2& offset)
{
    const glm::vec2 change = offset - OffsetMin();
    SetSizeDelta(_sizeDelta - change);
    SetAnchoredPosition(glm::vec2(_position) + change * (1.0f - _pivot));
}

glm::vec2 RectTransform::OffsetMax() const
{
    return AnchoredPosition() + SizeDelta() * (1.0f - _pivot);
}

void RectTransform::SetOffsetMax(const glm::vec2& offset)
{
    const glm::vec2 change = offset - OffsetMax();
    SetSizeDelta(_sizeDelta + change);
    SetAnchoredPosition(glm::vec2(_position) + change * _pivot);
}

void RectTransform::Stretch(float left, float top, float right, float bottom)
{
    SetAnchors(glm::vec2(0), glm::vec2(1));
    SetOffsetMin({left, bottom});
    SetOffsetMax({-right, -top});
}

void RectTransform::SetAnchor(const std::optional<glm::vec2>& fraction)
{
    if (fraction)
        SetAnchors(*fraction, *fraction);
}

void RectTransform::SetMargins(const std::optional<Borders>& margins)
{
    if (margins)
        Stretch(margins->Left, margins->Top, margins->Right, margins->Bottom);
}

Rect RectTransform::GetRect() const
{
    const glm::vec2 size = Size();
    return Rect::FromCorners(-_pivot * size, (1.0f - _pivot) * size);
}

std::array<glm::vec3, 4> RectTransform::LocalCorners() const
{
    const Rect rect = GetRect();
    const glm::vec2 min = rect.Min();
    const glm::vec2 max = rect.Max();
    return {glm::vec3(min, 0), glm::vec3(min.x, max.y, 0), glm::vec3(max, 0), glm::vec3(max.x, min.y, 0)};
}

std::array<glm::vec3, 4> RectTransform::WorldCorners() const
{
    std::array<glm::vec3, 4> corners = LocalCorners();
    for (glm::vec3& corner : corners)
        corner = TransformPoint(corner);
    return corners;
}

std::optional<glm::vec2> RectTransform::ScreenToLocal(const glm::vec2& point) const
{
    const auto* canvas = GetSceneObject().GetComponentInParents<Canvas>();
    const std::optional<glm::vec3> world = canvas ? canvas->ScreenToWorld(point) : std::nullopt;
    return world ? std::optional(glm::vec2(InverseTransformPoint(*world))) : std::nullopt;
}

glm::vec3 RectTransform::LocalPosition() const
{
    Settle();
    WorkOut();
    return _position + glm::vec3(_reference, 0);
}

void RectTransform::SetLocalPosition(const glm::vec3& position)
{
    Settle();
    WorkOut();
    SetAnchoredPosition3D(position - glm::vec3(_reference, 0));
}

} // namespace engine
