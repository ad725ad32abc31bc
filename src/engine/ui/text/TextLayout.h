#pragma once

#include "engine/ui/text/Font.h"

#include <glm/vec2.hpp>

namespace engine
{

class Sprite;

enum class HorizontalAlignment
{
    /// The side where the text begins: left, but right for Arabic and Hebrew.
    Start,
    Left,
    Center,
    Right
};

/// What a text is laid into.
struct TextFrame
{
    float Size = 18;
    /// Lines are broken here when `Wraps` is on, and aligned inside it. 0 for as wide as the text.
    float Width = 0;
    bool Wraps = false;
    HorizontalAlignment Alignment = HorizontalAlignment::Start;
    /// Added to the line height, in parts of the size.
    float LineSpacing = 0;
};

struct PlacedGlyph
{
    FontFace* Face = nullptr;
    std::uint32_t Glyph = 0;
    /// Its origin: x to the right, y upwards from the top of the text, so negative.
    glm::vec2 Position{0};
    float Size = 0;
    /// Into the styles of the marked text.
    std::uint16_t Style = 0;
};

struct PlacedSprite
{
    Ref<Sprite> Picture;
    Rect Area;
    std::optional<Color> Tint;
    std::uint16_t Style = 0;
};

struct TextLine
{
    /// Its characters, without what only separates it from the next.
    std::size_t Begin = 0;
    std::size_t End = 0;
    float Left = 0;
    float Width = 0;
    float Top = 0;
    float Height = 0;
};

/// Turns a text into placed glyphs: shapes it once, then breaks and places it for any size and width.
class TextLayout
{
public:
    /// What is added after each letter, and to each space between words, in parts of the size.
    void SetText(MarkedText text, const Font* font, float letterSpacing = 0, float wordSpacing = 0);
    void Arrange(const TextFrame& frame);
    /// How much room it takes, without placing anything.
    glm::vec2 Measure(const TextFrame& frame) const { return BreakLines(frame).Extent; }
    /// The largest size between the two at which everything fits into the box without tearing a word.
    float SizeThatFits(const TextFrame& frame, const glm::vec2& box, float minimum, float maximum) const;

    const MarkedText& Text() const { return _text; }
    const std::vector<PlacedGlyph>& Glyphs() const { return _glyphs; }
    const std::vector<PlacedSprite>& Sprites() const { return _sprites; }
    const std::vector<TextLine>& Lines() const { return _lines; }
    glm::vec2 Extent() const { return _extent; }

    /// Where the caret stands before this character, from the left; of the line that holds it.
    float CaretAt(std::size_t character) const;
    /// The place between characters that is nearest to a point from the left, in the first line.
    std::size_t CharacterAt(float x) const;

private:
    /// Characters in a row that one file draws in one direction.
    struct Run
    {
        std::size_t Begin = 0;
        std::size_t End = 0;
        FontFace* Face = nullptr;
        std::uint8_t Level = 0;
        std::size_t FirstGlyph = 0;
        std::size_t GlyphCount = 0;
        int Sprite = -1;
    };
    /// In parts of the size, in the order on the screen.
    struct Shaped
    {
        std::uint32_t Glyph = 0;
        std::uint32_t Character = 0;
        float Advance = 0;
        glm::vec2 Offset{0};
    };
    struct Broken
    {
        std::vector<TextLine> Lines;
        glm::vec2 Extent{0};
        bool TornWord = false;
    };

    void FindLevels();
    void FindRuns(const std::vector<FontFace*>& faces);
    void Shape(Run& run, float letterSpacing, float wordSpacing);
    float SizeOf(std::size_t character, float size) const
    {
        return _text.Styles[_text.StyleOf[character]].SizeFor(size);
    }
    Broken BreakLines(const TextFrame& frame) const;
    /// Centred lines are about equally long, so that no word is left alone in the last one.
    Broken BreakEvenly(TextFrame frame) const;
    void PlaceLine(const TextLine& line, const TextFrame& frame);

    MarkedText _text;
    float _lineHeight = 1.25f;
    float _capHeight = 0.7f;
    std::vector<std::uint8_t> _levels;
    std::vector<char> _breaks;
    std::vector<Run> _runs;
    std::vector<Shaped> _shaped;
    /// The width of each character; a ligature's belongs to its first.
    std::vector<float> _advances;
    std::vector<Ref<Sprite>> _pictures;

    std::vector<PlacedGlyph> _glyphs;
    std::vector<PlacedSprite> _sprites;
    std::vector<TextLine> _lines;
    /// Where each character begins and ends on the screen, for the caret.
    std::vector<glm::vec2> _edges;
    glm::vec2 _extent{0};
};

} // namespace engine
