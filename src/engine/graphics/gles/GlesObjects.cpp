/*
 * Keeps pictures, render targets and meshes in GPU memory and sends them again only when they
 * changed. An ordinary texture goes through Update, which settles its number of copies, renews the
 * storage if the shape differs and passes the changed rectangle to Send. A render texture goes
 * through Allocate instead, and through Resolve before it is read. A mesh goes through Bind, which
 * sends it when its version differs. Both classes hold a shared flag that tells their destructors
 * whether the device still lives.
 */
#include "engine/graphics/gles/GlesObjects.h"

#include "engine/base/Screen.h"

#include <algorithm>
#include <cstring>

namespace engine
{
namespace
{

/// How many smaller copies a picture has at the most, each half as large as the one before.
constexpr int MostCopies = 5;

int CopiesOf(const Texture& texture)
{
    // Counts while the shorter side still has a pixel left: 256 by 16 gives 4 copies, as 16 >> 4
    // is 1 and 16 >> 5 is 0.
    int copies = 0;
    if (texture.Mipmaps())
        while (copies < MostCopies && std::min(texture.Width(), texture.Height()) >> (copies + 1) > 0)
            ++copies;
    return copies;
}

/// How many of the largest copies this screen has no use for.
int UnseenOf(const Texture& texture, int copies)
{
    const glm::vec2 screen = Screen::Get().Size();
    int unseen = 0;
    // A copy is skipped when the next smaller one still covers the shorter side of the screen.
    // Made for 2160 on a screen of 1920 by 1080, 2160 >> 1 is 1080 and enough, 2160 >> 2 is 540
    // and too small, so one is unseen. The smallest copy is never skipped, so at least one level
    // is left to store.
    while (unseen < copies && static_cast<float>(texture.MadeFor() >> (unseen + 1)) >= std::min(screen.x, screen.y))
        ++unseen;
    return unseen;
}

// Multiplied colors can be averaged and filtered without the color of transparent pixels bleeding
// in. Adding 127 rounds to the nearest: 200 with an alpha of 200 gives 40127 / 255 = 157, where
// plain division would give 156.
Color32 MultipliedByAlpha(Color32 color)
{
    const auto multiply = [&](int channel) { return static_cast<std::uint8_t>((channel * color.a + 127) / 255); };
    return {multiply(color.r), multiply(color.g), multiply(color.b), color.a};
}

/// Half as wide and high. The driver could do it too, but takes many times as long where a processor draws.
std::vector<Color32> Halved(const std::vector<Color32>& pixels, int width, int height)
{
    std::vector<Color32> half(static_cast<std::size_t>(width / 2) * (height / 2));
    Color32* to = half.data();
    for (int y = 0; y < height / 2; ++y)
    {
        // Rows lie width apart even when width is odd; the last column of an odd width and the
        // last row of an odd height go into no mean.
        const Color32* low = &pixels[static_cast<std::size_t>(2 * y) * width];
        const Color32* high = low + width;
        for (int x = 0; x < width / 2; ++x, low += 2, high += 2)
        {
            const auto mean = [&](std::uint8_t Color32::*channel)
            {
                return static_cast<std::uint8_t>(
                    (low[0].*channel + low[1].*channel + high[0].*channel + high[1].*channel + 2) / 4);
            };
            *to++ = {mean(&Color32::r), mean(&Color32::g), mean(&Color32::b), mean(&Color32::a)};
        }
    }
    return half;
}

} // namespace

int MostSamples()
{
    // Stays 1 if the query writes nothing. Allocate uses the result as the upper bound of a clamp,
    // so it must not be below 1.
    GLint most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    return std::max<int>(most, 1);
}

// When the device is gone its names are too, and the same numbers may belong to objects of a newer
// context, so nothing is deleted then. Names that were never made are 0, which GL ignores, so a
// texture without framebuffers needs no case of its own.
GlesTexture::~GlesTexture()
{
    if (!*_deviceLives)
        return;
    glDeleteTextures(1, &_name);
    const GLuint framebuffers[] = {_framebuffer, _manySamples};
    glDeleteFramebuffers(2, framebuffers);
    const GLuint buffers[] = {_colorBuffer, _depthBuffer};
    glDeleteRenderbuffers(2, buffers);
}

// Works on whatever is bound to GL_TEXTURE_2D, so _name has to be bound first. GL keeps these
// parameters with the texture, which is why comparing one version is enough to skip the calls.
void GlesTexture::ApplySettings(const Texture& texture)
{
    if (_settingsVersion == texture.SettingsVersion())
        return;
    _settingsVersion = texture.SettingsVersion();
    const bool linear = texture.Filter() == TextureFilter::Linear;
    const GLint wrap = texture.Wrap() == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    const GLint smaller = _copies == 0 ? (linear ? GL_LINEAR : GL_NEAREST)
                                       : (linear ? GL_LINEAR_MIPMAP_LINEAR : GL_NEAREST_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, linear ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    // The last level that exists on the GPU: 5 copies of which 2 are unseen leave the levels 0 to
    // 3.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, _copies - _unseen);
}

// Leaves the texture bound to the active unit, even when there was nothing to send.
int GlesTexture::Update(const Texture& texture)
{
    Rect changes = texture.TakeChanges();
    const int copies = CopiesOf(texture), unseen = UnseenOf(texture, copies);
    // Storage made by glTexStorage2D cannot change its shape, so another size or number of copies
    // needs a new name. As unseen depends on the screen, a texture can be made anew though its own
    // pixels are the same.
    if (_name == 0 || texture.Width() != _width || texture.Height() != _height || copies != _copies ||
        unseen != _unseen)
    {
        _width = texture.Width();
        _height = texture.Height();
        _copies = copies;
        _unseen = unseen;
        // A new name starts with GL's default parameters. The 0 makes ApplySettings set them
        // again, provided the texture's own version is not 0.
        _settingsVersion = 0;
        // All copies at once, and for good: asked for one by one, the driver would make room for them several times.
        glDeleteTextures(1, &_name);
        glGenTextures(1, &_name);
        glBindTexture(GL_TEXTURE_2D, _name);
        // Level 0 on the GPU is the largest copy of use: a picture 1024 wide with 5 copies, 1 of
        // them unseen, gets 5 levels that start at 512.
        glTexStorage2D(GL_TEXTURE_2D, copies - unseen + 1, GL_RGBA8, _width >> unseen, _height >> unseen);
        // The new storage has no content yet, so the whole picture must go, however little had
        // changed.
        changes = {0, 0, static_cast<float>(_width), static_cast<float>(_height)};
    }
    else
        glBindTexture(GL_TEXTURE_2D, _name);
    ApplySettings(texture);
    return changes.width > 0 && changes.height > 0 ? Send(texture, changes) : 0;
}

// Cuts out the changed part, then halves it again and again and sends the levels that the GPU has.
// The position and size are halved along with the pixels, so they describe part at the current
// level.
int GlesTexture::Send(const Texture& texture, const Rect& changes)
{
    // A pixel of the smallest copy stands for a square of so many; what changed grows to whole ones.
    const int grid = 1 << _copies;
    // Rounded down here and up in end, though not past the edge: with 3 copies the grid is 8, and
    // a change from 13 to 18 becomes 8 to 24. Halved three times that is 1 to 3, whole pixels at
    // every step.
    int x = static_cast<int>(changes.x) / grid * grid, y = static_cast<int>(changes.y) / grid * grid;
    const auto end = [&](float edge, int size)
    { return std::min((static_cast<int>(edge) + grid - 1) / grid * grid, size); };
    int width = end(changes.Max().x, _width) - x, height = end(changes.Max().y, _height) - y;

    const Bitmap& pixels = texture.Pixels();
    std::vector<Color32> part;
    part.reserve(static_cast<std::size_t>(width) * height);
    for (int row = 0; row < height; ++row)
    {
        const Color32* from = &pixels.At(x, y + row);
        const auto to = part.insert(part.end(), from, from + width);
        // Has to come before any halving, so that the means are taken of multiplied colors.
        // Textures that are not color keep their values as they are.
        if (texture.IsColor())
            std::transform(to, part.end(), to, MultipliedByAlpha);
    }
    // The rows are in part by now; pixels must not be read after this.
    texture.LetPixelsGo();
    int sent = 0;
    // Counts from the full picture, through the unseen copies too, because each copy is made from
    // the one before. At an odd edge a side may reach 0 early: column 4 of a picture 5 wide has no
    // counterpart in the copy 2 wide.
    for (int level = 0; width > 0 && height > 0; ++level)
    {
        if (level >= _unseen)
        {
            glTexSubImage2D(GL_TEXTURE_2D, level - _unseen, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE,
                            part.data());
            sent += width * height * 4;
        }
        if (level == _copies)
            break;
        part = Halved(part, width, height);
        x /= 2;
        y /= 2;
        width /= 2;
        height /= 2;
    }
    return sent;
}

// Makes storage on the first call only; later calls just bind the texture and apply its settings.
// The first call also leaves one of the new framebuffers bound, so a caller must bind its target
// afterwards.
void GlesTexture::Allocate(const RenderTexture& texture)
{
    const int width = std::max(texture.Width(), 1), height = std::max(texture.Height(), 1);
    if (_name == 0)
    {
        // Asking for more than the driver offers would fail, so 8 samples on a driver with 4
        // become 4.
        _samples = std::clamp(texture.Samples(), 1, MostSamples());
        _width = width;
        _height = height;
        glGenTextures(1, &_name);
        glBindTexture(GL_TEXTURE_2D, _name);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        glGenFramebuffers(1, &_framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _name, 0);
        // Drawing then goes to a renderbuffer with several samples, and the texture gets its
        // pixels from Resolve.
        if (_samples > 1)
        {
            glGenFramebuffers(1, &_manySamples);
            glBindFramebuffer(GL_FRAMEBUFFER, _manySamples);
            glGenRenderbuffers(1, &_colorBuffer);
            glBindRenderbuffer(GL_RENDERBUFFER, _colorBuffer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, _samples, GL_RGBA8, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _colorBuffer);
        }
        // Attached to the framebuffer bound last, which is the one drawn into. Color and depth
        // need the same number of samples, or the framebuffer is incomplete.
        if (texture.HasDepth())
        {
            glGenRenderbuffers(1, &_depthBuffer);
            glBindRenderbuffer(GL_RENDERBUFFER, _depthBuffer);
            if (_samples > 1)
                glRenderbufferStorageMultisample(GL_RENDERBUFFER, _samples, GL_DEPTH_COMPONENT24, width, height);
            else
                glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, _depthBuffer);
        }
    }
    glBindTexture(GL_TEXTURE_2D, _name);
    ApplySettings(texture);
}

// Does nothing unless MarkDrawn was called since the last time. Otherwise it changes both
// framebuffer bindings, leaves the scissor test off and the depth undefined, so whoever goes on
// drawing must set these up again.
void GlesTexture::Resolve()
{
    if (!_needsResolve)
        return;
    _needsResolve = false;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _manySamples);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _framebuffer);
    // Whoever reads a picture is done with its depth: a phone need not write that to memory.
    constexpr GLenum depth = GL_DEPTH_ATTACHMENT;
    glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, 1, &depth);
    // A scissor left on would cut the copy down to its rectangle.
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, _width, _height, 0, 0, _width, _height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

