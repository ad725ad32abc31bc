#include "engine/base/Context.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/ShaderValues.h"
#include "engine/object/SceneObject.h"
#include "graphics/gallery/GalleryWorld.h"

#include <chrono>
#include <cstdlib>
#include <gtest/gtest.h>

using namespace engine;

TEST(GalleryWorldTest, Draws)
{
    Context::Reset();
    const int width = std::getenv("W") ? std::atoi(std::getenv("W")) : 540;
    ASSERT_TRUE(Display::Get().Open({.Size = {width, width * 13 / 6}, .Offscreen = true}));
    SceneObject& eye = SceneObject::Create("Eye");
    Camera& camera = eye.AddComponent<Camera>();
    camera.FieldOfView = 22;
    camera.NearPlane = 20;
    camera.FarPlane = 600;
    eye.GetTransform().SetLocalPosition({13.5f, 156.02f, -28.8f - 121.9f});
    eye.GetTransform().SetLocalEulerAngles({52, 0, 0});
    auto hex = [](const char* t) { return *Color::FromHex(t); };
    SceneObject& look = SceneObject::Create("Look");
    ShaderValues& v = look.AddComponent<ShaderValues>();
    v.Colors = {{"_Sky0", hex("F7B9A0")}, {"_Sky1", hex("C58FC8")}, {"_Sky2", hex("8377D4")}, {"_Sky3", hex("4A4DB4")}, {"_SkyGlowColor", hex("F3A6B4")}, {"_Floor", hex("33206B9E")}};
    glm::vec3 sun = glm::normalize(glm::vec3(-.62, .74, .22));
    v.Vectors = {{"_SkyGlow", {-.02, .90, .62, .62}}, {"_SunDirection", {sun, 0}}, {"_SunColor", {1.16, 1, .78, 0}}, {"_SkyLight", {.54, .47, .64, 0}}, {"_GroundLight", {.34, .24, .38, 0}}, {"_Fade", {-2.35, -.5, 0, 0}}, {"_CrestLight", {1.15, .40, .14, 0}}};
    v.Numbers = {{"_CloudShadows", .10f}, {"_Rim", .10f}};
    v.Apply();
    Texture atlas(Bitmap::Load("content/models/atlas.png"));
    Texture blob(Bitmap::Load("content/models/textures/blob.png"));
    auto make = [&](const char* s, std::vector<const char*> k, Texture* t = nullptr)
    {
        auto m = std::make_unique<Material>(Shader::Find(s));
        for (auto x : k)
            m->EnableKeyword(x);
        if (t)
            m->SetTexture("_MainTex", t);
        m->SetFloat("_TextureOffset", .5f);
        m->SetFloat("_TextureOffset2", .25f);
        return m;
    };
    auto top = make("Level/Land", {"_TOP"}, &atlas), wall = make("Level/Land", {"_WALL"}, &atlas), thing = make("Level/Land", {}, &atlas);
    auto otop = make("Level/Land", {"_TOP", "_OWNED", "_WAVE_CONVERT", "_OFFSET_CHANGE"}, &atlas), owall = make("Level/Land", {"_WALL", "_OWNED", "_WAVE_CONVERT", "_OFFSET_CHANGE"}, &atlas);
    auto water = make("Level/Water", {}), shadow = make("Sprites/Default", {}, &blob), skirt = make("Sprites/Default", {}), shaft = make("Sprites/Glow", {}), sky = make("Level/Sky", {});
    skirt->SetQueue(1500);
    Mesh whole;
    whole.SetVertices({{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}});
    whole.SetIndices({0, 1, 2, 0, 2, 3});
    SceneObject& s = SceneObject::Create("Sky");
    s.AddComponent<MeshFilter>().SharedMesh = &whole;
    s.AddComponent<MeshRenderer>().Materials = {sky.get()};
    {
        BuildScope scope;
        auto& w = SceneObject::Create("World").AddComponent<skarn::GalleryWorld>();
        w.Map = {"..  H2t H2  C2  C2v S2t ..", "H2t H1  O1  C1  C1  S2  S2t", "H1r O1  O1  O1  O1  S1  S2", "J1  O1  O1  O1  O1  O1  S1", "J2t O1  O1  O1h O1  O1  S1", "J1  O1  O1  O1  O1  O1  C0", "P2  O1  O1  O1  O1  ~~  C0t", "P2o H0  O1  O1  ~~  ~~  H0", "..  H0t J0  J0g ~~  ~~  H0t", "..  ..  J0  J0  H0  H0  .."};
        w.TopMaterial = top.get(); w.WallMaterial = wall.get(); w.OwnedTopMaterial = otop.get(); w.OwnedWallMaterial = owall.get(); w.ThingMaterial = thing.get(); w.WaterMaterial = water.get(); w.ShadowMaterial = shadow.get(); w.SkirtMaterial = skirt.get(); w.ShaftMaterial = shaft.get();
    }
    Graphics::Get().DrawFrame();
    Display::Get().Capture();
    auto t = std::chrono::steady_clock::now();
    Graphics::Get().DrawFrame();
    Display::Get().Capture().Save("/tmp/world.png");
    std::printf("%f s, %d calls, %d triangles\n", std::chrono::duration<double>(std::chrono::steady_clock::now() - t).count(), Graphics::Get().LastFrame().Calls, Graphics::Get().LastFrame().Triangles);
    Context::Reset();
}
