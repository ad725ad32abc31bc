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
    const float scale = std::min(1.0f, screen->Size().y / Height);
    root.SetLocalScale({scale, scale, 1});
    root.SetSizeDelta(screen->Size() * (1 / scale - 1));
}

void WindowFitter::Describe(engine::TypeDescription<WindowFitter>& type)
{
    type.Field("Height", &WindowFitter::Height);
}

} // namespace vexa
