#include "ui/level/ActorButtons.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "hexmap/LevelTest.h"
#include "ui/turns/TurnViews.h"
#include "view/controls/Toggles.h"

using namespace vexa;
using engine::SceneObject;

namespace
{

class ActorButtonsTest : public test::LevelTest
{
protected:
    void SetUp() override
    {
        LevelTest::SetUp();
        Load(1, 1);
        Controller = &SceneObject::Create("controller").AddComponent<test::TestController>();
        Controller->TheWorld = World;
    }
    /// Tells how often an event comes.
    template <class Event>
    std::shared_ptr<int> Count()
    {
        auto count = std::make_shared<int>(0);
        Bus->Register<Event>({Controller, [count](const auto&) { ++*count; }});
        return count;
    }
    engine::Button& MakeButton() { return SceneObject::Create("button").AddComponent<engine::Button>(); }
    void Wait(double seconds)
    {
        for (int i = 0; i < seconds * 20; ++i)
            Frame(0.05);
    }

    test::TestController* Controller = nullptr;
};

TEST_F(ActorButtonsTest, TheEndOfTheTurnIsPointedOutForAMoment)
{
    std::optional<engine::BuildScope> build(std::in_place);
    auto& end = SceneObject::Create("end").AddComponent<skarn::EndTurnButtonActorController>();
    end.EndTurnButton = &MakeButton();
    end.HideHintButton = &MakeButton();
    end.EndTurnHighlightToggle = &SceneObject::Create("light").AddComponent<ToggleList>();
    SceneObject& bubble = SceneObject::Create("bubble");
    const auto& group = bubble.AddComponent<engine::CanvasGroup>();
    end.HintBubble = &bubble;
    build.reset();
    const auto ended = Count<EndTurnClickedEvent>();
    end.EndTurnButton->OnClick.Dispatch();
    EXPECT_EQ(*ended, 1);
    end.Initialize(*Controller);
    end.Initialize(*Controller);

    const auto count = [this](int actors) { Bus->Trigger(ActorsChangedEvent(actors)); };
    count(2);
    EXPECT_FALSE(bubble.ActiveSelf() || end.EndTurnHighlightToggle->State());
    count(0);
    count(0);
    EXPECT_TRUE(bubble.ActiveSelf() && end.EndTurnHighlightToggle->State());
    EXPECT_EQ(group.Alpha(), 0);
    Wait(1);
    EXPECT_EQ(group.Alpha(), 1);
    Controller->SetNewGameState<WaitingForInputState>();
    EXPECT_TRUE(bubble.ActiveSelf());
    Wait(2.2);
    EXPECT_FALSE(bubble.ActiveSelf());

    count(0);
    Controller->SetNewGameState<TurnChangingState>();
    EXPECT_FALSE(bubble.ActiveSelf());
    count(0);
    end.HideHintButton->OnClick.Dispatch();
    EXPECT_FALSE(bubble.ActiveSelf());

    end.EndTurnButton->OnClick.Dispatch();
    EXPECT_EQ(*ended, 2);
    count(0);
    engine::DestroyNow(&end.GetSceneObject());
    EXPECT_FALSE(bubble.ActiveSelf());
}

TEST_F(ActorButtonsTest, TheNextActorIsCountedAndAskedFor)
{
    std::optional<engine::BuildScope> build(std::in_place);
    auto& next = SceneObject::Create("next").AddComponent<skarn::NextActorButtonController>();
    SceneObject& badge = SceneObject::Create("badge");
    next.NotificationGO = &badge;
    next.NotificationText = &badge.AddComponent<engine::Label>();
    next.Button = &MakeButton();
    build.reset();
    next.Initialize(*Controller);
    next.Initialize(*Controller);
    Bus->Trigger(ActorsChangedEvent(3));
    EXPECT_EQ(next.NotificationText->Text(), "3");
    Bus->Trigger(ActorsChangedEvent(0));
    EXPECT_FALSE(badge.ActiveSelf());
    const auto asked = Count<SelectNextActorEvent>();
    next.Button->OnClick.Dispatch();
    EXPECT_EQ(*asked, 1);
}

/// In whatever game the level is.
TEST_F(ActorButtonsTest, TurnsAreAnnouncedAndSkipped)
{
    std::optional<engine::BuildScope> build(std::in_place);
    auto& banner = SceneObject::Create("banner").AddComponent<skarn::NewTurnPopupController>();
    auto& group = banner.GetSceneObject().AddComponent<engine::CanvasGroup>();
    banner.CanvasGroup = &group;
    engine::Button& skip = MakeButton();
    skip.GetSceneObject().AddComponent<skarn::SkipAnimationButtonController>();
    build.reset();
    banner.Show(2, 5);
    Wait(1.5);
    EXPECT_EQ(group.Alpha(), 1);
    const auto skipped = Count<SkipAnimationEvent>();
    skip.OnClick.Dispatch();
    EXPECT_EQ(*skipped, 1);
}

} // namespace
