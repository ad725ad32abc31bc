#pragma once

#include "engine/content/WiredEvent.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine
{

class ToggleGroup;

/// A switch, a check box, a tab.
class Toggle : public Selectable, public IPointerClickHandler
{
public:
    bool IsOn() const { return _isOn; }
    /// Tells the listeners when it changes something.
    void SetIsOn(bool on);
    /// The same without telling anybody.
    void Show(bool on);

    /// Each is active in its own state only.
    Ref<SceneObject> OnVisual;
    Ref<SceneObject> OffVisual;
    /// Slides this far to the right when it is switched on.
    Ref<RectTransform> Knob;
    float KnobTravel = 0;

    /// Of the toggles of a group only one is on.
    Ref<ToggleGroup> Group;

    WiredEvent<bool> OnValueChanged;

    void OnPointerClick(const PointerEvent& pointer) override;

    static void Describe(TypeDescription<Toggle>& type);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void ShowSide(bool atOnce);

    TweenHandle _slide;
    float _knobShift = 0;
    bool _isOn = false;
};

/// Lets one of its toggles be on at a time.
class ToggleGroup : public Component
{
public:
    bool AllowsNone = false;

    const std::vector<Ref<Toggle>>& Toggles() const { return _toggles; }
    /// The one that is on, or null.
    Toggle* Chosen() const;

    static void Describe(TypeDescription<ToggleGroup>& type);

private:
    friend class Toggle;
    std::vector<Ref<Toggle>> _toggles;
};

} // namespace engine
