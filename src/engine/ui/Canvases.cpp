#include "engine/ui/Canvases.h"

#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <tuple>

namespace engine
{

Canvases::Canvases()
{
    Screen::Get().Changed.Add(this, &Canvases::OnScreenChanged);
}

Canvases& Canvases::Get()
{
    return Context::Get<Canvases>();
}

void Canvases::Add(Canvas& canvas)
{
    if (std::ranges::find(_canvases, &canvas) == _canvases.end())
        _canvases.push_back(&canvas);
    _inOrder = false;
}

void Canvases::Remove(Canvas& canvas)
{
    std::erase(_canvases, &canvas);
    _inOrder = false;
}

const std::vector<Canvas*>& Canvases::Roots()
{
    if (!_inOrder)
    {
        _inOrder = true;
        _roots.clear();
        std::ranges::copy_if(_canvases, std::back_inserter(_roots), [](Canvas* canvas) { return canvas->IsRoot(); });
        std::ranges::stable_sort(_roots, {},
                                 [](const Canvas* canvas)
                                 { return std::tuple(canvas->Mode() == CanvasMode::Screen, canvas->Order()); });
    }
    return _roots;
}

void Canvases::OnScreenChanged()
{
    const std::vector<Canvas*> canvases = _canvases;
    for (Canvas* canvas : canvases)
        canvas->Place();
}

} // namespace engine
