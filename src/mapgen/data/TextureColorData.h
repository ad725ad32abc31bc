#pragma once

#include "engine/graphics/Texture.h"
#include "mapgen/data/HexValueMap.h"

#include <memory>

namespace vexa
{

/// A picture of a map with one colour per cell, either flat or as small hexagons.
class TextureColorData
{
public:
    static constexpr engine::Color32 DefaultBaseColor{90, 97, 105, 255};

    TextureColorData(vexa::Size size, vexa::HexGridType gridType, std::vector<engine::Color32> colors);

    /// `colorOf` gives the colour of a value of the map.
    template <class T, class ColorOf>
    static std::shared_ptr<TextureColorData> Of(const HexValueMap<T>& map, ColorOf colorOf)
    {
        std::vector<engine::Color32> colors;
        colors.reserve(static_cast<std::size_t>(map.Length()));
        for (int i = 0; i < map.Length(); ++i)
            colors.push_back(colorOf(map[i]));
        return std::make_shared<TextureColorData>(map.GetSize(), map.HexGridType, std::move(colors));
    }

    /// Behind the hexagons.
    engine::Color32 BaseColor = DefaultBaseColor;

    Size GetSize() const { return _size; }
    /// In pixels, of the picture with hexagons.
    Size HexSize() const { return GetHexMapSize(_size); }
    static Size GetHexMapSize(Size size) { return {4 * size.Width + 1, 4 * size.Height + 2}; }
    const std::vector<engine::Color32>& Colors() const { return _colors; }
    void SetColorAt(int x, int y, engine::Color32 color)
    {
        _colors[static_cast<std::size_t>(x + y * _size.Width)] = color;
    }

    /// With `shadow` the lower edge of each hexagon is darker.
    std::vector<engine::Color32> GetHexColors(bool shadow) const;

    /// Draws into the texture, or a new one when there is none, and gives it back.
    std::shared_ptr<engine::Texture> UploadToTexture(bool hexMap, bool hexMapShadow,
                                                     std::shared_ptr<engine::Texture> destination) const;

    /// All four channels, cut to whole numbers.
    static engine::Color32 MultiplyBy(engine::Color32 color, float factor);

private:
    vexa::Size _size;
    vexa::HexGridType _gridType;
    std::vector<engine::Color32> _colors;
};

} // namespace vexa
