#pragma once

#include "hexmap/events/MapEvents.h"
#include "hexmap/turns/AGameState.h"

namespace vexa
{
class ISequenceAction;
class Sequence;
} // namespace vexa

namespace skarn
{

/// A move plays. Asking for another one only makes it faster; when all is over the player may act again.
class SkarnWaitForSequenceActions : public vexa::AGameState
{
public:
    SkarnWaitForSequenceActions(vexa::AGameStateController& controller, bool waitForMapEvents, bool waitForRevealEvents,
                                float currentSpeed);
    ~SkarnWaitForSequenceActions() override;

    bool SkippingAnimation() const { return _skippingAnimation; }
    /// What this state has applied so far.
    float CurrentSpeed() const { return _currentSpeed; }
    void SkipAnimation();
    void ChangeSpeedScale(float newSpeedScale);

    void OnCellClicked(vexa::ABaseCell&) override { SkipAnimation(); }
    void OnUnitClicked(vexa::ABaseUnit*) override { SkipAnimation(); }
    void OnStateEnter() override;
    void OnStateExit() override;

private:
    void HandleAnimationSkipEvent(const vexa::SkipAnimationEvent& event);
    void OnMapEventSequenceComplete(vexa::ISequenceAction& track);
    void OnCellRevealSequenceComplete(vexa::ISequenceAction& track);
    void OnActionEnd();

    bool _waitForMapEvents;
    bool _waitForRevealEvents;
    bool _skippingAnimation = false;
    float _currentSpeed = 1;
};

} // namespace skarn
