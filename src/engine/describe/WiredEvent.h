#pragma once

#include "engine/base/Described.h"
#include "engine/base/Signal.h"
#include "engine/base/Value.h"

#include <string>
#include <vector>

namespace engine
{

/// A call that content wires up: a method of an object in the same file, or of an asset, by name.
struct WiredCall
{
    Ref<Object> Target;
    std::string Method;
    /// Handed over when the method takes something; else it gets what the event carries.
    Value Argument;

    /// Does nothing when the target is gone; throws when it has no such method.
    void Run(const Value& carried = {}) const;

    static void Describe(TypeDescription<WiredCall>& type);
};

/// An event that content can listen to as well: calls what it wired up, then the listeners of the code, in the order of
/// adding. Described as a field it is a list of calls.
template <class... Args>
class WiredEvent : public Event<Args...>
{
public:
    std::vector<WiredCall> Calls;

    /// One that throws is logged and does not keep the others from being called.
    void Invoke(std::string_view where, Args... args)
    {
        Value carried;
        if constexpr (sizeof...(Args) == 1 && (std::is_constructible_v<Value, Args> && ...))
            carried = Value(args...);
        const LifeRef life = this->GetLife();
        const std::vector<WiredCall> calls = Calls;
        for (const WiredCall& call : calls)
            Guard(where, [&] { call.Run(carried); });
        if (life.Alive())
            this->DispatchGuarded(where, args...);
    }
};

template <class... Args>
struct StoredAs<WiredEvent<Args...>>
{
    using Type = std::vector<WiredCall>;
    static Type Get(const WiredEvent<Args...>& event) { return event.Calls; }
    static void Set(WiredEvent<Args...>& event, const Type& calls) { event.Calls = calls; }
};

} // namespace engine
