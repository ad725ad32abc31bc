#pragma once

#include "engine/base/Color.h"

#include <cstdint>
#include <filesystem>
#include <glm/vec2.hpp>
#include <span>
#include <vector>

namespace engine
{

/// A colour in four bytes, as pixels and vertices hold it.
struct Color32
{
    std::uint8_t r = 255, g = 255, b = 255, a = 255;

    Color32() = default;
    constexpr Color32(std::uint8_t red, std::uint8_t green, std::uint8_t blue, std::uint8_t alpha = 255)
        : r(red), g(green), b(blue), a(alpha)
    {
    }
    /// Each channel clamped and rounded.
    Color32(const Color& color);
    operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }
    bool operator==(const Color32&) const = default;
};

/// Pixels in rows from the bottom up, like everything else on the screen. Colours are not multiplied by their alpha.
struct Bitmap
{
    int Width = 0;
    int Height = 0;
    std::vector<Color32> Pixels;

    Bitmap() = default;
    Bitmap(int width, int height, Color32 fill = {0, 0, 0, 0});

    Color32& At(int x, int y) { return Pixels[static_cast<std::size_t>(y) * Width + x]; }
    const Color32& At(int x, int y) const { return Pixels[static_cast<std::size_t>(y) * Width + x]; }
    bool Empty() const { return Pixels.empty(); }

    /// Reads PNG and JPEG. An empty image when the bytes are something else.
    static Bitmap Decode(std::span<const std::byte> bytes);
    /// An empty image when there is no such file or it is no picture; the log says which.
    static Bitmap Load(const std::filesystem::path& file);
    /// How large the picture in a file is, without reading its pixels; 0 x 0 when Load would give none.
    static glm::ivec2 SizeOf(const std::filesystem::path& file);
    /// Writes a PNG; its folder is made when missing. False, with a line in the log, when that fails.
    bool Save(const std::filesystem::path& file) const;
};

} // namespace engine
