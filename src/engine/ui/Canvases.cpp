#include "engine/ui/Canvases.h"

#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"

#include <algorithm>
#include <tuple>

namespace engine
{

Canvases::Canvases()
{
    Screen::Get().Changed.Add(this, &Canvases::PlaceAll);
    Graphics::Get().Add(*this);
    Graphics::Get().AddOverlay(*this);
    FrameLoop::Get().Add(FrameStep::Layout, "Layout",
                         [this]
                         {
                             PlaceAll();
                             Layouts::Get().Settle();
                         });
}

Canvases::~Canvases() = default;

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

const std::vector<Canvas*>& Canvases::Drawn()
{
    if (!_inOrder)
    {
        _inOrder = true;
        _drawn.clear();
        std::ranges::copy_if(_canvases, std::back_inserter(_drawn),
                             [](Canvas* canvas) { return canvas->IsRoot() || canvas->OverridesOrder(); });
        std::ranges::stable_sort(_drawn, {},
                                 [](const Canvas* canvas)
                                 { return std::tuple(canvas->Root().Mode() == CanvasMode::Screen, canvas->Order()); });
    }
    return _drawn;
}

std::vector<Canvas*> Canvases::FromAbove()
{
    std::vector<Canvas*> canvases = Drawn();
    const auto height = [](const Canvas* canvas)
    {
        const Camera* camera = canvas->SeenThrough();
        if (!camera)
            return std::tuple(1, 0, canvas->Order(), 0.0f);
        return std::tuple(camera->OverScreenCanvases ? 2 : 0, camera->Order, canvas->Order(),
                          -camera->View().DistanceTo(canvas->GetTransform().Position()));
    };
    std::ranges::stable_sort(canvases, {}, height);
    std::ranges::reverse(canvases);
    return canvases;
}

const Material* Canvases::MaterialFor(bool masked)
{
    std::unique_ptr<Material>& material = _materials[masked];
    if (!material)
    {
        material = std::make_unique<Material>(Shader::Find("Interface"));
        material->SetKeyword("_MASKED", masked);
    }
    return material.get();
}

void Canvases::Draw(const DrawView& view, DrawList& list)
{
    const std::vector<Canvas*> drawn = Drawn();
    for (Canvas* canvas : drawn)
        canvas->Draw(view, list);
}

void Canvases::PlaceAll()
{
    const std::vector<Canvas*> canvases = _canvases;
    for (Canvas* canvas : canvases)
        canvas->Place();
}

} // namespace engine
