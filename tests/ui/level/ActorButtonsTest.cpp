#include "ui/level/ActorButtons.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "hexmap/LevelTest.h"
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
    auto& end = SceneObject::Create("end").AddComponent<skarn::EndTurnButtonActorController>();
    end.EndTurnButton = &MakeButton();
    end.HideHintButton = &MakeButton();
    end.EndTurnHighlightToggle = &SceneObject::Create("light").AddComponent<ToggleList>();
    SceneObject& bubble = SceneObject::Create("bubble");
    const auto& group = bubble.AddComponent<engine::CanvasGroup>();
    end.HintBubble = &bubble;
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

    int ended = 0;
    Bus->Register<EndTurnClickedEvent>({Controller, [&](const auto&) { ++ended; }});
    end.EndTurnButton->OnClick.Dispatch();
    EXPECT_EQ(ended, 1);
    count(0);
    engine::DestroyNow(&end.GetSceneObject());
    EXPECT_FALSE(bubble.ActiveSelf());
}

TEST_F(ActorButtonsTest, TheNextActorIsCountedAndAskedFor)
{
    auto& next = SceneObject::Create("next").AddComponent<skarn::NextActorButtonController>();
    SceneObject& badge = SceneObject::Create("badge");
    next.NotificationGO = &badge;
    next.NotificationText = &badge.AddComponent<engine::Label>();
    next.Button = &MakeButton();
    next.Initialize(*Controller);
    Bus->Trigger(ActorsChangedEvent(3));
    EXPECT_EQ(next.NotificationText->Text(), "3");
    Bus->Trigger(ActorsChangedEvent(0));
    EXPECT_FALSE(badge.ActiveSelf());
    int asked = 0;
    Bus->Register<SelectNextActorEvent>({Controller, [&](const auto&) { ++asked; }});
    next.Button->OnClick.Dispatch();
    EXPECT_EQ(asked, 1);
}

} // namespace
