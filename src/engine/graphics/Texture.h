#pragma once

#include "engine/base/Rect.h"
#include "engine/content/Asset.h"
#include "engine/graphics/Bitmap.h"
#include "engine/graphics/DeviceSlot.h"

#include <functional>
#include <memory>
#include <utility>

namespace engine
{

enum class TextureFilter
{
    Point,
    Linear
};
enum class TextureWrap
{
    Clamp,
    Repeat
};

/// A picture to draw with. The program can read and change its pixels at any time; what changed is sent to the GPU when
/// something is next drawn with it. x = 0, y = 0 is the lower left pixel, and texture coordinates grow the same way.
class Texture : public Asset
{
public:
    Texture() = default;
    Texture(int width, int height, Color32 fill = {0, 0, 0, 0}) : Texture(Bitmap(width, height, fill)) {}
    explicit Texture(Bitmap pixels) { SetPixels(std::move(pixels)); }
    /// The picture in a file. Its pixels are read when they are first needed and let go when the GPU has them.
    explicit Texture(const std::filesystem::path& picture) { SetPicture(picture); }

    virtual int Width() const { return _size.x; }
    virtual int Height() const { return _size.y; }
    glm::ivec2 Size() const { return {Width(), Height()}; }

    /// Empty for a render texture.
    const Bitmap& Pixels() const;
    /// Also takes a picture of another size.
    void SetPixels(Bitmap pixels);
    Color32 Pixel(int x, int y) const;
    /// Outside the picture nothing happens.
    void SetPixel(int x, int y, Color32 color);
    /// Writes a smaller picture with its lower left corner at (x, y); only this part is sent again.
    void Write(int x, int y, const Bitmap& part);
    /// New size, all pixels transparent.
    void Resize(int width, int height);
    /// Its pixels are ready, and `read` makes them again: they are let go when the GPU has them.
    void SetSource(std::function<Bitmap()> read);

    TextureFilter Filter() const { return _filter; }
    void SetFilter(TextureFilter filter);
    TextureWrap Wrap() const { return _wrap; }
    void SetWrap(TextureWrap wrap);
    /// Smaller copies for drawing it small without flicker. Not for atlases whose parts lie side by side.
    bool Mipmaps() const { return _mipmaps; }
    void SetMipmaps(bool mipmaps);
    /// How many pixels wide the screen is that it was made for. On narrower ones nobody sees its largest copies, and
    /// the GPU does not get them. 0: it is always needed whole.
    int MadeFor() const { return _madeFor; }
    void SetMadeFor(int screenWidth) { _madeFor = screenWidth; }
    /// False for data that is no colour: its pixels reach the shader as they are, not multiplied by their alpha.
    bool IsColor() const { return _isColor; }
    void SetIsColor(bool isColor);

    /// Where its pixels come from, below the content folder; empty when they were made in code. A picture that is used
    /// as it is needs no entry of its own in a list of assets: it is known by its file's name.
    const std::string& File() const { return _file; }
    void SetFile(const std::string& file);
    static void Describe(TypeDescription<Texture>& type);

    // For the graphics device.

    /// The GPU has the pixels: those that can be read again go.
    void LetPixelsGo() const;
    /// The part that changed since it was last taken; no size when none did.
    Rect TakeChanges() const { return std::exchange(_changes, {}); }
    /// Grows when the settings change.
    std::uint32_t SettingsVersion() const { return _settingsVersion; }
    DeviceSlot& Slot() const { return _slot; }

private:
    void SetPicture(const std::filesystem::path& picture);
    /// The system is short of memory: what can be read again goes everywhere until it is next drawn.
    void OnLowMemory();
    void Change(int x, int y, int width, int height);
    /// For changes, after which the file no longer has them.
    Bitmap& OwnPixels();

    glm::ivec2 _size{0};
    mutable Bitmap _pixels;
    /// Makes them again; none when they are nowhere else.
    std::function<Bitmap()> _read;
    std::string _file;
    TextureFilter _filter = TextureFilter::Linear;
    TextureWrap _wrap = TextureWrap::Clamp;
    int _madeFor = 0;
    bool _mipmaps = false;
    bool _isColor = true;
    std::uint32_t _settingsVersion = 1;
    mutable Rect _changes;
    mutable DeviceSlot _slot;
};

/// A texture that cameras and copies draw into. Its pixels live on the GPU only; `Read` fetches them.
class RenderTexture final : public Texture
{
public:
    RenderTexture() : RenderTexture(256, 256, true) {}
    RenderTexture(int width, int height, bool depth, int samples = 1)
        : _width(width), _height(height), _depth(depth), _samples(samples)
    {
    }

    int Width() const override { return _width; }
    int Height() const override { return _height; }
    bool HasDepth() const { return _depth; }
    int Samples() const { return _samples; }

    /// An empty image when nothing can be drawn here.
    Bitmap Read() const;

    /// Takes a texture of this size and kind from the pool, or makes one. Its pixels are undefined.
    static RenderTexture& GetTemporary(int width, int height, bool depth = false);
    /// Gives it back. Null and a second time are harmless.
    static void ReleaseTemporary(RenderTexture* texture);

    static void Describe(TypeDescription<RenderTexture>& type);

private:
    int _width;
    int _height;
    bool _depth;
    int _samples;
};

} // namespace engine
