#include "engine/base/Log.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/text/Localize.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "view/ViewGame.h"
#include "view/windows/BaseWindowController.h"
#include "view/windows/ConfirmationWindow.h"
#include "view/windows/WindowWidgets.h"

#include <gtest/gtest.h>

using namespace vexa;

namespace
{

std::string heard;
std::string brokenHook;
std::function<void()> onCovered;
std::function<void(BaseWindowController&)> onPrepare;

/// Takes a letter down for each hook, and breaks in the one that the test names.
struct TalkingWindow : BaseWindowController
{
    static void Tell(const char* hook)
    {
        heard += hook;
        if (brokenHook == hook)
            throw std::runtime_error("a broken window");
    }
    void PrepareToOpenWindow(const engine::Value&) override
    {
        if (onPrepare)
            onPrepare(*this);
    }
    void OnWindowOpening() override { Tell("o"); }
    void OnWindowOpened() override { Tell("O"); }
    void OnWindowReady() override { Tell("R"); }
    void OnWindowClosing() override { Tell("c"); }
    void OnWindowClosed(bool) override { Tell("C"); }
    void OnWindowWillBeDestroyed() override { Tell("D"); }
    void OnWindowFocusChange(bool focus) override { Tell(focus ? "+" : "-"); }
    void OnWindowOccludedChange(bool occluded) override
    {
        Tell(occluded ? "(" : ")");
        if (occluded && onCovered)
            onCovered();
    }
    void ShowWindow() override { Tell("s"); }
    void HideWindow() override { Tell("h"); }
};

/// For calls that a designer wires up.
struct Hearer : engine::Component
{
    std::string Heard;
    void Hear(const engine::Value& closed)
    {
        if (const auto* data = closed.As<WindowReturnData>())
            Heard = data->WindowDefinition->ID + " " + data->Result.AsText().value_or("none");
    }
    static void Describe(engine::TypeDescription<Hearer>& type) { type.Method("Hear", &Hearer::Hear); }
};

/// Windows that open and close in twelve frames.
class WindowsTest : public testing::Test, public ViewGame
{
protected:
    WindowsTest()
    {
        heard.clear();
        brokenHook.clear();
        engine::TypeRegistry::Get().Add<TalkingWindow>("TalkingWindow");
        engine::TypeRegistry::Get().Add<engine::Localize>("Localize");
        OpenContent({{"Window.template.json", R"({
                         "TalkingWindow": { "CloseWindowOnBackPress": true },
                         "WindowAnimationPresetsController": { "Content": ".", "OpenAnimationPreset": "Opens" }
                     })"},
                     {"Above.template.json", R"({ "TalkingWindow": { "WindowOccludesView": "SinceOpening" } })"},
                     {"Later.template.json", R"({ "TalkingWindow": { "WindowOccludesView": "SinceOpened" } })"},
                     {"Question.template.json", R"({
                         "ConfirmationWindowController": { "TitleLocalize": "./Title" },
                         "Children": [{ "Name": "Title", "Localize": {} }]
                     })"},
                     {"Stray.template.json", "{}"},
                     {"windows.assets.json", R"({
                         "Opens": { "$type": "TweenWindowAnimationPreset", "Content": ["Grows"] },
                         "Grows": { "$type": "TweenScaleAnimation", "Duration": { "Max": 0.2 } }
                     })"}});
        Definition.ID = Definition.ResourcePath = "Window";
        Above.ID = Above.ResourcePath = "Above";
        Later.ID = Later.ResourcePath = "Later";
        Frames(1);
    }

    WindowDetailHandle Open(const WindowDefinition& definition) { return Windows->OpenWindowOnRoot(&definition); }
    /// Seen, tapped and in focus?
    static bool Works(const WindowDetailHandle& window)
    {
        const auto* group = window->RootObject()->GetComponent<engine::CanvasGroup>();
        return window->State() == WindowState::Opened && window->HasFocus() &&
               window->WindowController()->IsVisible() && group->Alpha() == 1 && group->Interactable() &&
               group->BlocksTaps();
    }

    WindowDefinition Definition;
    WindowDefinition Above;
    /// Covers the others only once it is open.
    WindowDefinition Later;
};

