#include "engine/ui/Canvas.h"

#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

#include <cmath>

namespace engine
{

RectTransform& Canvas::Area() const
{
    if (auto* area = dynamic_cast<RectTransform*>(&GetTransform()))
        return *area;
    return GetSceneObject().AddComponent<RectTransform>();
}

bool Canvas::IsRoot() const
{
    return !GetSceneObject().GetComponentInParents<Canvas>(false);
}

Canvas& Canvas::Root() const
{
    const Canvas* root = this;
    while (Canvas* outer = root->GetSceneObject().GetComponentInParents<Canvas>(false))
        root = outer;
    return const_cast<Canvas&>(*root);
}

float Canvas::ScaleFactor() const
{
    const Canvas& root = Root();
    if (root._mode == CanvasMode::World)
        return 1;
    const auto* scaler = root.GetSceneObject().GetComponent<CanvasScaler>();
    return scaler && scaler->Enabled() ? scaler->FactorFor(Screen::Get().Size()) : 1.0f;
}

void Canvas::Place()
{
    RectTransform& area = Area();
    area._isCanvas = true;
    if (_mode == CanvasMode::World || !IsRoot())
        return;
    const float scale = ScaleFactor();
    const glm::vec2 screen = Screen::Get().Size();
    area.SetAnchors(glm::vec2(0.5f), glm::vec2(0.5f));
    area.SetPivot(glm::vec2(0.5f));
    area.SetSizeDelta(screen / scale);
    area.SetRotation({1, 0, 0, 0});
    area.SetLocalScale(glm::vec3(scale));
    area.SetPosition(glm::vec3(screen * 0.5f, 0));
}

void Canvas::SetMode(CanvasMode mode)
{
    if (_mode == mode)
        return;
    _mode = mode;
    Place();
    Canvases::Get().Reorder();
}

void Canvas::SetWorldCamera(const Ref<Camera>& camera)
{
    _camera = camera;
    Place();
}

void Canvas::SetPlaneDistance(float distance)
{
    _planeDistance = distance;
    Place();
}

void Canvas::SetOrder(int order)
{
    _order = order;
    Canvases::Get().Reorder();
}

void Canvas::SetOverridesOrder(bool overrides)
{
    _overridesOrder = overrides;
    Canvases::Get().Reorder();
}

Graphic* Canvas::GraphicAt(const glm::vec2& point) const
{
    return FindAt(GetSceneObject(), point);
}

Graphic* Canvas::FindAt(const SceneObject& object, const glm::vec2& point) const
{
    if (!object.ActiveInHierarchy())
        return nullptr;
    if (const auto* canvas = object.GetComponent<Canvas>(); canvas && !canvas->Enabled())
        return nullptr;
    if (const auto* receiver = object.GetComponent<TapReceiver>(); receiver && !receiver->Enabled())
        return nullptr;
    for (std::size_t i = object.ChildCount(); i-- > 0;)
        if (Graphic* graphic = FindAt(object.Child(i), point))
            return graphic;
    auto* graphic = object.GetComponent<Graphic>();
    if (!graphic || !graphic->Enabled() || !graphic->TakesTaps() || !CanvasGroup::On(object).BlocksTaps)
        return nullptr;
    return graphic->IsHit(glm::vec2(graphic->Area().InverseTransformPoint({point, 0}))) ? graphic : nullptr;
}

void Canvas::OnCreated()
{
    Place();
}

void Canvas::OnEnabled()
{
    Canvases::Get().Add(*this);
    Place();
    Regather();
}

void Canvas::OnDisabled()
{
    Canvases::Get().Remove(*this);
}

void Canvas::OnDestroyed()
{
    Area()._isCanvas = false;
}

void Canvas::OnParentChanged()
{
    Place();
    Canvases::Get().Reorder();
}

void CanvasScaler::SetFit(CanvasFit fit)
{
    _fit = fit;
    Changed();
}

void CanvasScaler::SetReferenceSize(const glm::vec2& size)
{
    _referenceSize = size;
    Changed();
}

void CanvasScaler::SetMatch(float match)
{
    _match = match;
    Changed();
}

void CanvasScaler::SetPixelsPerUnit(float pixels)
{
    _pixelsPerUnit = pixels;
    Changed();
}

void CanvasScaler::Changed()
{
    if (auto* canvas = GetSceneObject().GetComponent<Canvas>())
        canvas->Place();
}

float CanvasScaler::FactorFor(const glm::vec2& screen) const
{
    const glm::vec2 factors = screen / glm::max(_referenceSize, glm::vec2(1));
    switch (_fit)
    {
    case CanvasFit::Width:
        return factors.x;
    case CanvasFit::Height:
        return factors.y;
    case CanvasFit::Both:
        // Mixed as powers, so that twice as wide and half as high cancel out.
        return std::exp2(glm::mix(std::log2(factors.x), std::log2(factors.y), _match));
    case CanvasFit::Inside:
        return std::min(factors.x, factors.y);
    case CanvasFit::Pixels:
        return std::max(_pixelsPerUnit, 0.01f);
    }
    return 1;
}

} // namespace engine
