#pragma once

#include "engine/base/Signal.h"

#include <functional>

namespace vexa
{

/// A value that tells its listeners about every write.
template <class T>
class ITrackedValue
{
public:
    virtual ~ITrackedValue() = default;

    virtual T Value() const = 0;
    virtual void SetValue(T newValue) = 0;
    /// The new value, then the old one.
    virtual engine::Signal<T, T>& OnValueChange() = 0;
    /// From now on writes are heard by nobody.
    virtual void Dispose() = 0;
};

template <class T>
class ATrackedValue : public ITrackedValue<T>
{
public:
    T Value() const override { return Get(); }
    /// Also tells when the value stays the same.
    void SetValue(T newValue) override
    {
        const T old = Get();
        Set(newValue);
        if (!_disposed)
            _onValueChange.Dispatch(newValue, old);
    }
    operator T() const { return Value(); }

    engine::Signal<T, T>& OnValueChange() override { return _onValueChange; }
    void Dispose() override
    {
        _disposed = true;
        _onValueChange.Clear();
    }

protected:
    virtual T Get() const = 0;
    virtual void Set(T newValue) = 0;

private:
    engine::Signal<T, T> _onValueChange;
    bool _disposed = false;
};

/// A tracked value that lives in another object, which goes on holding it: a saved record, a counter.
template <class T>
class ReferencedTrackedValue : public ATrackedValue<T>
{
public:
    using Getter = std::function<T()>;
    using Setter = std::function<void(T newValue)>;

    ReferencedTrackedValue(Getter getter, Setter setter) : _getter(std::move(getter)), _setter(std::move(setter)) {}

protected:
    T Get() const override { return _getter(); }
    void Set(T newValue) override { _setter(std::move(newValue)); }

private:
    Getter _getter;
    Setter _setter;
};

using ReferencedTrackedInt = ReferencedTrackedValue<int>;

} // namespace vexa
