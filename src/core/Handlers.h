#pragma once

#include "core/IEventAggregator.h"

#include <vector>

namespace vexa
{

/// What the bus needs of a handler list without knowing the event's type.
class IHandlers
{
public:
    virtual ~IHandlers() = default;
    /// Calls the handlers, newest first, until `stop` becomes true. Handlers that are appended meanwhile wait for the
    /// next event; removed ones are not called any more.
    virtual void Trigger(const IEvent& event, IEventAggregator& bus, const bool& stop) = 0;
};

/// The handlers of one event type and one priority.
template <class T>
class Handlers final : public IHandlers
{
public:
    void Add(EventHandler<T> handler, bool invokeOnce) { _items.push_back({std::move(handler), invokeOnce}); }

    void RemoveOldest(const EventHandler<T>& handler)
    {
        for (auto item = _items.begin(); item != _items.end(); ++item)
        {
            // One that is gone may have lain where this one lies.
            if (item->Disposed || !(item->Handler == handler) || item->Handler.IsAlive() != handler.IsAlive())
                continue;
            if (IsTriggering())
                item->Disposed = _hasDisposed = true;
            else
                _items.erase(item);
            return;
        }
    }

    bool IsTriggering() const { return _walks > 0; }
    std::size_t Count() const { return _items.size(); }

    void Trigger(const IEvent& event, IEventAggregator& bus, const bool& stop) override
    {
        if (_items.empty())
            return;
        const T& record = typeid(event) == typeid(T) ? static_cast<const T&>(event) : dynamic_cast<const T&>(event);
        const WalkScope walking(*this);
        for (std::size_t i = _items.size(); i-- > 0 && !stop;)
        {
            if (!_items[i].Disposed && !_items[i].Handler.IsAlive())
                _items[i].Disposed = _hasDisposed = true;
            if (_items[i].Disposed)
                continue;
            _items[i].Handler(record);
            if (!stop && _items[i].InvokeOnce)
                bus.Unregister<T>(EventHandler<T>(_items[i].Handler));
        }
    }

private:
    struct HandlerSettings
    {
        EventHandler<T> Handler;
        bool InvokeOnce = false;
        /// Removed while the list was being walked: taken out when the outermost walk ends.
        bool Disposed = false;
    };

    struct WalkScope
    {
        explicit WalkScope(Handlers& list) : List(list) { ++List._walks; }
        ~WalkScope()
        {
            if (--List._walks > 0 || !List._hasDisposed)
                return;
            List._hasDisposed = false;
            std::erase_if(List._items, [](const HandlerSettings& item) { return item.Disposed; });
        }
        Handlers& List;
    };

    std::vector<HandlerSettings> _items;
    int _walks = 0;
    bool _hasDisposed = false;
};

template <class T>
void IEventAggregator::Register(EventHandler<T> handler, HandlerPriority priority, bool registerOnce)
{
    IHandlers& list = HandlersFor(TypeKey::Of<T>(), priority,
                                  []() -> std::unique_ptr<IHandlers> { return std::make_unique<Handlers<T>>(); });
    static_cast<Handlers<T>&>(list).Add(std::move(handler), registerOnce);
}

template <class T>
void IEventAggregator::Unregister(const EventHandler<T>& handler)
{
    for (const HandlerPriority priority : {HandlerPriority::High, HandlerPriority::Normal})
        if (IHandlers* list = FindHandlers(TypeKey::Of<T>(), priority))
            static_cast<Handlers<T>*>(list)->RemoveOldest(handler);
}

} // namespace vexa