TEST_F(WindowsTest, AnOpeningWindowCanOnlyBeClosedAtOnce)
{
    Definition.PreloadSetting = WindowPreloadSetting::LoadAndStore;
    for (const int frames : {0, 1, 6})
    {
        heard.clear();
        const auto window = Open(Definition);
        Frames(frames);
        EXPECT_FALSE(Windows->CloseWindow(window));
        EXPECT_TRUE(Windows->CloseWindowImmediately(window));
        Frames(30);
        EXPECT_EQ(heard, "o+schC-") << frames;
        EXPECT_EQ(window->State(), WindowState::Pooled);

        // The same instance, as if nothing had been.
        EXPECT_EQ(Open(Definition), window);
        Frames(30);
        EXPECT_TRUE(Works(window)) << frames;
        Windows->CloseAllWindowsImmediately();
    }
}

TEST_F(WindowsTest, OnlyItsOpenerHearsThatAKeptWindowIsOpen)
{
    Definition.PreloadSetting = WindowPreloadSetting::LoadAndStore;
    std::string told;
    const auto open = [&](const char* name)
    { return Windows->OpenWindowOnRoot(&Definition, {}, {}, [&told, name](WindowDetail&) { told += name; }); };
    Windows->CloseWindowImmediately(open("first"));
    open("second");
    Frames(30);
    EXPECT_EQ(told, "second");
}

/// What it offered may have run out meanwhile.
TEST_F(WindowsTest, AnOpeningWindowThatWantsToGoDoesSoThen)
{
    Definition.PreloadSetting = WindowPreloadSetting::LoadAndStore;
    std::vector<std::string> results;
    const auto window = Windows->OpenWindowOnRoot(&Definition, {},
                                                  [&](const WindowReturnData& data)
                                                  { results.push_back(data.Result.AsText().value_or("none")); });
    Frames(3);
    window->WindowController()->CloseWindow("too late");
    window->WindowController()->CloseWindow("again");
    EXPECT_EQ(window->State(), WindowState::Opening);
    Frames(40);
    EXPECT_EQ(results, std::vector<std::string>{"too late"});
    EXPECT_EQ(heard, "o+sOchC-");
    EXPECT_EQ(Open(Definition), window);
    Frames(40);
    EXPECT_TRUE(Works(window));
}

TEST_F(WindowsTest, AWindowThatFindsNothingToShowGoes)
{
    Definition.PreloadSetting = WindowPreloadSetting::LoadAndStore;
    for (const bool atOnce : {false, true, false})
    {
        onPrepare = [=](BaseWindowController& window)
        { atOnce ? window.CloseWindowImmediately("empty") : window.CloseWindow("empty"); };
        std::string result;
        Windows->OpenWindowOnRoot(
            &Definition, {}, [&](const WindowReturnData& data) { result = data.Result.AsText().value_or("none"); });
        Frames(40);
        EXPECT_EQ(result, "empty");
        EXPECT_TRUE(Windows->OpenedWindows().empty());
        EXPECT_TRUE(Windows->IsWindowPreloaded(&Definition));
    }
    onPrepare = nullptr;
}

TEST_F(WindowsTest, AClosingWindowKeepsItsResult)
{
    std::vector<std::string> results;
    const auto hear = [&](const WindowReturnData& data) { results.push_back(data.Result.AsText().value_or("none")); };
    const auto window = Windows->OpenWindowOnRoot(&Definition, {}, hear);
    Frames(30);
    window->WindowController()->CloseWindow("yes");
    Frames(3);
    window->WindowController()->HandleBackKeyPress();
    EXPECT_FALSE(Windows->CloseWindow(window, "no"));
    EXPECT_TRUE(results.empty());
    window->WindowController()->CloseWindowImmediately("never");
    Frames(30);
    EXPECT_EQ(results, std::vector<std::string>{"yes"});
    EXPECT_EQ(window->State(), WindowState::Undefined);
}

TEST_F(WindowsTest, AButtonHandsOnWhatItsWindowLeaves)
{
    engine::TypeRegistry::Get().Add<Hearer>("Hearer");
    auto& object = engine::SceneObject::Create("button");
    auto& button = object.AddComponent<engine::Button>();
    auto& opens = object.AddComponent<OpenWindowButton>();
    opens.WindowDefinition = &Definition;
    auto& hearer = object.AddComponent<Hearer>();
    opens.CloseCallbackEvents.emplace_back().Target = &hearer;
    opens.CloseCallbackEvents.back().Method = "Hear";
    button.Press();
    Frames(30);
    Windows->CloseWindow(Windows->GetTopWindow(), "yes");
    Frames(30);
    EXPECT_EQ(hearer.Heard, "Window yes");
}

