#pragma once

#include "level/turns/SkarnGameStateController.h"
#include "tutorial/TutorialPreset.h"
#include "view/screens/BaseScreenController.h"

namespace skarn
{

/// The rules of a lesson: those of a level, but a move needs a step that allows it, nothing can be lost, and nothing is
/// recorded. It leads from step to step.
class TutorialGameStateController : public SkarnGameStateController
{
public:
    engine::Ref<const skarn::TutorialPreset> TutorialPreset;
    /// With which the screen was opened.
    vexa::ScreenArguments RestartArguments;

    /// Null before the first step.
    const ABaseTutorialState* CurrentTutorialState() const { return _currentState.get(); }
    /// It is the player's turn to do what the step is about.
    bool IsActionAwaited() const
    {
        return _currentState && !_currentState->IsTapToContinue() && !_isEnding && !_hasActed;
    }
    /// The player wants to go on. False at the end of the lesson.
    bool Continue();
    bool HasTurnLimit() const override { return false; }

    static void Describe(engine::TypeDescription<TutorialGameStateController>& type);

protected:
    void OnStarted() override;
    void StartGame() override;
    bool CanTap(SkarnHexCell& cell) const override;
    bool AcceptsMoves() const override;
    void OnMoveBegins() override;
    int GetManaForMove(int wonCells) const override { return TutorialPreset->TeachesMana ? wonCells : 0; }
    bool ShouldShowHintImmediately(bool) const override { return false; }
    void CheckEndGameCondition() override;
    void HandleLevelEndedEvent(const LevelEndedEvent&) override { GoToLastStep(); }
    void HandleRestartLevelEvent(const SkarnRestartLevelEvent&) override;
    void HandleNextLevelEvent(const SkarnNextLevelEvent&) override {}

private:
    void HandleBoosterActivatedEvent(const BoosterActivatedEvent& event);
    void GoToStep(std::size_t step);
    /// A moment later, so that the player sees the last land join.
    void GoToLastStep();

    std::size_t _step = 0;
    std::shared_ptr<const ABaseTutorialState> _currentState;
    bool _hasActed = false;
    bool _isEnding = false;
};

} // namespace skarn
