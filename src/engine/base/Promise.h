#pragma once

#include "engine/base/Signal.h"

#include <optional>

namespace engine
{

/// A value that comes later, once. Whoever listens before hears it then; whoever listens after hears it at once.
/// Usually held as `std::shared_ptr<Promise<T>>` by the one who gives the value and the one who waits.
template <class T>
class Promise
{
public:
    Promise() = default;
    /// Resolved from the start.
    explicit Promise(T value) : _value(std::move(value)) {}
    Promise(const Promise&) = delete;
    Promise& operator=(const Promise&) = delete;

    /// Resolves the promise. Every later call is ignored.
    void Dispatch(T value)
    {
        if (_value)
            return;
        _value = std::move(value);
        const T result = *_value;
        // A listener may drop the promise.
        const LifeRef life = _listeners.GetLife();
        _listeners.DispatchGuarded("Promise", result);
        if (life.Alive())
            _listeners.Clear();
    }

    void Then(Delegate<const T&> listener)
    {
        if (_value)
            listener(T(*_value));
        else
            _listeners.Add(std::move(listener));
    }
    /// `Then(this, &Class::Method)`, or a closure that ends with its owner.
    template <class C, class M>
    void Then(C* owner, M method)
    {
        Then(Delegate<const T&>(owner, method));
    }
    template <class C, class M>
    void Finally(C* owner, M method)
    {
        Then(owner, method);
    }

    bool IsResolved() const { return _value.has_value(); }
    /// Null until the promise is resolved.
    const T* Result() const { return _value ? &*_value : nullptr; }

private:
    std::optional<T> _value;
    Event<const T&> _listeners;
};

} // namespace engine
