#pragma once

#include "engine/base/Signal.h"
#include "engine/content/Asset.h"

#include <any>

namespace vexa
{

/// A value that scene components share without knowing each other: one writes it, others hear of it. It starts as the
/// designer set it; changes are not saved.
class AVariable : public engine::Asset
{
public:
    /// The value changed, or somebody asked for a refresh.
    engine::Event<> OnChanged;

    /// Tells those who hear OnChanged, as if the value had changed.
    void ForceUpdate() { DispatchChangeEvent(); }
    virtual void DispatchChangeEvent() { OnChanged.Dispatch(); }

    /// For code that does not know the type. Throws when the value is of another one, and changes nothing.
    virtual void SetValue(const std::any& value) = 0;
    virtual std::any GetValue() const = 0;

    /// What a player reads. Only numbers care for the format.
    virtual std::string ToString(std::string_view formatString = {}) const = 0;
};

/// Derive one for each type of value that designers need.
template <class T>
class AVariableOf : public AVariable
{
public:
    using OnValueChangedDelegate = engine::Delegate<const T&, const T&>;

    /// The old value, then the new one.
    engine::Event<const T&, const T&> OnValueChangedEvent;

    const T& Value() const { return _value; }
    operator const T&() const { return _value; }
    /// Writing what is there already tells nobody.
    void SetValue(T value)
    {
        if (Equal(value, _value))
            return;
        std::swap(value, _value);
        OnValueChanged(value);
    }

    void SetValue(const std::any& value) override { SetValue(std::any_cast<T>(value)); }
    std::any GetValue() const override { return _value; }

    /// Hears every change, and at once the current value as old and new.
    void RegisterAutoUpdate(const OnValueChangedDelegate& autoUpdateCallback)
    {
        OnValueChangedEvent.Remove(autoUpdateCallback);
        OnValueChangedEvent.Add(autoUpdateCallback);
        const T value = _value;
        autoUpdateCallback(value, value);
    }
    void UnregisterAutoUpdate(const OnValueChangedDelegate& autoUpdateCallback)
    {
        OnValueChangedEvent.Remove(autoUpdateCallback);
    }

    static void Describe(engine::TypeDescription<AVariableOf>& type) { type.Field("Value", &AVariableOf::_value); }

protected:
    virtual void OnValueChanged(const T& oldValue)
    {
        DispatchChangeEvent();
        const T value = _value;
        OnValueChangedEvent.Dispatch(oldValue, value);
    }

    /// The designer's value.
    T _value{};

private:
    static bool Equal(const T& a, const T& b)
    {
        if constexpr (std::is_floating_point_v<T>)
            if (a != a && b != b) // Two that are no number.
                return true;
        return a == b;
    }
};

} // namespace vexa