TEST_F(WindowsTest, WhoHearsThatAWindowClosesMayCloseItToo)
{
    Definition.PreloadSetting = WindowPreloadSetting::LoadAndStore;
    const auto opening = Open(Definition);
    opening->OnClosing.Add(Windows,
                           [&](WindowDetail&, const WindowReturnData&) { Windows->CloseAllWindowsImmediately(); });
    Windows->CloseWindowImmediately(opening);
    EXPECT_EQ(opening->State(), WindowState::Pooled);

    const auto parent = Open(Definition);
    Windows->OpenWindow(&Above, parent, {}, [&](const WindowReturnData&) { Windows->CloseWindowImmediately(parent); });
    Windows->CloseWindowImmediately(parent);
    EXPECT_EQ(parent->State(), WindowState::Pooled);
}

TEST_F(WindowsTest, NobodyHearsThatAWindowIsOpenWhenItIsClosed)
{
    auto last = WindowEventType::Open;
    Windows->OnWindowEventSignal.Add(Windows, [&](WindowEventType type, const WindowDetailHandle&) { last = type; });
    Windows->OpenWindowOnRoot(&Above, {}, {},
                              [&](WindowDetail& window) { Windows->CloseWindow(window.shared_from_this()); });
    EXPECT_EQ(last, WindowEventType::AllClosed);
    Windows->OnWindowEventSignal.Clear();
}

TEST_F(WindowsTest, AKeptWindowWorksEachTime)
{
    Definition.PreloadSetting = WindowPreloadSetting::LoadAndStore;
    WindowDefinition deactivated = Definition;
    deactivated.PoolingBehaviour = WindowHidingBehaviour::Deactivate;
    for (const WindowDefinition* definition : {&Definition, &deactivated})
    {
        const auto window = Windows->PreloadWindow(definition);
        for (int time = 0; time < 3; ++time)
        {
            heard.clear();
            EXPECT_EQ(Open(*definition), window);
            Frames(30);
            EXPECT_TRUE(Works(window)) << time;
            EXPECT_EQ(heard.back(), 'R');
            EXPECT_TRUE(Windows->CloseWindow(window));
            Frames(30);
            EXPECT_FALSE(window->WindowController()->IsVisible());
        }
    }
}

TEST_F(WindowsTest, ACoveredWindowComesBack)
{
    Definition.PreloadSetting = WindowPreloadSetting::LoadAndStore;
    using enum WindowHidingBehaviour;
    for (const auto action : {WindowOccludedAction::Hide, WindowOccludedAction::Deactivate})
        for (const auto& [frames, kept] : {std::pair(0, Hide), {1, Hide}, {5, Hide}, {30, Hide}, {30, Deactivate}})
        {
            Definition.PoolingBehaviour = kept;
            const auto window = Open(Definition);
            window->WindowController()->ActionOnBeingOccluded = action;
            Frames(frames);
            Open(Above);
            EXPECT_TRUE(window->WindowController()->IsOccluded());
            Frames(30);
            EXPECT_FALSE(window->WindowController()->IsVisible());
            EXPECT_FALSE(window->RootObject()->ActiveSelf() &&
                         window->RootObject()->GetComponent<engine::CanvasGroup>()->BlocksTaps());
            Windows->CloseWindow(&Above);
            EXPECT_TRUE(Works(window)) << frames;

            // Closed below the other one, it is as good as new when it opens again.
            Open(Above);
            EXPECT_TRUE(Windows->CloseWindow(window));
            Frames(30);
            Windows->CloseWindow(&Above);
            EXPECT_TRUE(Windows->OpenedWindows().empty());
            EXPECT_EQ(Open(Definition), window);
            Frames(30);
            EXPECT_TRUE(Works(window)) << frames;
            EXPECT_FALSE(window->WindowController()->IsOccluded());
            EXPECT_EQ(std::ranges::count(heard, '('), std::ranges::count(heard, ')'));
            Windows->CloseAllWindowsImmediately();
        }
}

