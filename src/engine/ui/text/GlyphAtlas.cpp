/*
 * Keeps each font file open once and packs glyph fields into shared pages. Place fills a page in
 * shelves, rows of glyphs from left to right, and goes through it four times, once per channel,
 * before it adds another. Pictures point to their page, so pages stay until the atlas ends.
 */
#include "engine/ui/text/GlyphAtlas.h"

#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

#include <ft2build.h>
#include FT_FREETYPE_H

namespace engine
{

GlyphAtlas::GlyphAtlas()
{
    if (FT_Init_FreeType(&_library) != 0)
        throw std::runtime_error("FreeType does not start");
}

GlyphAtlas::~GlyphAtlas()
{
    // Faces need the library to close, so they go first.
    _faces.clear();
    FT_Done_FreeType(_library);
}

GlyphAtlas& GlyphAtlas::Get()
{
    return Context::Get<GlyphAtlas>();
}

FontFace* GlyphAtlas::Face(const std::string& file)
{
    const auto known = _faces.find(file);
    if (known != _faces.end())
        return known->second.get();
    const std::filesystem::path path = ContentFolder() / file;
    std::unique_ptr<FontFace> face;
    try
    {
        face = std::make_unique<FontFace>(path);
    }
    catch (const std::exception& error)
    {
        LogError("The font {} cannot be used: {}", path.string(), error.what());
    }
    // A null face is stored too, so a broken file is read and logged just once.
    return _faces.emplace(file, std::move(face)).first->second.get();
}

void GlyphAtlas::Place(const std::uint8_t* field, int width, int height, GlyphPicture& picture)
{
    int size = _pages.empty() ? 0 : _pages.back()->Width();
    if (_shelf.X + width > size)
        _shelf = {0, _shelf.Y + _shelf.Height, 0};
    if (_shelf.Y + height > size)
    {
        _shelf = {};
        // The channel starts at 3 and the size at 0, so the first glyph comes here too, wraps to
        // channel 0 and makes the first page.
        _channel = (_channel + 1) % 4;
        if (_channel == 0)
        {
            size = _pages.empty() ? GlyphField::FirstPageSize : GlyphField::PageSize;
            _pages.push_back(std::make_unique<Texture>(size, size));
            _pages.back()->SetIsColor(false);
        }
    }

    Texture& page = *_pages.back();
    Bitmap part(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
        {
            Color32& pixel = part.At(x, y);
            // Starts from what the page holds, so that glyphs in the other three channels survive
            // the write.
            pixel = page.Pixel(_shelf.X + x, _shelf.Y + y);
            // The field's rows are turned over: with a height of 3, y = 0 takes row 2.
            std::uint8_t* const channels[] = {&pixel.r, &pixel.g, &pixel.b, &pixel.a};
            *channels[_channel] = field[static_cast<std::ptrdiff_t>(height - 1 - y) * width + x];
        }
    page.Write(_shelf.X, _shelf.Y, part);

    picture.Page = &page;
    picture.Channel = _channel;
    const auto whole = static_cast<float>(size);
    picture.Uv = {static_cast<float>(_shelf.X) / whole, static_cast<float>(_shelf.Y) / whole,
                  static_cast<float>(width) / whole, static_cast<float>(height) / whole};
    _shelf.X += width;
    _shelf.Height = std::max(_shelf.Height, height);
}

} // namespace engine
