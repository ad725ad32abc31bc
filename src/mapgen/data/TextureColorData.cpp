#include "mapgen/data/TextureColorData.h"

namespace vexa
{

TextureColorData::TextureColorData(vexa::Size size, vexa::HexGridType gridType, std::vector<engine::Color32> colors)
    : _size(size), _gridType(gridType), _colors(std::move(colors))
{
}

engine::Color32 TextureColorData::MultiplyBy(engine::Color32 color, float factor)
{
    const auto scaled = [factor](std::uint8_t channel)
    { return static_cast<std::uint8_t>(static_cast<float>(channel) * factor); };
    return {scaled(color.r), scaled(color.g), scaled(color.b), scaled(color.a)};
}

// A hexagon is 5 pixels wide and 4 high; its lowest row is the shadow:
//
//   . # # # .
//   # # # # #
//   + # # # +
//   . - - - .
std::vector<engine::Color32> TextureColorData::GetHexColors(bool shadow) const
{
    const Size size = HexSize();
    std::vector<engine::Color32> pixels(static_cast<std::size_t>(size.Length()), BaseColor);
    const int raisedColumns = _gridType == HexGridType::even_q ? 1 : 0;
    for (int y = 0; y < _size.Height; ++y)
        for (int x = 0; x < _size.Width; ++x)
        {
            const engine::Color32 color = _colors[static_cast<std::size_t>(x + y * _size.Width)];
            const engine::Color32 low = shadow ? MultiplyBy(color, 0.8f) : color;
            const engine::Color32 side = shadow ? MultiplyBy(color, 0.9f) : color;
            const int row = 4 * y + ((x & 1) == raisedColumns ? 2 : 0);
            engine::Color32* pixel = pixels.data() + 4 * x + row * size.Width;
            const auto line = [&](int first, int last, engine::Color32 color)
            { std::fill(pixel + first, pixel + last + 1, color); };
            line(1, 3, low);
            pixel += size.Width;
            line(0, 4, side);
            line(1, 3, color);
            pixel += size.Width;
            line(0, 4, color);
            pixel += size.Width;
            line(1, 3, color);
        }
    return pixels;
}

std::shared_ptr<engine::Texture> TextureColorData::UploadToTexture(bool hexMap, bool hexMapShadow,
                                                                   std::shared_ptr<engine::Texture> destination) const
{
    const Size size = hexMap ? HexSize() : _size;
    engine::Bitmap pixels;
    pixels.Width = size.Width;
    pixels.Height = size.Height;
    pixels.Pixels = hexMap ? GetHexColors(hexMapShadow) : _colors;
    if (!destination)
    {
        destination = std::make_shared<engine::Texture>();
        destination->SetFilter(engine::TextureFilter::Point);
    }
    destination->SetPixels(std::move(pixels));
    return destination;
}

} // namespace vexa
