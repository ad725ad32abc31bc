#pragma once

#include "engine/ui/widgets/Button.h"
#include "level/events/LevelEvents.h"
#include "money/windows/LeavingWindow.h"

namespace skarn
{

/// The level rests. The player may begin it anew or leave it, each after a question.
class PauseWindowController : public ALeavingWindowController
{
public:
    engine::Ref<engine::Button> RestartBtn;
    engine::Ref<engine::Button> MainMenuBtn;
    engine::Ref<vexa::WindowDefinition> ConfirmationWindow;
    engine::Ref<vexa::ConfirmationWindowSetup> QuitLevelConfirmation;
    engine::Ref<vexa::ConfirmationWindowSetup> RestartLevelConfirmation;

    static void Describe(engine::TypeDescription<PauseWindowController>& type);

protected:
    void OnShow() override;
    void OnHide() override;
    void OnStayed() override;

private:
    void OnRestartClick();
    void OnMainMenuClick();
    void Ask(vexa::ConfirmationWindowSetup* question, void (PauseWindowController::*onYes)());
    void Restart() { LeaveBy(SkarnRestartLevelEvent()); }
    void Quit() { LeaveBy(QuitMapEvent()); }
    void SetButtons(bool on);
    /// Makes room for the question.
    void StepBack(bool back);

    engine::Connections _clicks;
};

} // namespace skarn
