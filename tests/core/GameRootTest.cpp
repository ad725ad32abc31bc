#include "core/AServiceManager.h"
#include "core/DefaultGame.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/object/Scene.h"
#include "engine/ui/Canvas.h"

#include <gtest/gtest.h>

using namespace vexa;
using engine::Context;
using engine::FrameLoop;
using engine::SceneObject;

namespace
{

using Lines = std::vector<std::string>;
Lines heard;

struct IClockwork
{
    virtual ~IClockwork() = default;
};

struct Clockwork : engine::Object,
                   IClockwork,
                   IUpdateHandler,
                   IApplicationPauseHandler,
                   IApplicationQuitHandler,
                   IOnEndOfFrameHandler
{
    explicit Clockwork(std::string name, bool switchedOn = false) : Name(std::move(name)), SwitchedOn(switchedOn) {}

    void Switch(bool on)
    {
        SwitchedOn = on;
        Change.Dispatch(this, on);
    }
    void OnUpdate() override
    {
        heard.push_back(Name);
        if (auto once = std::exchange(InUpdate, {}))
            once();
    }
    void OnPauseChanged(bool paused) override { heard.push_back(Name + (paused ? " paused" : " resumed")); }
    void OnQuit() override { heard.push_back(Name + " quit"); }
    engine::Event<IOnEndOfFrameHandler*, bool>& OnEndOfFrameCallbackChange() override { return Change; }
    bool EndOfFrameCallbackEnabled() const override { return SwitchedOn; }
    void OnEndOfFrame() override
    {
        heard.push_back(Name + " end");
        if (Fails)
            throw std::runtime_error("no space left");
    }

    std::string Name;
    bool SwitchedOn;
    bool Fails = false;
    std::function<void()> InUpdate;
    engine::Event<IOnEndOfFrameHandler*, bool> Change;
};

class Root : public DefaultGame
{
protected:
    void OnServiceRegistered(TypeKey, engine::Object*) override { heard.push_back("registered"); }
    void OnServiceUnregistered(TypeKey, engine::Object*) override { heard.push_back("unregistered"); }
};

class Gauge : public AServiceManager<Gauge>
{
};

class GameRoot : public testing::Test
{
protected:
    void SetUp() override
    {
        Context::Reset();
        Game = &SceneObject::Create("Game").AddComponent<Root>();
        heard.clear();
    }
    void TearDown() override { Context::Reset(); }

    Lines Frame()
    {
        heard.clear();
        FrameLoop::Get().Run(0.1);
        return heard;
    }

