/*
 * Lays out marked text in two stages. SetText does what depends on neither size nor width: it
 * finds the places where lines may break, the direction levels, the runs that are shaped as one,
 * and their glyphs, with advances in parts of the font size. Arrange then breaks lines for a frame
 * and places glyphs and sprites, so it can be repeated without shaping again. SizeThatFits
 * measures with the same line breaking and changes nothing. CaretAt and CharacterAt read the edges
 * that Arrange left, so they need it first.
 */
#include "engine/ui/text/TextLayout.h"

#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/graphics/Sprite.h"

#include <algorithm>
#include <cmath>
#include <fribidi.h>
#include <hb.h>
#include <linebreak.h>
#include <set>
#include <span>

namespace engine
{
namespace
{

/// An inline sprite is so much higher than a capital letter.
constexpr float SpriteHeight = 1.6f;
/// Room for what rounding adds, so that a text fits into the width that it asked for.
constexpr float Tolerance = 0.01f;

// A text whose characters all lie below this runs wholly from left to right, so FindLevels can
// skip the work.
constexpr char32_t FirstRightToLeft = 0x590;

/// Null, with one line in the log for each name, when there is none.
Sprite* FindSprite(const std::string& name)
{
    struct Missed
    {
        std::set<std::string> Names;
    };
    Sprite* sprite = Sprite::Find(name);
    if (!sprite && Context::Get<Missed>().Names.insert(name).second)
        LogWarning("A text asks for the sprite \"{}\", which does not exist", name);
    return sprite;
}

bool IsSpace(char32_t character)
{
    // Includes the wide space of East Asian text and the space of no width. The no-break space is
    // left out, so it is not cut off at a line's end.
    return character == ' ' || character == '\t' || character == '\n' || character == '\r' || character == 0x3000 ||
           character == 0x200B;
}

bool IsHangul(char32_t character)
{
    return character >= 0xAC00 && character <= 0xD7A3;
}

bool IsHiragana(char32_t character)
{
    return character >= 0x3041 && character <= 0x309F;
}

bool IsKatakana(char32_t character)
{
    return character >= 0x30A0 && character <= 0x30FF;
}

bool IsHan(char32_t character)
{
    return (character >= 0x4E00 && character <= 0x9FFF) || character == U'々';
}

/// Whether a line should not end between these two although the rules of line breaking allow it. Korean has spaces
/// between its words. Japanese has none, but most of its phrases end in hiragana and begin with something else.
bool StayTogether(char32_t before, char32_t after, bool isJapanese)
{
    const auto isLetter = [](char32_t c) { return IsHangul(c) || IsHiragana(c) || IsKatakana(c) || IsHan(c); };
    if (!isLetter(after))
        return false;
    // Keeps a number with its counter, as in 3人.
    if (before >= '0' && before <= '9')
        return true;
    // Korean words stay whole, while letters in a text without hiragana, such as Chinese, keep the
    // breaks that the rules allow.
    if (IsHangul(before) || !isJapanese)
        return IsHangul(before) && IsHangul(after);
    // In 私は学校 a line may end after は, but not between 私 and は or between 学 and 校.
    return isLetter(before) && !(IsHiragana(before) && !IsHiragana(after));
}

} // namespace

void TextLayout::SetText(MarkedText text, const Font* font, float letterSpacing, float wordSpacing)
{
    _text = std::move(text);
    _runs.clear();
    _shaped.clear();
    const std::size_t count = _text.Characters.size();
    _advances.assign(count, 0);
    _pictures.clear();
    // Has the same indexes as _text.Sprites, so a sprite that was not found keeps its place as
    // null.
    for (const InlineSprite& sprite : _text.Sprites)
        _pictures.push_back(FindSprite(sprite.Name));

    const std::vector<FontFace*> faces = font ? font->FacesFor(_text) : std::vector<FontFace*>();
    if (faces.empty())
    {
        // Without a font there is nothing to see, but the program goes on.
        _text = {};
        _advances.clear();
        _levels.clear();
        _breaks.clear();
        return;
    }
    _lineHeight = font->LineHeight;
    _capHeight = font->MainFace()->CapHeight();

    _breaks.resize(count);
    static const bool breaksAreReady = (init_linebreak(), true);
    (void)breaksAreReady;
    // Entry i tells whether a line may end after character i. The loop below takes breaks away and
    // adds none.
    set_linebreaks_utf32(reinterpret_cast<const utf32_t*>(_text.Characters.data()), count, "", _breaks.data());
    const bool isJapanese = std::ranges::any_of(_text.Characters, IsHiragana);
    for (std::size_t i = 1; i < count; ++i)
        if (StayTogether(_text.Characters[i - 1], _text.Characters[i], isJapanese))
            _breaks[i - 1] = LINEBREAK_NOBREAK;

    // The order matters: runs are split where levels change, and Shape takes its direction from
    // the run's level.
    FindLevels();
    FindRuns(faces);
    for (Run& run : _runs)
        Shape(run, letterSpacing, wordSpacing);
}

/// How deep each character lies in text of the other direction: odd ones run from right to left.
void TextLayout::FindLevels()
{
    const std::u32string& characters = _text.Characters;
    _levels.assign(characters.size(), 0);
    if (std::ranges::none_of(characters, [](char32_t c) { return c >= FirstRightToLeft; }))
        return;
    std::vector<FriBidiCharType> types;
    std::vector<FriBidiBracketType> brackets;
    std::vector<FriBidiLevel> levels;
    for (std::size_t begin = 0; begin < characters.size();)
    {
        // A line feed belongs to the paragraph that it ends. With five characters and the line
        // feed at index 2, the paragraphs are 0 to 3 and 3 to 5, ends excluded.
        const std::size_t end = std::min(characters.find(U'\n', begin), characters.size() - 1) + 1;
        const auto count = static_cast<FriBidiStrIndex>(end - begin);
        const auto* text = reinterpret_cast<const FriBidiChar*>(characters.data() + begin);
        types.resize(end - begin);
        brackets.resize(end - begin);
        levels.resize(end - begin);
        fribidi_get_bidi_types(text, count, types.data());
        fribidi_get_bracket_types(text, count, types.data(), brackets.data());
        // Each paragraph takes its direction from its first character that has a strong one.
        FriBidiParType direction = FRIBIDI_PAR_ON;
        // The result is 0 on failure, and the paragraph then stays at level 0, left to right.
        if (fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data()) != 0)
            std::ranges::copy(levels, _levels.begin() + static_cast<std::ptrdiff_t>(begin));
        begin = end;
    }
}

