#pragma once

#include "core/TypeKey.h"
#include "engine/base/Delegate.h"

#include <memory>

namespace vexa
{

/// Base of every event record: a small value that tells what happened. Handlers get it by reference and may not change
/// what the others see.
struct IEvent
{
    virtual ~IEvent() = default;

protected:
    IEvent() = default;
    IEvent(const IEvent&) = default;
    IEvent& operator=(const IEvent&) = default;
};

/// All High handlers hear an event before any Normal one.
enum class HandlerPriority
{
    High,
    Normal
};

template <class T>
using EventHandler = engine::Delegate<const T&>;

class IHandlers;

/// The bus on which the parts of a level talk:
///
///     bus->Register(this, &Hud::OnLevelEnded);        // void OnLevelEnded(const LevelEndedEvent& event)
///     bus->Trigger(LevelEndedEvent(stars, turns));
///
/// Raising an event calls all its handlers before it returns, the newest first. Handlers may register, unregister and
/// raise whatever they like meanwhile. Main thread only.
class IEventAggregator
{
public:
    virtual ~IEventAggregator() = default;

    /// A handler that is registered twice is called twice. `registerOnce`: gone after its first call.
    template <class T>
    void Register(EventHandler<T> handler, HandlerPriority priority = HandlerPriority::Normal,
                  bool registerOnce = false);
    template <class C, class D, class E>
    void Register(C* receiver, void (D::*method)(E), HandlerPriority priority = HandlerPriority::Normal,
                  bool registerOnce = false)
    {
        using T = std::remove_cvref_t<E>;
        Register<T>(EventHandler<T>(receiver, method), priority, registerOnce);
    }

    /// Removes the oldest registration of an equal handler from each priority; nothing when there is none.
    template <class T>
    void Unregister(const EventHandler<T>& handler);
    template <class C, class D, class E>
    void Unregister(C* receiver, void (D::*method)(E))
    {
        using T = std::remove_cvref_t<E>;
        Unregister<T>(EventHandler<T>(receiver, method));
    }

    /// Delivers the event under the type that it really has, also when the caller knows it only as an IEvent. An
    /// exception from a handler goes to the caller and leaves the rest uncalled.
    template <class T>
    void Trigger(const T& event)
    {
        const std::type_info& type = typeid(event);
        Raise(event, type == typeid(T) ? TypeKey::Of<T>() : TypeKey(type));
    }

    /// Drops all handlers. Afterwards nothing may be registered or raised.
    virtual void Dispose() = 0;

protected:
    virtual void Raise(const IEvent& event, TypeKey type) = 0;

    using MakeHandlers = std::unique_ptr<IHandlers> (*)();
    /// The list for a type and priority, made when missing.
    virtual IHandlers& HandlersFor(TypeKey type, HandlerPriority priority, MakeHandlers make) = 0;
    /// The same list, or null.
    virtual IHandlers* FindHandlers(TypeKey type, HandlerPriority priority) = 0;
};

} // namespace vexa

#include "core/Handlers.h" // The templates above need it.
