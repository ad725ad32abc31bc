#include "engine/ui/Graphic.h"

#include "engine/object/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"

namespace engine
{

RectTransform& Graphic::Area() const
{
    if (auto* area = dynamic_cast<RectTransform*>(&GetTransform()))
        return *area;
    return GetSceneObject().AddComponent<RectTransform>();
}

Canvas* Graphic::GetCanvas() const
{
    return GetSceneObject().GetComponentInParents<Canvas>();
}

void Graphic::SetColor(const Color& color)
{
    if (color == _color)
        return;
    _color = color;
    Redraw();
}

void Graphic::SetAlpha(float alpha)
{
    Color color = _color;
    color.a = alpha;
    SetColor(color);
}

void Graphic::SetMaterial(const Ref<Material>& material)
{
    _material = material;
    Redraw();
}

void Graphic::Redraw() {}

void Graphic::Resized()
{
    Redraw();
    Layouts::Get().Mark(Area());
}

void Graphic::OnCreated()
{
    Area();
}

void Graphic::OnEnabled()
{
    if (Canvas* canvas = GetCanvas())
        canvas->Regather();
}

void Graphic::OnDisabled()
{
    OnEnabled();
}

void Graphic::OnParentChanged()
{
    OnEnabled();
}

} // namespace engine
