#pragma once

#include "engine/motion/Tween.h"

namespace engine
{

class CanvasGroup;
class Graphic;
class Image;
class LayoutElement;
class RectTransform;

// Tweens of the user interface, from what is shown to a goal. They end with what they change, and
// `Tweens::Kill(&what)` finds them.

TweenHandle TweenAnchoredPosition(RectTransform& rect, glm::vec2 to, float duration);
TweenHandle TweenAnchoredPosition3D(RectTransform& rect, glm::vec3 to, float duration);
TweenHandle TweenAnchorMin(RectTransform& rect, glm::vec2 to, float duration);
TweenHandle TweenAnchorMax(RectTransform& rect, glm::vec2 to, float duration);
TweenHandle TweenSize(RectTransform& rect, glm::vec2 to, float duration);
/// The layout around it moves along.
TweenHandle TweenPreferredSize(LayoutElement& element, glm::vec2 to, float duration);

TweenHandle TweenAlpha(CanvasGroup& group, float to, float duration);
/// The same, in place of whatever moves the group by now.
TweenHandle FadeTo(CanvasGroup& group, float to, float duration);
/// Leaves red, green and blue to others.
TweenHandle TweenAlpha(Graphic& graphic, float to, float duration);
TweenHandle TweenColor(Graphic& graphic, Color to, float duration);
TweenHandle TweenFillAmount(Image& image, float to, float duration);

} // namespace engine
