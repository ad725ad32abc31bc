#include "engine/graphics/Display.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/object/SceneObject.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(DisplayTest, DrawsOffscreen)
{
    Context::Reset();
    ASSERT_TRUE(Display::Get().Open({.Size = {64, 96}, .Offscreen = true}));
    SceneObject& eye = SceneObject::Create("Eye");
    Camera& camera = eye.AddComponent<Camera>();
    camera.ClearColor = {0, 0, 1, 1};
    camera.Orthographic = true;
    camera.OrthographicSize = 1;
    SceneObject& thing = SceneObject::Create("Thing");
    thing.GetTransform().SetLocalPosition({0, 0, 5});
    Mesh mesh;
    mesh.SetVertices({{0, 0, 0}, {0, 1, 0}, {1, 1, 0}});
    mesh.SetIndices({0, 1, 2});
    Material material(Shader::Find("Sprites/Default"));
    material.SetColor("_Color", {1, 0, 0, 1});
    thing.AddComponent<MeshFilter>().SharedMesh = &mesh;
    thing.AddComponent<MeshRenderer>().Materials = {&material};
    Graphics::Get().DrawFrame();
    const Bitmap picture = Display::Get().Capture();
    EXPECT_EQ(picture.At(35, 90), Color32(255, 0, 0));
    EXPECT_EQ(picture.At(35, 40), Color32(0, 0, 255));
    EXPECT_EQ(picture.At(20, 90), Color32(0, 0, 255));
    picture.Save(std::filesystem::temp_directory_path() / "t.png");
    Context::Reset();
}
