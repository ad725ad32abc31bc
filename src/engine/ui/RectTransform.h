#pragma once

#include "engine/base/Described.h"
#include "engine/base/Rect.h"
#include "engine/base/Ref.h"
#include "engine/object/Transform.h"

#include <array>
#include <optional>

namespace engine
{

class Canvas;

/// The place of an object of the user interface: a rectangle that hangs on its parent's rectangle. The anchors are
/// fractions of the parent's rectangle; where both are the same the rectangle keeps its size, where they differ it
/// grows and shrinks with the parent. Reading always gives the laid-out value, whatever was changed just before.
class RectTransform : public Transform
{
public:
    /// The object's rectangle. An object that has none yet gets one.
    static RectTransform& On(const SceneObject& object);

    const glm::vec2& AnchorMin() const { return _anchorMin; }
    void SetAnchorMin(const glm::vec2& fraction);
    const glm::vec2& AnchorMax() const { return _anchorMax; }
    void SetAnchorMax(const glm::vec2& fraction);
    void SetAnchors(const glm::vec2& min, const glm::vec2& max);
    /// The point of the rectangle, in fractions of it, that is placed, scaled and turned about.
    const glm::vec2& Pivot() const { return _pivot; }
    void SetPivot(const glm::vec2& fraction);

    /// Where the pivot lies, seen from the anchors.
    glm::vec2 AnchoredPosition() const { return glm::vec2(AnchoredPosition3D()); }
    void SetAnchoredPosition(const glm::vec2& position);
    glm::vec3 AnchoredPosition3D() const;
    void SetAnchoredPosition3D(const glm::vec3& position);

    /// The size in units of the canvas. Setting it leaves the anchors as they are.
    glm::vec2 Size() const;
    void SetSize(const glm::vec2& size);
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }
    /// How much larger the rectangle is than the part of the parent between its anchors.
    glm::vec2 SizeDelta() const;
    void SetSizeDelta(const glm::vec2& delta);

    /// From the lower left anchor to the lower left corner, and from the upper right anchor to the upper right corner.
    glm::vec2 OffsetMin() const;
    void SetOffsetMin(const glm::vec2& offset);
    glm::vec2 OffsetMax() const;
    void SetOffsetMax(const glm::vec2& offset);
    /// Covers the whole parent, but for these margins.
    void Stretch(float left = 0, float top = 0, float right = 0, float bottom = 0);

    /// The rectangle as seen from the pivot, in the object's own space.
    Rect GetRect() const;
    /// Lower left, upper left, upper right, lower right.
    std::array<glm::vec3, 4> LocalCorners() const;
    std::array<glm::vec3, 4> WorldCorners() const;
    /// What lies under a point of the screen, seen from the pivot. None where the canvas is seen edge on.
    std::optional<glm::vec2> ScreenToLocal(const glm::vec2& point) const;

    glm::vec3 LocalPosition() const override;
    void SetLocalPosition(const glm::vec3& position) override;

    /// The rectangle that this one hangs on, or null.
    RectTransform* ParentRect() const;

    /// The canvas that draws something on this object, and wants to know when it moves.
    void SetDrawnBy(Canvas* canvas);
    /// What is drawn here looks different.
    void Redraw();
    /// What was drawn here is gone.
    void Regather();
    /// Something that arranges children, or that fits the own size, starts or stops its work here.
    void CountArranger(int change) { _arrangers += change; }
    void CountFitter(int change) { _fitters += change; }

    // Short forms for content: one point for both anchors; margins at the four sides, which stretch it over the parent.

    void SetAnchor(const std::optional<glm::vec2>& fraction);
    void SetMargins(const std::optional<Borders>& margins);

    static void Describe(TypeDescription<RectTransform>& type);

protected:
    void Invalidate() override;
    void OnPlaceInTreeChanged() override;
    void Settle() const override;

private:
    std::optional<glm::vec2> NoAnchor() const { return {}; }
    std::optional<Borders> NoMargins() const { return {}; }
    float Depth() const { return AnchoredPosition3D().z; }
    void SetDepth(float depth) { SetAnchoredPosition3D({AnchoredPosition(), depth}); }

    friend class Canvas;
    friend class Layouts;

    void OnEnabled() override;
    void OnDisabled() override;

    /// The canvas on a root object sets its size: it may not have been created yet when somebody reads it.
    void SeekCanvas() const;
    void WorkOut() const;
    /// The size, or what it depends on, changed: so do all rectangles that hang on it.
    void InvalidateSize();
    void Changed();

    glm::vec2 _anchorMin{0.5f};
    glm::vec2 _anchorMax{0.5f};
    glm::vec2 _pivot{0.5f};
    glm::vec2 _sizeDelta{100};

    mutable glm::vec2 _size{0};
    /// The point between the anchors that the anchored position counts from, in the parent's space.
    mutable glm::vec2 _reference{0};
    mutable bool _sizeIsRight = false;
    mutable bool _soughtCanvas = false;

    /// Arrangers of children and fitters of the own size that are at work on this object.
    int _arrangers = 0;
    int _fitters = 0;
    bool _marked = false;
    Ref<Canvas> _drawnBy;
    /// Set on the object of a canvas: what moves it leaves its picture as it is.
    bool _isCanvas = false;
};

} // namespace engine
