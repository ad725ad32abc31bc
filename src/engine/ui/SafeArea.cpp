#include "engine/ui/SafeArea.h"

#include "engine/base/Screen.h"
#include "engine/ui/RectTransform.h"

namespace engine
{

void SafeArea::OnEnabled()
{
    Screen::Get().Changed.Add(this, &SafeArea::Fit);
    Fit();
}

void SafeArea::OnDisabled()
{
    Screen::Get().Changed.Remove(this, &SafeArea::Fit);
}

void SafeArea::Fit()
{
    const Rect safe = Screen::Get().SafeArea();
    const glm::vec2 screen = Screen::Get().Size();
    RectTransform& area = RectTransform::On(GetSceneObject());
    area.Stretch();
    area.SetAnchors({Left ? safe.x / screen.x : 0, Bottom ? safe.y / screen.y : 0},
                    {Right ? safe.Max().x / screen.x : 1, Top ? safe.Max().y / screen.y : 1});
}

} // namespace engine
