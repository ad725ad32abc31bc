/*
 * Converts between UTF-8 bytes and whole code points. Both directions share one test of what a
 * character is and put U+FFFD in place of what fails it, so bad input never throws.
 */
#include "engine/base/Utf8.h"

#include <cstdint>

namespace engine
{
namespace
{

constexpr char32_t Unreadable = 0xFFFD;

bool IsCharacter(char32_t value)
{
    // Surrogates, 0xD800 to 0xDFFF, are no characters by themselves.
    return value < 0x110000 && (value < 0xD800 || value > 0xDFFF);
}

} // namespace

std::u32string FromUtf8(std::string_view text)
{
    std::u32string characters;
    characters.reserve(text.size());
    for (std::size_t i = 0; i < text.size();)
    {
        const auto first = static_cast<std::uint8_t>(text[i++]);
        if (first < 0x80)
        {
            characters += first;
            continue;
        }
        const int more = first >= 0xF0 && first < 0xF8 ? 3 : first >= 0xE0 && first < 0xF0 ? 2 : first >= 0xC0 ? 1 : 0;
        // Keeps the lead byte's payload bits. E2 82 AC: more is 2, the mask 0x0F, the value 2,
        // then 0x82, then 0x20AC.
        char32_t value = first & (0x3F >> more);
        int read = 0;
        // Stops before a byte that continues nothing, so that it is read as the start of the next
        // character.
        while (read < more && i < text.size() && (static_cast<std::uint8_t>(text[i]) & 0xC0) == 0x80)
        {
            value = value << 6 | (static_cast<std::uint8_t>(text[i++]) & 0x3F);
            ++read;
        }
        constexpr char32_t Smallest[] = {0, 0x80, 0x800, 0x10000};
        // The smallest value per length rejects overlong forms: C0 80 would give 0, below 0x80.
        const bool valid = more > 0 && first < 0xF8 && read == more && value >= Smallest[more] && IsCharacter(value);
        characters += valid ? value : Unreadable;
    }
    return characters;
}

std::string ToUtf8(std::u32string_view characters)
{
    std::string text;
    text.reserve(characters.size());
    for (char32_t value : characters)
    {
        if (!IsCharacter(value))
            value = Unreadable;
        if (value < 0x80)
        {
            text += static_cast<char>(value);
            continue;
        }
        const int more = value < 0x800 ? 1 : value < 0x10000 ? 2 : 3;
        constexpr int Lead[] = {0, 0xC0, 0xE0, 0xF0};
        // The lead byte takes the top bits, the loop six at a time: 0x20AC becomes E2, 82, AC.
        text += static_cast<char>(Lead[more] | value >> (6 * more));
        for (int i = more - 1; i >= 0; --i)
            text += static_cast<char>(0x80 | (value >> (6 * i) & 0x3F));
    }
    return text;
}

} // namespace engine
