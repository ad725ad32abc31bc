#pragma once

#include "engine/base/Color.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

struct TextStyle
{
    /// A factor of the label's size, unless it is absolute.
    float Size = 1;
    bool SizeIsAbsolute = false;
    bool Bold = false;
    bool Italic = false;
    /// The label's colour when there is none.
    std::optional<Color> Tint;

    bool operator==(const TextStyle&) const = default;
    float SizeFor(float labelSize) const { return SizeIsAbsolute ? Size : Size * labelSize; }
};

struct InlineSprite
{
    std::size_t At = 0;
    std::string Name;
    std::optional<Color> Tint;
};

/// A text without its marks, and what they said.
struct MarkedText
{
    /// Stands where a sprite goes.
    static constexpr char32_t SpriteCharacter = 0xFFFC;

    std::u32string Characters;
    /// For each character an index into `Styles`.
    std::vector<std::uint16_t> StyleOf;
    std::vector<TextStyle> Styles{{}};
    std::vector<InlineSprite> Sprites;
};

/// Marks that are not known, or that end nothing, stay as text.
MarkedText ReadMarkup(std::string_view text, bool usesMarkup);

} // namespace engine
