#pragma once

#include "engine/base/Signal.h"

namespace vexa
{

/// A value that arrives later, perhaps more than once. Listeners are called on the thread that sets it.
template <class T>
class AsyncData
{
public:
    /// For whoever sets the value.
    std::int32_t Version = -1;
    /// Each time.
    engine::Event<> OnDataAvailable;
    /// Only the next time; called first.
    engine::Event<> OnDataAvailableOnce;

    const T& Value() const { return _value; }
    void SetValue(T value)
    {
        _value = std::move(value);
        engine::Event<> once;
        once.TakeFrom(OnDataAvailableOnce);
        const engine::LifeRef life = OnDataAvailable.GetLife();
        once.Dispatch();
        // Who waited for one value only may have dropped this.
        if (life.Alive())
            OnDataAvailable.Dispatch();
    }
    /// Nobody will hear of it any more.
    void Dispose()
    {
        OnDataAvailable.Clear();
        OnDataAvailableOnce.Clear();
    }

private:
    T _value{};
};

} // namespace vexa
