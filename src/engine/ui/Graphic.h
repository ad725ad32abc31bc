#pragma once

#include "engine/base/Color.h"
#include "engine/ui/RectTransform.h"

namespace engine
{

class Canvas;
class Material;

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
    void SetMaterial(const Ref<Material>& material);
    /// Off, taps go through to what lies behind.
    bool TakesTaps() const { return _takesTaps; }
    void SetTakesTaps(bool takes) { _takesTaps = takes; }

    RectTransform& Area() const;
    /// The canvas that draws it, or null.
    Canvas* GetCanvas() const;

    /// Does a tap at this point of the own space meet it?
    virtual bool IsHit(const glm::vec2& point) const { return Area().GetRect().Contains(point); }

protected:
    /// Its picture is to be made anew.
    void Redraw();
    /// The room that it wants changed too.
    void Resized();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;

private:
    Color _color;
    Ref<Material> _material;
    bool _takesTaps = true;
};

/// Draws nothing and takes taps.
class TapArea : public Graphic
{
};

} // namespace engine
