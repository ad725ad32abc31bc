#include "engine/ui/Canvas.h"

#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/object/Scene.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasPicture.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/RectTransform.h"

#include <cmath>

namespace engine
{

Canvas::Canvas() : _picture(std::make_unique<CanvasPicture>(*this)) {}

Canvas::~Canvas() = default;

RectTransform& Canvas::Area() const
{
    return RectTransform::On(GetSceneObject());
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
    return scaler && scaler->Enabled() ? scaler->FactorFor(root.PixelSize()) : 1.0f;
}

bool Canvas::CarriesItsCamera() const
{
    return _mode == CanvasMode::Camera && _camera && _camera->GetSceneObject().IsWithin(GetSceneObject());
}

const Camera* Canvas::SeenThrough() const
{
    const Canvas& root = Root();
    return root._mode == CanvasMode::Screen || root.CarriesItsCamera() ? nullptr : root._camera.Get();
}

void Canvas::Place()
{
    RectTransform& area = Area();
    area._isCanvas = true;
    // A template hangs on no screen: what lies around its copies decides.
    if (_mode == CanvasMode::World || !IsRoot() || GetSceneObject().GetScene() == &Scenes::Get().Templates())
        return;
    const float scale = ScaleFactor();
    const glm::vec2 pixels = PixelSize();
    glm::vec3 position(pixels * 0.5f, 0);
    glm::quat rotation(1, 0, 0, 0);
    float unit = scale;
    if (const Camera* camera = SeenThrough())
    {
        const Transform& eye = camera->GetTransform();
        const float halfHeight = camera->Orthographic
                                     ? camera->OrthographicSize
                                     : _planeDistance * std::tan(glm::radians(camera->FieldOfView) * 0.5f);
        position = eye.Position() + eye.Forward() * _planeDistance;
        rotation = eye.Rotation();
        unit = scale * 2 * halfHeight / std::max(pixels.y, 1.0f);
    }
    area.SetAnchors(glm::vec2(0.5f), glm::vec2(0.5f));
    area.SetPivot(glm::vec2(0.5f));
    area.SetSizeDelta(pixels / scale);
    // Written only when it differs: everything below would be worked out anew.
    if (area.Rotation() != rotation)
        area.SetRotation(rotation);
    if (area.LocalScale() != glm::vec3(unit))
        area.SetLocalScale(glm::vec3(unit));
    if (area.Position() != position)
        area.SetPosition(position);
}

glm::vec2 Canvas::PixelSize() const
{
    const Camera* camera = _mode == CanvasMode::Camera ? SeenThrough() : nullptr;
    return glm::max(camera ? camera->PixelRect().Size() : Screen::Get().Size(), glm::vec2(1));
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
    // Copying writes it into templates too, which hang on no screen yet.
    if (_camera == camera)
        return;
    _camera = camera;
    Place();
}

void Canvas::SetPlaneDistance(float distance)
{
    if (_planeDistance == distance)
        return;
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

void Canvas::RegatherAt(const SceneObject& object)
{
    if (auto* canvas = object.GetComponentInParents<Canvas>())
        canvas->Regather();
    for (Canvas* inner : object.GetComponentsInChildren<Canvas>())
        inner->Regather();
}

void Canvas::RegatherAround()
{
    for (Canvas* outer : {_drawnIn.Get(), GetSceneObject().GetComponentInParents<Canvas>(false)})
        if (outer)
            outer->Regather();
}

void Canvas::SetDependsOnPlace(bool depends)
{
    Area().SetDrawnBy(depends ? this : nullptr);
}

const CanvasPicture& Canvas::Picture()
{
    Layouts::Get().Settle();
    if (std::exchange(_regather, false))
        _picture->Gather();
    if (_redraw)
    {
        _redraw = !_picture->Build();
        ++_buildCount;
    }
    return *_picture;
}

std::optional<glm::vec3> Canvas::ScreenToWorld(const glm::vec2& point) const
{
    const Camera* camera = SeenThrough();
    if (!camera)
        return Root()._mode == CanvasMode::World ? std::nullopt : std::optional(glm::vec3(point, 0));
    const Ray ray = camera->ScreenToRay(point);
    const glm::vec3 normal = GetTransform().Forward();
    const float towards = glm::dot(ray.Direction, normal);
    const float distance = glm::dot(GetTransform().Position() - ray.Origin, normal) / towards;
    // Seen edge on, or behind the camera.
    if (std::abs(towards) < 1e-6f || !(distance >= 0))
        return std::nullopt;
    return ray.At(distance);
}

Graphic* Canvas::GraphicAt(const glm::vec2& point)
{
    Place();
    const std::optional<glm::vec3> world = ScreenToWorld(point);
    if (!world)
        return nullptr;
    return Find(*world,
                [](const Graphic& graphic)
                {
                    if (!graphic.TakesTaps() || !CanvasGroup::On(graphic.GetSceneObject()).BlocksTaps)
                        return false;
                    for (const SceneObject* at = &graphic.GetSceneObject(); at; at = at->Parent())
                        if (const auto* receiver = at->GetComponent<TapReceiver>(); receiver && !receiver->Enabled())
                            return false;
                    return true;
                });
}

Graphic* Canvas::Find(const glm::vec3& point, const std::function<bool(Graphic&)>& wants)
{
    return Picture().Find(glm::vec2(GetTransform().InverseTransformPoint(point)), wants);
}

void Canvas::Draw(const DrawView& view, DrawList& list)
{
    // One in the world is seen by every camera.
    if (Root()._mode == CanvasMode::World ? !view.Camera : SeenThrough() != view.Camera)
        return;
    if (view.Layers.Has(GetSceneObject().Layer()))
        AddCalls(list, _order, view.DistanceTo(GetTransform().Position()));
}

void Canvas::AddCalls(DrawList& list, int order, float distance)
{
    const CanvasPicture& picture = Picture();
    for (const CanvasPicture::Batch& batch : picture.Batches())
    {
        if (batch.Inner)
        {
            batch.Inner->AddCalls(list, order, distance);
            continue;
        }
        if (batch.IndexCount == 0)
            continue;
        DrawCall call;
        call.Mesh = &picture.GetMesh();
        call.Material = batch.Material ? batch.Material.Get() : Canvases::Get().MaterialFor(batch.Mask != nullptr);
        call.Overrides = &batch.Look;
        call.LocalToWorld = GetTransform().LocalToWorld();
        call.FirstIndex = batch.FirstIndex;
        call.IndexCount = batch.IndexCount;
        call.Order = order;
        call.Distance = distance;
        list.Add(call);
    }
}

void Canvas::OnCreated()
{
    Place();
}

void Canvas::OnEnabled()
{
    Canvases::Get().Add(*this);
    if (CarriesItsCamera())
        LogError("The canvas \"{}\" carries the camera whose view it should fill: it lies over the screen", Name());
    Place();
    Regather();
    RegatherAround();
}

void Canvas::OnDisabled()
{
    Canvases::Get().Remove(*this);
    RegatherAround();
}

void Canvas::OnDestroyed()
{
    Area()._isCanvas = false;
}

void Canvas::OnParentChanged()
{
    Place();
    RegatherAround();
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

void CanvasScaler::SetTabletHeight(float height)
{
    _tabletHeight = std::max(height, 1.0f);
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
    {
        const bool isTablet = screen.x > 0.6f * screen.y;
        return std::min(factors.x, isTablet ? std::min(factors.y, screen.y / _tabletHeight) : factors.y);
    }
    case CanvasFit::Pixels:
        return std::max(_pixelsPerUnit, 0.01f);
    }
    return 1;
}

} // namespace engine