void TextLayout::FindRuns(const std::vector<FontFace*>& faces)
{
    const std::u32string& characters = _text.Characters;
    hb_unicode_funcs_t* unicode = hb_unicode_funcs_get_default();
    hb_script_t script = HB_SCRIPT_COMMON;
    for (std::size_t i = 0; i < characters.size(); ++i)
    {
        hb_script_t own = hb_unicode_script(unicode, characters[i]);
        // Spaces, digits, punctuation and combining marks take the script of what stands before
        // them, so that they do not split a run.
        if (own == HB_SCRIPT_COMMON || own == HB_SCRIPT_INHERITED || own == HB_SCRIPT_UNKNOWN)
            own = script;
        const bool isSprite = characters[i] == MarkedText::SpriteCharacter;
        // Tint is left out, so a change of colour alone does not cut a ligature or kerning. It
        // reads i - 1, so the test for i == 0 has to come before it.
        const auto differs = [&]
        {
            const TextStyle& before = _text.Styles[_text.StyleOf[i - 1]];
            const TextStyle& here = _text.Styles[_text.StyleOf[i]];
            return before.Size != here.Size || before.SizeIsAbsolute != here.SizeIsAbsolute ||
                   before.Bold != here.Bold || before.Italic != here.Italic;
        };
        // A script splits only when an earlier one is known, so an opening bracket joins the word
        // that follows it.
        const bool isNew = i == 0 || isSprite || _runs.back().Sprite >= 0 || faces[i] != _runs.back().Face ||
                           _levels[i] != _runs.back().Level || (own != script && script != HB_SCRIPT_COMMON) ||
                           characters[i - 1] == '\n' || differs();
        script = own;
        if (isNew)
        {
            Run run{i, i, faces[i], _levels[i]};
            if (isSprite)
            {
                const auto sprite = std::ranges::find(_text.Sprites, i, &InlineSprite::At);
                // When the text itself held this character, it has no entry, and the run keeps its
                // default.
                if (sprite != _text.Sprites.end())
                    run.Sprite = static_cast<int>(sprite - _text.Sprites.begin());
            }
            _runs.push_back(run);
        }
        _runs.back().End = i + 1;
    }
}

