#include "engine/ui/widgets/Toggle.h"

#include <algorithm>

namespace engine
{
namespace
{

constexpr float SlideDuration = 0.15f;

} // namespace

void Toggle::SetIsOn(bool on)
{
    if (on == _isOn)
        return;
    // The last one of a group stays on, unless another one takes over.
    if (!on && Group && !Group->AllowsNone && Group->Chosen() == this && IsActiveAndEnabled())
        return;
    Show(on);
    if (on && Group)
        for (const Ref<Toggle>& other : std::vector(Group->Toggles()))
            if (other && other != this && other->_isOn)
            {
                other->Show(false);
                other->OnValueChanged.Invoke("Toggle " + other->Name(), false);
            }
    OnValueChanged.Invoke("Toggle " + Name(), on);
}

void Toggle::Show(bool on)
{
    _isOn = on;
    if (IsActiveAndEnabled())
        ShowSide(false);
}

void Toggle::OnPointerClick(const PointerEvent& pointer)
{
    if (pointer.Button == PointerButton::Primary && IsActiveAndEnabled() && IsInteractable())
        SetIsOn(!_isOn);
}

void Toggle::OnEnabled()
{
    Selectable::OnEnabled();
    if (Group && std::ranges::find(Group->_toggles, this) == Group->_toggles.end())
        Group->_toggles.emplace_back(this);
    ShowSide(true);
}

void Toggle::OnDisabled()
{
    Selectable::OnDisabled();
    if (Group)
        std::erase_if(Group->_toggles, [this](const Ref<Toggle>& toggle) { return toggle == this; });
}

void Toggle::ShowSide(bool atOnce)
{
    if (OnVisual)
        OnVisual->SetActive(_isOn);
    if (OffVisual)
        OffVisual->SetActive(!_isOn);
    if (!Knob || KnobTravel == 0)
        return;
    const auto shift = [this](float to)
    {
        Knob->SetAnchoredPosition(Knob->AnchoredPosition() + glm::vec2(to - _knobShift, 0));
        _knobShift = to;
    };
    const float wanted = _isOn ? KnobTravel : 0;
    if (_slide)
        std::exchange(_slide, nullptr)->Kill();
    if (atOnce)
        shift(wanted);
    else
        _slide = TweenValue<float>([this] { return _knobShift; }, [shift](const float& to) { shift(to); }, wanted,
                                   SlideDuration)
                     ->SetOwner(this)
                     ->SetOwner(Knob.Get())
                     ->SetUnscaledTime();
}

Toggle* ToggleGroup::Chosen() const
{
    for (const Ref<Toggle>& toggle : _toggles)
        if (toggle && toggle->IsOn())
            return toggle.Get();
    return nullptr;
}

} // namespace engine
