#pragma once

#include "core/IEventAggregator.h"
#include "engine/base/Object.h"

#include <array>
#include <vector>

namespace vexa
{

/// Whether the delivery of an event type ends early: before the next priority, or before the next handler.
struct EventPropagation
{
    bool Stopped = false;
    bool StoppedImmediately = false;
};

class EventAggregator : public engine::Object, public virtual IEventAggregator
{
public:
    EventAggregator() : _types(std::make_shared<TypeTable>()) {}
    ~EventAggregator() override;

    /// Also ends the deliveries that are under way.
    void Dispose() override;

    /// Delivers the event to the handlers of T only, whatever its own type is.
    template <class T>
    void TriggerAs(const IEvent& event)
    {
        Deliver(event, TypeKey::Of<T>());
    }

    /// Whether a delivery of this event has to end at once.
    bool IsStoppedImmediately(const IEvent& event) const;

protected:
    void Raise(const IEvent& event, TypeKey type) override { Deliver(event, type); }
    virtual void Deliver(const IEvent& event, TypeKey asType);

    IHandlers& HandlersFor(TypeKey type, HandlerPriority priority, MakeHandlers make) override;
    IHandlers* FindHandlers(TypeKey type, HandlerPriority priority) override;

private:
    struct TypeEntry
    {
        /// By priority.
        std::array<std::unique_ptr<IHandlers>, 2> Lists;
        EventPropagation Propagation;
    };
    /// By the index of the type's key.
    using TypeTable = std::vector<std::unique_ptr<TypeEntry>>;

    TypeTable& ExistingTypes() const;
    static TypeEntry* Find(const TypeTable& types, TypeKey type)
    {
        return type.Index() < types.size() ? types[type.Index()].get() : nullptr;
    }

    /// Gone after Dispose. A delivery under way holds it too.
    std::shared_ptr<TypeTable> _types;
};

} // namespace vexa
