#include "engine/object/Transform.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/sequencing/RegisterISequencer.h"
#include "view/controls/DynamicObjectList.h"
#include "view/controls/ProgressBars.h"
#include "view/controls/RefusedTap.h"
#include "view/toasts/InGameNotificationManager.h"
#include "view/ViewGame.h"
#include "view/windows/animation/TweenWindowAnimations.h"

#include <gtest/gtest.h>

using namespace vexa;
using engine::SceneObject;

namespace
{

class ControlsTest : public testing::Test, public ViewGame
{
protected:
    ControlsTest()
    {
        AddSequencer();
        Frames(1);
    }
    static void AddSequencer() { SceneObject::Create("sequencer").AddComponent<RegisterISequencer>(); }
};

TEST_F(ControlsTest, ADeltaBarShowsTheChangeAndGrowsIntoIt)
{
    SceneObject& object = SceneObject::Create("bar", nullptr, std::make_unique<engine::RectTransform>());
    const auto image = [&](const char* name)
    {
        auto rect = std::make_unique<engine::RectTransform>();
        return &SceneObject::Create(name, &object, std::move(rect)).AddComponent<engine::Image>();
    };
    auto& bar = object.AddComponent<DeltaProgressBarController>();
    auto& view = object.AddComponent<DeltaProgressBarView>();
    view.MainFillImage = image("main");
    view.DeltaFillImage = image("delta");
    bar.ProgressBarView = &view;
    const auto shows = [&](float main, float delta)
    {
        EXPECT_NEAR(view.MainFillImage->FillAmount(), main, 1e-3);
        EXPECT_NEAR(view.DeltaFillImage->FillAmount(), delta, 1e-3);
    };
    bar.JumpToProgress(0.5f);
    shows(0.5f, 0.5f);
    bar.SetProgress(0.8f);
    Frames(5);
    shows(0.5f, 0.8f);
    Frames(100);
    shows(0.8f, 0.8f);

    // Less: the loss stays in sight for a moment.
    bar.SetProgress(0.3f);
    Frames(5);
    shows(0.3f, 0.8f);
    // A new number while it still moves, close to what is shown.
    Frames(20);
    bar.SetProgress(bar.DisplayedProgress());
    const float stays = bar.DisplayedProgress();
    Frames(100);
    EXPECT_FLOAT_EQ(bar.DisplayedProgress(), stays);

    bar.JumpToProgress(7);
    EXPECT_EQ(bar.Progress(), 1);

    // Gone while it moves: the sequencer does not miss it.
    bar.SetProgress(0);
    Frames(20);
    engine::Destroy(&object);
    Frames(100);
}

TEST_F(ControlsTest, AGreyButtonShakesAndStandsWhereItStood)
{
    SceneObject& object = SceneObject::Create("button", nullptr, std::make_unique<engine::RectTransform>());
    auto& rect = dynamic_cast<engine::RectTransform&>(object.GetTransform());
    rect.SetAnchoredPosition({10, 20});
    auto& button = object.AddComponent<engine::Button>();
    // Like an arrow to the last page.
    button.OnClick.Add(&object, [&] { button.SetInteractable(false); });
    auto& refused = object.AddComponent<RefusedTap>();
    const auto tap = [&]
    {
        refused.OnPointerUp({}, true);
        button.Press();
        refused.OnPointerClick({});
        Frames(4);
        return rect.AnchoredPosition().x != 10;
    };
    EXPECT_FALSE(tap());
    EXPECT_TRUE(tap());
    EXPECT_TRUE(tap());
    Frames(60);
    EXPECT_NEAR(rect.AnchoredPosition().x, 10, 1e-4);
}

TEST_F(ControlsTest, AListMakesWhatIsAskedForAndHidesTheRest)
{
    SceneObject& entry = SceneObject::Create("entry");
    entry.AddComponent<SingleIntParam>();
    SceneObject& parent = SceneObject::Create("parent");
    DynamicObjectList<SingleIntParam> list(&entry, &parent);
    list.ActivateFirstXItems(5, false);
    EXPECT_EQ(list.Count(), 0);
    EXPECT_EQ(list[-1], nullptr);
    const auto* third = list[2];
    EXPECT_EQ(third, parent.Child(2).GetComponent<SingleIntParam>());
    list.DeactivateRest(1);
    EXPECT_TRUE(parent.Child(0).ActiveInHierarchy());
    EXPECT_FALSE(parent.Child(2).ActiveInHierarchy());
    list.Dispose();
    EXPECT_EQ(list.Count(), 0);
    EXPECT_EQ(parent.ChildCount(), 3u);
    EXPECT_ANY_THROW(list[0]);
}

/// One panel shows all kinds in turn; nothing of an earlier one may stay.
TEST_F(ControlsTest, AToastShowsItsOwnLinesOnly)
{
    SceneObject& panel = SceneObject::Create("panel");
    auto& view = panel.AddComponent<InGameNotificationView>();
    const auto line = [&](engine::Ref<engine::Label>& text, engine::Ref<engine::Localize>& localize)
    {
        SceneObject& object = SceneObject::Create("line", &panel, std::make_unique<engine::RectTransform>());
        object.AddComponent<UniversalParamProvider>();
        text = &object.AddComponent<engine::Label>();
        localize = &object.AddComponent<engine::Localize>();
    };
    line(view.TitleText, view.TitleLocalize);
    line(view.DescriptionText, view.DescriptionLocalize);
    line(view.InfoText, view.InfoLocalize);

    const engine::Color red(1, 0, 0, 1);
    const UniversalTranslation turns("{turns} turns", 0, {std::make_shared<IntLocalizeParam>("turns", 1241)});
    const std::pair<std::shared_ptr<AInGameNotification>, std::string> kinds[] = {
        {std::make_shared<UniversalDescInGameNotification>("title", turns, red, nullptr), "title|1241 turns||"},
        {std::make_shared<InGameInfoNotification>("text", nullptr), "||text|"},
        {std::make_shared<LocalizedInGameNotification>("title", "term", red, nullptr), "title|term||"},
        {std::make_shared<UniversalInGameInfoNotification>(turns, nullptr), "||1241 turns|"},
        {std::make_shared<InGameNotification>("a title", "a text", red, nullptr), "a title|a text||"},
        {std::make_shared<LocalizedInGameInfoNotification>("term", nullptr), "||term|"},
    };
    for (const auto& [toast, expected] : kinds)
    {
        toast->Apply(view);
        // Another language writes all terms anew.
        engine::Languages::Get().Changed.Dispatch();
        std::string shown;
        for (const auto& text : {view.TitleText, view.DescriptionText, view.InfoText})
            shown += (text->GetSceneObject().ActiveInHierarchy() ? text->Text() : "") + "|";
        EXPECT_EQ(shown, expected);
    }
    EXPECT_EQ(view.TitleText->GetColor(), red);
}

TEST_F(ControlsTest, ATextGoesBackToItsOwnColor)
{
    SceneObject& object = SceneObject::Create("text", nullptr, std::make_unique<engine::RectTransform>());
    // Not shown yet, it is given its first texts.
    object.SetActive(false);
    auto& label = object.AddComponent<engine::Label>();
    const engine::Color own(0, 0, 1, 1);
    label.SetColor(own);
    auto& text = object.AddComponent<UniversalTranslationBehaviour>();
    UniversalTranslation warning("warning", 0);
    warning.ChangeColor = true;
    warning.TextColor = {1, 0, 0, 1};
    text.SetTranslation(warning);
    EXPECT_EQ(label.GetColor(), warning.TextColor);
    object.SetActive(true);
    text.SetTranslation(UniversalTranslation("plain", 0));
    EXPECT_EQ(label.GetColor(), own);
}

struct Toast : AInGameNotification
{
    void Apply(InGameNotificationView&) const override {}
};

struct ToastPanel : AInGameNotificationController
{
    static inline int Shown = 0;
    InGameNotificationView* View() const override { return nullptr; }
    void StartAnimation(ISequencer& sequencer) override
    {
        ++Shown;
        auto stay = engine::TweenSequence::Make();
        stay->AppendInterval(0.5f);
        Run(sequencer, stay);
    }
};

TEST_F(ControlsTest, ToastsComeAFewAtATimeOneUnderTheOther)
{
    ToastPanel::Shown = 0;
    engine::TypeRegistry::Get().Add<ToastPanel>("ToastPanel");
    SceneObject& shelf = SceneObject::Create("shelf");
    shelf.SetActive(false);
    SceneObject& panel = SceneObject::Create("panel", &shelf, std::make_unique<engine::RectTransform>());
    panel.AddComponent<ToastPanel>();
    SceneObject& column = SceneObject::Create("column", nullptr, std::make_unique<engine::RectTransform>());
    auto& toasts = column.AddComponent<InGameNotificationManager>();
    toasts.NotificationTemplate = &panel;
    toasts.ParentTransform = &column;
    // They may be asked for before the game can move them.
    AGame::UnregisterService<ISequencer>();
    for (int i = 0; i < 5; ++i)
        toasts.ShowNotification(std::make_shared<Toast>());
    EXPECT_EQ(ToastPanel::Shown, 0);
    AddSequencer();
    Frames(2);
    EXPECT_EQ(ToastPanel::Shown, 3);
    Frames(20);
    const auto& second = static_cast<engine::RectTransform&>(column.Child(1).GetTransform());
    EXPECT_LT(second.AnchoredPosition().y, 0);
    Frames(70);
    EXPECT_EQ(ToastPanel::Shown, 5);
    EXPECT_EQ(column.ChildCount(), 3u);

    // Gone with its screen while toasts are up.
    toasts.ShowNotification(std::make_shared<Toast>());
    Frames(5);
    engine::Destroy(&column);
    Frames(60);
    EXPECT_EQ(ToastPanel::Shown, 6);
}

/// A window's content, moved by one animation.
class WindowTweensTest : public ControlsTest
{
protected:
    WindowTweensTest()
    {
        Scale.Duration = {0, 0.2f};
        Scale.StartState = glm::vec3(0.5f);
        Scale.EndState = glm::vec3(1);
        Preset.Content = {&Scale};
        SceneObject& object = SceneObject::Create("window");
        Controller = &object.AddComponent<WindowAnimationPresetsController>();
        Controller->Content = &object;
        Controller->OpenAnimationPreset = &Preset;
        Frames(1);
        Controller->OnOpenAnimationFinishedSignal.Add(Controller, [this] { Ends += "o"; });
        Controller->OnCloseAnimationFinishedSignal.Add(Controller, [this] { Ends += "c"; });
    }
    float Size() const { return Controller->GetTransform().LocalScale().x; }

