#pragma once

#include "core/EventAggregator.h"

namespace vexa
{

/// Marks the events that stand for an action of a player. Whoever registers for the marker hears all of them, each
/// before the handlers of its own type.
struct IPlayerActionEvent : IEvent
{
};

/// The event bus of a level, as a service.
class IMapEventAggregator : public virtual IEventAggregator
{
};

class MapEventAggregator : public EventAggregator, public IMapEventAggregator
{
protected:
    void Raise(const IEvent& event, TypeKey type) override
    {
        if (dynamic_cast<const IPlayerActionEvent*>(&event))
            TriggerAs<IPlayerActionEvent>(event);
        EventAggregator::Raise(event, type);
    }
};

} // namespace vexa
