#include "view/windows/WindowFitter.h"

#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

namespace vexa
{

void WindowFitter::OnEnabled()
{
    engine::Screen::Get().Changed.Add(this, &WindowFitter::Fit);
    Fit();
}

void WindowFitter::OnDisabled()
{
    engine::Screen::Get().Changed.Remove(this, &WindowFitter::Fit);
}

/// The root is as much larger as it is drawn smaller: it goes on covering the screen.
void WindowFitter::Fit()
{
    auto& root = engine::RectTransform::On(GetSceneObject());
    const engine::RectTransform* screen = root.ParentRect();
    if (!screen || screen->Size().y <= 0)
        return;
    const engine::Rect safe = engine::Screen::Get().SafeArea();
    const float notchBegins = (safe.y + safe.height) / engine::Screen::Get().Height();
    const float share = std::min(root.AnchorMax().y, notchBegins) - root.AnchorMin().y;
    const float scale = std::clamp((share * screen->Size().y - Above) / Height, 0.1f, 1.0f);
    root.SetLocalScale({scale, scale, 1});
    root.SetSizeDelta((root.AnchorMax() - root.AnchorMin()) * screen->Size() * (1 / scale - 1));
}

void WindowFitter::Describe(engine::TypeDescription<WindowFitter>& type)
{
    type.Field("Height", &WindowFitter::Height);
    type.Field("Above", &WindowFitter::Above);
}

} // namespace vexa
