#include "engine/app/Application.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/Screen.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/GraphicsDevice.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{

constexpr Color32 Red(255, 0, 0), Green(0, 255, 0), Blue(0, 0, 255), Black(0, 0, 0);

/// A screen of 40 x 80 pixels on which a square of the world is ten pixels large.
class DrawingTest : public testing::Test
{
protected:
    DrawingTest()
    {
        Context::Reset();
        EXPECT_TRUE(Display::Get().Open({.Size = {40, 80}, .Offscreen = true}));
        _square.SetVertices({{0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {1, 0, 0}});
        _square.SetIndices({0, 1, 2, 0, 2, 3});
    }
    ~DrawingTest() override { Context::Reset(); }

    Camera& AddCamera(int order = 0)
    {
        Camera& camera = SceneObject::Create("Camera").AddComponent<Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = 4;
        camera.Order = order;
        camera.GetTransform().SetLocalPosition({2, 4, -5});
        return camera;
    }
    /// A square with its lower left corner at the point.
    MeshRenderer& AddSquare(const glm::vec3& at, const Color& color, const char* shader = "Sprites/Default")
    {
        SceneObject& object = SceneObject::Create("Square");
        object.GetTransform().SetLocalPosition(at);
        object.AddComponent<MeshFilter>().SharedMesh = &_square;
        auto& renderer = object.AddComponent<MeshRenderer>();
        _materials.push_back(std::make_unique<Material>(Shader::Find(shader)));
        renderer.Materials = {_materials.back().get()};
        renderer.Properties().SetColor("_Color", color);
        return renderer;
    }
    static Color32 PixelAt(int x, int y) { return Display::Get().Capture().At(x, y); }

    Mesh _square;
    std::vector<std::unique_ptr<Material>> _materials;
};

TEST_F(DrawingTest, OnlyTheWorldGetsCoarser)
{
    Camera& camera = AddCamera();
    camera.ClearColor = Color::Black();
    AddSquare({1, 6, 0}, {1, 0, 0, 1});
    Application::Get().SetResolutionFactor(0.25f);
    EXPECT_NE(PixelAt(10, 65), Red);
    EXPECT_EQ(PixelAt(15, 65), Red);
    // As windows are.
    camera.OverScreenCanvases = true;
    EXPECT_EQ(PixelAt(9, 65), Black);
    EXPECT_EQ(PixelAt(10, 65), Red);
}

TEST_F(DrawingTest, PutsThingsWhereTheCameraSeesThem)
{
    Camera& camera = AddCamera();
    camera.ClearColor = {0, 0, 1, 1};
    MeshRenderer& square = AddSquare({1, 6, 0}, {1, 0, 0, 1});
    EXPECT_EQ(PixelAt(15, 65), Red);
    EXPECT_EQ(PixelAt(15, 15), Blue);
    EXPECT_EQ(camera.WorldToScreen({1.5f, 6.5f, 0}), glm::vec3(15, 65, 5));

    // Seen from behind it would show its back; what lies on other layers is not seen at all.
    square.GetSceneObject().SetLayer(3);
    camera.Layers = LayerMask::All().Without(3);
    EXPECT_EQ(PixelAt(15, 65), Blue);
}

TEST_F(DrawingTest, OrdersWhatIsTransparentFromFarToNear)
{
    AddCamera();
    AddSquare({0, 0, 0}, {0, 1, 0, 1});
    MeshRenderer& far = AddSquare({0, 0, 5}, {1, 0, 0, 1});
    EXPECT_EQ(PixelAt(5, 5), Green);
    far.Order = 1;
    far.GetTransform().SetLocalPosition({0, 0, 0});
    EXPECT_EQ(PixelAt(5, 5), Red);
}

TEST_F(DrawingTest, ColorsAreMixedAsADesignerMixesThem)
{
    AddCamera();
    AddSquare({0, 0, 0}, {1, 1, 1, 0.5f});
    EXPECT_NEAR(PixelAt(5, 5).r, 128, 1);

    // Half transparent pixels of a picture leave no dark rim.
    Texture picture(1, 1, {200, 100, 0, 128});
    Sprite sprite(&picture, {0, 0, 1, 1});
    auto& renderer = SceneObject::Create("Sprite").AddComponent<SpriteRenderer>();
    renderer.Sprite = &sprite;
    renderer.GetTransform().SetLocalPosition({2.5f, 0.5f, 0});
    EXPECT_NEAR(PixelAt(25, 5).r, 100, 1);
    // What the program writes is on the screen in the next picture.
    picture.SetPixel(0, 0, Green);
    EXPECT_EQ(PixelAt(25, 5), Green);
}

TEST_F(DrawingTest, SmallerCopiesOfAPictureFollowItsChanges)
{
    AddCamera();
    Texture picture(160, 160, Red);
    picture.SetMipmaps(true);
    Sprite sprite(&picture, {0, 0, 160, 160}, glm::vec2(0), glm::vec2(1));
    auto& renderer = SceneObject::Create("Sprite").AddComponent<SpriteRenderer>();
    renderer.Sprite = &sprite;
    EXPECT_EQ(PixelAt(8, 5), Red);
    picture.Write(81, 1, Bitmap(78, 158, Green));
    EXPECT_EQ(PixelAt(7, 5), Green);
    EXPECT_EQ(PixelAt(2, 5), Red);
}

TEST_F(DrawingTest, SeveralCamerasMakeOnePicture)
{
    AddCamera().ClearColor = {0, 0, 1, 1};
    Camera& above = AddCamera(1);
    above.Viewport = {0.5f, 0, 0.5f, 0.5f};
    above.ClearColor = {0, 1, 0, 1};
    EXPECT_EQ(PixelAt(10, 10), Blue);
    EXPECT_EQ(PixelAt(30, 10), Green);
    EXPECT_EQ(PixelAt(30, 60), Blue);
    above.Clear = CameraClear::Depth;
    EXPECT_EQ(PixelAt(30, 10), Blue);
}

TEST_F(DrawingTest, RenderTexturesHoldPicturesToDrawWith)
{
    Camera& camera = AddCamera();
    camera.ClearColor = {1, 0, 0, 1};
    RenderTexture& small = RenderTexture::GetTemporary(10, 20, true);
    camera.Target = &small;
    Display::Get().Capture();
    EXPECT_EQ(small.Read().At(5, 5), Red);

    RenderTexture& copy = RenderTexture::GetTemporary(10, 20);
    Graphics::Get().Blit(&small, &copy);
    EXPECT_EQ(copy.Read().At(5, 5), Red);
    const LogCapture log;
    Graphics::Get().Blit(&small, &copy, nullptr, 7);
    EXPECT_TRUE(log.Has("no pass 7"));

    RenderTexture::ReleaseTemporary(&copy);
    RenderTexture::ReleaseTemporary(&copy);
    EXPECT_EQ(&RenderTexture::GetTemporary(10, 20), &copy);
}

TEST_F(DrawingTest, WhatThePlayerSeesCanBeDrawnSmaller)
{
    Camera& camera = AddCamera();
    camera.ClearColor = {1, 0, 0, 1};
    /// Covers the lower half of the screen.
    struct Overlay : IDrawn
    {
        void Draw(const DrawView&, DrawList& list) override
        {
            list.Add({.Mesh = Shape, .Material = Look.get(), .LocalToWorld = glm::scale(glm::mat4(1), {40, 40, 1})});
        }
        const Mesh* Shape = nullptr;
        std::unique_ptr<Material> Look;
    } overlay;
    overlay.Shape = &_square;
    overlay.Look = std::make_unique<Material>(Shader::Find("Sprites/Default"));
    overlay.Look->SetColor("_Color", {0, 0, 1, 1});
    Graphics::Get().AddOverlay(overlay);

    RenderTexture& small = RenderTexture::GetTemporary(10, 20, true);
    Graphics::Get().DrawInto(small, LayerMask::All());
    EXPECT_EQ(small.Read().At(5, 5), Blue);
    EXPECT_EQ(small.Read().At(5, 15), Red);
    // Nothing is left of it where no camera draws.
    camera.GetSceneObject().SetLayer(3);
    Graphics::Get().DrawInto(small, LayerMask(1));
    EXPECT_EQ(small.Read().At(5, 15), Black);
    Graphics::Get().RemoveOverlay(overlay);
}

TEST_F(DrawingTest, BlursInTwoPassesForEachKernel)
{
    Texture dot(31, 31, Black);
    dot.SetPixel(15, 15, {255, 255, 255});
    Material blur(Shader::Find("Blur"));
    RenderTexture& across = RenderTexture::GetTemporary(31, 31);
    RenderTexture& both = RenderTexture::GetTemporary(31, 31);
    int reach = 1;
    for (const int pass : {1, 3, 5})
    {
        Graphics::Get().Blit(&dot, &across, &blur, pass);
        Graphics::Get().Blit(&across, &both, &blur, pass + 1);
        const Bitmap soft = both.Read();
        // Wider with each kernel, and the same in all directions.
        int lit = 0;
        while (soft.At(15 + lit, 15).r > 0)
            ++lit;
        EXPECT_GT(lit, reach);
        EXPECT_EQ(soft.At(13, 15), soft.At(15, 17));
        reach = lit;
    }
}

TEST_F(DrawingTest, JoinsSpritesIntoOneCall)
{
    AddCamera();
    Texture picture(1, 1, Green);
    Sprite sprite(&picture, {0, 0, 1, 1});
    for (int i = 0; i < 4; ++i)
    {
        auto& renderer = SceneObject::Create("Sprite").AddComponent<SpriteRenderer>();
        renderer.Sprite = &sprite;
        renderer.GetTransform().SetLocalPosition({static_cast<float>(i) + 0.5f, 0.5f, 0});
    }
    EXPECT_EQ(PixelAt(35, 5), Green);
    EXPECT_EQ(Graphics::Get().LastFrame().Calls, 1);
}

TEST_F(DrawingTest, ARendererChangesWhatOthersShareForItselfAlone)
{
    AddCamera().ClearColor = {1, 0, 0, 1};
    Shader shader("Plain",
                  "#pragma keywords LIT\n#pragma blend Source Target\n#pragma property Source 1\n"
                  "uniform vec4 _Color;\n"
                  "#pragma vertex\nvoid main() { gl_Position = WorldToClip * ObjectToWorld * vec4(Position, 1.0); }\n"
                  "#pragma fragment\nout vec4 color;\nvoid main()\n{\n    color = _Color;\n"
                  "#ifdef LIT\n    color = vec4(1.0);\n#endif\n}\n");
    Material shared{&shader};
    shared.SetColor("_Color", {0, 1, 0, 1});
    MeshRenderer& left = AddSquare({0, 0, 0}, {1, 1, 1, 1});
    MeshRenderer& right = AddSquare({1, 0, 0}, {1, 1, 1, 1});
    left.Properties().Clear();
    right.Properties().Clear();
    left.Materials = right.Materials = {&shared};
    EXPECT_EQ(PixelAt(5, 5), Green);

    right.OwnMaterial().SetColor("_Color", {0, 0, 1, 1});
    EXPECT_EQ(PixelAt(5, 5), Green);
    EXPECT_EQ(PixelAt(15, 5), Blue);
    left.Properties().SetColor("_Color", {0, 0, 0, 1});
    EXPECT_EQ(PixelAt(5, 5), Black);
    EXPECT_EQ(shared.GetColor("_Color"), (Color{0, 1, 0, 1}));

    // Blend factors are integers of the material, and a copy takes everything along.
    right.OwnMaterial().SetInt("Target", static_cast<int>(BlendFactor::One));
    const std::unique_ptr<Material> copy = right.OwnMaterial().Copy();
    left.Materials = {copy.get()};
    left.Properties().Clear();
    EXPECT_EQ(PixelAt(5, 5), Color32(255, 0, 255));
    EXPECT_EQ(PixelAt(15, 5), Color32(255, 0, 255));

    Shader::SetGlobalKeyword("LIT", true);
    EXPECT_EQ(PixelAt(15, 5), Color32(255, 255, 255));
    Shader::SetGlobalKeyword("LIT", false);
    right.OwnMaterial().EnableKeyword("LIT");
    EXPECT_EQ(PixelAt(5, 5), Color32(255, 0, 255));
    EXPECT_EQ(PixelAt(15, 5), Color32(255, 255, 255));
}

TEST_F(DrawingTest, SendsAMeshOnlyWhenItChanged)
{
    AddCamera();
    AddSquare({0, 0, 0}, {1, 0, 0, 1});
    PixelAt(5, 5);
    PixelAt(5, 5);
    EXPECT_EQ(Graphics::Get().LastFrame().BytesSent, 0);
    _square.SetVertices({{1, 0, 0}, {1, 1, 0}, {2, 1, 0}, {2, 0, 0}});
    EXPECT_EQ(PixelAt(5, 5), Black);
    EXPECT_GT(Graphics::Get().LastFrame().BytesSent, 0);
}

TEST_F(DrawingTest, GoesOnWithoutWhatIsBroken)
{
    LogCapture log;
    AddCamera();
    AddSquare({0, 0, 0}, {1, 0, 0, 1}, "Nowhere");
    Shader broken("Broken", "#pragma vertex\nvoid main() {}\n#pragma fragment\nvoid main()\n{\n    nonsense;\n}\n");
    Material material{&broken};
    AddSquare({1, 0, 0}, {1, 0, 0, 1}).Materials = {&material};
    Texture missing;
    missing.SetFile("nowhere.png");
    AddSquare({2, 0, 0}, {0, 1, 0, 1}).Properties().SetTexture("_MainTex", &missing);
    EXPECT_EQ(PixelAt(25, 5), Green);
    PixelAt(25, 5);
    for (const char* problem : {"\"Nowhere\"", "Broken.glsl, line 6", "nowhere.png"})
        EXPECT_TRUE(log.Has(problem)) << problem << testing::PrintToString(log.Lines());
    EXPECT_EQ(log.Lines().size(), 3u);
}

TEST_F(DrawingTest, PixelsThatAreLetGoComeBack)
{
    const TemporaryFolder folder;
    const std::filesystem::path file = folder.Path() / "green.png";
    ASSERT_TRUE(Bitmap(3, 2, {0, 255, 0}).Save(file));
    Texture picture(file);
    EXPECT_EQ(picture.Size(), glm::ivec2(3, 2));
    AddCamera();
    AddSquare({2, 0, 0}, {1, 1, 1, 1}).Properties().SetTexture("_MainTex", &picture);
    EXPECT_EQ(PixelAt(25, 5), Green);
    EXPECT_EQ(picture.Pixel(2, 1), Color32(0, 255, 0));
    // So do those that the GPU has, when the phone is short of memory.
    Application::Get().OnLowMemory.Dispatch();
    EXPECT_FALSE(picture.Slot().Resource);
    EXPECT_EQ(PixelAt(25, 5), Green);
    for (int x = 0; x < 3; ++x)
        for (int y = 0; y < 2; ++y)
            picture.SetPixel(x, y, {0, 0, 0});
    Application::Get().OnLowMemory.Dispatch();
    EXPECT_EQ(PixelAt(25, 5), Black);
    EXPECT_EQ(picture.Pixel(2, 1), Color32(0, 0, 0)) << "Nothing else has what was changed";
}

TEST_F(DrawingTest, EveryShaderCompiles)
{
    LogCapture log;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("content/shaders"))
    {
        const std::filesystem::path name = entry.path().lexically_relative("content/shaders").replace_extension();
        if (!entry.is_regular_file() || *name.begin() == "include")
            continue;
        const Shader* shader = Shader::Find(name.generic_string());
        ASSERT_TRUE(shader) << testing::PrintToString(log.Lines());
        // Plain, with each keyword alone, and with all of them.
        Material material{const_cast<Shader*>(shader)};
        AGraphicsDevice& device = *Display::Get().Device();
        device.Prepare(material);
        for (const ShaderName keyword : shader->Keywords())
        {
            material.EnableKeyword(keyword);
            device.Prepare(material);
            material.DisableKeyword(keyword);
        }
        for (const ShaderName keyword : shader->Keywords())
            material.EnableKeyword(keyword);
        device.Prepare(material);
    }
    EXPECT_EQ(log.Lines(), std::vector<std::string>());
}

TEST(ShaderTest, SaysWhatIsWrongWithAFile)
{
    const std::pair<const char*, const char*> cases[] = {
        {"#pragma cull Sideways", "line 1: \"Sideways\" is none of Back, Front, None"},
        {"\n#pragma colour 1", "line 2: #pragma colour is unknown"},
        {"#pragma property _Color red", "line 1: \"red\" is no number"},
        {"#pragma vertex\nvoid main() {}", "a pass needs #pragma vertex and #pragma fragment"},
    };
    for (const auto& [text, problem] : cases)
        try
        {
            Shader shader("Wrong", text);
            ADD_FAILURE() << text;
        }
        catch (const std::runtime_error& error)
        {
            EXPECT_STREQ(error.what(), problem);
        }
}

} // namespace
} // namespace engine
