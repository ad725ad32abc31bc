#include "engine/base/Log.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "view/screens/SwipeTransition.h"
#include "view/ViewGame.h"
#include "view/windows/BaseWindowController.h"

#include <gtest/gtest.h>

using namespace vexa;
using engine::SceneObject;

namespace
{

std::vector<std::string> heard;

/// The hook that breaks, in the words of these tests.
std::string throwIn;

void Break(const std::string& hook)
{
    if (throwIn == hook)
        throw std::runtime_error("broken: " + hook);
}

class TestScreen : public BaseScreenController
{
public:
    void Tell(const std::string& hook)
    {
        heard.push_back(GetSceneObject().GetScene()->Name() + " " + hook);
        Break(heard.back());
    }
    engine::Routine InitializeScreen() override
    {
        Tell("initialize");
        co_return;
    }
    void PrepareScreen(const ScreenArguments& arguments) override
    {
        Tell("prepare" + GetParam<std::string>(arguments).value_or(""));
        Map = GetParam<std::vector<int>>(arguments);
        Level = GetParam<int>(arguments);
    }
    void OnScreenOpened() override { Tell("opened"); }
    void OnScreenReady() override { Tell("ready"); }
    void OnScreenClosing() override { Tell("closing"); }
    void OnScreenClosingCancelled() override { Tell("stays"); }
    void OnScreenWillDestroy() override { Tell("will destroy"); }
    void OnScreenFocusChange(bool) override { Break("focus"); }
    void OnScreenActiveChange(bool) override { Break("active"); }
    void ShowScreen() override { Break("show"); }
    void HideScreen() override { Break("hide"); }
    void HandleBackKeyPress() override { Tell("back"); }

    std::shared_ptr<std::vector<int>> Map;
    std::optional<int> Level;
};

struct BrokenView : AViewBehaviour
{
    void OnShow() override { Break("view"); }
};

struct TestWindow : BaseWindowController
{
    static inline bool Breaks = false;

    void PrepareToOpenWindow(const engine::Value&) override
    {
        if (Breaks)
            throw std::runtime_error("a broken window");
    }
    void OnWindowReady() override { heard.push_back("window ready"); }
};

struct Screens : engine::ISceneSource
{
    bool Has(const std::string& name) const override { return name != "Missing"; }
    void Build(const std::string&, engine::Scene&) override
    {
        SceneObject& root = SceneObject::Create("root");
        root.AddComponent<TestScreen>();
        root.AddComponent<engine::Camera>();
        auto& cutout = root.AddComponent<CameraCutout>();
        root.AddComponent<SwipeTransitionController>().Cutout = &cutout;
        SceneObject::Create("broken", &root).AddComponent<BrokenView>();
        SceneObject::Create("whole", &root).AddComponent<ParentViewBehaviour>();
    }
};

class ScreensTest : public testing::Test, public ViewGame
{
protected:
    ScreensTest()
    {
        heard.clear();
        throwIn.clear();
        TestWindow::Breaks = false;
        engine::TypeRegistry::Get().Add<TestWindow>("TestWindow");
        OpenContent({{"Window.template.json", R"({ "TestWindow": {} })"},
                     {"Cover.template.json", R"({ "TestWindow": { "WindowOccludesView": "SinceOpening" } })"}});
        engine::Scenes::Get().SetSource(std::make_shared<Screens>());
        Definition.ID = Definition.ResourcePath = "Window";
    }

    std::vector<std::string> Frames(int count = 8)
    {
        ViewGame::Frames(count);
        return std::exchange(heard, {});
    }

    WindowDetailHandle Open(const engine::Value& context = {})
    {
        return Windows->OpenWindowOnRoot(&Definition, context);
    }

    /// After every walk: who has the focus, and is anything stuck?
    std::string Focus() const
    {
        auto* screen = Manager->ActiveSceneController();
        if (screen && !screen->GetSceneObject().GetComponentInChildren<ParentViewBehaviour>()->IsVisible())
            return "nothing to be seen";
        const auto window = Windows->WindowDetailInFocus();
        std::string focus = Manager->CurrentScreenID();
        if (screen && screen->HasFocus())
            focus += " screen";
        if (window)
            focus += " window";
        return Manager->IsChanging() ? focus + " changing" : focus;
    }