    Root* Game = nullptr;
    Clockwork A{"a"}, B{"b"}, C{"c"};
};

TEST_F(GameRoot, FindsAServiceUnderItsTypeOnly)
{
    EXPECT_THROW(AGame::RegisterService<IClockwork>(nullptr), std::invalid_argument);
    AGame::RegisterService<IClockwork>(&A);
    EXPECT_EQ(AGame::Service<IClockwork>(), &A);
    EXPECT_EQ(AGame::Service<Clockwork>(), nullptr);
    EXPECT_TRUE(AGame::IsServiceRegisteredWith<IClockwork>(&A));

    AGame::RegisterService<IClockwork>(&B);
    EXPECT_EQ(AGame::Service<IClockwork>(), &B);
    EXPECT_FALSE(AGame::UnregisterService<IClockwork>(&A));
    EXPECT_EQ(AGame::UnregisterService<IClockwork>(), &B);
    EXPECT_EQ(AGame::UnregisterService<IClockwork>(), nullptr);
    EXPECT_EQ(heard, (Lines{"registered", "registered", "unregistered"}));

    // Registered under a type that it is not.
    AGame::RegisterService(TypeKey::Of<Gauge>(), &A);
    EXPECT_TRUE(AGame::IsServiceRegistered<Gauge>());
    EXPECT_EQ(AGame::Service<Gauge>(), nullptr);
    {
        Clockwork gone("gone");
        AGame::RegisterService<Clockwork>(&gone);
    }
    EXPECT_FALSE(AGame::IsServiceRegistered<Clockwork>());
}

TEST_F(GameRoot, PassesFramesOnInTheOrderOfRegistration)
{
    auto gone = std::make_unique<Clockwork>("gone");
    AGame::RegisterService<IUpdateHandler>(gone.get());
    gone.reset();
    AGame::RegisterService<IApplicationPauseHandler>(&A);
    AGame::RegisterService<IClockwork>(&B);
    EXPECT_EQ(Frame(), (Lines{"a", "b"}));

    // One that joins in is called at once, the one behind a leaving one waits for the next frame.
    A.InUpdate = [&]
    {
        AGame::UnregisterService<IApplicationPauseHandler>(&A);
        AGame::RegisterService<Clockwork>(&C);
    };
    EXPECT_EQ(Frame(), (Lines{"a", "unregistered", "registered", "c"}));
    // One that is replaced is called no more.
    AGame::RegisterService<Clockwork>(&A);
    EXPECT_EQ(Frame(), (Lines{"b", "a"}));

    heard.clear();
    FrameLoop::Get().End();
    EXPECT_EQ(heard, (Lines{"b paused", "a paused", "b quit", "a quit"}));
}

TEST_F(GameRoot, CallsAtTheEndOfAFrameWhoIsSwitchedOn)
{
    A.SwitchedOn = true;
    A.Fails = true;
    AGame::RegisterService<IClockwork>(&A);
    AGame::RegisterService<Clockwork>(&B);
    B.Switch(true);
    B.Switch(true);
    engine::LogCapture log;
    EXPECT_EQ(Frame(), (Lines{"a", "b", "a end", "b end"}));
    EXPECT_TRUE(log.Has("no space left"));
    A.Switch(false);
    B.Switch(false);
    EXPECT_EQ(Frame(), (Lines{"a", "b"}));
    B.Switch(true);
    EXPECT_EQ(Frame(), (Lines{"a", "b", "b end"}));
}

TEST_F(GameRoot, PlacesTheInterfaceOverTheWorld)
{
    engine::Screen::Get().SetSize({540, 960});
    auto& world = SceneObject::Create("world camera").AddComponent<engine::Camera>();
    auto& front = SceneObject::Create("front camera").AddComponent<engine::Camera>();
    front.GetTransform().SetPosition({7, -30, 4});
    front.GetTransform().SetEulerAngles({10, 80, 0});
    auto& canvas = SceneObject::Create("canvas").AddComponent<engine::Canvas>();
    canvas.SetWorldCamera(&front);
    canvas.SetMode(engine::CanvasMode::Camera);
    auto& inner = SceneObject::Create("inner", &canvas.GetSceneObject()).AddComponent<engine::Canvas>();

    const glm::vec3 tree(1, 2, 9);
    const glm::vec3 hint = AGame::TransformPositionToUISpace(tree, world, inner);
    const glm::vec2 seen = front.WorldToScreen(hint), expected = world.WorldToScreen(tree);
    EXPECT_NEAR(glm::distance(seen, expected), 0, 0.1f);
    EXPECT_NEAR(canvas.GetTransform().InverseTransformPoint(hint).z, 0, 0.1f);
}

TEST_F(GameRoot, KeepsServicesThatMoveUnderItAndClosesWithAnyRoot)
{
    auto& scene = SceneObject::Create("Gauges");
    {
        engine::BuildScope building;
        scene.AddComponent<Gauge>().RegInGlobalManager = true;
    }
    EXPECT_EQ(scene.Parent(), &Game->GetSceneObject());
    EXPECT_NE(AGame::Service<Gauge>(), nullptr);
    EXPECT_TRUE(engine::Scenes::Get().IsKept(scene));
    engine::DestroyNow(&scene);
    EXPECT_EQ(AGame::Service<Gauge>(), nullptr);

    auto& second = SceneObject::Create("Second").AddComponent<Root>();
    EXPECT_EQ(AGame::Instance(), &second);
    EXPECT_TRUE(Game->IsAlive());
    engine::DestroyNow(Game);
    EXPECT_EQ(AGame::Instance(), nullptr);
    AGame::RegisterService<IClockwork>(nullptr);
    AGame::RegisterService<IClockwork>(&A);
    EXPECT_EQ(AGame::Service<IClockwork>(), nullptr);
    EXPECT_EQ(second.GetNameForInstanceCreation(), "[Game]");
}

} // namespace