    TweenScaleAnimation Scale;
    TweenWindowAnimationPreset Preset;
    WindowAnimationPresetsController* Controller = nullptr;
    std::string Ends;
};

TEST_F(WindowTweensTest, ClosingPlaysTheOpeningBackwards)
{
    Controller->StartOpenAnimation(nullptr);
    EXPECT_EQ(Size(), 0.5f);
    Frames(8);
    EXPECT_TRUE(Controller->IsAnimating());
    Frames(10);
    EXPECT_EQ(Size(), 1);
    Controller->StartCloseAnimation(nullptr);
    EXPECT_EQ(Size(), 1);
    Frames(6);
    EXPECT_LT(Size(), 1);
    Frames(10);
    EXPECT_EQ(Size(), 0.5f);
    EXPECT_EQ(Ends, "oc");
}

TEST_F(WindowTweensTest, AnEarlyEndIsToldOnce)
{
    for (const int frames : {0, 1, 5})
    {
        Controller->StartOpenAnimation(nullptr);
        Frames(frames);
        Controller->FinishAnimation();
        EXPECT_EQ(Size(), 1);
        Controller->StartCloseAnimation(nullptr);
        Frames(frames);
        Controller->FinishAnimation();
        EXPECT_EQ(Size(), 0.5f);
        Frames(20);
        EXPECT_EQ(std::exchange(Ends, {}), "oc") << frames;
    }
}

} // namespace
