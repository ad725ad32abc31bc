#include "engine/ui/Graphic.h"

#include "engine/base/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"

namespace engine
{

RectTransform& Graphic::Area() const
{
    return RectTransform::On(GetSceneObject());
}

Canvas* Graphic::GetCanvas() const
{
    return GetSceneObject().GetComponentInParents<Canvas>();
}

void Graphic::SetColor(const Color& color)
{
    SetLook(_color, color);
}

void Graphic::SetAlpha(float alpha)
{
    Color color = _color;
    color.a = alpha;
    SetColor(color);
}

const GraphicMesh& Graphic::Shape()
{
    const Rect area = Area().GetRect();
    if (!_shapeIsRight || area != _shapeArea)
    {
        _shapeIsRight = true;
        _shapeArea = area;
        _shape.Clear();
        Guard([&] { return "Drawing " + Name(); }, [&] { Fill(_shape); });
    }
    return _shape;
}

void Graphic::Redraw()
{
    _shapeIsRight = false;
    // Before it has an object nobody can have drawn it.
    if (_joined)
        Area().Redraw();
}

void Graphic::Resized()
{
    Redraw();
    if (_joined)
        Layouts::Get().Mark(Area());
}

void Graphic::OnCreated()
{
    Area();
}

void Graphic::OnEnabled()
{
    _joined = true;
    OnParentChanged();
    Layouts::Get().Mark(Area());
}

void Graphic::OnDisabled()
{
    OnParentChanged();
    _joined = false;
    Layouts::Get().Mark(Area());
}

void Graphic::OnParentChanged()
{
    // The canvas that drew it here, and the one that it lies on now.
    Area().Regather();
    if (Canvas* canvas = GetCanvas())
        canvas->Regather();
}

} // namespace engine
