#pragma once

#include "engine/base/Described.h"
#include "engine/graphics/LayerMask.h"
#include "engine/object/Component.h"

namespace engine
{
class Material;
class RenderTexture;
} // namespace engine

namespace vexa
{

/// Chooses the pair of passes of the blur material.
enum class BlurKernelSize
{
    Small,
    Medium,
    Big
};

/// Shows a blurred picture of what lies behind a window in the raw image on its object. The window asks for it when it
/// opens; it costs nothing after that.
class WindowBackgroundBlur : public engine::Component
{
public:
    /// Without one there is no backdrop.
    engine::Ref<engine::Material> BlurMaterial;
    /// The picture is the screen's size, halved so many times.
    std::int32_t Downsample = 2;
    std::int32_t Iterations = 2;
    BlurKernelSize KernelSize = BlurKernelSize::Medium;
    /// How much wider each iteration blurs.
    float Interpolation = 1;
    bool GammaCorrection = false;
    /// Draws the backdrop anew in every frame.
    bool UpdateEachFrame = false;

    ~WindowBackgroundBlur() override;

    void CreateBackground(engine::LayerMask cameraLayerMask);
    void ReleaseBackground();

    static void Describe(engine::TypeDescription<WindowBackgroundBlur>& type);

private:
    void OnFrame() override;
    void OnDestroyed() override { ReleaseBackground(); }
    void Blur();
    void Show(engine::RenderTexture* texture);

    engine::LayerMask _layerMask;
    engine::Ref<engine::RenderTexture> _renderTexture;
};

} // namespace vexa
