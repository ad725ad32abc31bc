/*
 * Measures the drawing of an interface in three cases, with nothing changed, one text changed and
 * every text moved, and separately the layout of a long text. The three cases use the same
 * Screenful, which builds its widgets and draws once in the constructor, so the first and fullest
 * draw stays out of the timed loops. Each later draw settles the layouts and lets the canvases
 * fill a new draw list.
 */
#include "engine/base/Context.h"
#include "engine/base/Utf8.h"
#include "engine/graphics/DrawList.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/LayoutGroup.h"

#include <benchmark/benchmark.h>

namespace engine
{
namespace
{

/// 500 widgets, a picture with a text each, on ten canvases with a grid in each.
struct Screenful
{
    Screenful()
    {
        Context::Reset();
        Letters.Files = {"ui/fonts/Nunito-ExtraBold.ttf"};
        for (int i = 0; i < 10; ++i)
        {
            SceneObject& canvas = SceneObject::Create("Canvas", nullptr, std::make_unique<RectTransform>());
            canvas.AddComponent<Canvas>();
            canvas.AddComponent<GridLayout>().SetCellSize({50, 20});
            for (int j = 0; j < 50; ++j)
            {
                SceneObject& widget = SceneObject::Create("Widget", &canvas, std::make_unique<RectTransform>());
                Image& image = widget.AddComponent<Image>();
                image.SetSprite(Sprite::Find("card"));
                image.SetKind(ImageKind::Sliced);
                Label& label =
                    SceneObject::Create("Text", &widget, std::make_unique<RectTransform>()).AddComponent<Label>();
                label.SetFont(&Letters);
                label.SetText("Level " + std::to_string(j));
                Labels.push_back(&label);
            }
        }
        Draw();
    }
    // The body of a destructor runs before the members are destroyed, so the labels are gone while
    // the font they were given still exists.
    ~Screenful() { Context::Reset(); }

    // Layouts are settled first, so that the canvases draw areas in their final places. The list
    // is only filled and its calls are counted; nothing here hands it to a device.
    static std::size_t Draw()
    {
        DrawView view;
        DrawList list;
        Layouts::Get().Settle();
        Canvases::Get().Draw(view, list);
        return list.Calls().size();
    }

    // The labels are given its address, so a Screenful must stay where it was made.
    Font Letters;
    std::vector<Label*> Labels;
};

void NothingChanges(benchmark::State& state)
{
    Screenful screen;
    for (auto _ : state)
        benchmark::DoNotOptimize(Screenful::Draw());
    state.counters["calls"] = static_cast<double>(Screenful::Draw());
}
BENCHMARK(NothingChanges);

void OneTextChanges(benchmark::State& state)
{
    Screenful screen;
    int number = 0;
    for (auto _ : state)
    {
        // Each canvas holds 50 labels, so label 20 is on the first one and the other nine canvases
        // see no change. The number rises with each pass, so the text always differs from the one
        // before.
        screen.Labels[20]->SetText("Level " + std::to_string(++number));
        benchmark::DoNotOptimize(Screenful::Draw());
    }
}
BENCHMARK(OneTextChanges);

/// What it would cost without canvases that stay as they are.
void EverythingMoves(benchmark::State& state)
{
    Screenful screen;
    float x = 0;
    for (auto _ : state)
    {
        // A new value for each pass: setting the same position again would not move anything.
        x += 1;
        for (Label* label : screen.Labels)
            label->Area().SetAnchoredPosition({x, 0});
        benchmark::DoNotOptimize(Screenful::Draw());
    }
}
BENCHMARK(EverythingMoves);

void LaysOut2000Glyphs(benchmark::State& state)
{
    Context::Reset();
    Font letters;
    letters.Files = {"ui/fonts/Nunito-ExtraBold.ttf", "ui/fonts/Fredoka-Bold-Hebrew.ttf"};
    // Argument 1 mixes Hebrew, which runs from right to left, with Latin letters and digits, so
    // one line holds both directions.
    const std::string sentence = state.range(0) == 0 ? "Burns the ground in three directions. "
                                                     : "\u05E9\u05DC\u05D5\u05DD \u05E2\u05D5\u05DC\u05DD, Skarn 24. ";
    std::string text;
    // The length is taken after decoding, as a Hebrew letter has two bytes in UTF-8. Whole
    // sentences are added, so the text ends a little above 2000: the Latin one has 38 characters
    // and reaches 2014 after 53 rounds.
    while (FromUtf8(text).size() < 2000)
        text += sentence;
    TextLayout layout;
    TextFrame frame;
    frame.Width = 300;
    frame.Wraps = true;
    for (auto _ : state)
    {
        // Reading the markup is part of the measured time, as is setting the text anew on each
        // pass.
        layout.SetText(ReadMarkup(text, true), &letters);
        layout.Arrange(frame);
    }
    state.counters["glyphs"] = static_cast<double>(layout.Glyphs().size());
    Context::Reset();
}
BENCHMARK(LaysOut2000Glyphs)->Arg(0)->Arg(1)->ArgName("mixed")->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace engine
