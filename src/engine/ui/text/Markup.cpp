/*
 * Splits a text into bare characters, a style index for each of them, and sprites. Read looks for
 * marks, Obey and End derive a new style from the current one, Use makes it current, and Add gives
 * it to the characters that follow. Equal styles share one index. Characters and StyleOf must grow
 * together.
 */
#include "engine/ui/text/Markup.h"

#include "engine/base/Utf8.h"

#include <algorithm>
#include <charconv>

namespace engine
{
namespace
{

/// The value of `name=value` or `name="value"` inside a mark.
std::optional<std::string> Attribute(std::string_view mark, std::string_view name)
{
    // Goes on until the name stands after a space and before an equals sign, so that a search for
    // name does not stop inside filename=x.
    for (std::size_t at = mark.find(name); at != std::string_view::npos; at = mark.find(name, at + 1))
    {
        std::size_t begin = at + name.size();
        if (at == 0 || mark[at - 1] != ' ' || begin >= mark.size() || mark[begin] != '=')
            continue;
        const char end = ++begin < mark.size() && mark[begin] == '"' ? mark[begin++] : ' ';
        // Without a closing quote or a further space, find gives npos and substr takes the rest of
        // the mark.
        return std::string(mark.substr(begin, mark.find(end, begin) - begin));
    }
    return std::nullopt;
}

class MarkupReader
{
public:
    MarkedText Result;

    void Read(std::string_view text)
    {
        std::size_t plain = 0;
        for (std::size_t at = text.find('<'); at != std::string_view::npos; at = text.find('<', at + 1))
        {
            const std::size_t end = text.find('>', at);
            if (end == std::string_view::npos)
                break;
            // What stands before the mark has to be added while the old style still holds.
            Add(text.substr(plain, at - plain));
            // If the mark is not obeyed, it stays as text from here on, and the search continues
            // right behind its opening bracket, so a real mark inside it is still found.
            plain = at;
            if (Obey(text.substr(at + 1, end - at - 1)))
            {
                plain = end + 1;
                at = end;
            }
        }
        Add(text.substr(plain));
    }

    void Add(std::string_view text)
    {
        Result.Characters += FromUtf8(text);
        Result.StyleOf.resize(Result.Characters.size(), _style);
    }

private:
    bool Obey(std::string_view mark)
    {
        if (mark.starts_with('/'))
            return End(mark.substr(1));
        TextStyle style = Result.Styles[_style];
        const std::string_view value = mark.substr(std::min(mark.find('=') + 1, mark.size()));
        if (mark == "b")
            style.Bold = true;
        else if (mark == "i")
            style.Italic = true;
        else if (mark.starts_with("color="))
        {
            style.Tint = Color::FromHex(value);
            if (!style.Tint)
                return false;
        }
        else if (mark.starts_with("size="))
        {
            float size = 0;
            std::from_chars(value.data(), value.data() + value.size(), size);
            // Also refuses what is no number, since size then stays 0. With 50% the reading ends
            // at the sign, and the factor becomes 0.5.
            if (!(size > 0) || size > 10000)
                return false;
            style.SizeIsAbsolute = !value.ends_with('%');
            style.Size = style.SizeIsAbsolute ? size : size / 100;
        }
        else if (mark.starts_with("sprite "))
            return AddSprite(mark);
        else
            return false;
        _open.push_back({std::string(mark.substr(0, mark.find('='))), _style});
        Use(style);
        return true;
    }

    /// Takes back what the newest mark of this name had changed, and leaves what was opened after it.
    bool End(std::string_view name)
    {
        const auto opened =
            std::find_if(_open.rbegin(), _open.rend(), [&](const Open& open) { return open.Name == name; });
        if (opened == _open.rend())
            return false;
        const TextStyle before = Result.Styles[opened->Before];
        // Starts from the current style and puts back one property: when b is opened, then i, and
        // b is ended, the text goes on in italic.
        TextStyle style = Result.Styles[_style];
        if (name == "b")
            style.Bold = before.Bold;
        else if (name == "i")
            style.Italic = before.Italic;
        else if (name == "color")
            style.Tint = before.Tint;
        else
        {
            // Just size is left, as Obey opens no other names.
            style.Size = before.Size;
            style.SizeIsAbsolute = before.SizeIsAbsolute;
        }
        _open.erase(std::next(opened).base());
        Use(style);
        return true;
    }

    bool AddSprite(std::string_view mark)
    {
        const auto name = Attribute(mark, "name");
        if (!name)
            return false;
        const auto color = Attribute(mark, "color");
        // The position is taken before the placeholder is added, so it is the placeholder's own
        // index.
        Result.Sprites.push_back(
            {Result.Characters.size(), *name, color ? Color::FromHex(*color) : std::optional<Color>()});
        Result.Characters += MarkedText::SpriteCharacter;
        Result.StyleOf.push_back(_style);
        return true;
    }

    void Use(const TextStyle& style)
    {
        const auto known = std::ranges::find(Result.Styles, style);
        // For a new style this is the size of Styles, which is the index that push_back then
        // fills.
        _style = static_cast<std::uint16_t>(known - Result.Styles.begin());
        if (known == Result.Styles.end())
            Result.Styles.push_back(style);
    }

    struct Open
    {
        std::string Name;
        std::uint16_t Before;
    };
    std::vector<Open> _open;
    std::uint16_t _style = 0;
};

} // namespace

MarkedText ReadMarkup(std::string_view text, bool usesMarkup)
{
    MarkupReader reader;
    if (usesMarkup)
        reader.Read(text);
    else
        reader.Add(text);
    return std::move(reader.Result);
}

} // namespace engine
