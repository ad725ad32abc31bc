#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Graphics.h"

#include <span>

namespace engine
{

/// The thin seam to the GPU: all above it is plain data. Textures, meshes and shaders are sent when they are first
/// drawn with, and again when they changed.
class AGraphicsDevice
{
public:
    virtual ~AGraphicsDevice() = default;

    // All rectangles are in pixels of the current target. For the screen these are the pixels that the game is laid out
    // for, even when fewer are drawn and then enlarged.

    /// Starts a picture for a screen of this size. Until `EndWorld` only this share of it is drawn for real.
    virtual void BeginFrame(glm::ivec2 screen, float worldResolution) = 0;
    /// The world is drawn and fills the screen. What follows is the interface, as sharp as the screen is.
    virtual void EndWorld() = 0;
    /// What follows is drawn here; null is the screen.
    virtual void SetTarget(RenderTexture* target) = 0;
    /// Pixels of the current target.
    virtual glm::ivec2 TargetSize() const = 0;
    /// Clears a part of the target: depth and, when given, colour.
    virtual void Clear(const Rect& part, const Color* color) = 0;
    virtual void Draw(const DrawView& view, std::span<const DrawCall> calls) = 0;

    /// Compiles what a material needs now, so that the first picture with it is no slower.
    virtual void Prepare(const Material& material) = 0;

    /// The pixels of a target; null is the screen as it was last drawn.
    virtual Bitmap Read(const RenderTexture* target) = 0;
    /// Shows the screen in the window, if there is one.
    virtual void Present() = 0;

    /// Since BeginFrame.
    virtual const Graphics::Statistics& Counted() const = 0;
    /// What draws here.
    virtual std::string Name() const = 0;
};

} // namespace engine
