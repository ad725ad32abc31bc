#pragma once

#include "level/turns/ABaseSkarnGameStateController.h"
#include "view/screens/ParentViewBehaviour.h"
#include "view/windows/WindowDetail.h"

namespace engine
{
class Animator;
class Button;
class CanvasGroup;
class Image;
class Label;
} // namespace engine

namespace skarn
{

class BoosterButtonController;
class SkarnAutoCameraButtonControler;
class SkarnIngameTopUI;
class SkarnNavigationUIController;
class SpeedUpButtonController;
class WalletChunksWrapper;

/// Everything that lies over the map while a level is played, and the windows that a level opens. Levels and lessons
/// use it.
class SkarnGameUIController : public vexa::ParentViewBehaviour
{
public:
    static constexpr const char* QuitMapEventID = "__quitMap";

    /// Black until the level starts.
    engine::Ref<engine::Image> ScreenCover;
    /// Between the bar at the top and the buttons: the camera shows all land there.
    engine::Ref<engine::RectTransform> MapRoom;
    engine::Ref<SkarnNavigationUIController> MainUI;
    engine::Ref<SkarnIngameTopUI> IngameTopUIController;
    /// Hears what land is won, and lets it fly to the progress.
    engine::Ref<WalletChunksWrapper> ProgressChunks;
    engine::Ref<engine::CanvasGroup> TopGroup;
    /// All the rest over the map.
    engine::Ref<engine::CanvasGroup> ControlsGroup;
    engine::Ref<engine::CanvasGroup> PauseGroup;
    engine::Ref<engine::Button> PauseButton;
    engine::Ref<SkarnAutoCameraButtonControler> AutoCameraController;
    engine::Ref<SpeedUpButtonController> SpeedUpController;
    engine::Ref<BoosterButtonController> BoosterController;
    engine::Ref<vexa::WindowDefinition> AfterLevelWindow;
    engine::Ref<vexa::WindowDefinition> OutOfTurnsWindow;
    engine::Ref<vexa::WindowDefinition> PauseWindow;
    /// Over the whole screen while nobody may act: a tap brings what plays to its end. It hurries the end of the level.
    engine::Ref<engine::Button> TapCatchButton;
    /// With the boolean "LevelCompleted".
    engine::Ref<engine::Animator> CanvasAnimator;

    // --- The combo: it appears at 2 and grows with each further one ---

    engine::Ref<engine::Label> ComboCounterText;
    /// Where it waits for the next move, and hides no land.
    engine::Ref<engine::RectTransform> ComboAside;
    std::string ComboTerm;
    float ComboDelay = 0.8f;
    float ComboPunchDuration = 0.6f;
    std::int32_t ComboVibrato = 2;
    float ComboPunchScale = 1.6f;
    float ComboOutDuration = 1;

    void Initialize(ABaseSkarnGameStateController& gameStateController);
    void ShowPauseWindow();
    /// Leaves the map alone with the window in front.
    void OnScreenFocusChange(bool hasFocus);

    static void Describe(engine::TypeDescription<SkarnGameUIController>& type);

protected:
    void OnStarted() override;
    void HandleGameEvent(const std::string& eventID, bool& stopPropagation, const engine::Value& param) override;

private:
    void HandleGameStateChanged(const vexa::GameStateChangedEvent&) { DisplayUI(); }
    void HandleUpdateUIEvent(const UpdateUIEvent&) { DisplayUI(); }
    void HandleLevelEndedEvent(const LevelEndedEvent&);
    void HandleLevelCompletedEvent(const ShowAfterLevelWindowEvent& event);
    void HandleOutOfTurnsEvent(const OutOfTurnsEvent& event);
    void HandleComboCounterEvent(const ComboCounterEvent& event);
    void HandleToggleControlButtons(const ToggleControlButtonsEvent& event);
    void HandleTapCatcherClick();
    void CatchTaps(bool on);
    /// Those over the map.
    void ShowButtons(bool shown);
    void DisplayUI();
    void UpdateCombo();
    void AnimateComboCounterPunch(float delay, float scaleDelta);
    void PutComboAside();
    void AnimateComboCounterOut();
    void ResetComboCounter();

    engine::Ref<ABaseSkarnGameStateController> _gameStateController;
    vexa::WindowDetailHandle _afterLevelWindowDetail;
    bool _isOutOfTurns = false;
    bool _wasOfferedMoves = false;
    bool _hasEnded = false;
    int _comboCounter = 0;
    float _currentTargetScale = 1;
    glm::vec2 _comboPlace{0};
    bool _isComboEnding = false;
};

} // namespace skarn
