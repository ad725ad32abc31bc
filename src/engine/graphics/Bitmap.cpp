#include "engine/graphics/Bitmap.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"

#include <algorithm>
#include <cmath>
#include <system_error>

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

namespace engine
{
namespace
{

std::uint8_t ToByte(float channel)
{
    return static_cast<std::uint8_t>(std::nearbyint(std::clamp(channel, 0.0f, 1.0f) * 255.0f));
}

} // namespace

Color32::Color32(const Color& color) : r(ToByte(color.r)), g(ToByte(color.g)), b(ToByte(color.b)), a(ToByte(color.a)) {}

Bitmap::Bitmap(int width, int height, Color32 fill)
    : Width(std::max(width, 0)), Height(std::max(height, 0)), Pixels(static_cast<std::size_t>(Width) * Height, fill)
{
}

Bitmap Bitmap::Decode(std::span<const std::byte> bytes)
{
    int width = 0, height = 0, channels = 0;
    std::uint8_t* data = stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(bytes.data()),
                                               static_cast<int>(bytes.size()), &width, &height, &channels, 4);
    if (!data)
        return {};
    Bitmap image;
    image.Width = width;
    image.Height = height;
    // Not made with its size first: filling it would take as long as the copy.
    image.Pixels.reserve(static_cast<std::size_t>(width) * height);
    const auto* rows = reinterpret_cast<const Color32*>(data);
    for (int y = height; y-- > 0;)
        image.Pixels.insert(image.Pixels.end(), rows + static_cast<std::size_t>(y) * width,
                            rows + static_cast<std::size_t>(y + 1) * width);
    stbi_image_free(data);
    return image;
}

Bitmap Bitmap::Load(const std::filesystem::path& file)
{
    std::string problem = "there is no such file";
    try
    {
        if (const auto bytes = ReadFile(file))
        {
            Bitmap image = Decode(std::as_bytes(std::span(*bytes)));
            if (!image.Empty())
                return image;
            problem = "it is no picture";
        }
    }
    catch (const std::system_error& error)
    {
        problem = error.what();
    }
    LogError("Cannot read the picture {}: {}", file.string(), problem);
    return {};
}

glm::ivec2 Bitmap::SizeOf(const std::filesystem::path& file)
{
    int width = 0, height = 0, channels = 0;
    if (stbi_info(file.c_str(), &width, &height, &channels))
        return {width, height};
    const Bitmap image = Load(file);
    return {image.Width, image.Height};
}

bool Bitmap::Save(const std::filesystem::path& file) const
{
    std::string bytes;
    std::vector<Color32> rows;
    rows.reserve(Pixels.size());
    for (int y = Height - 1; y >= 0; --y)
        rows.insert(rows.end(), &At(0, y), &At(0, y) + Width);
    const auto append = [](void* to, void* data, int size)
    { static_cast<std::string*>(to)->append(static_cast<const char*>(data), static_cast<std::size_t>(size)); };
    std::string problem = "it is empty";
    if (!Empty() && stbi_write_png_to_func(append, &bytes, Width, Height, 4, rows.data(), Width * 4))
    {
        try
        {
            std::error_code ignored;
            std::filesystem::create_directories(file.parent_path(), ignored);
            WriteFileSafely(file, bytes);
            return true;
        }
        catch (const std::system_error& error)
        {
            problem = error.what();
        }
    }
    LogError("Cannot write the picture {}: {}", file.string(), problem);
    return false;
}

} // namespace engine
