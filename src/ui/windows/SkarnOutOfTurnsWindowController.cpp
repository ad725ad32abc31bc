#include "ui/windows/SkarnOutOfTurnsWindowController.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "level/events/LevelEvents.h"
#include "level/SkarnGame.h"
#include "services/adverts/IAds.h"

namespace skarn
{
namespace
{

template <class Event>
void Tell(const Event& event)
{
    if (const auto& bus = SkarnGame::Map().EventAggregator)
        bus->Trigger(event);
}

} // namespace

void SkarnOutOfTurnsWindowController::PrepareToOpenWindow(const engine::Value& context)
{
    WindowControllerExtended::PrepareToOpenWindow(context);
    _countdownElapsed = 0;
    _isDecided = false;
    BonusMovesFillImage->SetFillAmount(1);
    _bonusMoves = context.Read<std::int32_t>().value_or(DefaultBonusMoves);
    if (BonusMovesText)
        BonusMovesText->SetText("+ " + std::to_string(_bonusMoves));
    if (VideoToggle)
        VideoToggle->SetState(VideoButton->IsVideoAndRewardReady());
}

void SkarnOutOfTurnsWindowController::OnShow()
{
    WindowControllerExtended::OnShow();
    _clicks.Add(EndButton->OnClick, this, &SkarnOutOfTurnsWindowController::EndLevel);
    _clicks.Add(VideoButton->SignalVideoWatchResult, this, &SkarnOutOfTurnsWindowController::OnVideoResult);
}

void SkarnOutOfTurnsWindowController::OnHide()
{
    _clicks.Clear();
    WindowControllerExtended::OnHide();
}

void SkarnOutOfTurnsWindowController::OnWindowFocusChange(bool hasFocus)
{
    WindowControllerExtended::OnWindowFocusChange(hasFocus);
    ToggleCountdown();
}

void SkarnOutOfTurnsWindowController::OnApplicationPause(bool paused)
{
    _isPaused = paused;
    ToggleCountdown();
}

void SkarnOutOfTurnsWindowController::ToggleCountdown()
{
    const bool runs = !_isPaused && !_isDecided && HasFocus() && State() == vexa::WindowState::Opened;
    const bool isRunning = _countdownRoutine && !_countdownRoutine->Done();
    if (runs && !isRunning)
        _countdownRoutine = StartRoutine(CountDown());
    else if (!runs && isRunning)
        _countdownRoutine->Stop();
}

engine::Routine SkarnOutOfTurnsWindowController::CountDown()
{
    while (_countdownElapsed <= CountDownTime)
    {
        BonusMovesFillImage->SetFillAmount(1 - _countdownElapsed / CountDownTime);
        if (VideoToggle && !VideoToggle->State() && VideoButton->IsVideoAndRewardReady())
            VideoToggle->SetState(true);
        // The window may have opened behind a video that began before.
        const auto* ads = vexa::AGame::Service<vexa::IAds>();
        if (!ads || !ads->IsRewardedVideoPlaying())
            _countdownElapsed += engine::Clock::Get().UnscaledDeltaTime();
        co_await engine::NextFrame();
    }
    EndLevel();
}

void SkarnOutOfTurnsWindowController::OnVideoResult(bool watched)
{
    if (!watched)
        return EndLevel();
    if (_isDecided)
        return;
    _isDecided = true;
    ToggleCountdown();
    CloseWindow({}, [moves = _bonusMoves](const vexa::WindowReturnData&) { Tell(AddBonusMovesEvent(moves)); });
}

void SkarnOutOfTurnsWindowController::EndLevel()
{
    if (_isDecided)
        return;
    _isDecided = true;
    CloseWindow();
    Tell(LevelEndedEvent(false));
}

void SkarnOutOfTurnsWindowController::Describe(engine::TypeDescription<SkarnOutOfTurnsWindowController>& type)
{
    using Self = SkarnOutOfTurnsWindowController;
    type.Extends<WindowControllerExtended>();
    type.Field("CountDownTime", &Self::CountDownTime);
    type.Field("DefaultBonusMoves", &Self::DefaultBonusMoves);
    type.Field("VideoButton", &Self::VideoButton);
    type.Field("VideoToggle", &Self::VideoToggle);
    type.Field("EndButton", &Self::EndButton);
    type.Field("BonusMovesText", &Self::BonusMovesText);
    type.Field("BonusMovesFillImage", &Self::BonusMovesFillImage);
}

} // namespace skarn
