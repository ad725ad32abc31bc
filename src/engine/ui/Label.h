#pragma once

#include "engine/base/Described.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/text/TextLayout.h"

#include <string>

namespace engine
{

enum class VerticalAlignment
{
    Top,
    Middle,
    Bottom
};

/// A text. Markup: `<b>`, `<i>`, `<size=20>` or `<size=120%>`, `<color=#RRGGBB>`, each with its end, and
/// `<sprite name="X" color=#RRGGBB>`. What is no known mark is shown as it stands. Taps go through it, unless it is
/// told to take them.
class Label : public Graphic, public ILayoutElement
{
public:
    Label() { SetTakesTaps(false); }

    const std::string& Text() const { return _text; }
    void SetText(const std::string& text) { SetLetters(_text, text); }
    bool UsesMarkup() const { return _usesMarkup; }
    void SetUsesMarkup(bool uses) { SetLetters(_usesMarkup, uses); }

    const Ref<Font>& GetFont() const { return _font; }
    void SetFont(const Ref<Font>& font) { SetLetters(_font, font); }
    float FontSize() const { return _fontSize; }
    void SetFontSize(float size) { SetRoom(_fontSize, size); }
    /// Makes the text as large as fits, between the two sizes.
    bool AutoSize() const { return _autoSize; }
    void SetAutoSize(bool autoSize) { SetRoom(_autoSize, autoSize); }
    float MinimumSize() const { return _minimumSize; }
    void SetMinimumSize(float size) { SetRoom(_minimumSize, size); }
    float MaximumSize() const { return _maximumSize; }
    void SetMaximumSize(float size) { SetRoom(_maximumSize, size); }

    bool Wraps() const { return _wraps; }
    void SetWraps(bool wraps) { SetRoom(_wraps, wraps); }
    HorizontalAlignment Horizontal() const { return _horizontal; }
    void SetHorizontal(HorizontalAlignment alignment) { SetLook(_horizontal, alignment); }
    VerticalAlignment Vertical() const { return _vertical; }
    void SetVertical(VerticalAlignment alignment) { SetLook(_vertical, alignment); }
    /// Added between lines and between letters, in parts of the font's size.
    float LineSpacing() const { return _lineSpacing; }
    void SetLineSpacing(float spacing) { SetRoom(_lineSpacing, spacing); }
    float LetterSpacing() const { return _letterSpacing; }
    void SetLetterSpacing(float spacing) { SetLetters(_letterSpacing, spacing); }

    /// A rim of one colour around the letters, in units of the canvas.
    const Color& OutlineColor() const { return _outlineColor; }
    void SetOutlineColor(const Color& color) { SetLook(_outlineColor, color); }
    float OutlineWidth() const { return _outlineWidth; }
    void SetOutlineWidth(float width) { SetLetters(_outlineWidth, width); }

    const Color& ShadowColor() const { return _shadowColor; }
    void SetShadowColor(const Color& color) { SetLook(_shadowColor, color); }
    glm::vec2 ShadowOffset() const { return _shadowOffset; }
    void SetShadowOffset(const glm::vec2& offset) { SetLook(_shadowOffset, offset); }
    /// 0 for a sharp edge; in units of the canvas.
    float ShadowSoftness() const { return _shadowSoftness; }
    void SetShadowSoftness(float softness) { SetLook(_shadowSoftness, softness); }

    /// The room that the text takes when it may be as wide as `width`; 0 for as wide as it likes.
    glm::vec2 PreferredSize(float width = 0) const;
    /// The size that the letters have: with `AutoSize` the one that fits.
    float ShownSize() const;
    /// The text as it stands in the rectangle; points count from its upper left corner, y upwards.
    const TextLayout& Layout() const;

    LayoutSizes SizesAlong(int axis) const override;

    static void Describe(TypeDescription<Label>& type);

private:
    /// Sets something of the text itself, not only of how it is placed.
    template <class T>
    void SetLetters(T& field, const std::type_identity_t<T>& value)
    {
        _isShaped = _isShaped && field == value;
        SetRoom(field, value);
    }
    void Fill(GraphicMesh& mesh) override;
    TextLayout& Shaped() const;
    TextFrame Frame() const;
    void AddGlyph(GraphicMesh& mesh, const PlacedGlyph& glyph, const glm::vec2& origin, const Color& color,
                  float growth, float softness) const;

    mutable TextLayout _layout;
    mutable bool _isShaped = false;
    std::string _text;
    Ref<Font> _font;
    Color _outlineColor = Color::Black();
    Color _shadowColor = Color::Clear();
    glm::vec2 _shadowOffset{0};
    float _shadowSoftness = 0;
    float _outlineWidth = 0;
    float _fontSize = 18;
    float _minimumSize = 10;
    float _maximumSize = 72;
    float _lineSpacing = 0;
    float _letterSpacing = 0;
    HorizontalAlignment _horizontal = HorizontalAlignment::Center;
    VerticalAlignment _vertical = VerticalAlignment::Middle;
    bool _usesMarkup = true;
    bool _autoSize = false;
    bool _wraps = true;
};

} // namespace engine
