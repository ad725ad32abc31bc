#include "view/windows/WindowBackgroundBlur.h"

#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Shader.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "view/windows/BaseWindowController.h"
#include "view/windows/WindowManager.h"

#include <algorithm>

namespace vexa
{

using engine::RenderTexture;

WindowBackgroundBlur::~WindowBackgroundBlur()
{
    RenderTexture::ReleaseTemporary(_renderTexture.Get());
}

void WindowBackgroundBlur::CreateBackground(engine::LayerMask cameraLayerMask)
{
    if (!BlurMaterial)
        return;
    _layerMask = cameraLayerMask;
    if (!_renderTexture)
    {
        const glm::ivec2 screen(engine::Screen::Get().Size());
        _renderTexture = &RenderTexture::GetTemporary(std::max(1, screen.x >> Downsample),
                                                      std::max(1, screen.y >> Downsample), true);
    }
    engine::Graphics::Get().DrawInto(*_renderTexture, _layerMask);
    Blur();
    Show(_renderTexture.Get());
}

void WindowBackgroundBlur::ReleaseBackground()
{
    if (!_renderTexture)
        return;
    Show(nullptr);
    RenderTexture::ReleaseTemporary(_renderTexture.Get());
    _renderTexture = nullptr;
}

void WindowBackgroundBlur::Show(RenderTexture* texture)
{
    if (auto* image = GetSceneObject().GetComponent<engine::RawImage>())
        image->SetTexture(texture);
}

void WindowBackgroundBlur::Blur()
{
    engine::Shader::SetGlobalKeyword("GAMMA_CORRECTION", GammaCorrection);
    RenderTexture& other = RenderTexture::GetTemporary(_renderTexture->Width(), _renderTexture->Height());
    const int firstPass = 1 + 2 * static_cast<int>(KernelSize);
    for (int i = 0; i < Iterations; ++i)
    {
        BlurMaterial->SetFloat("_Radius", Interpolation * static_cast<float>(i + 1));
        engine::Graphics::Get().Blit(_renderTexture, &other, BlurMaterial.Get(), firstPass);
        engine::Graphics::Get().Blit(&other, _renderTexture.Get(), BlurMaterial.Get(), firstPass + 1);
    }
    RenderTexture::ReleaseTemporary(&other);
}

void WindowBackgroundBlur::OnFrame()
{
    if (!UpdateEachFrame || !_renderTexture)
        return;
    const WindowDetailHandle window = WindowManager::GetParentWindowDetail(GetSceneObject());
    auto* group = window ? window->RootObject()->GetComponent<engine::CanvasGroup>() : nullptr;
    if (!group)
        return;
    // The window must not appear in its own backdrop.
    const float alpha = group->Alpha();
    group->SetAlpha(0);
    CreateBackground(_layerMask);
    group->SetAlpha(alpha);
}

void WindowBackgroundBlur::Describe(engine::TypeDescription<WindowBackgroundBlur>& type)
{
    type.Field("BlurMaterial", &WindowBackgroundBlur::BlurMaterial);
    type.Field("Downsample", &WindowBackgroundBlur::Downsample);
    type.Field("Iterations", &WindowBackgroundBlur::Iterations);
    type.Field("KernelSize", &WindowBackgroundBlur::KernelSize);
    type.Field("Interpolation", &WindowBackgroundBlur::Interpolation);
    type.Field("GammaCorrection", &WindowBackgroundBlur::GammaCorrection);
    type.Field("UpdateEachFrame", &WindowBackgroundBlur::UpdateEachFrame);
}

} // namespace vexa
