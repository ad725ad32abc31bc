#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/object/Scene.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasPicture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Masks.h"
#include "support/Stage.h"

namespace engine
{
namespace
{

class CanvasTest : public Stage
{
protected:
    Image& MakeImage(SceneObject* parent, Rect area, Color color = Color::White())
    {
        auto& image = Make("Image", parent, area).AddComponent<Image>();
        image.SetColor(color);
        return image;
    }
    /// The colours of a canvas's vertices in the order of drawing, without repetitions.
    static std::string Colors(Canvas& canvas)
    {
        std::string colors;
        std::string last;
        for (const Color32& vertex : canvas.Picture().GetMesh().Colors())
            if (const std::string color = Color(vertex).ToHexWithAlpha(); color != last)
                colors += (colors.empty() ? "" : " ") + (last = color);
        return colors;
    }
};

TEST_F(CanvasTest, FillsTheViewOfItsCameraAndTakesTapsThere)
{
    SceneObject& eye = SceneObject::Create("Eye");
    auto& camera = eye.AddComponent<Camera>();
    eye.GetTransform().SetPosition({10, 20, 30});
    eye.GetTransform().SetEulerAngles({20, 130, 5});
    Canvas& canvas = *Root->GetComponent<Canvas>();
    canvas.SetWorldCamera(&camera);
    canvas.SetPlaneDistance(50);
    canvas.SetMode(CanvasMode::Camera);
    const Image& image = MakeImage(Root, {100, 200, 50, 50});
    for (const bool orthographic : {false, true})
    {
        camera.Orthographic = orthographic;
        canvas.Place();
        EXPECT_EQ(AreaOf(*Root).Size(), glm::vec2(360, 780));
        const auto corners = AreaOf(*Root).WorldCorners();
        EXPECT_NEAR(glm::distance(camera.WorldToScreen(corners[0]), glm::vec3(0, 0, 50)), 0, 0.1f);
        EXPECT_NEAR(glm::distance(camera.WorldToScreen(corners[2]), glm::vec3(720, 1560, 50)), 0, 0.1f);
        EXPECT_EQ(Pointers::Get().GraphicAt(At(120, 220)), &image);
        EXPECT_EQ(Pointers::Get().GraphicAt(At(160, 220)), nullptr);
    }
    // In the world it stays where it is, and any camera sees it.
    canvas.SetMode(CanvasMode::World);
    const glm::vec3 place = Root->GetTransform().Position();
    eye.GetTransform().SetPosition({0, 0, 0});
    Frames(1);
    EXPECT_EQ(Root->GetTransform().Position(), place);
    EXPECT_EQ(Graphics::Get().Collect(camera.View()).Calls().size(), 1u);
}

TEST_F(CanvasTest, ACanvasInATemplateKeepsItsPlace)
{
    const ActiveSceneScope asleep(Scenes::Get().Templates());
    SceneObject& inner = Make("Inner", nullptr, {10, 20, 30, 40});
    inner.AddComponent<Canvas>().SetMode(CanvasMode::Camera);
    EXPECT_EQ(AreaOf(inner).Size(), glm::vec2(30, 40));
}

TEST_F(CanvasTest, DrawsInTheOrderOfTheTreeAndFadesByGroup)
{
    Canvas& canvas = *Root->GetComponent<Canvas>();
    SceneObject& group = Make("Group", Root);
    const Image& red = MakeImage(&group, {0, 0, 10, 10}, *Color::FromHex("FF0000"));
    MakeImage(&group, {0, 0, 10, 10}, *Color::FromHex("00FF00"));
    MakeImage(Root, {0, 0, 10, 10}, *Color::FromHex("0000FF"));
    EXPECT_EQ(Colors(canvas), "FF0000FF 00FF00FF 0000FFFF");
    red.GetSceneObject().MoveToLast();
    EXPECT_EQ(Colors(canvas), "00FF00FF FF0000FF 0000FFFF");
    group.AddComponent<CanvasGroup>().SetAlpha(0.5f);
    EXPECT_EQ(Colors(canvas), "00FF0080 FF000080 0000FFFF");
    group.MoveToLast();
    EXPECT_EQ(Colors(canvas), "0000FFFF 00FF0080 FF000080");
    DestroyNow(&red.GetSceneObject());
    EXPECT_EQ(Colors(canvas), "0000FFFF 00FF0080");
    group.SetActive(false);
    EXPECT_EQ(Colors(canvas), "0000FFFF");
}

TEST_F(CanvasTest, ACanvasWithItsOwnOrderLiesAboveItsPlace)
{
    SceneObject& inner = Make("Inner", Root);
    auto& lifted = inner.AddComponent<Canvas>();
    const Image& below = MakeImage(&inner, {0, 0, 50, 50});
    const Image& above = MakeImage(Root, {0, 0, 50, 50});
    EXPECT_EQ(Pointers::Get().GraphicAt(At(20, 20)), &above);
    lifted.SetOverridesOrder(true);
    lifted.SetOrder(5);
    EXPECT_EQ(Pointers::Get().GraphicAt(At(20, 20)), &below);
    lifted.SetEnabled(false);
    EXPECT_EQ(Pointers::Get().GraphicAt(At(20, 20)), &above);
}

TEST_F(CanvasTest, ACanvasInAnotherOneComesAndGoes)
{
    const auto seen = [this] { return Pointers::Get().GraphicAt(At(20, 20)); };
    const Image& image = MakeImage(Root, {0, 0, 50, 50});
    EXPECT_EQ(seen(), &image);
    SceneObject& inner = Make("Inner", Root);
    inner.AddComponent<Canvas>();
    const Image& own = MakeImage(&inner, {0, 0, 50, 50});
    EXPECT_EQ(seen(), &own);
    image.GetSceneObject().MoveToLast();
    EXPECT_EQ(seen(), &image);
    inner.MoveToLast();
    EXPECT_EQ(seen(), &own);
    DestroyNow(&inner);
    Frames(1);
    EXPECT_EQ(seen(), &image);
}

TEST_F(CanvasTest, TheTopmostCanvasTakesTheTap)
{
    const auto makeCanvas = [&](int order) -> Canvas&
    {
        auto& canvas = Make("Canvas", nullptr).AddComponent<Canvas>();
        canvas.SetOrder(order);
        return canvas;
    };
    const auto topmost = [] { return &Pointers::Get().GraphicAt(At(20, 20))->GetSceneObject(); };

    // Windows above a screen whose own canvas has an order too.
    Canvas& windows = makeCanvas(10);
    SceneObject& layer = Make("Layer", &windows.GetSceneObject(), {0, 0, 720, 1560});
    layer.AddComponent<Canvas>();
    const Image& window = MakeImage(&layer, {0, 0, 720, 1560});
    const Image& screen = MakeImage(&makeCanvas(1).GetSceneObject(), {0, 0, 720, 1560});
    EXPECT_EQ(topmost(), &window.GetSceneObject());
    DrawView view;
    const DrawList list = Graphics::Get().Collect(view);
    EXPECT_EQ(list.Calls().back().Mesh, &layer.GetComponent<Canvas>()->Picture().GetMesh());

    // Seen through a camera they lie below all that is on the screen, unless that camera draws later.
    auto& camera = SceneObject::Create("Eye").AddComponent<Camera>();
    windows.SetWorldCamera(&camera);
    windows.SetMode(CanvasMode::Camera);
    EXPECT_EQ(topmost(), &screen.GetSceneObject());
    camera.OverScreenCanvases = true;
    EXPECT_EQ(topmost(), &window.GetSceneObject());
}

TEST_F(CanvasTest, MasksCutWhatIsTurned)
{
    SceneObject& window = Make("Window", Root, {100, 100, 100, 100});
    window.AddComponent<RectMask>();
    Image& image = MakeImage(&window, {50, 50, 100, 100});
    AreaOf(image.GetSceneObject()).SetPivot({0.5f, 0.5f});
    AreaOf(image.GetSceneObject()).SetAnchoredPosition({100, -50});
    AreaOf(image.GetSceneObject()).SetLocalEulerAngles({0, 0, 45});
    // A square on its corner, of which the left half is seen: a triangle as high as the square's diagonal, cut to the
    // window's height.
    const Mesh& mesh = Root->GetComponent<Canvas>()->Picture().GetMesh();
    float area = 0;
    for (std::size_t i = 0; i < mesh.Indices().size(); i += 3)
    {
        const auto at = [&](std::size_t corner) { return mesh.Vertices()[mesh.Indices()[i + corner]]; };
        area += glm::length(glm::cross(at(1) - at(0), at(2) - at(0))) / 2;
    }
    const float diagonal = 100 * std::sqrt(2.0f), cut = diagonal / 2 - 50;
    EXPECT_NEAR(area, 5000 - cut * cut, 0.5f);
}

} // namespace
} // namespace engine
