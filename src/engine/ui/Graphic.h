#pragma once

#include "engine/base/Color.h"
#include "engine/base/Described.h"
#include "engine/graphics/Material.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/GraphicMesh.h"
#include "engine/ui/RectTransform.h"

#include <type_traits>

namespace engine
{

class Canvas;

/// Something that a canvas draws, and that takes taps in its rectangle. Derive and draw in `Fill`; what draws nothing
/// takes taps all the same.
class Graphic : public Component
{
public:
    const Color& GetColor() const { return _color; }
    virtual void SetColor(const Color& color);
    float Alpha() const { return _color.a; }
    void SetAlpha(float alpha);
    /// Replaces the canvas's own way of drawing; null for that.
    const Ref<Material>& GetMaterial() const { return _material; }
    void SetMaterial(const Ref<Material>& material) { SetLook(_material, material); }
    /// Off, taps go through to what lies behind.
    bool TakesTaps() const { return _takesTaps; }
    void SetTakesTaps(bool takes) { _takesTaps = takes; }

    /// Multiplies with the colour; buttons show their state with it.
    const Color& StateTint() const { return _stateTint; }
    void SetStateTint(const Color& tint) { SetLook(_stateTint, tint); }

    RectTransform& Area() const;
    /// The canvas that draws it, or null.
    Canvas* GetCanvas() const;

    /// Does a tap at this point of the own space meet it?
    virtual bool IsHit(const glm::vec2& point) const { return Area().GetRect().Contains(point); }

    /// What it looks like, brought up to date.
    const GraphicMesh& Shape();
    /// Belongs to a canvas: enabled on an active object.
    bool IsJoined() const { return _joined; }

    static void Describe(TypeDescription<Graphic>& type);

protected:
    /// Draws into an empty mesh, in the own space. Called again after `Redraw` and when the rectangle has another size.
    virtual void Fill(GraphicMesh& mesh) {}

    /// The own colour as the state of a button changes it.
    Color ShownColor() const { return _color * _stateTint; }

    /// Its picture is to be made anew.
    void Redraw();
    /// The room that it wants changed too.
    void Resized();

    /// Sets something that changes the picture.
    template <class T>
    void SetLook(T& field, const std::type_identity_t<T>& value)
    {
        if (field == value)
            return;
        field = value;
        Redraw();
    }
    /// Sets something that changes the room that it wants, too.
    template <class T>
    void SetRoom(T& field, const std::type_identity_t<T>& value)
    {
        if (field == value)
            return;
        field = value;
        Resized();
    }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;

private:
    Color _color;
    Color _stateTint;
    Ref<Material> _material;
    bool _takesTaps = true;
    bool _joined = false;
    bool _shapeIsRight = false;
    Rect _shapeArea;
    GraphicMesh _shape;
};

/// Draws nothing and takes taps.
class TapArea : public Graphic
{
};

} // namespace engine
