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

    /// The size of the screen, and the part of it that is drawn for real. Takes effect at the next BeginFrame.
    virtual void SetScreen(glm::ivec2 pixels, float resolutionFactor) = 0;
    virtual void BeginFrame() = 0;

    /// What follows is drawn here; null is the screen.
    virtual void SetTarget(RenderTexture* target) = 0;
    /// Pixels of the current target.
    virtual glm::ivec2 TargetSize() const = 0;
    /// Clears this part of the target: colour, depth and mask counts.
    virtual void Clear(const Rect& part, const Color* color, bool depth) = 0;
    virtual void Draw(const DrawView& view, std::span<const DrawCall> calls) = 0;

    /// Compiles the variant that a material needs, so that the first frame with it is no slower.
    virtual void Prepare(const Material& material) = 0;

    virtual Bitmap Read(const RenderTexture* target) = 0;
    /// Shows the screen in the window, if there is one.
    virtual void Present() = 0;

    virtual const Graphics::Statistics& Counted() const = 0;
    virtual std::string Name() const = 0;
};

} // namespace engine
