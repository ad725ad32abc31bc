/*
 * Keeps a picture's pixels in memory only while they are needed. With _read set, Pixels() can make
 * them again, so LetPixelsGo and OnLowMemory may drop them; without it, _pixels is the only copy
 * and stays. SetPixel and Write go through OwnPixels, which gives up _read because the source no
 * longer matches. Change gathers the altered area in _changes until it is taken.
 */
#include "engine/graphics/Texture.h"

#include "engine/app/Application.h"
#include "engine/base/Files.h"

#include <algorithm>

namespace engine
{

void Texture::Change(int x, int y, int width, int height)
{
    const Rect part{static_cast<float>(x), static_cast<float>(y), static_cast<float>(width),
                    static_cast<float>(height)};
    // No width means that nothing is pending. Otherwise the box grows around both: (0, 0, 1, 1)
    // and a pixel at (5, 3) give (0, 0, 6, 4).
    _changes = _changes.width <= 0
                   ? part
                   : Rect::FromCorners(glm::min(_changes.Min(), part.Min()), glm::max(_changes.Max(), part.Max()));
}

void Texture::SetPixels(Bitmap pixels)
{
    // An old source left here would let the new pixels be dropped and replaced by its own.
    _read = nullptr;
    _pixels = std::move(pixels);
    _size = {_pixels.Width, _pixels.Height};
    Change(0, 0, _size.x, _size.y);
}

void Texture::SetPicture(const std::filesystem::path& picture)
{
    _read = [picture] { return Bitmap::Load(picture); };
    _pixels = {};
    _size = Bitmap::SizeOf(picture);
    Change(0, 0, _size.x, _size.y);
    Application::Get().OnLowMemory.Add(this, &Texture::OnLowMemory);
}

void Texture::OnLowMemory()
{
    if (!_read)
        return;
    _pixels = {};
    _slot.Resource = nullptr;
}

const Bitmap& Texture::Pixels() const
{
    if (_pixels.Empty() && _read)
    {
        _pixels = _read();
        // A file that was damaged or replaced since: the size that others have worked with stays.
        if (_pixels.Width != _size.x || _pixels.Height != _size.y)
            _pixels = Bitmap(_size.x, _size.y);
    }
    return _pixels;
}

Bitmap& Texture::OwnPixels()
{
    // Loads before the source is dropped; the other way round, a picture not yet read would stay
    // empty.
    Pixels();
    _read = nullptr;
    return _pixels;
}

void Texture::SetSource(std::function<Bitmap()> read)
{
    _read = std::move(read);
    Application::Get().OnLowMemory.Add(this, &Texture::OnLowMemory);
    // With no change waiting to be sent the pixels can go at once; otherwise they stay until
    // LetPixelsGo is called.
    if (_changes.width <= 0)
        LetPixelsGo();
}

void Texture::LetPixelsGo() const
{
    if (_read)
        _pixels = {};
}

void Texture::SetFile(const std::string& file)
{
    _file = file;
    if (file.empty())
        SetPixels({});
    else
        SetPicture(ContentFolder() / file);
}

Color32 Texture::Pixel(int x, int y) const
{
    const bool inside = x >= 0 && y >= 0 && x < _size.x && y < _size.y;
    return inside ? Pixels().At(x, y) : Color32{0, 0, 0, 0};
}

void Texture::SetPixel(int x, int y, Color32 color)
{
    if (x < 0 || y < 0 || x >= _size.x || y >= _size.y)
        return;
    OwnPixels().At(x, y) = color;
    Change(x, y, 1, 1);
}

void Texture::Write(int x, int y, const Bitmap& part)
{
    // Clips to the picture: a part 5 wide at x = -2 gives left 0 and right 3, copied from the
    // part's column 2 on.
    const int left = std::max(x, 0), right = std::min(x + part.Width, _size.x);
    const int bottom = std::max(y, 0), top = std::min(y + part.Height, _size.y);
    if (left >= right || bottom >= top)
        return;
    Bitmap& pixels = OwnPixels();
    for (int row = bottom; row < top; ++row)
        std::copy_n(&part.At(left - x, row - y), right - left, &pixels.At(left, row));
    Change(left, bottom, right - left, top - bottom);
}

void Texture::Resize(int width, int height)
{
    SetPixels(Bitmap(width, height));
}

void Texture::SetFilter(TextureFilter filter)
{
    _filter = filter;
    ++_settingsVersion;
}

void Texture::SetWrap(TextureWrap wrap)
{
    _wrap = wrap;
    ++_settingsVersion;
}

void Texture::SetMipmaps(bool mipmaps)
{
    _mipmaps = mipmaps;
    ++_settingsVersion;
}

void Texture::SetIsColor(bool isColor)
{
    _isColor = isColor;
    Change(0, 0, _size.x, _size.y);
}

} // namespace engine
