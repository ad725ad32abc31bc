#pragma once

#include "level/SkarnGame.h"
#include "money/windows/ExtendedControllers.h"

namespace skarn
{

/// A window from which the player goes to another level or another screen. It stays until he is there, so that he sees
/// no level in between, and closes then.
class ALeavingWindowController : public WindowControllerExtended
{
protected:
    /// Tells the level where to go. When no change of screens comes of it, the player is still here: OnStayed.
    template <class E>
    void LeaveBy(const E& event)
    {
        BeginLeaving();
        if (const auto& bus = SkarnGame::Map().EventAggregator)
            bus->Trigger(event);
    }
    /// Give the buttons back.
    virtual void OnStayed() = 0;

private:
    void BeginLeaving();
    void OnScreenChanged(const std::string&);
    engine::Routine AwaitChange();

    engine::RoutineHandle _leaving;
};

} // namespace skarn
