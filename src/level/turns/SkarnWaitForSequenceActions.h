#pragma once

#include "hexmap/events/MapEvents.h"
#include "hexmap/turns/AGameState.h"

namespace vexa
{
class ISequenceAction;
}

namespace skarn
{

class SkarnGameWorld;

/// A move plays. Asking for another one only makes it faster; when all is over the player may act again.
class SkarnWaitForSequenceActions : public vexa::AGameState
{
public:
    /// `currentSpeed` is the one that the player has chosen.
    SkarnWaitForSequenceActions(vexa::AGameStateController& controller, bool waitForMapEvents, bool waitForRevealEvents,
                                float currentSpeed);

    /// What this state has applied to what plays.
    float CurrentSpeed() const { return _currentSpeed; }
    bool SkippingAnimation() const { return _currentSpeed != 1; }
    /// The player has asked for more haste, whether or not it could still get faster.
    bool IsHurried() const { return _isHurried; }
    /// To the player's own speed, or the highest when that is the normal one.
    void SkipAnimation();
    void ChangeSpeedScale(float newSpeedScale);

    void OnCellClicked(vexa::ABaseCell&) override { SkipAnimation(); }
    void OnUnitClicked(vexa::ABaseUnit*) override { SkipAnimation(); }
    void OnStateEnter() override;
    void OnStateExit() override;

private:
    void HandleAnimationSkipEvent(const vexa::SkipAnimationEvent&);
    void OnTrackComplete(vexa::ISequenceAction& track);
    bool IsStillPlaying() const;
    SkarnGameWorld& World() const;

    bool _waitForMapEvents;
    bool _waitForRevealEvents;
    bool _isCurrent = false;
    bool _isHurried = false;
    float _chosenSpeed;
    float _currentSpeed = 1;
};

} // namespace skarn
