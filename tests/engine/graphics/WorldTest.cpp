#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshCollider.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/Model.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/object/SceneObject.h"

#include <glm/gtc/epsilon.hpp>
#include <gtest/gtest.h>

namespace engine
{
namespace
{

class WorldTest : public testing::Test
{
protected:
    WorldTest() { Context::Reset(); }
    ~WorldTest() override { Context::Reset(); }
};

void ExpectNear(const glm::vec3& a, const glm::vec3& b, float distance = 1e-3f)
{
    EXPECT_LT(glm::distance(a, b), distance) << a.x << ' ' << a.y << ' ' << a.z;
}

TEST_F(WorldTest, CamerasTurnPointsIntoPixelsAndBack)
{
    Screen::Get().SetSize({400, 800});
    Camera& camera = SceneObject::Create("Camera").AddComponent<Camera>();
    camera.FieldOfView = 90;
    // Looks to the right; what was ahead is now to the left.
    camera.GetTransform().SetLocalEulerAngles({0, 90, 0});
    ExpectNear(camera.WorldToViewport({10, 0, 0}), {0.5f, 0.5f, 10});
    ExpectNear(camera.WorldToScreen({10, 10, 0}), {200, 800, 10});
    ExpectNear(camera.WorldToScreen({10, 0, 5}), {0, 400, 10});
    ExpectNear(camera.WorldToViewport({-10, 0, 0}), {0.5f, 0.5f, -10});

    for (const bool orthographic : {false, true})
    {
        camera.Orthographic = orthographic;
        camera.Viewport = {0.5f, 0, 0.5f, 0.25f};
        camera.GetTransform().SetLocalEulerAngles({52, 30, 10});
        camera.GetTransform().SetLocalPosition({1, 2, 3});
        const glm::vec3 world(4, -5, 20), screen = camera.WorldToScreen(world);
        ExpectNear(camera.ScreenToWorld(screen), world);
        const Ray ray = camera.ScreenToRay(glm::vec2(screen));
        ExpectNear(ray.At(glm::dot(world - ray.Origin, ray.Direction)), world);

        // What is drawn agrees with what is calculated.
        const DrawView view = camera.View();
        const glm::vec4 clip = view.Projection * view.WorldToView * glm::vec4(world, 1);
        const glm::vec3 viewport = camera.WorldToViewport(world);
        ExpectNear(glm::vec3(clip) / clip.w * 0.5f + 0.5f, {viewport.x, viewport.y, clip.z / clip.w * 0.5f + 0.5f});
    }
}

TEST_F(WorldTest, RaysHitTheNearestTriangle)
{
    Mesh square;
    square.SetVertices({{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 0, -1}});
    square.SetIndices({0, 1, 2, 0, 2, 3});
    const auto add = [&](float height, int layer)
    {
        SceneObject& object = SceneObject::Create("Floor");
        object.SetLayer(layer);
        object.GetTransform().SetLocalPosition({10, height, 0});
        object.GetTransform().SetLocalScale({2, 2, 2});
        object.AddComponent<MeshFilter>().SharedMesh = &square;
        object.AddComponent<MeshCollider>();
        return &object;
    };
    SceneObject* low = add(0, 0);
    SceneObject* high = add(3, 5);
    const Ray down{{11.5f, 10, 0}, {0, -1, 0}};
    auto hit = RayCast(down);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->Object, high);
    EXPECT_FLOAT_EQ(hit->Distance, 7);
    ExpectNear(hit->Point, {11.5f, 3, 0});
    ExpectNear(hit->Normal, {0, 1, 0});

    EXPECT_EQ(RayCast(down, 100, LayerMask::All().Without(5))->Object, low);
    EXPECT_FALSE(RayCast(down, 6));
    EXPECT_FALSE(RayCast({{12.5f, 10, 0}, {0, -1, 0}}));
    high->SetActive(false);
    low->GetTransform().SetLocalPosition({10, 1, 0});
    EXPECT_FLOAT_EQ(RayCast(down)->Distance, 9);
}

TEST_F(WorldTest, ParticlesAreBornFlyAndEnd)
{
    auto& particles = SceneObject::Create("Sparks").AddComponent<ParticleSystem>();
    particles.Rate = 10;
    particles.Duration = 1;
    particles.Loop = false;
    particles.Bursts = {{0, 3}};
    particles.Lifetime = {2, 2};
    particles.Gravity = 1;
    for (int i = 0; i < 10; ++i)
        particles.Simulate(0.125f);
    EXPECT_NEAR(static_cast<double>(particles.Particles().size()), 13, 1);
    EXPECT_FALSE(particles.IsPlaying());
    EXPECT_TRUE(particles.IsAlive());
    particles.Simulate(3);
    EXPECT_FALSE(particles.IsAlive());

    // A burst comes in every round, however the frames fall; what is hidden begins anew.
    particles.Loop = true;
    particles.Rate = 0;
    particles.Lifetime = {100, 100};
    particles.Play();
    for (int i = 0; i < 31; ++i)
        particles.Simulate(0.1003f);
    EXPECT_EQ(particles.Particles().size(), 12u);
    particles.SetEnabled(false);
    EXPECT_TRUE(particles.Particles().empty());
    particles.SetEnabled(true);
    particles.Stop();

    particles.MaxParticles = 5;
    particles.Emit({.Position = glm::vec3(1, 2, 3), .StartColor = Color32(1, 2, 3)}, 100);
    ASSERT_EQ(particles.Particles().size(), 5u);
    EXPECT_EQ(particles.Particles()[4].Position, glm::vec3(1, 2, 3));
    EXPECT_EQ(particles.Particles()[4].StartColor, Color32(1, 2, 3));

    // Where the player taps: a ring around that place, wherever the system itself stands.
    particles.Clear();
    particles.InWorld = true;
    particles.GetTransform().SetLocalPosition({50, 0, 0});
    particles.Shape = ParticleShape::Disc;
    particles.Radius = 2;
    particles.Thickness = 0;
    particles.Emit({.Position = glm::vec3(1, 2, 3), .KeepsShape = true}, 3);
    ASSERT_EQ(particles.Particles().size(), 3u);
    for (const Particle& particle : particles.Particles())
        EXPECT_NEAR(glm::distance(particle.Position, {1, 2, 3}), 2, 1e-4f);
}

TEST_F(WorldTest, ModelsKeepTheirFormInALeftHandedWorld)
{
    const std::unique_ptr<Model> model = Model::Load(ContentFolder() / "models/objects/volcano.glb");
    EXPECT_TRUE(model->FindMesh("Mountain_after"));
    EXPECT_TRUE(model->FindClip("Explode"));
    const Mesh& mesh = *model->FindMesh("Mountain");
    // Every triangle faces the way its normals say.
    int outwards = 0;
    const auto& indices = mesh.Indices();
    for (std::size_t i = 0; i < indices.size(); i += 3)
    {
        const glm::vec3 &a = mesh.Vertices()[indices[i]], &b = mesh.Vertices()[indices[i + 1]];
        const glm::vec3 face = glm::cross(b - a, mesh.Vertices()[indices[i + 2]] - a);
        outwards += glm::dot(face, mesh.Normals()[indices[i]]) >= 0;
    }
    EXPECT_GT(outwards, static_cast<int>(indices.size() / 3 * 95 / 100));
}

} // namespace
} // namespace engine
