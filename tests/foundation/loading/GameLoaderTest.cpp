#include "core/DefaultGame.h"
#include "engine/app/Application.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "foundation/loading/HalvorneLoader.h"
#include "foundation/loading/IScreens.h"
#include "foundation/loading/LoaderDisplay.h"
#include "foundation/loading/RegisterScreenAndWindowManagers.h"

#include <gmock/gmock.h>

using namespace vexa;
using engine::SceneObject;
using testing::ElementsAre;
using testing::FloatEq;

namespace
{

std::vector<float> shown;

class RecordingDisplay : public LoaderDisplay
{
    void SetPercentage(float percentage) override { shown.push_back(percentage); }
};

/// Gets half done in its first frame and is done in its third.
class SlowWork : public engine::Component, public IHasLoadingRoutine
{
public:
    engine::Routine LoadingRoutine() override
    {
        _progress = 0.5f;
        co_await engine::NextFrame();
        co_await engine::NextFrame();
        _progress = 1;
    }
    float GetLoadingProgress() const override { return _progress; }

private:
    float _progress = 0;
};

class FailingWork : public engine::Component, public IHasLoadingRoutine
{
public:
    engine::Routine LoadingRoutine() override
    {
        co_await engine::NextFrame();
        throw std::runtime_error("no such thing");
    }
    float GetLoadingProgress() const override { return 0; }
};

class Screens : public engine::Component, public IScreens
{
public:
    bool OpenScreen(const std::string& name) override
    {
        if (IsChanging())
            return false;
        _next = name;
        _frames = 3;
        return true;
    }
    bool IsChanging() const override { return _frames > 0; }
    std::string CurrentScreenID() const override { return _current; }
    bool Preloaded() const override { return true; }
    engine::Routine LoadingRoutine() override { co_return; }
    float GetLoadingProgress() const override { return 1; }

private:
    void OnFrame() override
    {
        if (_frames > 0 && --_frames == 0 && _next != "Missing")
            _current = _next;
    }

    std::string _next;
    std::string _current;
    int _frames = 0;
};

class Manager : public engine::Component
{
};

struct TestScenes : engine::ISceneSource
{
    bool Has(const std::string& name) const override { return name != "Missing"; }
    void Build(const std::string& name, engine::Scene&) override
    {
        SceneObject& root = SceneObject::Create(name + " root");
        if (name == "Loader")
            root.AddComponent<RecordingDisplay>();
        else if (name == "Work")
        {
            root.AddComponent<SlowWork>();
            SceneObject::Create("Unlucky").AddComponent<FailingWork>();
        }
        else if (name == "Managers")
        {
            auto& registration = root.AddComponent<RegisterScreenAndWindowManagers>();
            registration.ScreenManager = &SceneObject::Create("Screens").AddComponent<Screens>();
            registration.WindowManager = &SceneObject::Create("Windows").AddComponent<Manager>();
        }
    }
};

class GameLoaderTest : public testing::Test
{
protected:
    void SetUp() override
    {
        engine::Context::Reset();
        shown.clear();
        engine::Scenes::Get().SetSource(std::make_shared<TestScenes>());
        SceneObject::Create("Game").AddComponent<DefaultGame>();
        Loader = &SceneObject::Create("Loader").AddComponent<HalvorneLoader>();
        Loader->LoaderScreenName = "Loader";
    }
    void TearDown() override { engine::Context::Reset(); }

    void Run()
    {
        for (int frame = 0; frame < 60; ++frame)
            engine::FrameLoop::Get().Run(0.02);
    }

    engine::Ref<HalvorneLoader> Loader;
};

TEST_F(GameLoaderTest, BringsUpTheFirstScreenAndGoes)
{
    Loader->LegacySceneLoadList = {{.SceneName = "Managers", .SetActiveOnLoad = false},
                                   {.SceneName = "Off", .Disabled = true},
                                   {},
                                   {.SceneName = "Work",
                                    .UnloadAfterActivation = true,
                                    .WaitForUnloadToComplete = true,
                                    .RunLoadingRoutines = true}};
    const engine::LogCapture log;
    Run();
    std::vector<std::string> lines = log.Lines();
    std::erase_if(lines, [](const std::string& line) { return !line.starts_with("GameLoader"); });
    EXPECT_THAT(
        lines,
        ElementsAre("GameLoader ...Loading loader scene \"Loader\"", "GameLoader ...Setting scene \"Loader\" as Active",
                    "GameLoader ...Loading scene \"Managers\"", "GameLoader ...Scene \"Managers\" loaded",
                    "GameLoader ...Loading scene \"Work\"", "GameLoader ...Scene \"Work\" loaded",
                    "GameLoader ...Setting scene \"Work\" as Active", "GameLoader ...Unloading scene \"Work\"",
                    "GameLoader ...Scene \"Work\" unloaded", "GameLoader ...Setting \"runInBackground\" to False",
                    "GameLoader ...Unloading loader scene \"Loader\"", "GameLoader ...Self unloading"));
    EXPECT_EQ(AGame::Service<IScreens>()->CurrentScreenID(), "SkarnMenu");
    EXPECT_TRUE(AGame::IsServiceRegistered<Manager>());
    EXPECT_TRUE(engine::Scenes::Get().IsKept(AGame::Service<Manager>()->GetSceneObject()));
    EXPECT_FALSE(Loader);
    ASSERT_EQ(engine::Scenes::Get().Loaded().size(), 1u);
    EXPECT_TRUE(engine::Application::Get().NeverSleep());
    EXPECT_FALSE(engine::Application::Get().RunInBackground());

    // The bar only ever moves on: a third for each scene, the second half of Work's by its routines, then the rest.
    EXPECT_TRUE(std::ranges::is_sorted(shown));
    for (const float stage : {0.0f, 1 / 3.0f, 1 / 2.0f, 13 / 24.0f, 2 / 3.0f, 1.0f})
        EXPECT_THAT(shown, testing::Contains(testing::FloatNear(stage, 0.0001f)));
}

TEST_F(GameLoaderTest, GoesOnWithoutWhatIsMissing)
{
    Loader->LoaderScreenName = "Missing";
    Loader->InitializePercentageWeight = 0;
    Loader->LegacySceneLoadList = {{.SceneName = "Missing", .LoadPercentageWeight = 0, .RunLoadingRoutines = true},
                                   {.SceneName = "Managers", .LoadPercentageWeight = 0}};
    const engine::LogCapture log;
    Run();
    EXPECT_FALSE(Loader);
    EXPECT_TRUE(log.Has("Loading scene Missing"));
}

TEST_F(GameLoaderTest, KeepsTheLoadingScreenWhenThereIsNoFirstScreen)
{
    Loader->InitialScreen = "Missing";
    Loader->LegacySceneLoadList = {{.SceneName = "Managers"}};
    const engine::LogCapture log;
    Run();
    EXPECT_TRUE(Loader);
    EXPECT_TRUE(engine::Scenes::Get().Find("Loader"));
    EXPECT_TRUE(log.Has("\"Missing\""));
}

} // namespace