TEST_F(WindowsTest, ACoveredWindowMayCloseItsCover)
{
    const auto below = Open(Definition);
    const auto window = Open(Definition);
    Frames(30);
    for (const auto& each : {below, window})
        each->WindowController()->ActionOnBeingOccluded = WindowOccludedAction::Hide;
    onCovered = [this] { Windows->CloseWindowImmediately(&Above); };
    Open(Above);
    onCovered = nullptr;
    EXPECT_TRUE(Works(window));
    EXPECT_FALSE(below->WindowController()->IsOccluded());
    Windows->CloseAllWindowsImmediately();
}

/// It was opened from a window far below, and covers those that are drawn over it.
TEST_F(WindowsTest, ACoveredWindowHasNoFocus)
{
    const auto parent = Open(Definition);
    const auto window = Open(Definition);
    window->WindowController()->ActionOnBeingOccluded = WindowOccludedAction::Deactivate;
    Frames(30);
    const auto cover = Windows->OpenWindow(&Later, *parent->WindowController());
    EXPECT_FALSE(window->HasFocus());
    EXPECT_TRUE(cover->HasFocus());
    Windows->CloseWindow(cover);
    EXPECT_TRUE(Works(window));
    Windows->CloseAllWindowsImmediately();
}

TEST_F(WindowsTest, ABrokenHookHoldsNothingUp)
{
    const engine::LogCapture log;
    for (const std::string hook : {"o", "+", "s", "O", "R", "c", "h", "C", "-", "D"})
    {
        brokenHook = hook;
        bool closed = false;
        const auto window = Windows->OpenWindowOnRoot(&Definition, {}, [&](const WindowReturnData&) { closed = true; });
        Frames(30);
        EXPECT_TRUE(Works(window)) << hook;
        EXPECT_TRUE(Windows->CloseWindow(window)) << hook;
        Frames(30);
        EXPECT_TRUE(closed) << hook;
        EXPECT_TRUE(Windows->OpenedWindows().empty()) << hook;
        EXPECT_EQ(Windows->MainUI->ChildCount(), 0u) << hook;
    }
}

TEST_F(WindowsTest, ABrokenWindowIsHiddenWhenItIsKept)
{
    const engine::LogCapture log;
    Definition.PreloadSetting = WindowPreloadSetting::LoadAndStore;
    brokenHook = "h";
    const auto window = Open(Definition);
    Windows->CloseWindowImmediately(window);
    EXPECT_EQ(window->State(), WindowState::Pooled);
    EXPECT_EQ(window->RootObject()->GetComponent<engine::CanvasGroup>()->Alpha(), 0);
}

TEST_F(WindowsTest, ABrokenHookIsReported)
{
    const engine::LogCapture log;
    brokenHook = "R";
    WindowManager::RethrowErrorInWindows() = true;
    EXPECT_THROW(Open(Above), std::runtime_error);
    int reports = 0;
    WindowManager::OnWindowError().Add(Windows, [&](const std::exception_ptr&) { ++reports; });
    Open(Above);
    EXPECT_EQ(reports, 1);
    Windows->CloseAllWindowsImmediately();
}

TEST_F(WindowsTest, AWindowOpensAgainWhileItReportsThatItClosed)
{
    Definition.PreloadSetting = Above.PreloadSetting = WindowPreloadSetting::LoadAndStore;
    const WindowDefinition* definition = &Definition;
    std::vector<std::string> results;
    std::function<void(const WindowReturnData&)> again = [&](const WindowReturnData& data)
    {
        results.push_back(data.Result.AsText().value_or("none"));
        if (results.size() < 3)
            Windows->OpenWindowOnRoot(definition, {}, again);
    };
    // By the opener, and by somebody who hears of all windows; with and without animation.
    for (const auto& [atOnce, kind] : {std::pair(false, &Definition), {true, &Definition}, {false, &Above}})
    {
        definition = kind;
        results.clear();
        Windows->OnWindowEventSignal.Add(Windows,
                                         [&, opened = false](WindowEventType type, const WindowDetailHandle&) mutable
                                         {
                                             if (atOnce && type == WindowEventType::Closed &&
                                                 !std::exchange(opened, true))
                                                 Windows->OpenWindowOnRoot(definition, {}, again);
                                         });
        Windows->OpenWindowOnRoot(definition, {}, again);
        for (const std::string result : {"a", "b", "c"})
        {
            Frames(30);
            ASSERT_FALSE(Windows->OpenedWindows().empty()) << result;
            EXPECT_TRUE(Works(Windows->OpenedWindows().back())) << result;
            Windows->OpenedWindows().back()->WindowController()->CloseWindow(result);
        }
        Frames(30);
        EXPECT_EQ(results, (std::vector<std::string>{"a", "b", "c"})) << atOnce;
        Windows->CloseAllWindowsImmediately();
    }
}

