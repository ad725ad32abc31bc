/*
 * Builds tweens that move one property of a user interface object from its present value to a
 * goal. Each public function names a getter and a setter and hands them to TweenProperty, which
 * wraps them for TweenValue and makes the object the tween's target. The getter is first asked
 * when the tween begins to play, so changes made during a delay still count.
 */
#include "engine/motion/UiTweens.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutElement.h"

namespace engine
{
namespace
{

/// Through a property of the thing itself.
template <class T, class C, class G, class S>
TweenHandle TweenProperty(C& thing, G get, S set, T to, float duration)
{
    // T is named because a lambda gives the compiler nothing to deduce it from. Both lambdas keep
    // only a reference to the thing, so the tween must not outlive it; SetTarget ends the tween
    // with it.
    return TweenValue<T>([&thing, get] { return (thing.*get)(); },
                         [&thing, set](const T& value) { (thing.*set)(value); }, to, duration)
        ->SetTarget(&thing);
}

} // namespace

TweenHandle TweenAnchoredPosition(RectTransform& rect, glm::vec2 to, float duration)
{
    return TweenProperty(rect, &RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition, to, duration);
}

TweenHandle TweenAnchoredPosition3D(RectTransform& rect, glm::vec3 to, float duration)
{
    return TweenProperty(rect, &RectTransform::AnchoredPosition3D, &RectTransform::SetAnchoredPosition3D, to, duration);
}

TweenHandle TweenAnchorMin(RectTransform& rect, glm::vec2 to, float duration)
{
    return TweenProperty(rect, &RectTransform::AnchorMin, &RectTransform::SetAnchorMin, to, duration);
}

TweenHandle TweenAnchorMax(RectTransform& rect, glm::vec2 to, float duration)
{
    return TweenProperty(rect, &RectTransform::AnchorMax, &RectTransform::SetAnchorMax, to, duration);
}

TweenHandle TweenSize(RectTransform& rect, glm::vec2 to, float duration)
{
    return TweenProperty(rect, &RectTransform::Size, &RectTransform::SetSize, to, duration);
}

TweenHandle TweenPreferredSize(LayoutElement& element, glm::vec2 to, float duration)
{
    return TweenProperty(element, &LayoutElement::PreferredSize, &LayoutElement::SetPreferredSize, to, duration);
}

TweenHandle TweenAlpha(CanvasGroup& group, float to, float duration)
{
    return TweenProperty(group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, to, duration);
}

TweenHandle FadeTo(CanvasGroup& group, float to, float duration)
{
    // Has to come before the new tween is made, which has the same target and would be killed as
    // well. It ends all tweens of this group, not just fades, and leaves alpha where it is, so the
    // new fade goes on from there.
    Tweens::Get().Kill(&group);
    return TweenAlpha(group, to, duration);
}

TweenHandle TweenAlpha(Graphic& graphic, float to, float duration)
{
    return TweenProperty(graphic, &Graphic::Alpha, &Graphic::SetAlpha, to, duration);
}

TweenHandle TweenColor(Graphic& graphic, Color to, float duration)
{
    return TweenProperty(graphic, &Graphic::GetColor, &Graphic::SetColor, to, duration);
}

TweenHandle TweenFillAmount(Image& image, float to, float duration)
{
    return TweenProperty(image, &Image::FillAmount, &Image::SetFillAmount, to, duration);
}

} // namespace engine
