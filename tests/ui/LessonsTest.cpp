#include "campaign/SkarnLevelManager.h"
#include "tutorial/TutorialScreenController.h"
#include "ui/PlayedGame.h"

#include <gmock/gmock.h>

namespace skarn
{
namespace
{

/// Somebody who does only what the words, the hand and the shining land say.
class LessonsTest : public PlayedGame
{
protected:
    static vexa::ScreenManager& Screens() { return Service<vexa::ScreenManager>(); }
    void Listen() { Service<vexa::IMapEventAggregator>().Register(this, &LessonsTest::OnHighlight); }
    void OnHighlight(const TutorialHighlightCellsEvent& event)
    {
        _target = event.CellsToHighlight.size() == 1 ? event.CellsToHighlight.front() : nullptr;
    }
    /// True when the level opens to which the lesson leads.
    bool Play()
    {
        auto& screen = OnScreen<TutorialScreenController>();
        TutorialHintsController& hints = *screen.GameController->HintsController;
        Listen();
        for (int tries = 0; tries < 60 && !Screens().IsChanging() && Screens().CurrentScreenID() == "TutorialLevel";
             ++tries)
        {
            const ABaseTutorialState* state = screen.GameController->Rules().CurrentTutorialState();
            if (state && state->IsTapToContinue())
                Press(hints.HintButtonContinue);
            else if (state && state->Ends == TutorialStepEnd::Spell)
                Press(hints.BoosterButtonController->Button);
            else if (_target)
                Service<vexa::IMapEventAggregator>().Trigger(
                    vexa::CellClickedEvent(_target.Get(), _target->GetTransform().Position()));
            Frames(40);
        }
        Frames(60);
        return Screens().CurrentScreenID() == "SkarnLevel";
    }

private:
    engine::Ref<SkarnHexCell> _target;
};

TEST_F(LessonsTest, LeadWhoeverFollowsThemToTheLevel)
{
    const auto& levels = Service<SkarnLevelManager>();
    for (const TutorialBeforeLevel& lesson : levels.TutorialsBeforeLevelDefinition)
    {
        SCOPED_TRACE(std::to_string(lesson.WorldIndex + 1) + "-" + std::to_string(lesson.LevelNumber + 1));
        Service<SkarnLevelManager>().GenerateLevel(lesson.WorldIndex, lesson.LevelNumber, false);
        Frames(60);
        ASSERT_EQ(Screens().CurrentScreenID(), "TutorialLevel");
        ASSERT_TRUE(Play());
    }
}

} // namespace
} // namespace skarn