TEST_F(WindowsTest, AClosingWindowThatIsCoveredCanOpenAgain)
{
    Definition.PreloadSetting = WindowPreloadSetting::LoadAndStore;
    for (const auto action : {WindowOccludedAction::Hide, WindowOccludedAction::Deactivate})
    {
        WindowDetailHandle again;
        const auto window = Windows->OpenWindowOnRoot(
            &Definition, {}, [&](const WindowReturnData&) { again = Windows->OpenWindowOnRoot(&Definition); });
        window->WindowController()->ActionOnBeingOccluded = action;
        Frames(30);
        Windows->CloseWindow(window);
        Frames(3);
        Open(Above);
        Frames(30);
        ASSERT_TRUE(again);
        Windows->CloseWindow(&Above);
        Frames(30);
        EXPECT_TRUE(Works(again));
        Windows->CloseAllWindowsImmediately();
    }
}

TEST_F(WindowsTest, AChildWindowOutlivesItsParent)
{
    const auto parent = Open(Above);
    Open(Above);
    const auto child = Windows->OpenWindow(&Above, *parent->WindowController());
    EXPECT_EQ(child->RootObject()->SiblingIndex(), 1u);
    int heardByRoot = 0;
    Windows->RootViewEventBehaviour()->OnGameEvent.Add(Windows, [&](const std::string&, const engine::Value&)
                                                       { ++heardByRoot; });
    child->WindowController()->SendGameEvent("gift");
    Windows->CloseWindow(parent);
    child->WindowController()->SendGameEvent("gift");
    EXPECT_EQ(heardByRoot, 2);
    Windows->RootViewEventBehaviour()->OnGameEvent.Clear();
    // Closed at once, a parent takes its children along.
    const auto grandchild = Windows->OpenWindow(&Above, *child->WindowController());
    Windows->CloseWindowImmediately(child);
    EXPECT_FALSE(Windows->IsWindowOpened(grandchild));
    Windows->CloseAllWindows();
}

TEST_F(WindowsTest, AQuestionWithoutSetupHasNoAnswer)
{
    Definition.ResourcePath = "Question";
    bool closed = false;
    const auto hear = [&](const WindowReturnData& data) { closed = data.Result.IsNone(); };
    const auto window = Windows->OpenWindowOnRoot(&Definition, "Really?", hear);
    window->WindowController()->HandleBackKeyPress();
    EXPECT_TRUE(closed);
}

TEST_F(WindowsTest, AQuestionSaysNothingOfTheOneBefore)
{
    Definition.ResourcePath = "Question";
    Definition.PreloadSetting = WindowPreloadSetting::LoadAndStore;
    ConfirmationWindowSetup setup;
    for (const char* title : {"Leaving?", ""})
    {
        setup.TitleTerm.Term = title;
        bool yes = false;
        const auto window = Windows->OpenWindowOnRoot(
            &Definition, &setup, [&](const WindowReturnData& data) { yes = data.Result == engine::Value(true); });
        auto& controller = dynamic_cast<ConfirmationWindowController&>(*window->WindowController());
        EXPECT_EQ(controller.TitleLocalize->GetSceneObject().ActiveSelf(), *title != 0);
        controller.OnRightClicked();
        EXPECT_TRUE(yes);
    }
}

TEST_F(WindowsTest, ATemplateThatIsNoWindowLeavesNothing)
{
    const engine::LogCapture log;
    Definition.ResourcePath = "Stray";
    EXPECT_FALSE(Open(Definition));
    EXPECT_EQ(Windows->MainUI->ChildCount(), 0u);
}

} // namespace
