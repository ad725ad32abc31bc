#pragma once

#include "engine/base/Described.h"
#include "engine/base/Signal.h"
#include "engine/content/BoundCall.h"

#include <string>
#include <vector>

namespace engine
{

/// An event that content can listen to as well: calls what it wired up, then the listeners of the code, in the order of
/// adding. Described as a field it is a list of calls.
template <class... Args>
class WiredEvent : public Event<Args...>
{
public:
    std::vector<BoundCall> Calls;

    /// One that throws is logged and does not keep the others from being called.
    void Invoke(std::string_view where, Args... args)
    {
        Value carried;
        if constexpr (sizeof...(Args) == 1 && (std::is_constructible_v<Value, Args> && ...))
            carried = Value(args...);
        const LifeRef life = this->GetLife();
        CallAll(Calls, carried);
        if (life.Alive())
            this->DispatchGuarded(where, args...);
    }
};

template <class... Args>
struct StoredAs<WiredEvent<Args...>>
{
    using Type = std::vector<BoundCall>;
    static Type Get(const WiredEvent<Args...>& event) { return event.Calls; }
    static void Set(WiredEvent<Args...>& event, const Type& calls) { event.Calls = calls; }
};

} // namespace engine