GlesMesh::~GlesMesh()
{
    if (!*_deviceLives)
        return;
    glDeleteVertexArrays(1, &_layout);
    const GLuint buffers[] = {_vertices, _indices};
    glDeleteBuffers(2, buffers);
}

int GlesMesh::Bind(const Mesh& mesh)
{
    if (_layout == 0)
    {
        glGenVertexArrays(1, &_layout);
        glGenBuffers(1, &_vertices);
        glGenBuffers(1, &_indices);
    }
    // Bound before Send, since the vertex array records the attributes and the index buffer that
    // are set there. It stays bound for the draw that follows.
    glBindVertexArray(_layout);
    if (_version == mesh.Version())
        return 0;
    _version = mesh.Version();
    return Send(mesh);
}

int GlesMesh::Send(const Mesh& mesh)
{
    struct Channel
    {
        const void* Data;
        std::size_t Count;
        int Size;
        int Components;
        GLenum Type;
        bool Normalized;
    };
    const std::size_t count = mesh.Vertices().size();
    // In the order of the shaders' attribute locations.
    const Channel channels[] = {
        {mesh.Vertices().data(), mesh.Vertices().size(), 12, 3, GL_FLOAT, false},
        {mesh.Normals().data(), mesh.Normals().size(), 12, 3, GL_FLOAT, false},
        {mesh.Uv(0).data(), mesh.Uv(0).size(), 8, 2, GL_FLOAT, false},
        {mesh.Colors().data(), mesh.Colors().size(), 4, 4, GL_UNSIGNED_BYTE, true},
        {mesh.Uv(1).data(), mesh.Uv(1).size(), 8, 2, GL_FLOAT, false},
        {mesh.Uv(2).data(), mesh.Uv(2).size(), 8, 2, GL_FLOAT, false},
        {mesh.Extra().data(), mesh.Extra().size(), 16, 4, GL_FLOAT, false},
    };
    // Only channels with one entry per vertex take part. Positions, normals and the first Uv make
    // a stride of 12 + 12 + 8 = 32, with offsets 0, 12 and 24.
    std::size_t stride = 0;
    for (const Channel& channel : channels)
        if (channel.Count == count)
            stride += static_cast<std::size_t>(channel.Size);

    std::vector<std::byte> bytes(stride * count);
    const GLenum usage = mesh.IsDynamic() ? GL_DYNAMIC_DRAW : GL_STATIC_DRAW;
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    std::size_t offset = 0;
    for (GLuint location = 0; location < std::size(channels); ++location)
    {
        const Channel& channel = channels[location];
        // The attribute may still be on from an earlier send. Switched off, it gives the shader
        // one constant value for all vertices.
        if (channel.Count != count || count == 0)
        {
            glDisableVertexAttribArray(location);
            continue;
        }
        const auto* from = static_cast<const std::byte*>(channel.Data);
        std::byte* to = bytes.data() + offset;
        for (std::size_t i = 0; i < count; ++i, from += channel.Size, to += stride)
            std::memcpy(to, from, static_cast<std::size_t>(channel.Size));
        glEnableVertexAttribArray(location);
        // Remembers which buffer is bound, not its bytes, so glBufferData can follow after the
        // loop.
        glVertexAttribPointer(location, channel.Components, channel.Type, channel.Normalized,
                              static_cast<GLsizei>(stride), reinterpret_cast<const void*>(offset));
        offset += static_cast<std::size_t>(channel.Size);
    }
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(bytes.size()), bytes.data(), usage);

    // An index beyond the vertices would read foreign memory: such triangles are left out.
    const std::vector<std::uint32_t>& source = mesh.Indices();
    // With 4 vertices and the indices 0 1 2 2 3 4 the second triangle goes, as there is no vertex
    // 4. When all are valid the mesh's own list is used without a copy.
    const bool valid = std::ranges::all_of(source, [&](std::uint32_t index) { return index < count; });
    std::vector<std::uint32_t> kept;
    if (!valid)
        for (std::size_t i = 0; i + 2 < source.size(); i += 3)
            if (source[i] < count && source[i + 1] < count && source[i + 2] < count)
                kept.insert(kept.end(), {source[i], source[i + 1], source[i + 2]});
    const std::vector<std::uint32_t>& indices = valid ? source : kept;
    _indexCount = static_cast<int>(indices.size());
    // With 65535 vertices the largest index is 65534, which fits 16 bits. This must be set before
    // indexBytes, because IndexSize reads it.
    _indexType = count <= 0xFFFF ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT;
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
    const auto indexBytes = static_cast<GLsizeiptr>(indices.size() * static_cast<std::size_t>(IndexSize()));
    if (_indexType == GL_UNSIGNED_SHORT)
    {
        const std::vector<std::uint16_t> small(indices.begin(), indices.end());
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, indexBytes, small.data(), usage);
    }
    else
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, indexBytes, indices.data(), usage);
    return static_cast<int>(bytes.size()) + static_cast<int>(indexBytes);
}

} // namespace engine
