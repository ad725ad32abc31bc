#pragma once

#include "engine/graphics/DeviceSlot.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Texture.h"

#include <GLES3/gl3.h>
#include <memory>

namespace engine
{

/// Samples per pixel that this driver has to offer.
int MostSamples();

/// What a texture is on the GPU. A render texture also has framebuffers.
class GlesTexture final : public DeviceResource
{
public:
    explicit GlesTexture(std::shared_ptr<bool> deviceLives) : _deviceLives(std::move(deviceLives)) {}
    ~GlesTexture() override;
    bool IsLost() const override { return !*_deviceLives; }

    /// Sends what changed since the last time. Returns the bytes sent.
    int Update(const Texture& texture);
    void Allocate(const RenderTexture& texture);

    /// Makes what was drawn with several samples readable.
    void Resolve();
    void MarkDrawn() { _needsResolve = _samples > 1; }

    GLuint Name() const { return _name; }
    /// To draw into.
    GLuint Framebuffer() const { return _samples > 1 ? _manySamples : _framebuffer; }
    /// To read from, after Resolve.
    GLuint ReadFramebuffer() const { return _framebuffer; }

private:
    int Send(const Texture& texture, const Rect& changes);
    void ApplySettings(const Texture& texture);

    std::shared_ptr<bool> _deviceLives;
    GLuint _name = 0;
    GLuint _framebuffer = 0;
    GLuint _manySamples = 0;
    GLuint _colorBuffer = 0;
    GLuint _depthBuffer = 0;
    int _width = 0;
    int _height = 0;
    int _samples = 1;
    int _copies = 0;
    int _unseen = 0;
    std::uint32_t _settingsVersion = 0;
    bool _needsResolve = false;
};

/// A mesh in GPU memory, its channels interleaved.
class GlesMesh final : public DeviceResource
{
public:
    explicit GlesMesh(std::shared_ptr<bool> deviceLives) : _deviceLives(std::move(deviceLives)) {}
    ~GlesMesh() override;
    bool IsLost() const override { return !*_deviceLives; }

    /// Sends it when it changed, and makes it the one to draw. Returns the bytes sent.
    int Bind(const Mesh& mesh);

    GLenum IndexType() const { return _indexType; }
    int IndexSize() const { return _indexType == GL_UNSIGNED_SHORT ? 2 : 4; }
    int IndexCount() const { return _indexCount; }

private:
    int Send(const Mesh& mesh);

    std::shared_ptr<bool> _deviceLives;
    GLuint _layout = 0;
    GLuint _vertices = 0;
    GLuint _indices = 0;
    GLenum _indexType = GL_UNSIGNED_SHORT;
    int _indexCount = 0;
    std::uint32_t _version = 0;
};

} // namespace engine
