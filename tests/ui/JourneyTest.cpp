#include "campaign/SkarnLevelManager.h"
#include "level/turns/SkarnGameStateController.h"
#include "tutorial/TutorialScreenController.h"
#include "ui/afterlevel/SkarnAfterLevelWindowController.h"
#include "ui/campaign/SkarnCampaignScreenController.h"
#include "ui/gifts/GiftWindowController.h"
#include "ui/menu/SkarnMenuScreenController.h"
#include "ui/PlayedGame.h"

#include <gmock/gmock.h>

namespace skarn
{
namespace
{

/// A new player, who follows the hints and always wants to go on.
class JourneyTest : public PlayedGame
{
protected:
    static vexa::ScreenManager& Screens() { return Service<vexa::ScreenManager>(); }
    static void PressIfShown(const engine::Ref<engine::Button>& button)
    {
        if (button && button->GetSceneObject().ActiveInHierarchy())
            button->Press();
    }

    void Hear(const ShowPlayHintEvent& hint) { _hint = hint; }

    void Step()
    {
        const auto window = Windows().GetTopWindow();
        if (window)
            return StepInWindow(*window->WindowController());
        const std::string screen = Screens().CurrentScreenID();
        if (Screens().IsChanging())
            return;
        if (screen == "SkarnMenu")
            return PressIfShown(OnScreen<SkarnMenuScreenController>().PlayButton);
        if (screen == "SkarnCampaignMenu")
        {
            const auto& campaign = OnScreen<SkarnCampaignScreenController>();
            const int next = GlobalData::MainCampaignData()->GetCompletedLevelsCount();
            return campaign.Buttons[static_cast<std::size_t>(next)]->View->NewGameButton->Press();
        }
        if (screen == "SkarnLevel")
            Move();
        else if (screen == "TutorialLevel")
            StepInLesson();
    }
    static void StepInWindow(vexa::BaseWindowController& window)
    {
        if (auto* result = dynamic_cast<SkarnAfterLevelWindowController*>(&window))
            for (const auto* button :
                 {&result->ContinueNoBonusBtn, &result->NoThanksBtn, &result->NextLevelBtn, &result->AgainBtn})
                PressIfShown(*button);
        else if (auto* gift = dynamic_cast<GiftWindowController*>(&window))
            gift->HandleBackKeyPress();
        else
            window.CloseWindow();
    }
    void StepInLesson()
    {
        auto& lesson = OnScreen<TutorialScreenController>();
        const ABaseTutorialState* state = lesson.GameController->Rules().CurrentTutorialState();
        if (state && state->IsTapToContinue())
            lesson.GameController->HintsController->HintButtonContinue->Press();
        else if (state && state->Ends == TutorialStepEnd::Spell)
            lesson.GameController->HintsController->BoosterButtonController->Button->Press();
        else
            TapAnyEdge();
    }
    /// The first cell beside the region.
    static void TapAnyEdge()
    {
        const auto& world = OnScreen<SkarnGameWorld>();
        for (SkarnHexCell* cell : world.RevealedUnownedCells())
            if (cell->IsConvertible() && cell->IsNeighbouringCell())
                Service<vexa::IMapEventAggregator>().Trigger(
                    vexa::CellClickedEvent(cell, cell->GetTransform().Position()));
    }
    void Move()
    {
        auto& bus = Service<vexa::IMapEventAggregator>();
        if (&bus != _bus)
        {
            _bus = &bus;
            bus.Register(this, &JourneyTest::Hear);
        }
        const auto& rules = OnScreen<SkarnGameStateController>();
        if (!rules.IsInState<vexa::WaitingForInputState>())
            return;
        if (!_hint)
            return TapAnyEdge();
        const ShowPlayHintEvent hint = *std::exchange(_hint, std::nullopt);
        if (hint.HintType == ShowPlayHintEvent::Type::Biome)
            bus.Trigger(PlayerChangedBiomeEvent(rules.CurrentPlayer(), hint.Biome));
        else
            bus.Trigger(PlayerChangedHeightEvent(rules.CurrentPlayer(),
                                                 hint.HintType == ShowPlayHintEvent::Type::HeightUp ? 1 : -1));
    }

private:
    std::optional<ShowPlayHintEvent> _hint;
    const void* _bus = nullptr;
};

TEST_F(JourneyTest, GoesFromLevelToLevel)
{
    const engine::LogCapture log;
    const auto won = [] { return GlobalData::MainCampaignData()->GetCompletedLevelsCount(); };
    for (int step = 0; step < 3000 && won() < 12; ++step)
    {
        Step();
        Frames(20);
    }
    EXPECT_GE(won(), 12) << "stuck on " << Screens().CurrentScreenID() << " with " << Windows().OpenedWindows().size()
                         << " windows";
    EXPECT_THAT(log.Lines(), testing::Each(testing::StartsWith("Analytics:")));
}

TEST_F(JourneyTest, StartsOneLevelAtATime)
{
    auto& levels = Service<SkarnLevelManager>();
    levels.GenerateLevel(0, 0, true);
    const int heights = levels.WorldPresets[0]->MapGenerator->GetHeightsCount();
    levels.GenerateLevel(0, 19, true);
    Frames(60);
    EXPECT_EQ(OnScreen<SkarnGameWorld>().Data().LevelNumber(), 0);
    EXPECT_EQ(OnScreen<SkarnGameWorld>().Data().NumberOfHeights(), heights);
    EXPECT_FALSE(GlobalData::MainCampaignData()->TryGetLevelData(19));
}

} // namespace
} // namespace skarn
