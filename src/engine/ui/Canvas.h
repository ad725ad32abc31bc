#pragma once

#include "engine/base/Described.h"
#include "engine/base/Rect.h"
#include "engine/base/Ref.h"
#include "engine/object/Component.h"

#include <functional>
#include <glm/vec3.hpp>
#include <memory>
#include <optional>

namespace engine
{

class Camera;
class CanvasPicture;
class DrawList;
class Graphic;
struct DrawView;
class RectTransform;

enum class CanvasMode
{
    /// Over everything that cameras draw. One world unit is one pixel, (0, 0) the lower left corner.
    Screen,
    /// Fills the view of a camera at a distance, and is drawn by it. Without one it lies over the screen. It moves with
    /// the camera, which therefore stands on another object than the canvas, and not below it.
    Camera,
    /// Stands in the world where its transform says.
    World
};

/// Draws the graphics below it, in the order of the tree, and takes taps for them. A canvas in another one is drawn in
/// the outer one's place; give it an order of its own to lift it. Disabled, it and all below it are not drawn.
class Canvas : public Component
{
public:
    Canvas();
    ~Canvas() override;

    CanvasMode Mode() const { return _mode; }
    /// Switched to World, the canvas stays where it is.
    void SetMode(CanvasMode mode);
    /// The one whose view it fills, or through which it is tapped in the world.
    const Ref<Camera>& WorldCamera() const { return _camera; }
    /// The same for the outermost canvas; null when it lies over the screen.
    const Camera* SeenThrough() const;
    void SetWorldCamera(const Ref<Camera>& camera);
    float PlaneDistance() const { return _planeDistance; }
    void SetPlaneDistance(float distance);
    /// Higher is drawn later, among canvases of one kind.
    int Order() const { return _order; }
    void SetOrder(int order);
    /// Lets a canvas in another one follow its own order instead of its place in the tree.
    bool OverridesOrder() const { return _overridesOrder; }
    void SetOverridesOrder(bool overrides);

    /// Pixels per unit; settled by a CanvasScaler on the same object, else 1.
    float ScaleFactor() const;
    /// The outermost canvas around this one, or this one itself.
    Canvas& Root() const;
    bool IsRoot() const;

    /// Works out place and size anew. The frame does it for every canvas whose screen or camera changed; call it after
    /// turning the camera when the place is needed at once.
    void Place();

    /// The point of the canvas that is seen at this point of the screen; none when it is not seen there.
    std::optional<glm::vec3> ScreenToWorld(const glm::vec2& point) const;
    /// The topmost graphic on it that takes a tap at this point of the screen, or null.
    Graphic* GraphicAt(const glm::vec2& point);
    /// The topmost graphic at a point of the world that `wants` says yes to.
    Graphic* Find(const glm::vec3& point, const std::function<bool(Graphic&)>& wants);

    /// Something on it looks different.
    void Redraw() { _redraw = true; }
    /// Something belongs to it no more, or newly, or in another order.
    void Regather() { _regather = _redraw = true; }
    /// Does so for the canvas around an object, and for those inside it.
    static void RegatherAt(const SceneObject& object);

    /// What it draws, brought up to date.
    const CanvasPicture& Picture();
    /// How often the mesh was made anew.
    int BuildCount() const { return _buildCount; }
    void Draw(const DrawView& view, DrawList& list);
    /// Masks around it cut it, so that its picture changes when it moves.
    void SetDependsOnPlace(bool depends);

    static void Describe(TypeDescription<Canvas>& type);

private:
    friend class CanvasPicture;
    friend class RectTransform;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnParentChanged() override;

    RectTransform& Area() const;
    glm::vec2 PixelSize() const;
    bool CarriesItsCamera() const;
    void AddCalls(DrawList& list, int order, float distance);
    /// Tells the canvas whose picture it is a part of, and the one around it now.
    void RegatherAround();

    CanvasMode _mode = CanvasMode::Screen;
    Ref<Camera> _camera;
    float _planeDistance = 100;
    int _order = 0;
    bool _overridesOrder = false;
    bool _redraw = true;
    bool _regather = true;
    int _buildCount = 0;
    std::unique_ptr<CanvasPicture> _picture;
    Ref<Canvas> _drawnIn;
};

enum class CanvasFit
{
    /// The reference width fills the screen; the height is what the screen gives.
    Width,
    Height,
    /// Between the two, by `Match`.
    Both,
    /// All of the reference area is on the screen.
    Inside,
    /// A unit is always `PixelsPerUnit` pixels.
    Pixels
};

/// Scales the canvas on its object, so that a screen made for one size fits every phone.
class CanvasScaler : public Component
{
public:
    CanvasFit Fit() const { return _fit; }
    void SetFit(CanvasFit fit);
    const glm::vec2& ReferenceSize() const { return _referenceSize; }
    void SetReferenceSize(const glm::vec2& size);
    /// With `Inside`: how high the area is at least on tablets, which have room to show more. Their screens are wider
    /// than three fifths of their height.
    float TabletHeight() const { return _tabletHeight; }
    void SetTabletHeight(float height);
    /// 0 for the width, 1 for the height.
    float Match() const { return _match; }
    void SetMatch(float match);
    float PixelsPerUnit() const { return _pixelsPerUnit; }
    void SetPixelsPerUnit(float pixels);

    float FactorFor(const glm::vec2& screen) const;

    static void Describe(TypeDescription<CanvasScaler>& type);

private:
    void OnEnabled() override { Changed(); }
    void OnDisabled() override { Changed(); }
    void Changed();

    CanvasFit _fit = CanvasFit::Inside;
    glm::vec2 _referenceSize{360, 640};
    float _tabletHeight = 780;
    float _match = 0;
    float _pixelsPerUnit = 1;
};

} // namespace engine
