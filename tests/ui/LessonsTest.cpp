#include "campaign/SkarnLevelManager.h"
#include "economy/CurrencyManager.h"
#include "engine/base/Log.h"
#include "tutorial/TutorialScreenController.h"
#include "ui/level/MoveButtons.h"
#include "ui/PlayedGame.h"

#include <gmock/gmock.h>

#include <set>

namespace skarn
{
namespace
{

/// Somebody who does only what the words and the hand say.
class LessonsTest : public PlayedGame
{
protected:
    static vexa::ScreenManager& Screens() { return Service<vexa::ScreenManager>(); }
    static void OpenLesson(const TutorialBeforeLevel& lesson)
    {
        Screens().ChangeScreen("TutorialLevel", {std::make_shared<TutorialBeforeLevel>(lesson)});
        Frames(60);
    }
    /// True when the level opens to which the lesson leads, or at the step that ends so.
    bool Play(std::optional<TutorialStepEnd> until = {})
    {
        auto& screen = OnScreen<TutorialScreenController>();
        TutorialHintsController& hints = *screen.GameController->HintsController;
        for (int tries = 0; tries < 60 && !Screens().IsChanging() && Screens().CurrentScreenID() == "TutorialLevel";
             ++tries)
        {
            const ABaseTutorialState* state = screen.GameController->Rules().CurrentTutorialState();
            if (state && state->Ends == until)
                return true;
            if (state && state->IsTapToContinue())
                Press(hints.HintButtonContinue);
            else if (state && state->Ends == TutorialStepEnd::Spell)
                Tap(hints.BoosterButtonController->Button);
            else if (hints.TapHintHand->GetSceneObject().ActiveSelf())
                Tap(PlaceOf(hints.TapHintHand->GetSceneObject()));
            Frames(40);
        }
        Frames(60);
        return Screens().CurrentScreenID() == "SkarnLevel";
    }
    bool TapEverything()
    {
        TutorialGameController& game = *OnScreen<TutorialScreenController>().GameController;
        const auto& cells = game.Rules().LevelWorld->Cells();
        for (int tries = 0; tries < 2000 && !Screens().IsChanging() && Screens().CurrentScreenID() == "TutorialLevel";
             ++tries)
        {
            SkarnHexCell* cell = cells[static_cast<std::size_t>(tries) * 7 % cells.size()];
            Service<vexa::IMapEventAggregator>().Trigger(vexa::CellClickedEvent(cell, cell->GetTransform().Position()));
            game.HintsController->HintButtonContinue->Press();
            game.HintsController->BoosterButtonController->Button->Press();
            for (const auto* arrow : engine::Scenes::Get().FindAll<SkarnChangeHeightButton>())
                arrow->GetSceneObject().GetComponent<engine::Button>()->Press();
            Frames(3);
        }
        Frames(100);
        return Screens().CurrentScreenID() == "SkarnLevel";
    }
};

TEST_F(LessonsTest, LeadWhoeverFollowsThemToTheLevel)
{
    const auto& levels = Service<SkarnLevelManager>();
    std::set<const ABaseTutorialPreset*> taught;
    for (const TutorialBeforeLevel& lesson : levels.TutorialsBeforeLevelDefinition)
    {
        SCOPED_TRACE(std::to_string(lesson.WorldIndex + 1) + "-" + std::to_string(lesson.LevelNumber + 1));
        Service<SkarnLevelManager>().GenerateLevel(lesson.WorldIndex, lesson.LevelNumber, false);
        Frames(60);
        // Each comes once, in whatever world it is first needed.
        const bool isNew = taught.insert(lesson.Tutorial.Get()).second;
        ASSERT_EQ(Screens().CurrentScreenID(), isNew ? "TutorialLevel" : "SkarnLevel");
        ASSERT_TRUE(!isNew || Play());
    }
}

TEST_F(LessonsTest, CostNoPotionOfThePlayersOwn)
{
    auto& money = Service<vexa::ICurrencyManager>();
    const vexa::CurrencyPocketInt& potions = *money.GetIntCurrencyPocket(std::string("mana_potion"));
    for (int own = 0; own < 3; ++own, money.AddCurrency(std::string("mana_potion"), 1, vexa::DirtyFlag::Manual))
    {
        OpenLesson(*Service<SkarnLevelManager>().TryGetTutorialBeforeLevel(0, 3));
        ASSERT_TRUE(Play());
        EXPECT_EQ(potions.Value(), own);
    }
}

/// Nobody meets water or a thing that no lesson has shown.
TEST_F(LessonsTest, ComeBeforeWhatTheyTeach)
{
    const auto& levels = Service<SkarnLevelManager>();
    std::set<const engine::Asset*> knownToAll;
    for (int world = 0; world < static_cast<int>(levels.WorldPresets.size()); ++world)
    {
        std::set<const engine::Asset*> known = knownToAll;
        const auto learn = [&](int level, std::set<const engine::Asset*>& learned)
        {
            if (const auto* lesson = levels.TryGetTutorialBeforeLevel(world, level))
                for (const engine::Asset* shown : std::initializer_list<const engine::Asset*>{
                         dynamic_cast<const TutorialPreset&>(*lesson->Tutorial).TutorialObjectPreset.Get(),
                         dynamic_cast<const TutorialPreset&>(*lesson->Tutorial).WaterPreset.Get()})
                    learned.insert(shown);
        };
        constexpr int CampaignAndOnceMore = 50 * MainCampaignSO::LevelsPerPage;
        for (int level = 0; level < CampaignAndOnceMore && !HasFailure(); ++level)
        {
            SCOPED_TRACE(std::to_string(world + 1) + "-" + std::to_string(level + 1));
            learn(level, known);
            const auto settings = levels.WorldPresets[world]->GetLevelSettings(level);
            for (const vexa::ObjectReplacement& thing : settings->SpecialObjects)
                EXPECT_TRUE(known.contains(thing.NewPreset->MapObject.Get())) << thing.NewPreset->Name();
            EXPECT_TRUE(!settings->WaterObstaclesEnabled ||
                        known.contains(engine::Content::Get().Find<vexa::TerrainTilePreset>("Water")));
        }
        // The next world opens with so many levels won here.
        if (world + 1 < static_cast<int>(levels.WorldPresets.size()))
            for (int level = 0; level < levels.WorldPresets[world + 1]->RequiredLevelsForUnlock(); ++level)
                learn(level, knownToAll);
    }
}

/// Somebody who reads nothing and taps everything there is, faster than the hand can point.
TEST_F(LessonsTest, LeadWhoeverTapsAnywhereToTheLevel)
{
    auto& levels = Service<SkarnLevelManager>();
    std::vector<TutorialBeforeLevel> lessons = levels.TutorialsBeforeLevelDefinition;
    lessons.push_back({levels.Tutorial1StatesPreset, 0, 0});
    for (const TutorialBeforeLevel& lesson : lessons)
    {
        SCOPED_TRACE(std::to_string(lesson.WorldIndex + 1) + "-" + std::to_string(lesson.LevelNumber + 1));
        OpenLesson(lesson);
        ASSERT_EQ(Screens().CurrentScreenID(), "TutorialLevel");
        ASSERT_TRUE(TapEverything());
    }
}

TEST_F(LessonsTest, PointAtLandOnAnotherScreenToo)
{
    OpenLesson(Service<SkarnLevelManager>().TutorialsBeforeLevelDefinition[1]);
    ASSERT_TRUE(Play(TutorialStepEnd::Move));
    Frames(60);
    engine::Screen::Get().SetSize({768, 1024});
    Frames(60);
    EXPECT_TRUE(Play());
}

/// No lesson of ours has such a step.
TEST_F(LessonsTest, CanBeAboutTheArrows)
{
    const TutorialBeforeLevel& heights = Service<SkarnLevelManager>().TutorialsBeforeLevelDefinition[1];
    auto byArrow = std::make_shared<ConvertUsingButton>();
    byArrow->Ends = TutorialStepEnd::Move;
    dynamic_cast<TutorialPreset&>(*heights.Tutorial).Steps[2] = byArrow;
    OpenLesson(heights);
    ASSERT_TRUE(Play(TutorialStepEnd::Move));
    Frames(60);
    const auto arrows = engine::Scenes::Get().FindAll<SkarnChangeHeightButton>();
    EXPECT_EQ(std::ranges::count_if(arrows, [](const auto* arrow)
                                    { return Tap(arrow->GetSceneObject().template GetComponent<engine::Button>()); }),
              1);
    EXPECT_TRUE(Play(TutorialStepEnd::MapWon));
    EXPECT_TRUE(Play());
}

/// The application ends in the middle of the first lesson, and is started again.
TEST_F(LessonsTest, LeadBackWhoeverLeft)
{
    SaveFolder fresh(false);
    for (int start = 0; start < 2; ++start)
    {
        fresh.StartAgain();
        StartGame(500, true);
        ASSERT_EQ(Screens().CurrentScreenID(), "TutorialLevel");
        Press(OnScreen<TutorialScreenController>().GameController->HintsController->HintButtonContinue);
    }
    EXPECT_TRUE(Play());
}

/// Whoever left the first lesson finds it before the first level. Each of its steps is told, so that one sees where new
/// players stop.
TEST_F(LessonsTest, WaitForWhoeverLeftTheFirstOne)
{
    const engine::LogCapture log;
    GlobalData::ApplicationData().TutorialPlayed = false;
    auto& levels = Service<SkarnLevelManager>();
    dynamic_cast<TutorialPreset&>(*levels.Tutorial1StatesPreset).Map = {"0H 1 0 1"};
    levels.GenerateLevel(0, 0, false);
    Frames(60);
    ASSERT_EQ(Screens().CurrentScreenID(), "TutorialLevel");
    EXPECT_TRUE(Play());

    std::vector<std::string> steps;
    for (const std::string& line : log.Lines())
        if (const auto at = line.find("ID=tut_"); at != std::string::npos)
            steps.push_back(line.substr(at + 3));
    EXPECT_THAT(steps, testing::ElementsAre("tut_start", "tut_1-intro", "tut_2-land", "tut_3-first_convert",
                                            "tut_4-next_convert", "tut_6-object_convert", "tut_5-end"));
}

} // namespace
} // namespace skarn
