#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "money/windows/ExtendedControllers.h"
#include "services/adverts/VideoButton.h"

namespace skarn
{

/// Offers more moves for a video while a ring runs empty. Then the level is lost, as it is when the player stops. Its
/// context is the number of moves.
class SkarnOutOfTurnsWindowController : public WindowControllerExtended
{
public:
    /// Seconds, whatever the game's speed.
    float CountDownTime = 7;
    std::int32_t DefaultBonusMoves = 5;
    engine::Ref<skarn::VideoButton> VideoButton;
    /// Off while there is no video: it promises one.
    engine::Ref<vexa::AToggleableBehaviour> VideoToggle;
    engine::Ref<engine::Button> EndButton;
    engine::Ref<engine::Label> BonusMovesText;
    engine::Ref<engine::Image> BonusMovesFillImage;

    void PrepareToOpenWindow(const engine::Value& context) override;
    void OnWindowReady() override { ToggleCountdown(); }
    void OnWindowFocusChange(bool hasFocus) override;

    static void Describe(engine::TypeDescription<SkarnOutOfTurnsWindowController>& type);

protected:
    void OnShow() override;
    void OnHide() override;
    void OnApplicationPause(bool paused) override;

private:
    /// It stands still while the player can't decide.
    void ToggleCountdown();
    engine::Routine CountDown();
    void OnVideoResult(bool watched);
    void EndLevel();

    engine::RoutineHandle _countdownRoutine;
    int _bonusMoves = 0;
    float _countdownElapsed = 0;
    bool _isPaused = false;
    bool _isDecided = false;
    engine::Connections _clicks;
};

} // namespace skarn