void TextLayout::Shape(Run& run, float letterSpacing, float wordSpacing)
{
    run.FirstGlyph = _shaped.size();
    if (run.Sprite >= 0)
    {
        const Sprite* picture = _pictures[static_cast<std::size_t>(run.Sprite)].Get();
        const glm::vec2 box = picture ? picture->BoxSize() : glm::vec2(0);
        // Keeps the picture's proportions: 32 by 16 with a cap height of 0.7 gives 2 * 0.7 * 1.6 =
        // 2.24 font sizes. A missing picture takes no room.
        _advances[run.Begin] = box.y > 0 ? box.x / box.y * _capHeight * SpriteHeight : 0;
        return;
    }
    // One buffer serves all layouts, so two threads must not shape at the same time.
    static hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    // The whole text goes in with a range, so HarfBuzz sees the neighbours, which Arabic letters
    // need to join across runs, and cluster is an index into the whole text.
    hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(_text.Characters.data()),
                        static_cast<int>(_text.Characters.size()), static_cast<unsigned>(run.Begin),
                        static_cast<int>(run.End - run.Begin));
    hb_buffer_guess_segment_properties(buffer);
    // The level decides, not the guess from the script: a number within Hebrew runs from left to
    // right.
    hb_buffer_set_direction(buffer, run.Level % 2 == 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_shape(run.Face->Shaper(), buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    constexpr float Unit = 1.0f / FontFace::ShapingUnits;
    for (unsigned i = 0; i < count; ++i)
    {
        const char32_t character = _text.Characters[infos[i].cluster];
        if (character == '\n' || character == '\r')
            continue;
        float advance = static_cast<float>(positions[i].x_advance) * Unit;
        // A mark over a letter often has no advance. Spacing it too would widen the gap after its
        // letter twice.
        if (advance != 0)
            advance += letterSpacing;
        if (character == U' ' || character == U'\u00A0')
            advance += wordSpacing;
        _shaped.push_back({infos[i].codepoint, infos[i].cluster, advance,
                           glm::vec2(positions[i].x_offset, positions[i].y_offset) * Unit});
        // Adds, as several glyphs may belong to one character. For a ligature of f and i, the f
        // carries the whole width and the i keeps 0.
        _advances[infos[i].cluster] += advance;
    }
    run.GlyphCount = _shaped.size() - run.FirstGlyph;
}

TextLayout::Broken TextLayout::BreakLines(const TextFrame& frame) const
{
    Broken broken;
    const std::u32string& characters = _text.Characters;
    const std::size_t count = characters.size();
    const float limit = frame.Wraps && frame.Width > 0 ? frame.Width + Tolerance : INFINITY;
    const auto finish = [&](std::size_t begin, std::size_t next)
    {
        TextLine line{begin, next};
        // An empty line has no character to take its height from. Trailing spaces count for the
        // height, but not for the width.
        float largest = begin == next ? frame.Size : 0;
        for (std::size_t i = begin; i < next; ++i)
            largest = std::max(largest, SizeOf(i, frame.Size));
        while (line.End > begin && IsSpace(characters[line.End - 1]))
            --line.End;
        for (std::size_t i = begin; i < line.End; ++i)
            line.Width += _advances[i] * SizeOf(i, frame.Size);
        // Upwards is positive, so two lines of height 20 have their tops at 0 and -20.
        line.Top = -broken.Extent.y;
        line.Height = largest * (_lineHeight + frame.LineSpacing);
        broken.Extent = {std::max(broken.Extent.x, line.Width), broken.Extent.y + line.Height};
        broken.Lines.push_back(line);
    };

    std::size_t begin = 0;
    std::size_t chance = 0; // After the last place where the line may be broken.
    float width = 0;
    for (std::size_t i = 0; i < count; ++i)
    {
        const float advance = _advances[i] * SizeOf(i, frame.Size);
        // Spaces may hang over the edge, as finish cuts them off. Characters without advance stay
        // with the letter before them, and i > begin puts at least one character on each line, so
        // the loop moves on.
        if (width + advance > limit && i > begin && !IsSpace(characters[i]) && advance > 0)
        {
            const std::size_t next = chance > begin ? chance : i;
            broken.TornWord = broken.TornWord || chance <= begin;
            finish(begin, next);
            begin = next;
            width = 0;
            // What stands after the break moves to the new line. With a limit of 10, advances of 1
            // and a word at 5 to 11, the break comes at i = 10, and the new line already holds 5
            // to 9, so width is 5.
            for (std::size_t j = begin; j < i; ++j)
                width += _advances[j] * SizeOf(j, frame.Size);
        }
        width += advance;
        if (characters[i] == '\n')
        {
            finish(begin, i + 1);
            begin = chance = i + 1;
            width = 0;
        }
        else if (_breaks[i] == LINEBREAK_ALLOWBREAK)
            chance = i + 1;
    }
    // An empty text still gets one line, and so does the place after a final line feed.
    if (begin < count || count == 0 || characters.back() == '\n')
        finish(begin, count);
    // A single character that is wider than the limit counts as torn too.
    broken.TornWord = broken.TornWord || broken.Extent.x > limit;
    return broken;
}

// Looks by halving for the smallest width that needs no more lines than the full width does, so
// that centred lines become about equally long. Lines of 100 and 20 may turn into two of about 60.
TextLayout::Broken TextLayout::BreakEvenly(TextFrame frame) const
{
    Broken best = BreakLines(frame);
    if (frame.Alignment != HorizontalAlignment::Center || best.Lines.size() < 2 || best.TornWord)
        return best;
    float tooNarrow = 0;
    for (int step = 0; step < 8; ++step)
    {
        frame.Width = (tooNarrow + best.Extent.x) / 2;
        Broken tried = BreakLines(frame);
        if (tried.TornWord || tried.Lines.size() > best.Lines.size())
            tooNarrow = frame.Width;
        else
            best = std::move(tried);
    }
    return best;
}

float TextLayout::SizeThatFits(const TextFrame& frame, const glm::vec2& box, float minimum, float maximum) const
{
    TextFrame tried = frame;
    tried.Width = box.x;
    const auto fits = [&](float size)
    {
        tried.Size = size;
        const Broken broken = BreakLines(tried);
        // Only letters have to fit: what is above and below them in the line may stick out.
        const float slack = size * std::max(_lineHeight - 1.0f, 0.0f);
        return !broken.TornWord && broken.Extent.x <= box.x + Tolerance && broken.Extent.y <= box.y + slack + Tolerance;
    };
    if (fits(maximum))
        return maximum;
    // In steps that nobody sees, so that equal texts in equal boxes get equal sizes.
    constexpr float Step = 0.25f;
    // Step low fits, or is 0 and untested; step high does not fit. From 10 to 20, high starts at
    // 40. If 14.6 is the largest size that fits, low ends at 18, which is 14.5. When nothing fits,
    // the answer is the minimum.
    int low = 0, high = static_cast<int>(std::ceil((maximum - minimum) / Step));
    while (high - low > 1)
    {
        const int middle = (low + high) / 2;
        (fits(minimum + static_cast<float>(middle) * Step) ? low : high) = middle;
    }
    return minimum + static_cast<float>(low) * Step;
}

void TextLayout::Arrange(const TextFrame& frame)
{
    Broken broken = BreakEvenly(frame);
    _lines = std::move(broken.Lines);
    _extent = broken.Extent;
    _glyphs.clear();
    _sprites.clear();
    // Without a width, the widest line sets it, and the others are aligned to that.
    const float width = frame.Width > 0 ? frame.Width : _extent.x;
    constexpr float Unplaced = -1e9f;
    // In each edge x is where the character begins and y where it ends, so from right to left x is
    // the greater.
    _edges.assign(_text.Characters.size(), glm::vec2(Unplaced));
    for (TextLine& line : _lines)
    {
        // The line after a final line feed begins behind the last character, where there is no
        // level.
        const bool fromRight = line.Begin < _levels.size() && _levels[line.Begin] % 2 == 1;
        const HorizontalAlignment alignment = frame.Alignment != HorizontalAlignment::Start ? frame.Alignment
                                              : fromRight                                   ? HorizontalAlignment::Right
                                                                                            : HorizontalAlignment::Left;
        const float share = alignment == HorizontalAlignment::Left     ? 0.0f
                            : alignment == HorizontalAlignment::Center ? 0.5f
                                                                       : 1.0f;
        // A line of 60 in a width of 100 starts at 0, 20 or 40. PlaceLine begins there, so this
        // has to be set first.
        line.Left = (width - line.Width) * share;
        PlaceLine(line, frame);
        // The rest of a ligature, and marks over a letter, share the end of what they belong to.
        for (std::size_t i = line.Begin; i < line.End; ++i)
            if (_edges[i].x == Unplaced)
                _edges[i] = glm::vec2(i > line.Begin ? _edges[i - 1].y : line.Left);
    }
}

void TextLayout::PlaceLine(const TextLine& line, const TextFrame& frame)
{
    struct Piece
    {
        const Run* Of;
        std::size_t Begin;
        std::size_t End;
    };
    std::vector<Piece> pieces;
    std::uint8_t deepest = 0;
    // The first run that ends after the line's beginning. It may have started in an earlier line,
    // so the pieces are cut to this one.
    auto run = std::ranges::upper_bound(_runs, line.Begin, {}, &Run::End);
    for (; run != _runs.end() && run->Begin < line.End; ++run)
    {
        pieces.push_back({&*run, std::max(run->Begin, line.Begin), std::min(run->End, line.End)});
        deepest = std::max(deepest, run->Level);
    }
    // From the deepest direction outwards, what lies at least that deep is turned around.
    for (int level = deepest; level > 0; --level)
        for (auto at = pieces.begin(); at != pieces.end();)
        {
            // For a number within Hebrew the levels are 1, 2, 1: level 2 turns the middle piece
            // alone, which changes nothing, then level 1 turns all three, and the last piece
            // stands leftmost.
            const auto isShallow = [level](const Piece& piece) { return piece.Of->Level < level; };
            const auto first = std::find_if_not(at, pieces.end(), isShallow);
            const auto last = std::find_if(first, pieces.end(), isShallow);
            std::reverse(first, last);
            at = last;
        }

    // The middle of the capitals stands in the middle of the line.
    const float baseline = line.Top - line.Height * 0.5f - frame.Size * _capHeight * 0.5f;
    // The pieces now stand in the order in which they are seen, so x moves on through them
    // whatever their direction.
    float x = line.Left;
    for (const Piece& piece : pieces)
    {
        if (piece.Of->Sprite >= 0)
        {
            const auto index = static_cast<std::size_t>(piece.Of->Sprite);
            const float size = SizeOf(piece.Begin, frame.Size);
            const float width = _advances[piece.Begin] * size, height = _capHeight * SpriteHeight * size;
            // Centred on the capitals: at size 10 and a cap height of 0.7 it is 11.2 high and
            // sticks out by 2.1 above and below the 7 of the letters.
            _sprites.push_back({_pictures[index],
                                {x, baseline + (_capHeight * size - height) * 0.5f, width, height},
                                _text.Sprites[index].Tint,
                                _text.StyleOf[piece.Begin]});
            _edges[piece.Begin] = {x, x + width};
            x += width;
            continue;
        }
        // Glyphs of a run that goes from right to left begin with the last character.
        const bool fromRight = piece.Of->Level % 2 == 1;
        const std::span glyphs(_shaped.data() + piece.Of->FirstGlyph, piece.Of->GlyphCount);
        // Shaping leaves Character rising in runs from the left and falling in runs from the
        // right, which allows a binary search for the first glyph of the piece.
        auto glyph = std::ranges::partition_point(
            glyphs, [&](const Shaped& shaped)
            { return fromRight ? shaped.Character >= piece.End : shaped.Character < piece.Begin; });
        for (; glyph != glyphs.end() && glyph->Character >= piece.Begin && glyph->Character < piece.End; ++glyph)
        {
            const Shaped& shaped = *glyph;
            const float size = SizeOf(shaped.Character, frame.Size);
            _glyphs.push_back({piece.Of->Face, shaped.Glyph, glm::vec2(x, baseline) + shaped.Offset * size, size,
                               _text.StyleOf[shaped.Character]});
            const float next = x + shaped.Advance * size;
            _edges[shaped.Character] = fromRight ? glm::vec2(next, x) : glm::vec2(x, next);
            x = next;
        }
    }
}

float TextLayout::CaretAt(std::size_t character) const
{
    const std::size_t count = _edges.size();
    if (count == 0 || _lines.empty())
        return 0;
    // Trailing spaces are not part of a line, but whoever types one wants to see it.
    float x = 0;
    const std::size_t shown = _lines.back().End;
    if (character < shown)
        return _edges[character].x;
    x = shown > 0 ? _edges[shown - 1].y : _lines.back().Left;
    // Trailing spaces have no edges, so their advances are added up, at the size of the first
    // glyph.
    for (std::size_t i = shown; i < std::min(character, count); ++i)
        x += _advances[i] * (_glyphs.empty() ? 0.0f : _glyphs.front().Size);
    return x;
}

std::size_t TextLayout::CharacterAt(float x) const
{
    std::size_t nearest = 0;
    // Goes one past the last character, as the caret can stand behind it. Of two equally near
    // places the earlier wins.
    for (std::size_t i = 0; i <= _edges.size(); ++i)
        if (std::abs(CaretAt(i) - x) < std::abs(CaretAt(nearest) - x))
            nearest = i;
    return nearest;
}

} // namespace engine
