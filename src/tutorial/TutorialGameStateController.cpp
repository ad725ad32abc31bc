#include "tutorial/TutorialGameStateController.h"

#include "engine/describe/TypeDescription.h"
#include "foundation/sequencing/CallbackSequenceAction.h"
#include "hexmap/camera/CameraController.h"
#include "level/heroes/SkarnPlayerMana.h"
#include "progress/GlobalData.h"
#include "services/analytics/IAnalytics.h"
#include "tutorial/TutorialEvents.h"
#include "view/screens/ScreenManager.h"

#include <algorithm>

namespace skarn
{
namespace
{

constexpr float SecondsToEnd = 0.5f;
/// So much the hero's bar lacks when the lesson begins.
constexpr int ManaLeftToWin = 2;

void LogOnboarding(const std::string& id)
{
    auto* analytics = vexa::AGame::Service<vexa::IAnalytics>();
    if (analytics && !id.empty())
        analytics->LogEvent("onboarding", "ID", id);
}

} // namespace

void TutorialGameStateController::OnStarted()
{
    SkarnGameStateController::OnStarted();
    if (auto* bus = MapEventAggregator())
        bus->Register(this, &TutorialGameStateController::HandleBoosterActivatedEvent);
}

void TutorialGameStateController::StartGame()
{
    StartingGame = true;
    PrepareGame();
    if (TutorialPreset->TeachesMana)
    {
        LevelWorld->PlayerMana->AddPlayerMana(std::max(LevelWorld->PlayerMana->CellsToCastSpell - ManaLeftToWin, 0),
                                              {});
    }
    if (auto* camera = vexa::AGame::Service<vexa::CameraController>())
        camera->EnablePlayerControls(false);
    LogOnboarding("tut_start");
    GoToStep(0);
    StartingGame = false;
    MapSequencer()->AppendMapEvent(std::make_shared<vexa::CallbackSequenceAction>(
        this, [this] { ShowStart(); }, std::uint16_t{2}));
}

bool TutorialGameStateController::AcceptsMoves() const
{
    return !_isEnding && dynamic_cast<const AMoveState*>(_currentState.get());
}

bool TutorialGameStateController::CanTap(SkarnHexCell& cell) const
{
    const auto* move = dynamic_cast<const AMoveState*>(_currentState.get());
    return AcceptsMoves() && move->CanConvert(cell) && cell.IsNeighbouringCell();
}

void TutorialGameStateController::OnMoveBegins()
{
    _hasActed = true;
    MapEventAggregator()->Trigger(TutorialHighlightCellsEvent());
    MapEventAggregator()->Trigger(TutorialStepCompletedEvent());
}

void TutorialGameStateController::HandleBoosterActivatedEvent(const BoosterActivatedEvent&)
{
    if (!_currentState || _currentState->Ends != TutorialStepEnd::Spell)
        return;
    _hasActed = true;
    MapEventAggregator()->Trigger(TutorialStepCompletedEvent());
}

void TutorialGameStateController::CheckEndGameCondition()
{
    if (auto* check = vexa::AGame::Service<ITurnEndedCheck>())
        check->DoOnTurnEndedCheck();
    if (!std::exchange(_hasActed, false) || !_currentState || _isEnding)
        return;
    if (LevelWorld->ConvertedAll())
        return GoToLastStep();
    const bool isOver = _currentState->Ends == TutorialStepEnd::Move || _currentState->Ends == TutorialStepEnd::Spell;
    if (!isOver)
        LogOnboarding(_currentState->MoveOnboardingID);
    if (isOver && _step + 2 == TutorialPreset->Steps.size())
        GoToLastStep();
    else
        // The same step once more shows where to tap next.
        GoToStep(_step + isOver);
}

void TutorialGameStateController::GoToLastStep()
{
    if (std::exchange(_isEnding, true) || _step + 1 >= TutorialPreset->Steps.size())
        return;
    MapSequencer()->Append(std::make_shared<vexa::CallbackSequenceAction>(
        this, [this] { GoToStep(TutorialPreset->Steps.size() - 1); }, SecondsToEnd));
}

bool TutorialGameStateController::Continue()
{
    if (!_currentState || !_currentState->IsTapToContinue())
        return true;
    if (_step + 1 >= TutorialPreset->Steps.size())
    {
        // Those who only repeat the first lesson have learned it before.
        if (!GlobalData::ApplicationData().TutorialPlayed)
            LogOnboarding(_currentState->OnboardingID);
        return false;
    }
    MapEventAggregator()->Trigger(TutorialStepCompletedEvent());
    GoToStep(_step + 1);
    return true;
}

void TutorialGameStateController::GoToStep(std::size_t step)
{
    const auto old = _currentState;
    if (old)
    {
        if (step != _step)
            LogOnboarding(old->OnboardingID);
        old->OnStateExit(*LevelWorld);
    }
    _step = step;
    _currentState = TutorialPreset->Steps.at(step);
    _currentState->OnStateEnter(*LevelWorld);
    MapEventAggregator()->Trigger(TutorialStateChangedEvent(_currentState.get(), old.get()));
}

/// The lesson begins anew.
void TutorialGameStateController::HandleRestartLevelEvent(const SkarnRestartLevelEvent&)
{
    if (auto* screens = vexa::AGame::Service<vexa::ScreenManager>())
        screens->ChangeScreen(screens->CurrentScreenID(), RestartArguments);
}

void TutorialGameStateController::Describe(engine::TypeDescription<TutorialGameStateController>& type)
{
    type.Extends<SkarnGameStateController>();
}

} // namespace skarn
