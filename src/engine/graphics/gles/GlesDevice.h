#pragma once

#include "engine/graphics/gles/GlesContext.h"
#include "engine/graphics/gles/GlesProgram.h"
#include "engine/graphics/GraphicsDevice.h"

namespace engine
{

class GlesMesh;
class GlesTexture;

/// Draws with OpenGL ES 3.0.
class GlesDevice final : public AGraphicsDevice
{
public:
    GlesDevice(std::unique_ptr<AGlesContext> context, int samples);
    ~GlesDevice() override;

    void BeginFrame(glm::ivec2 screen, float worldResolution) override;
    void EndWorld() override;
    void SetTarget(RenderTexture* target) override;
    glm::ivec2 TargetSize() const override;
    void Clear(const Rect& part, const Color* color) override;
    void Draw(const DrawView& view, std::span<const DrawCall> calls) override;
    void Prepare(const Material& material) override;
    Bitmap Read(const RenderTexture* target) override;
    void Present() override;
    const Graphics::Statistics& Counted() const override { return _counted; }
    std::string Name() const override;

private:
    void DrawOne(const GlesFrame& frame, const DrawCall& call);
    void CopyTarget();
    void ApplyState(const ShaderPass& pass, const DrawCall& call);
    /// From the pixels of the target to those that are drawn for real.
    Rect ToReal(const Rect& part) const;
    void SetScissor(const Rect& part) const;
    void BindTexture(int unit, const Texture* texture);
    GlesTexture& Resource(const RenderTexture& texture);
    GlesProgram& Program(const Material& material, int pass);

    std::unique_ptr<AGlesContext> _context;
    int _samples;
    bool _drawsIntoWindow = false;
    std::shared_ptr<bool> _lives = std::make_shared<bool>(true);
    glm::ivec2 _screenSize{1};
    /// What stands for the screen when that is not the window's own buffer.
    std::unique_ptr<RenderTexture> _screen;
    /// What stands for the screen until the end of a world that is drawn smaller.
    std::unique_ptr<RenderTexture> _world;
    bool _inWorld = false;
    RenderTexture* _target = nullptr;
    std::unique_ptr<RenderTexture> _behind;
    Texture _white{1, 1, Color32{255, 255, 255, 255}};
    Graphics::Statistics _counted;
};

} // namespace engine
