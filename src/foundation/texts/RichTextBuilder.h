#pragma once

#include "engine/base/Color.h"

#include <string>
#include <string_view>
#include <utility>

namespace vexa
{

/// Puts marks into texts. Calls chain: `RichTextBuilder().BeginBold().AddText("3").EndBold().Export()`.
class RichTextBuilder
{
public:
    RichTextBuilder& Reset()
    {
        _text.clear();
        return *this;
    }
    RichTextBuilder& BeginBold() { return AddText("<b>"); }
    RichTextBuilder& EndBold() { return AddText("</b>"); }
    RichTextBuilder& BeginColor(std::string_view colorHexCode)
    {
        return AddText("<color=#").AddText(colorHexCode).AddText(">");
    }
    /// The alpha does not count.
    RichTextBuilder& BeginColorRGB(const engine::Color& color) { return BeginColor(color.ToHex()); }
    RichTextBuilder& EndColor() { return AddText("</color>"); }
    /// With a space before it.
    RichTextBuilder& AddSprite(std::string_view spriteName)
    {
        return AddText(" <sprite name=\"").AddText(spriteName).AddText("\">");
    }
    RichTextBuilder& AddHexColoredSprite(std::string_view spriteName, std::string_view colorHexCode)
    {
        return AddText(" <sprite name=\"").AddText(spriteName).AddText("\" color=#").AddText(colorHexCode).AddText(">");
    }
    RichTextBuilder& AddColoredRGBSprite(std::string_view spriteName, const engine::Color& color)
    {
        return AddHexColoredSprite(spriteName, color.ToHex());
    }
    /// As it is.
    RichTextBuilder& AddText(std::string_view text)
    {
        _text += text;
        return *this;
    }
    /// `clear` makes it ready for the next text.
    std::string Export(bool clear = false) { return clear ? std::exchange(_text, {}) : _text; }

private:
    std::string _text;
};

} // namespace vexa
