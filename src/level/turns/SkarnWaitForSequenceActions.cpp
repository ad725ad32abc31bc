#include "level/turns/SkarnWaitForSequenceActions.h"

#include "hexmap/turns/AGameStateController.h"
#include "level/events/LevelEvents.h"
#include "level/world/SkarnGameWorld.h"

namespace skarn
{

namespace
{

constexpr float MaxSpeedScale = 3;

} // namespace

SkarnWaitForSequenceActions::SkarnWaitForSequenceActions(vexa::AGameStateController& controller, bool waitForMapEvents,
                                                         bool waitForRevealEvents, float currentSpeed)
    : AGameState(controller), _waitForMapEvents(waitForMapEvents), _waitForRevealEvents(waitForRevealEvents),
      _chosenSpeed(currentSpeed)
{
}

SkarnGameWorld& SkarnWaitForSequenceActions::World() const
{
    return dynamic_cast<SkarnGameWorld&>(*GameStateController.World());
}

void SkarnWaitForSequenceActions::SkipAnimation()
{
    _isHurried = true;
    ChangeSpeedScale(World().SpeedUpScale);
}

void SkarnWaitForSequenceActions::HandleAnimationSkipEvent(const vexa::SkipAnimationEvent&)
{
    _isHurried = true;
    ChangeSpeedScale(MaxSpeedScale);
}

void SkarnWaitForSequenceActions::ChangeSpeedScale(float newSpeedScale)
{
    World().SpeedUpScale = newSpeedScale;
    World().SetIsSpedUp(true);
    const auto speedUp = [&](const std::shared_ptr<vexa::Sequence>& track)
    {
        // In place of what this state has applied before.
        if (track)
            track->SetLocalTimeScale(track->LocalTimeScale() / _currentSpeed * newSpeedScale);
    };
    const auto* sequencer = vexa::AGameStateController::MapSequencer();
    if (_waitForMapEvents && sequencer)
        speedUp(sequencer->GetMapEventTrack());
    if (_waitForRevealEvents && sequencer)
        speedUp(sequencer->GetCellRevealTrack());
    _currentSpeed = newSpeedScale;
}

void SkarnWaitForSequenceActions::OnStateEnter()
{
    _isCurrent = true;
    World().SpeedUpScale = MaxSpeedScale;
    if (_chosenSpeed > 1)
        ChangeSpeedScale(_chosenSpeed);
    vexa::AGameStateController::MapEventAggregator()->Register(this,
                                                               &SkarnWaitForSequenceActions::HandleAnimationSkipEvent);
    if (!IsStillPlaying())
        return GameStateController.SetNewGameState<vexa::WaitingForInputState>();
    const auto* sequencer = vexa::AGameStateController::MapSequencer();
    for (const auto& track : {_waitForMapEvents ? sequencer->GetMapEventTrack() : nullptr,
                              _waitForRevealEvents ? sequencer->GetCellRevealTrack() : nullptr})
        if (track)
            track->OnComplete().Add(this, &SkarnWaitForSequenceActions::OnTrackComplete);
}

bool SkarnWaitForSequenceActions::IsStillPlaying() const
{
    const auto* sequencer = vexa::AGameStateController::MapSequencer();
    // A track stays until the end of the frame in which it ran empty.
    const auto plays = [](const std::shared_ptr<vexa::Sequence>& track) { return track && !track->IsCompleted(); };
    return sequencer && ((_waitForMapEvents && plays(sequencer->GetMapEventTrack())) ||
                         (_waitForRevealEvents && plays(sequencer->GetCellRevealTrack())));
}

void SkarnWaitForSequenceActions::OnTrackComplete(vexa::ISequenceAction&)
{
    // The level may have ended meanwhile: then it is no longer this state's turn.
    if (_isCurrent && !IsStillPlaying())
        GameStateController.SetNewGameState<vexa::WaitingForInputState>();
}

void SkarnWaitForSequenceActions::OnStateExit()
{
    _isCurrent = false;
    if (!GameStateController.World())
        return;
    World().SetIsSpedUp(false);
    // The level may be on its way out.
    auto* bus = vexa::AGameStateController::MapEventAggregator();
    if (!bus)
        return;
    bus->Unregister(this, &SkarnWaitForSequenceActions::HandleAnimationSkipEvent);
    bus->Trigger(FocusCameraEvent());
}

} // namespace skarn
