#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/Masks.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/ScrollArea.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Toggle.h"
#include "support/Stage.h"

namespace engine
{
namespace
{

class WidgetsTest : public Stage
{
protected:
    Button& MakeButton(const char* name, SceneObject* parent, Rect area)
    {
        SceneObject& object = Make(name, parent, area);
        object.AddComponent<Image>();
        Button& button = object.AddComponent<Button>();
        button.OnClick.Add(Root, [this, name] { Clicked += name; });
        return button;
    }

    std::string Clicked;
};

TEST_F(WidgetsTest, AClickNeedsAFreeWayToTheButton)
{
    SceneObject& panel = Make("Panel", Root, {0, 0, 360, 400});
    auto& group = panel.AddComponent<CanvasGroup>();
    Button& a = MakeButton("a", &panel, {10, 10, 100, 50});
    MakeButton("b", &panel, {60, 10, 100, 50});
    const auto clicks = [&](float x)
    {
        Clicked.clear();
        Tap(x, 30);
        return Clicked;
    };
    EXPECT_EQ(clicks(30), "a");
    EXPECT_EQ(clicks(80), "b") << "the one drawn later lies above";
    EXPECT_EQ(clicks(200), "");

    SceneObject& cover = Make("Cover", &panel, {0, 0, 50, 50});
    cover.AddComponent<TapArea>();
    EXPECT_EQ(clicks(30), "");
    cover.GetComponent<TapArea>()->SetTakesTaps(false);
    EXPECT_EQ(clicks(30), "a");

    group.SetInteractable(false);
    EXPECT_EQ(a.State(), SelectableState::Normal) << "only its own switch makes it look disabled";
    EXPECT_EQ(clicks(30), "");
    group.SetInteractable(true);
    group.SetBlocksTaps(false);
    EXPECT_FALSE(Pointers::Get().Down(3, At(30, 30)));
    group.SetBlocksTaps(true);
    auto& receiver = panel.AddComponent<TapReceiver>();
    receiver.SetEnabled(false);
    EXPECT_EQ(clicks(30), "");
    receiver.SetEnabled(true);

    auto& mask = Make("Mask", &panel, {0, 100, 100, 100});
    mask.AddComponent<RectMask>();
    MakeButton("c", &mask, {50, 0, 100, 50});
    Clicked.clear();
    Tap(80, 120);
    Tap(120, 120);
    EXPECT_EQ(Clicked, "c") << "what the mask hides takes no taps";

    // Slid off before lifting; and lifted over another one.
    Pointers::Get().Down(0, At(30, 30));
    EXPECT_EQ(a.State(), SelectableState::Pressed);
    Pointers::Get().Move(0, At(300, 300));
    EXPECT_EQ(a.State(), SelectableState::Normal);
    Clicked.clear();
    Pointers::Get().Up(0, At(140, 30));
    EXPECT_EQ(Clicked, "");
    panel.SetActive(false);
    EXPECT_EQ(clicks(30), "");
}

TEST_F(WidgetsTest, AButtonMayDestroyItselfInItsClick)
{
    Button& button = MakeButton("a", Root, {0, 0, 50, 50});
    button.OnClick.Add(Root, [&] { DestroyNow(&button.GetSceneObject()); });
    Tap(20, 20);
    EXPECT_EQ(Clicked, "a");
    Tap(20, 20);
    EXPECT_EQ(Clicked, "a");
}

/// Whoever taps on a dull button waits for it, and has paid nothing yet.
TEST_F(WidgetsTest, APaidButtonHearsWhoHasWaitedForIt)
{
    Clock::Get().SetManual(0);
    Button& button = MakeButton("a", Root, {0, 0, 50, 50});
    button.Hears = HeardTaps::AfterRest;
    const auto tapOn = [&](bool interactable)
    {
        button.SetInteractable(interactable);
        for (int i = 0; i < 6; ++i)
        {
            Input::Get().TouchDown(0, At(20, 20));
            Frames(1);
            Input::Get().TouchLifted(0, At(20, 20));
            Frames(23);
        }
        return Clicked;
    };
    EXPECT_EQ(tapOn(false), "");
    EXPECT_EQ(tapOn(true), "a");
}

TEST_F(WidgetsTest, ScrollsWithMomentumAndComesBackFromBeyondItsEnds)
{
    SceneObject& view = Make("View", Root, {0, 0, 200, 200});
    view.AddComponent<TapArea>();
    view.AddComponent<RectMask>();
    auto& scroll = view.AddComponent<ScrollArea>();
    SceneObject& content = Make("Content", &view, {0, 0, 200, 1000});
    scroll.Content = &AreaOf(content);
    Button& button = MakeButton("a", &content, {0, 0, 200, 100});
    Frames(1);

    const auto top = [&] { return AreaOf(content).AnchoredPosition().y; };
    Drag(At(100, 50), At(100, 20), 6);
    EXPECT_EQ(Clicked, "") << "a drag is no click";
    EXPECT_EQ(button.State(), SelectableState::Normal);
    EXPECT_NEAR(top(), 30 - 9.3f, 0.1f) << "all but the way that tells a drag from a tap";
    const float let = top();
    Frames(10);
    EXPECT_GT(top(), let + 5) << "it runs on";
    Frames(600);
    EXPECT_FALSE(scroll.IsMoving());

    scroll.SetPosition({0, 1});
    EXPECT_NEAR(top(), 0, 0.01f);
    Pointers::Get().Down(0, At(100, 20));
    Pointers::Get().Move(0, At(100, 190));
    Frames(1);
    EXPECT_LT(top(), -20);
    EXPECT_GT(top(), -120) << "the further, the harder";
    Pointers::Get().Up(0, At(100, 190));
    Frames(120);
    EXPECT_NEAR(top(), 0, 0.1f);
    scroll.SetPosition({0, 0});
    EXPECT_NEAR(top(), 800, 0.01f);

    // The bar follows what is added below, too.
    scroll.VerticalBar = &AreaOf(Make("Bar", &Make("Bars", Root)));
    scroll.SetPosition({0, 1});
    AreaOf(content).SetHeight(400);
    Frames(1);
    EXPECT_EQ(scroll.VerticalBar->AnchorMin().y, 0.5f);
    scroll.SetPosition({0, 0});
    Tap(100, 50);
    EXPECT_EQ(Clicked, "");
}

TEST_F(WidgetsTest, AListTellsWhatAFingerIsUpTo)
{
    SceneObject& view = Make("View", Root, {0, 0, 300, 300});
    view.AddComponent<TapArea>();
    auto& scroll = view.AddComponent<ScrollArea>();
    SceneObject& content = Make("Content", &view, {0, 0, 300, 3000});
    scroll.Content = &AreaOf(content);
    MakeButton("a", &content, {0, 0, 300, 3000});
    SceneObject& track = Make("Track", &content, {50, 100, 200, 20});
    track.AddComponent<TapArea>();
    auto& slider = track.AddComponent<Slider>();
    Frames(1);
    const auto top = [&] { return AreaOf(content).AnchoredPosition().y; };

    // Up from a slider, and in a bow that goes more aside than up.
    Drag(At(150, 110), At(152, 80), 1);
    EXPECT_GT(top(), 15);
    EXPECT_EQ(slider.Value(), 0);
    scroll.SetPosition({0, 1});
    Pointers::Get().Down(0, At(100, 60));
    Pointers::Get().Move(0, At(120, 60));
    Pointers::Get().Move(0, At(165, 20));
    EXPECT_GT(top(), 15);
    // A second finger takes over, and when it leaves the first one goes on.
    Pointers::Get().Down(1, At(20, 200));
    Pointers::Get().Move(1, At(20, 150));
    const float both = top();
    Pointers::Get().Move(0, At(165, 30));
    EXPECT_EQ(top(), both);
    Pointers::Get().Up(1, At(20, 150));
    Pointers::Get().Move(0, At(165, 20));
    Pointers::Get().Move(0, At(165, 0));
    EXPECT_NEAR(top(), both + 20, 0.1f);
    Pointers::Get().Up(0, At(165, 0));

    // A tap on a list that runs stops it, the next one clicks.
    Drag(At(150, 250), At(150, 100), 3);
    Frames(5);
    const float running = top();
    Tap(20, 200);
    Frames(5);
    EXPECT_EQ(top(), running);
    EXPECT_EQ(Clicked, "");
    Tap(20, 200);
    EXPECT_EQ(Clicked, "a");

    // Caught on its way back from beyond its end, it stays where it was caught.
    scroll.SetPosition({0, 1});
    Drag(At(150, 10), At(150, 290), 3);
    Frames(2);
    const float beyond = top();
    EXPECT_LT(beyond, -20);
    Pointers::Get().Down(0, At(20, 20));
    Pointers::Get().Move(0, At(20, 31));
    EXPECT_NEAR(top(), beyond, 2);
}

TEST_F(WidgetsTest, TogglesAndSlidersTellWhatChanged)
{
    std::string told;
    SceneObject& row = Make("Row", Root, {0, 0, 300, 100});
    auto& group = row.AddComponent<ToggleGroup>();
    for (int i = 0; i < 2; ++i)
    {
        SceneObject& object = Make("Toggle", &row, {static_cast<float>(i) * 100, 0, 100, 50});
        object.AddComponent<TapArea>();
        BuildScope scope;
        auto& toggle = object.AddComponent<Toggle>();
        toggle.Group = &group;
        toggle.OnValueChanged.Add(Root, [&told, i](bool on) { told += std::to_string(i) + (on ? "+" : "-"); });
    }
    Tap(50, 20);
    Tap(50, 20);
    Tap(150, 20);
    EXPECT_EQ(told, "0+0-1+");
    EXPECT_EQ(group.Chosen(), group.Toggles()[1].Get());

    SceneObject& track = Make("Track", Root, {100, 200, 200, 20});
    track.AddComponent<TapArea>();
    auto& slider = track.AddComponent<Slider>();
    slider.Maximum = 10;
    slider.WholeNumbers = true;
    slider.Handle = &AreaOf(Make("Handle", &track));
    Tap(160, 210);
    EXPECT_EQ(slider.Value(), 3);
    Drag(At(160, 210), At(900, 230), 5);
    EXPECT_EQ(slider.Value(), 10);
    EXPECT_EQ(slider.Handle->AnchorMin().x, 1);
}

TEST_F(WidgetsTest, TypesOneLine)
{
    SceneObject& object = Make("Field", Root, {0, 0, 200, 40});
    object.AddComponent<TapArea>();
    auto& field = object.AddComponent<InputField>();
    field.CharacterLimit = 6;
    std::string submitted;
    field.OnSubmitted.Add(Root, [&](const std::string& text) { submitted = text; });
    Input& input = Input::Get();
    const auto press = [&](Key key)
    {
        input.KeyDown(key);
        Frames(1);
    };
    Frames(1);
    input.Type("unheard");
    Frames(1);
    Tap(20, 20);
    input.Type("Mir\n");
    Frames(1);
    input.Type("änder");
    Frames(1);
    EXPECT_EQ(field.Text(), "Miränd");
    press(Key::Left);
    press(Key::Left);
    press(Key::Backspace);
    press(Key::End);
    input.Type("!");
    Frames(1);
    EXPECT_EQ(field.Text(), "Mirnd!");
    press(Key::Enter);
    EXPECT_EQ(submitted, "Mirnd!");
    EXPECT_EQ(InputField::Focused(), nullptr);
    Tap(20, 20);
    EXPECT_TRUE(field.IsFocused());
    Tap(300, 300);
    EXPECT_FALSE(field.IsFocused());
}

TEST_F(WidgetsTest, LayoutsFollowTheirContent)
{
    SceneObject& column = Make("Column", Root, {0, 0, 200, 10});
    auto& layout = column.AddComponent<ColumnLayout>();
    layout.SetPadding({10, 20, 10, 30});
    layout.SetSpacing({0, 5});
    layout.SetSetsWidths(true);
    layout.SetFillsWidth(true);
    column.AddComponent<ContentFitter>().SetFitsHeight(true);
    SceneObject& first = Make("First", &column, {0, 0, 50, 40});
    SceneObject& second = Make("Second", &column, {0, 0, 50, 60});
    EXPECT_EQ(AreaOf(column).Size(), glm::vec2(200, 155));
    EXPECT_EQ(AreaOf(second).Size(), glm::vec2(180, 60));
    // Read through the world matrix, right after a child was switched off.
    EXPECT_EQ(second.GetTransform().Position(), glm::vec3(At(10, 65), 0));
    first.SetActive(false);
    EXPECT_EQ(second.GetTransform().Position(), glm::vec3(At(10, 20), 0));
    first.SetActive(true);
    second.SetSiblingIndex(0);
    EXPECT_EQ(first.GetTransform().Position(), glm::vec3(At(10, 85), 0));
    AreaOf(first).SetHeight(100);
    EXPECT_EQ(AreaOf(column).Size().y, 215);

    SceneObject& row = Make("Row", &column, {0, 0, 0, 50});
    auto& cells = row.AddComponent<RowLayout>();
    cells.SetSetsWidths(true);
    for (const float share : {1.0f, 3.0f})
        Make("Cell", &row).AddComponent<LayoutElement>().SetFlexibleSize({share, -1});
    EXPECT_EQ(AreaOf(row.Child(0)).Size().x, 45);
    EXPECT_EQ(AreaOf(row.Child(1)).Size().x, 135);

    SceneObject& grid = Make("Grid", Root, {0, 0, 110, 10});
    auto& squares = grid.AddComponent<GridLayout>();
    squares.SetCellSize({30, 20});
    squares.SetSpacing({10, 5});
    grid.AddComponent<ContentFitter>().SetFitsHeight(true);
    for (int i = 0; i < 5; ++i)
        Make("Square", &grid);
    EXPECT_EQ(AreaOf(grid).Size().y, 45);
    EXPECT_EQ(AreaOf(grid.Child(4)).AnchoredPosition(), glm::vec2(40, -25));
    AreaOf(grid).SetWidth(70);
    EXPECT_EQ(AreaOf(grid).Size().y, 70);
}

} // namespace
} // namespace engine
