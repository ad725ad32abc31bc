#include "engine/ui/widgets/Slider.h"

#include <algorithm>
#include <cmath>

namespace engine
{

void Slider::SetValue(float value)
{
    const float before = _value;
    Show(value);
    if (_value != before)
        OnValueChanged.Invoke("Slider " + Name(), _value);
}

void Slider::Show(float value)
{
    if (WholeNumbers)
        value = std::nearbyint(value);
    _value = std::clamp(value, std::min(Minimum, Maximum), std::max(Minimum, Maximum));
    if (IsActiveAndEnabled())
        Place();
}

void Slider::OnEnabled()
{
    Selectable::OnEnabled();
    Place();
}

void Slider::Place()
{
    const float share = Maximum != Minimum ? (_value - Minimum) / (Maximum - Minimum) : 0.0f;
    const int axis = Vertical ? 1 : 0;
    if (Filling)
    {
        glm::vec2 max = Filling->AnchorMax();
        max[axis] = share;
        Filling->SetAnchorMax(max);
    }
    if (Handle)
    {
        glm::vec2 min = Handle->AnchorMin(), max = Handle->AnchorMax();
        min[axis] = max[axis] = share;
        Handle->SetAnchors(min, max);
    }
}

void Slider::OnPointerClick(const PointerEvent& pointer)
{
    if (pointer.Button == PointerButton::Primary)
        Follow(pointer);
}

void Slider::OnDrag(const PointerEvent& pointer)
{
    Follow(pointer);
}

bool Slider::WantsDrag(const glm::vec2& direction) const
{
    return IsInteractable() && (std::abs(direction.x) >= std::abs(direction.y)) != Vertical;
}

void Slider::Follow(const PointerEvent& pointer)
{
    if (!IsInteractable())
        return;
    // The way of the handle: its parent is as long as the handle can go.
    const RectTransform* track = Handle    ? Handle->ParentRect()
                                 : Filling ? Filling->ParentRect()
                                           : dynamic_cast<RectTransform*>(&GetTransform());
    const auto point = track ? track->ScreenToLocal(pointer.Position) : std::nullopt;
    if (!point)
        return;
    const Rect area = track->GetRect();
    const int axis = Vertical ? 1 : 0;
    const float length = area.Size()[axis];
    if (length > 0)
        SetValue(glm::mix(Minimum, Maximum, std::clamp(((*point)[axis] - area.Min()[axis]) / length, 0.0f, 1.0f)));
}

} // namespace engine
