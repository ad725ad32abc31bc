#include "ui/windows/PauseWindowController.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "view/windows/WindowManager.h"

namespace skarn
{
namespace
{

/// As long as the question needs to dim the level itself.
constexpr float StepBackSeconds = 0.18f;

} // namespace

void PauseWindowController::OnShow()
{
    ALeavingWindowController::OnShow();
    SetButtons(true);
}

void PauseWindowController::OnHide()
{
    ALeavingWindowController::OnHide();
    SetButtons(false);
}

void PauseWindowController::SetButtons(bool on)
{
    _clicks.Clear();
    RestartBtn->SetInteractable(on);
    MainMenuBtn->SetInteractable(on);
    if (!on)
        return;
    _clicks.Add(RestartBtn->OnClick, this, &PauseWindowController::OnRestartClick);
    _clicks.Add(MainMenuBtn->OnClick, this, &PauseWindowController::OnMainMenuClick);
}

void PauseWindowController::OnRestartClick()
{
    Ask(RestartLevelConfirmation.Get(), &PauseWindowController::Restart);
}

void PauseWindowController::OnMainMenuClick()
{
    Ask(QuitLevelConfirmation.Get(), &PauseWindowController::Quit);
}

void PauseWindowController::Ask(vexa::ConfirmationWindowSetup* question, void (PauseWindowController::*onYes)())
{
    SetButtons(false);
    auto* windows = vexa::AGame::Service<vexa::WindowManager>();
    const auto asked = windows ? windows->OpenWindowOnRoot(ConfirmationWindow.Get(), question) : nullptr;
    if (!asked)
        return SetButtons(true);
    StepBack(true);
    asked->OnClosing.Add(this,
                         [this, onYes](vexa::WindowDetail&, const vexa::WindowReturnData& answer)
                         {
                             if (answer.Result == engine::Value(true))
                                 (this->*onYes)();
                             else
                                 OnStayed();
                         });
}

void PauseWindowController::OnStayed()
{
    SetButtons(true);
    StepBack(false);
}

void PauseWindowController::StepBack(bool back)
{
    if (auto* group = GetSceneObject().GetComponent<engine::CanvasGroup>())
        engine::TweenAlpha(*group, back ? 0 : 1, StepBackSeconds)->SetUnscaledTime();
}

void PauseWindowController::Describe(engine::TypeDescription<PauseWindowController>& type)
{
    type.Extends<WindowControllerExtended>();
    type.Field("RestartBtn", &PauseWindowController::RestartBtn);
    type.Field("MainMenuBtn", &PauseWindowController::MainMenuBtn);
    type.Field("ConfirmationWindow", &PauseWindowController::ConfirmationWindow);
    type.Field("QuitLevelConfirmation", &PauseWindowController::QuitLevelConfirmation);
    type.Field("RestartLevelConfirmation", &PauseWindowController::RestartLevelConfirmation);
}

} // namespace skarn
