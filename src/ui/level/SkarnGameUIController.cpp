#include "ui/level/SkarnGameUIController.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/Animator.h"
#include "engine/motion/TransformTweens.h"
#include "engine/motion/UiTweens.h"
#include "engine/text/Languages.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/Button.h"
#include "level/SkarnGame.h"
#include "money/flyins/WalletChunks.h"
#include "ui/level/AfterLevelArgs.h"
#include "ui/level/BoosterButtonController.h"
#include "ui/level/SkarnIngameTopUI.h"
#include "ui/level/SkarnMapUI.h"
#include "ui/level/SkarnNavigationUIController.h"
#include "ui/level/SpeedButtons.h"
#include "view/windows/WindowManager.h"

#include <stdexcept>

namespace skarn
{

namespace
{

constexpr float FadeSeconds = 0.2f;
/// Of the level's end, for those who have seen enough of it.
constexpr float HurriedTimeScale = 7;

/// How large the text of a combo is: it never gets twice as large.
float GetTargetScale(int combo)
{
    const float rest = 1 - 1 / static_cast<float>(combo);
    return 1 + rest * rest;
}

vexa::WindowDetailHandle Open(const engine::Ref<vexa::WindowDefinition>& window, const engine::Value& context = {})
{
    vexa::WindowManager* windows = SkarnGame::WindowManager();
    return window && windows ? windows->OpenWindowOnRoot(window.Get(), context) : nullptr;
}

void Fade(const engine::Ref<engine::CanvasGroup>& group, bool shown)
{
    if (group)
        engine::FadeTo(*group, shown ? 1 : 0, FadeSeconds);
}

} // namespace

void SkarnGameUIController::OnStarted()
{
    if (auto* bus = vexa::AGame::Service<vexa::IMapEventAggregator>())
    {
        bus->Register(this, &SkarnGameUIController::HandleGameStateChanged);
        bus->Register(this, &SkarnGameUIController::HandleUpdateUIEvent);
        bus->Register(this, &SkarnGameUIController::HandleLevelEndedEvent);
        bus->Register(this, &SkarnGameUIController::HandleLevelCompletedEvent);
        bus->Register(this, &SkarnGameUIController::HandleOutOfTurnsEvent);
        bus->Register(this, &SkarnGameUIController::HandleComboCounterEvent);
        bus->Register(this, &SkarnGameUIController::HandleToggleControlButtons);
    }
    if (PauseButton)
        PauseButton->OnClick.Add(this, &SkarnGameUIController::ShowPauseWindow);
    if (TapCatchButton)
        TapCatchButton->OnClick.Add(this, &SkarnGameUIController::HandleTapCatcherClick);
}

void SkarnGameUIController::Initialize(ABaseSkarnGameStateController& gameStateController)
{
    _gameStateController = &gameStateController;
    gameStateController.MapRoom = MapRoom;
    IngameTopUIController->Initialize(gameStateController);
    MainUI->Initialize(gameStateController);
    if (AutoCameraController)
        AutoCameraController->Initialize(gameStateController);
    if (SpeedUpController)
        SpeedUpController->Initialize(gameStateController);
    if (BoosterController)
        BoosterController->Initialize(gameStateController, gameStateController.World()->ShouldEnableMana());
    if (ComboCounterText)
        _comboPlace = engine::RectTransform::On(ComboCounterText->GetSceneObject()).AnchoredPosition();
    ResetComboCounter();
}

void SkarnGameUIController::ShowPauseWindow()
{
    // Who left before the result would miss what the level brings.
    if (_hasEnded && !_afterLevelWindowDetail)
        return HandleTapCatcherClick();
    Open(PauseWindow);
}

void SkarnGameUIController::OnScreenFocusChange(bool hasFocus)
{
    // Who is asked for more moves wants to see how little is missing.
    Fade(TopGroup, hasFocus || _isOutOfTurns);
    ShowButtons(hasFocus && !_hasEnded);
    _isOutOfTurns = _isOutOfTurns && !hasFocus;
}

void SkarnGameUIController::ShowButtons(bool shown)
{
    Fade(PauseGroup, shown);
    Fade(ControlsGroup, shown);
}

void SkarnGameUIController::HandleLevelEndedEvent(const LevelEndedEvent& event)
{
    _hasEnded = true;
    ShowButtons(false);
    CatchTaps(true);
    // Who wanted no more moves knows how it ends, and who hurried the last one is still in a hurry.
    if ((!event.Won && _wasOfferedMoves) || _gameStateController->IsHurried())
        HandleTapCatcherClick();
}

void SkarnGameUIController::HandleLevelCompletedEvent(const ShowAfterLevelWindowEvent& event)
{
    if (_afterLevelWindowDetail)
        return;
    MainUI->ToggleSpeedUpButton(false);
    _afterLevelWindowDetail = Open(AfterLevelWindow, std::make_shared<AfterLevelArgs>(event));
    // The window shows the hero large: two of them would be one too many.
    const auto& hero = _gameStateController ? _gameStateController->World()->PlayerHeroUnit : nullptr;
    if (hero && hero->Graphic() && hero->Graphic()->ModelTransform())
        engine::TweenScale(*hero->Graphic()->ModelTransform(), 0, FadeSeconds);
}

void SkarnGameUIController::HandleOutOfTurnsEvent(const OutOfTurnsEvent& event)
{
    _wasOfferedMoves = event.PossibleExtraTurns;
    if (!event.PossibleExtraTurns)
        return;
    MainUI->ToggleSpeedUpButton(false);
    // Opening takes the focus from the screen.
    _isOutOfTurns = true;
    _isOutOfTurns = Open(OutOfTurnsWindow, event.BonusMoves) != nullptr;
}

void SkarnGameUIController::HandleGameEvent(const std::string& eventID, bool& stopPropagation,
                                            const engine::Value& param)
{
    if (eventID != QuitMapEventID)
        return ParentViewBehaviour::HandleGameEvent(eventID, stopPropagation, param);
    stopPropagation = true;
    if (auto* bus = vexa::AGame::Service<vexa::IMapEventAggregator>())
        bus->Trigger(QuitMapEvent());
}

void SkarnGameUIController::CatchTaps(bool on)
{
    if (TapCatchButton)
        TapCatchButton->GetSceneObject().SetActive(on);
}

void SkarnGameUIController::DisplayUI()
{
    if (!_gameStateController)
        return;
    if (_gameStateController->IsInState<vexa::GameOverState>())
    {
        if (CanvasAnimator)
            CanvasAnimator->SetBool("LevelCompleted", true);
        return MainUI->SetGameOverState();
    }
    const auto* player = _gameStateController->CurrentPlayer();
    const bool isLocal = player && player->IsLocalPlayer();
    MainUI->GetSceneObject().SetActive(isLocal);
    CatchTaps(!isLocal || _hasEnded);
}

void SkarnGameUIController::HandleTapCatcherClick()
{
    auto* sequencer = vexa::AGame::Service<vexa::IMapSequencer>();
    if (sequencer && _hasEnded)
    {
        MainUI->ToggleSpeedUpButton(false);
        return sequencer->SetTimeScale(HurriedTimeScale);
    }
    const auto track = sequencer ? sequencer->GetMapEventTrack() : nullptr;
    if (track && track->IsPlaying())
        track->CompleteOnlyPlayingSequences();
}

// --- The combo ---

void SkarnGameUIController::HandleComboCounterEvent(const ComboCounterEvent& event)
{
    switch (event.Type)
    {
    case ComboEventType::Reset:
        return AnimateComboCounterOut();
    case ComboEventType::Increment:
        break;
    default:
        throw std::out_of_range("ComboEventType");
    }
    if (!ComboCounterText || !_gameStateController || event.NewCombo < 1)
        return;
    if (_isComboEnding)
        ResetComboCounter();
    _comboCounter = event.NewCombo;
    UpdateCombo();
    const float previousScale = _currentTargetScale;
    _currentTargetScale = GetTargetScale(_comboCounter);
    if (_comboCounter >= 2)
        AnimateComboCounterPunch(_gameStateController->World()->IsSpedUp() ? 0 : ComboDelay,
                                 _currentTargetScale - previousScale);
}

void SkarnGameUIController::HandleToggleControlButtons(const ToggleControlButtonsEvent& event)
{
    if (event.IsActive && _currentTargetScale > 1 && !_isComboEnding)
        PutComboAside();
    auto* map = _gameStateController
                    ? dynamic_cast<SkarnMapUI*>(_gameStateController->World()->WorldGraphics->GetMapUI())
                    : nullptr;
    if (map && map->CharacterUI())
        map->CharacterUI()->ResizeHero(event.IsActive ? _gameStateController->HeroSizeWhileChoosing() : 1);
}

void SkarnGameUIController::UpdateCombo()
{
    ComboCounterText->SetText(engine::Languages::Get().Translate(ComboTerm) + "\n<size=190%><color=#FFDB5C>×" +
                              std::to_string(_comboCounter) + "</color></size>");
}

void SkarnGameUIController::AnimateComboCounterPunch(float delay, float scaleDelta)
{
    engine::Transform& transform = ComboCounterText->GetTransform();
    auto sequence = engine::TweenSequence::Make();
    sequence->SetTarget(ComboCounterText.Get());
    sequence->SetOwner(this);
    sequence->Insert(delay,
                     engine::TweenPunchScale(transform, glm::vec3(ComboPunchScale), ComboPunchDuration, ComboVibrato));
    sequence->Insert(delay, engine::TweenScaleBy(transform, glm::vec3(scaleDelta), ComboPunchDuration));
    sequence->InsertCallback(delay, {this, &SkarnGameUIController::UpdateCombo});
    if (_comboCounter == 2)
        sequence->Insert(delay, engine::TweenAlpha(*ComboCounterText, 1, 0.3f));
}

void SkarnGameUIController::PutComboAside()
{
    constexpr float Seconds = 0.3f;
    engine::Transform& transform = ComboCounterText->GetTransform();
    engine::Tweens::Get().Kill(ComboCounterText.Get());
    auto sequence = engine::TweenSequence::Make();
    sequence->SetTarget(ComboCounterText.Get());
    sequence->SetOwner(this);
    sequence->Insert(0, engine::TweenAlpha(*ComboCounterText, 1, Seconds));
    sequence->Insert(0, engine::TweenPosition(transform, ComboAside->Position(), Seconds));
    sequence->Insert(0, engine::TweenScale(transform, ComboAside->LocalScale(), Seconds));
}

void SkarnGameUIController::AnimateComboCounterOut()
{
    if (!ComboCounterText)
        return;
    _isComboEnding = true;
    engine::Tweens::Get().Kill(ComboCounterText.Get());
    engine::TweenAlpha(*ComboCounterText, 0, ComboOutDuration)
        ->OnComplete.Add(this, &SkarnGameUIController::ResetComboCounter);
}

void SkarnGameUIController::ResetComboCounter()
{
    _isComboEnding = false;
    _currentTargetScale = 0;
    if (!ComboCounterText)
        return;
    engine::Tweens::Get().Kill(ComboCounterText.Get());
    ComboCounterText->SetAlpha(0);
    ComboCounterText->GetTransform().SetLocalScale(glm::vec3(1));
    engine::RectTransform::On(ComboCounterText->GetSceneObject()).SetAnchoredPosition(_comboPlace);
}

void SkarnGameUIController::Describe(engine::TypeDescription<SkarnGameUIController>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("ScreenCover", &SkarnGameUIController::ScreenCover);
    type.Field("MapRoom", &SkarnGameUIController::MapRoom);
    type.Field("MainUI", &SkarnGameUIController::MainUI);
    type.Field("IngameTopUIController", &SkarnGameUIController::IngameTopUIController);
    type.Field("ProgressChunks", &SkarnGameUIController::ProgressChunks);
    type.Field("TopGroup", &SkarnGameUIController::TopGroup);
    type.Field("ControlsGroup", &SkarnGameUIController::ControlsGroup);
    type.Field("PauseGroup", &SkarnGameUIController::PauseGroup);
    type.Field("PauseButton", &SkarnGameUIController::PauseButton);
    type.Field("AutoCameraController", &SkarnGameUIController::AutoCameraController);
    type.Field("SpeedUpController", &SkarnGameUIController::SpeedUpController);
    type.Field("BoosterController", &SkarnGameUIController::BoosterController);
    type.Field("AfterLevelWindow", &SkarnGameUIController::AfterLevelWindow);
    type.Field("OutOfTurnsWindow", &SkarnGameUIController::OutOfTurnsWindow);
    type.Field("PauseWindow", &SkarnGameUIController::PauseWindow);
    type.Field("TapCatchButton", &SkarnGameUIController::TapCatchButton);
    type.Field("CanvasAnimator", &SkarnGameUIController::CanvasAnimator);
    type.Field("ComboCounterText", &SkarnGameUIController::ComboCounterText);
    type.Field("ComboAside", &SkarnGameUIController::ComboAside);
    type.Field("ComboTerm", &SkarnGameUIController::ComboTerm);
    type.Field("ComboDelay", &SkarnGameUIController::ComboDelay);
    type.Field("ComboPunchDuration", &SkarnGameUIController::ComboPunchDuration);
    type.Field("ComboVibrato", &SkarnGameUIController::ComboVibrato);
    type.Field("ComboPunchScale", &SkarnGameUIController::ComboPunchScale);
    type.Field("ComboOutDuration", &SkarnGameUIController::ComboOutDuration);
}

} // namespace skarn
