#include "core/EventAggregator.h"

#include <stdexcept>

namespace vexa
{

EventAggregator::~EventAggregator()
{
    if (_types)
        EventAggregator::Dispose();
}

EventAggregator::TypeTable& EventAggregator::ExistingTypes() const
{
    if (!_types)
        throw std::logic_error("The event bus was disposed");
    return *_types;
}

void EventAggregator::Dispose()
{
    for (const auto& entry : ExistingTypes())
        if (entry)
            entry->Propagation = {true, true};
    _types.reset();
}

bool EventAggregator::IsStoppedImmediately(const IEvent& event) const
{
    if (!_types)
        return true;
    const TypeEntry* entry = Find(*_types, TypeKey(typeid(event)));
    return entry && entry->Propagation.StoppedImmediately;
}

void EventAggregator::Deliver(const IEvent& event, TypeKey asType)
{
    const TypeEntry* entry = Find(ExistingTypes(), asType);
    if (!entry)
        return;
    const auto keepAlive = _types;
    for (const auto& list : entry->Lists)
    {
        if (list)
            list->Trigger(event, *this, entry->Propagation.StoppedImmediately);
        if (entry->Propagation.Stopped)
            return;
    }
}

IHandlers& EventAggregator::HandlersFor(TypeKey type, HandlerPriority priority, MakeHandlers make)
{
    TypeTable& types = ExistingTypes();
    if (type.Index() >= types.size())
        types.resize(type.Index() + 1);
    auto& entry = types[type.Index()];
    if (!entry)
        entry = std::make_unique<TypeEntry>();
    auto& list = entry->Lists.at(static_cast<std::size_t>(priority));
    if (!list)
        list = make();
    return *list;
}

IHandlers* EventAggregator::FindHandlers(TypeKey type, HandlerPriority priority)
{
    const TypeEntry* entry = _types ? Find(*_types, type) : nullptr;
    return entry ? entry->Lists.at(static_cast<std::size_t>(priority)).get() : nullptr;
}

} // namespace vexa
