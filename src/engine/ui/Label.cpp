#include "engine/ui/Label.h"

namespace engine
{

void Label::SetText(std::string value)
{
    if (_text == value)
        return;
    _text = std::move(value);
    Resized();
}

void Label::SetUsesMarkup(bool value)
{
    if (_usesMarkup == value)
        return;
    _usesMarkup = value;
    Resized();
}

void Label::SetFont(const Ref<Font>& value)
{
    if (_font == value)
        return;
    _font = value;
    Resized();
}

void Label::SetFontSize(float value)
{
    if (_fontSize == value)
        return;
    _fontSize = value;
    Resized();
}

void Label::SetAutoSize(bool value)
{
    if (_autoSize == value)
        return;
    _autoSize = value;
    Resized();
}

void Label::SetMinimumSize(float value)
{
    if (_minimumSize == value)
        return;
    _minimumSize = value;
    Resized();
}

void Label::SetMaximumSize(float value)
{
    if (_maximumSize == value)
        return;
    _maximumSize = value;
    Resized();
}

void Label::SetWraps(bool value)
{
    if (_wraps == value)
        return;
    _wraps = value;
    Resized();
}

void Label::SetHorizontal(HorizontalAlignment value)
{
    if (_horizontal == value)
        return;
    _horizontal = value;
    Redraw();
}

void Label::SetVertical(VerticalAlignment value)
{
    if (_vertical == value)
        return;
    _vertical = value;
    Redraw();
}

void Label::SetLineSpacing(float value)
{
    if (_lineSpacing == value)
        return;
    _lineSpacing = value;
    Resized();
}

void Label::SetLetterSpacing(float value)
{
    if (_letterSpacing == value)
        return;
    _letterSpacing = value;
    Resized();
}

void Label::SetOutlineColor(const Color& value)
{
    if (_outlineColor == value)
        return;
    _outlineColor = value;
    Redraw();
}

void Label::SetOutlineWidth(float value)
{
    if (_outlineWidth == value)
        return;
    _outlineWidth = value;
    Redraw();
}

void Label::SetShadowColor(const Color& value)
{
    if (_shadowColor == value)
        return;
    _shadowColor = value;
    Redraw();
}

void Label::SetShadowOffset(const glm::vec2& value)
{
    if (_shadowOffset == value)
        return;
    _shadowOffset = value;
    Redraw();
}

void Label::SetShadowSoftness(float value)
{
    if (_shadowSoftness == value)
        return;
    _shadowSoftness = value;
    Redraw();
}

glm::vec2 Label::PreferredSize(float width) const
{
    return {width, _fontSize};
}

LayoutSizes Label::SizesAlong(int axis) const
{
    return {};
}

} // namespace engine
