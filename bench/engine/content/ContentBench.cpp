/*
 * Compares objects made from content files with similar objects made by hand in C++. Two loads are
 * measured: a thousand separate builds of ten objects, and 2000 objects in twenty groups of a
 * hundred. StartContent has to run before a template or a scene is asked for, since it resets the
 * context, registers the types and opens the folder with the file just written. The objects are
 * dropped while the timer is paused, so only their making is timed.
 */
#include "engine/base/Color.h"
#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/content/Content.h"
#include "engine/content/Instantiate.h"
#include "engine/describe/Json.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/object/ObjectTypes.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>

using namespace engine;

namespace
{

/// As many fields as a component of the game has.
class Tile : public Component
{
public:
    std::string Title;
    float Height = 0;
    int Kind = 0;
    bool Shines = false;
    Color Tint;
    std::vector<float> Steps;
    Ref<Tile> Neighbour;
    Ref<SceneObject> Top;

    static void Describe(TypeDescription<Tile>& type)
    {
        type.Field("Title", &Tile::Title);
        type.Field("Height", &Tile::Height);
        type.Field("Kind", &Tile::Kind);
        type.Field("Shines", &Tile::Shines);
        type.Field("Tint", &Tile::Tint);
        type.Field("Steps", &Tile::Steps);
        type.Field("Neighbour", &Tile::Neighbour);
        type.Field("Top", &Tile::Top);
    }
};

// Only the inside of a JSON object, without braces, so that callers can put a name in front of it.
// Top is given as a path here, where MakeByHand stores the parent.
constexpr const char* TileFields =
    R"("Transform": { "Position": [1, 2, 3] },
       "Tile": { "Title": "Grass", "Height": 1.5, "Kind": 3, "Tint": "#80FF40", "Steps": [1, 2, 3], "Top": ".." })";

// Tile is registered and the file is written before the folder is opened, so both are in place by
// then. Nothing here empties the folder: files of an earlier benchmark or run are still in it.
void StartContent(const std::string& file, const std::string& text)
{
    Context::Reset();
    RegisterObjectTypes(TypeRegistry::Get());
    TypeRegistry::Get().Add<Tile>("Tile");
    const auto folder = std::filesystem::temp_directory_path() / "content_bench";
    std::filesystem::create_directories(folder);
    WriteFileSafely(folder / file, text);
    Content::Get().Open(folder);
}

/// The same objects, made by hand: what no loading can beat.
SceneObject& MakeByHand(SceneObject* parent, int children)
{
    SceneObject& object = SceneObject::Create("Tile", parent);
    object.GetTransform().SetLocalPosition({1, 2, 3});
    Tile& tile = object.AddComponent<Tile>();
    tile.Title = "Grass";
    tile.Steps = {1, 2, 3};
    tile.Top = parent;
    // Children are made with 0 children of their own, so the recursion ends one level down: 9
    // gives ten objects, 99 gives a hundred.
    for (int i = 0; i < children; ++i)
        MakeByHand(&object, 0);
    return object;
}

// Only the roots are destroyed by name. No frame runs between iterations in these benchmarks, so
// the queue of destroyed objects is emptied here by hand; otherwise they would pile up from one
// iteration to the next.
void DropAll()
{
    for (const auto& root : Scenes::Get().Active().RootObjects())
        Destroy(root.get());
    Scenes::Get().DestroyQueued();
}

void ThousandTimesTenObjectsByHand(benchmark::State& state)
{
    Context::Reset();
    for (auto _ : state)
    {
        for (int i = 0; i < 1000; ++i)
        {
            // The scope closes after every ten objects, while TwoThousandObjectsByHand keeps one
            // open for all twenty groups.
            const BuildScope scope;
            MakeByHand(nullptr, 9);
        }
        state.PauseTiming();
        DropAll();
        state.ResumeTiming();
    }
}
BENCHMARK(ThousandTimesTenObjectsByHand)->Unit(benchmark::kMillisecond);

void ThousandTimesTenObjectsFromATemplate(benchmark::State& state)
{
    std::string children;
    // A comma goes before each child but the first, as JSON allows none after the last. Doubled
    // braces are fmt's way to write a single one, so i = 1 begins with a comma, a brace and the
    // name Part1.
    for (int i = 0; i < 9; ++i)
        children += fmt::format("{}{{ \"Name\": \"Part{}\", {} }}", i ? "," : "", i, TileFields);
    // The root refers to Part3, one of its own nine children.
    StartContent("Ten.template.json", "{ \"Tile\": { \"Neighbour\": \"./Part3\" }, \"Children\": [" + children + "] }");
    // Found once before the loop, so that the timed part is Instantiate alone.
    SceneObject* original = Content::Get().FindTemplate("Ten");
    for (auto _ : state)
    {
        for (int i = 0; i < 1000; ++i)
            Instantiate(*original);
        state.PauseTiming();
        DropAll();
        state.ResumeTiming();
    }
}
BENCHMARK(ThousandTimesTenObjectsFromATemplate)->Unit(benchmark::kMillisecond);

void TwoThousandObjectsByHand(benchmark::State& state)
{
    Context::Reset();
    for (auto _ : state)
    {
        {
            const BuildScope scope;
            for (int i = 0; i < 20; ++i)
                MakeByHand(nullptr, 99);
        }
        state.PauseTiming();
        DropAll();
        state.ResumeTiming();
    }
}
BENCHMARK(TwoThousandObjectsByHand)->Unit(benchmark::kMillisecond);

void TwoThousandObjectsFromASceneFile(benchmark::State& state)
{
    std::string objects;
    for (int i = 0; i < 20; ++i)
    {
        std::string children;
        for (int j = 0; j < 99; ++j)
            children += fmt::format("{}{{ \"Name\": \"Part{}\", {} }}", j ? "," : "", j, TileFields);
        objects += fmt::format("{}{{ \"Name\": \"Group{}\", \"Children\": [{}] }}", i ? "," : "", i, children);
    }
    StartContent("Many.scene.json", "{ \"Objects\": [" + objects + "] }");
    for (auto _ : state)
    {
        Scenes::Get().LoadNow("Many");
        state.PauseTiming();
        // The scene operations and then the queued destructions are carried out by hand, because
        // no frame runs here to do it. All of it stays within the pause, and the next LoadNow
        // starts without the old scene.
        Scenes::Get().Unload("Many");
        Scenes::Get().RunOperations();
        Scenes::Get().DestroyQueued();
        state.ResumeTiming();
    }
}
BENCHMARK(TwoThousandObjectsFromASceneFile)->Unit(benchmark::kMillisecond);

} // namespace