    WindowDefinition Definition;
};

using Lines = std::vector<std::string>;

TEST_F(ScreensTest, AChangeTellsBothScreensInTheirOrder)
{
    Frames(1);
    EXPECT_TRUE(Manager->ChangeScreen("A"));
    EXPECT_FALSE(Manager->ChangeScreen("B"));
    EXPECT_EQ(Frames(), (Lines{"A initialize", "A prepare", "A opened", "A ready"}));
    EXPECT_EQ(Focus(), "A screen");

    Manager->ChangeScreen("B", {std::make_shared<std::vector<int>>(9, 1), 7, " again"});
    EXPECT_EQ(Frames(),
              (Lines{"A closing", "A will destroy", "B initialize", "B prepare again", "B opened", "B ready"}));
    const auto& screen = dynamic_cast<TestScreen&>(*Manager->ActiveSceneController());
    EXPECT_EQ(screen.Map->size(), 9u);
    EXPECT_EQ(screen.Level, 7);
    EXPECT_EQ(engine::Scenes::Get().Find("A"), nullptr);

    // The active screen again: a fresh copy, and the old one is gone before it.
    const engine::Ref<BaseScreenController> old = Manager->ActiveSceneController();
    Manager->ChangeScreen("B");
    EXPECT_EQ(Frames(), (Lines{"B closing", "B will destroy", "B initialize", "B prepare", "B opened", "B ready"}));
    EXPECT_FALSE(old);
    EXPECT_EQ(Focus(), "B screen");
}

TEST_F(ScreensTest, ABrokenScreenLeavesThePlayerWhereHeWas)
{
    engine::LogCapture log;
    Manager->ChangeScreen("A");
    Frames();
    for (const std::string broken : {"", "B initialize", "B prepare"})
    {
        throwIn = broken;
        Manager->ChangeScreen(broken.empty() ? "Missing" : "B");
        Frames();
        EXPECT_EQ(Focus(), "A screen") << broken;
        EXPECT_EQ(engine::Scenes::Get().Find("B"), nullptr) << broken;
    }
    // Nowhere to go back to: he stays on what there is.
    for (const std::string broken : {"A initialize", "A prepare"})
    {
        throwIn = broken;
        Manager->ChangeScreen("A");
        Frames();
        EXPECT_EQ(Focus(), "A screen") << broken;
    }
    // Broken later, it is the screen all the same; and one that breaks while it is left is left.
    for (const std::string broken : {"B opened", "A closing", "A will destroy"})
    {
        throwIn = broken;
        Manager->ChangeScreen("A");
        Frames();
        Manager->ChangeScreen("B");
        Frames();
        EXPECT_EQ(Focus(), "B screen") << broken;
    }
    throwIn.clear();
    Manager->ChangeScreen("A");
    Frames();
    EXPECT_EQ(Focus(), "A screen");
}

TEST_F(ScreensTest, ABrokenHookEndsAlone)
{
    const engine::LogCapture log;
    // Both stay loaded: what is not hidden would be in the way.
    Manager->ScreenPreloadSetting = {{"A", ScreenPreloadType::Preload}, {"B", ScreenPreloadType::Preload}};
    Manager->ChangeScreen("A");
    Frames();
    for (const std::string broken : {"focus", "active", "show", "hide", "view"})
    {
        throwIn = broken;
        Manager->ChangeScreen("B");
        EXPECT_EQ(Frames().back(), "B ready") << broken;
        EXPECT_EQ(Focus(), "B screen") << broken;
        EXPECT_FALSE(Manager->GetScreenDetail("A")->ScreenController()->IsVisible()) << broken;
        Open();
        Windows->CloseAllWindows();
        EXPECT_EQ(Focus(), "B screen") << broken;
        Manager->ChangeScreen("A");
        Frames();
        EXPECT_TRUE(log.Has("broken: " + broken));
    }
}

/// Shows one of its buttons only when it is shown itself.
struct ChoosingView : ParentViewBehaviour
{
    engine::Ref<SceneObject> Choice;
    void OnShow() override
    {
        ParentViewBehaviour::OnShow();
        Choice->SetActive(true);
    }
};

TEST_F(ScreensTest, WhatComesToLifeWhileItsParentIsShownIsShownToo)
{
    Manager->ChangeScreen("A");
    Frames();
    SceneObject& home = Manager->ActiveSceneController()->GetSceneObject();
    SceneObject& object = SceneObject::Create("choosing", &home);
    object.SetActive(false);
    SceneObject::Create("other", &object).AddComponent<AViewBehaviour>();
    SceneObject& choice = SceneObject::Create("choice", &object);
    choice.SetActive(false);
    auto& view = choice.AddComponent<AViewBehaviour>();
    object.AddComponent<ChoosingView>().Choice = &choice;
    object.SetActive(true);
    EXPECT_TRUE(view.IsVisible());
}

TEST_F(ScreensTest, AScreenHearsOnceThatItsSceneGoes)
{
    const engine::LogCapture log;
    const auto told = [&](const std::string& screen) { return std::ranges::count(Frames(), screen + " will destroy"); };
    Manager->ScreenPreloadSetting = {{"A", ScreenPreloadType::Preload}};
    Manager->ChangeScreen("A");
    Frames();
    Manager->ChangeScreen("A");
    EXPECT_EQ(told("A"), 1) << "a kept one that starts afresh";
    ScreenManager::SetPreloadUserTurnedOn(false);
    Manager->ChangeScreen("A");
    EXPECT_EQ(told("A"), 1) << "one that starts afresh";
    throwIn = "B prepare";
    Manager->ChangeScreen("B");
    EXPECT_EQ(told("B"), 1) << "one that never came up";
    throwIn.clear();
    Manager->ChangeScreen("B");
    EXPECT_EQ(told("A"), 1) << "one that had stayed, against what it was told";
    Manager->DestroyManager({});
    EXPECT_EQ(told("B"), 1);
}

TEST_F(ScreensTest, ACoverHidesTheScreenBelowItAndNoOther)
{
    const engine::LogCapture log;
    Manager->ScreenPreloadSetting = {{"A", ScreenPreloadType::Preload}, {"B", ScreenPreloadType::Preload}};
    Manager->ChangeScreen("A");
    Frames();
    for (const auto mode : {ScreenOcclusionMode::NoAction, ScreenOcclusionMode::Hide})
    {
        const bool hides = mode == ScreenOcclusionMode::Hide;
        auto* screen = Manager->ActiveSceneController();
        screen->OcclusionMode = mode;
        Definition.ResourcePath = "Cover";
        Open();
        EXPECT_EQ(screen->IsVisible(), !hides);
        // It goes while a change is on its way that ends where it began.
        Manager->ChangeScreen("Missing");
        Windows->CloseAllWindows();
        Frames();
        EXPECT_EQ(Focus(), "A screen");

        // The player leaves below it and comes back when it is gone.
        Open();
        Manager->ChangeScreen("B");
        Frames();
        Windows->CloseAllWindows();
        EXPECT_EQ(Focus(), "B screen");
        Manager->ChangeScreen("A");
        Frames();
        EXPECT_EQ(Focus(), "A screen");
    }
}

TEST_F(ScreensTest, WindowsTakeTheFocusAndGiveItBack)
{
    Manager->ChangeScreen("A");
    Frames();
    const WindowDetailHandle first = Open();
    ASSERT_TRUE(first);
    EXPECT_EQ(heard.back(), "window ready");
    const WindowDetailHandle second = Open();
    EXPECT_EQ(Focus(), "A window");
    EXPECT_EQ(Windows->WindowDetailInFocus(), second);
    EXPECT_EQ(Windows->GetTopWindow(), second);

    std::vector<std::string> results;
    second->OnClosed.Add(&Definition, [&](const WindowReturnData& data)
                         { results.push_back(data.Result.AsText().value_or("none")); });
    second->WindowController()->CloseWindow("yes");
    EXPECT_EQ(results, Lines{"yes"});
    EXPECT_EQ(Windows->WindowDetailInFocus(), first);
    EXPECT_FALSE(Windows->CloseWindow(second));
    Windows->CloseAllWindows();
    EXPECT_EQ(Focus(), "A screen");

    // Left open over a change, it keeps the new screen waiting.
    const WindowDetailHandle left = Open();
    Manager->ChangeScreen("B");
    EXPECT_EQ(Frames().back(), "B opened");
    EXPECT_EQ(Focus(), "B window");
    // So it does when a change away from there fails.
    engine::LogCapture log;
    Manager->ChangeScreen("Missing");
    Frames();
    Windows->CloseWindow(left);
    EXPECT_EQ(heard.back(), "B ready");
    EXPECT_EQ(Focus(), "B screen");
}

TEST_F(ScreensTest, APausedLevelIsLeftThroughAQuestion)
{
    Manager->ChangeScreen("A");
    Frames();
    // Started afresh, or left for another screen.
    for (const std::string next : {"A", "B"})
    {
        const WindowDetailHandle pause = Open();
        const WindowDetailHandle question = Windows->OpenWindow(&Definition, *pause->WindowController());
        question->OnClosing.Add(Manager,
                                [&](WindowDetail&, const WindowReturnData& data)
                                {
                                    if (data.Result == engine::Value(true))
                                        Manager->ChangeScreen(next);
                                });
        Manager->OnScreenChangedSignal.Add(Manager,
                                           [&](const std::string&)
                                           {
                                               Manager->OnScreenChangedSignal.Clear();
                                               pause->WindowController()->CloseWindow();
                                           });
        question->WindowController()->CloseWindow(true);
        EXPECT_EQ(Frames().back(), next + " ready");
        EXPECT_EQ(Focus(), next + " screen");
    }
}

TEST_F(ScreensTest, ABrokenWindowNeverOpens)
{
    engine::LogCapture log;
    Manager->ChangeScreen("A");
    Frames();
    TestWindow::Breaks = true;
    EXPECT_FALSE(Open());
    Frames(1);
    EXPECT_EQ(Focus(), "A screen");
    EXPECT_EQ(Windows->MainUI->ChildCount(), 0u);
    EXPECT_TRUE(log.Has("a broken window"));
    TestWindow::Breaks = false;
    EXPECT_TRUE(Open());
    Windows->CloseAllWindowsImmediately();
    EXPECT_EQ(Focus(), "A screen");
}

TEST_F(ScreensTest, TheBackKeyGoesToWhatHasTheFocus)
{
    const engine::LogCapture log;
    Manager->ChangeScreen("A");
    Frames();
    const auto press = [&]
    {
        engine::Input::Get().KeyDown(engine::Key::Back);
        engine::Input::Get().KeyUp(engine::Key::Back);
        return Frames(1);
    };
    EXPECT_EQ(press(), Lines{"A back"});
    Manager->ChangeScreen("Missing");
    EXPECT_EQ(std::ranges::count(press(), "A back"), 0) << "on its way to another screen";
    Frames();
    const WindowDetailHandle window = Open();
    window->WindowController()->CloseWindowOnBackPress = true;
    heard.clear();
    EXPECT_EQ(press(), Lines{});
    EXPECT_EQ(Focus(), "A screen");
}

TEST_F(ScreensTest, AFadeCoversTheChangeAndGoes)
{
    FadeOutTransition fade;
    auto& transitions = SceneObject::Create("transitions").AddComponent<TransitionManager>();
    transitions.TransitionPresets = {{"A", "B", false, 0, &fade}, {"A", "Missing", false, 0, &fade}};
    AGame::RegisterService<IScreenTransitionManager>(&transitions);
    Manager->ChangeScreen("A");
    Frames();
    Manager->ChangeScreen("B");
    Frames(20);
    ASSERT_EQ(Windows->BottomUI->ChildCount(), 1u);
    EXPECT_EQ(Manager->CurrentScreenID(), "A");
    Frames(60);
    EXPECT_EQ(Focus(), "B screen");
    EXPECT_EQ(Windows->BottomUI->ChildCount(), 0u);

    engine::LogCapture log;
    Manager->ChangeScreen("A");
    Frames();
    Manager->ChangeScreen("Missing");
    Frames(60);
    EXPECT_EQ(Focus(), "A screen");
    EXPECT_EQ(Windows->BottomUI->ChildCount(), 0u);
}

TEST_F(ScreensTest, ASwipeSharesTheDisplay)
{
    SwipeTransition swipe;
    auto& transitions = SceneObject::Create("transitions").AddComponent<TransitionManager>();
    transitions.TransitionPresets = {{"A", "B", false, 0, &swipe}};
    AGame::RegisterService<IScreenTransitionManager>(&transitions);
    Manager->ChangeScreen("A");
    Frames();
    const auto camera = [&](const char* screen)
    { return Manager->GetScreenDetail(screen)->ScreenController()->GetSceneObject().GetComponent<engine::Camera>(); };
    Manager->ChangeScreen("B");
    float before = 0;
    for (Frames(4); Manager->GetScreenDetail("A")->IsLoaded(); Frames(1))
    {
        const engine::Rect old = camera("A")->Viewport, arriving = camera("B")->Viewport;
        EXPECT_EQ(old.x, 0);
        EXPECT_FLOAT_EQ(old.width, arriving.x);
        EXPECT_FLOAT_EQ(old.width + arriving.width, 1);
        EXPECT_GE(arriving.width, before);
        before = arriving.width;
    }
    EXPECT_EQ(before, 1);
    EXPECT_EQ(camera("B")->Viewport, engine::Rect(0, 0, 1, 1));
    EXPECT_EQ(camera("B")->OrthographicSize, 5);
    EXPECT_EQ(Focus(), "B screen");
}

TEST_F(ScreensTest, BackToAScreenThatIsStillGoing)
{
    const engine::LogCapture log;
    Manager->ChangeScreen("A");
    Frames();
    Manager->OnScreenChangedSignal.Add(Manager, [&](const std::string& screen)
                                       { Manager->ChangeScreen(screen == "A" ? "B" : "A"); });
    for (int change = 0; change < 5; ++change)
    {
        Manager->ChangeScreen(change % 2 ? "A" : "B");
        EXPECT_NE(Frames(), Lines{}) << change;
    }
    Manager->OnScreenChangedSignal.Clear();
    Frames();
    EXPECT_EQ(Focus(), Manager->CurrentScreenID() + " screen");
    EXPECT_EQ(log.Lines(), Lines{});
}

TEST_F(ScreensTest, TheLoaderNeverWaitsForNothing)
{
    Manager->PreloadTime = ScreensPreloadTime::InLoadingRoutine;
    Manager->ScreenPreloadSetting = {{"A", ScreenPreloadType::Preload}};
    ScreenManager::SetPreloadUserTurnedOn(false);
    Manager->StartRoutine(Manager->LoadingRoutine());
    EXPECT_EQ(Manager->GetLoadingProgress(), 1);
    EXPECT_EQ(Frames(), Lines{});
}

TEST_F(ScreensTest, LoadingAheadLeavesWhatIsThere)
{
    Manager->PreloadTime = ScreensPreloadTime::Manual;
    Manager->ChangeScreen("A");
    Frames();
    Manager->ScreenPreloadSetting = {{"A", ScreenPreloadType::Preload}};
    Manager->PreloadScreens({});
    EXPECT_EQ(Frames(), Lines{});
    Manager->ChangeScreen("B");
    Frames();
    EXPECT_TRUE(Manager->GetScreenDetail("A")->IsLoaded()) << "kept from now on";
}

TEST_F(ScreensTest, AScreenThatCannotBeLoadedAheadHoldsNobodyUp)
{
    engine::LogCapture log;
    Manager->ScreenPreloadSetting = {{"Missing", ScreenPreloadType::Preload}, {"B", ScreenPreloadType::Preload}};
    Manager->ChangeScreen("A");
    Frames(12);
    EXPECT_EQ(Focus(), "A screen");
    EXPECT_TRUE(Manager->GetScreenDetail("B")->IsLoaded());
    Manager->ChangeScreen("B");
    Frames();
    Manager->ChangeScreen("A");
    Frames();
    EXPECT_TRUE(Manager->GetScreenDetail("B")->IsLoaded());
}

} // namespace
