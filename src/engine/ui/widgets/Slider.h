#pragma once

#include "engine/content/WiredEvent.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine
{

/// A value that a finger drags along a track, from left to right, or upwards; a tap on the track sets it too.
class Slider : public Selectable, public IPointerClickHandler, public IDragHandler
{
public:
    float Value() const { return _value; }
    /// Kept inside the range; tells the listeners when it changes something.
    void SetValue(float value);
    /// The same without telling anybody.
    void Show(float value);

    float Minimum = 0;
    float Maximum = 1;
    bool WholeNumbers = false;
    bool Vertical = false;
    /// Both follow the value through their anchors inside their parents.
    Ref<RectTransform> Filling;
    Ref<RectTransform> Handle;

    WiredEvent<float> OnValueChanged;

    void OnPointerClick(const PointerEvent& pointer) override;
    void OnDrag(const PointerEvent& pointer) override;
    bool WantsDrag(const glm::vec2& direction) const override;

    static void Describe(TypeDescription<Slider>& type);

protected:
    void OnEnabled() override;

private:
    void Follow(const PointerEvent& pointer);
    void Place();

    float _value = 0;
};

} // namespace engine
