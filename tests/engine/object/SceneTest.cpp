#include "engine/object/Scene.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

std::string told;

class Teller : public Component
{
public:
    std::function<void()> WhenCreated;

private:
    void OnCreated() override
    {
        told += "+" + Name();
        if (WhenCreated)
            WhenCreated();
    }
    void OnStarted() override { told += "!" + Name(); }
    void OnDestroyed() override { told += "-" + Name(); }
};

/// Scenes of one letter; "slow" ones take three frames, "bad" ones fail halfway.
struct Letters : ISceneSource
{
    std::function<void()> WhenCreated;
    int Prepared = 0;

    bool Has(const std::string& name) const override { return name != "missing"; }
    float Prepare(const std::string& name) override { return name == "slow" ? ++Prepared / 3.0f : 1; }
    void Build(const std::string& name, Scene&) override
    {
        SceneObject::Create(name).AddComponent<Teller>().WhenCreated = WhenCreated;
        if (name == "bad")
            throw std::runtime_error("spilt ink");
    }
};

class SceneTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Context::Reset();
        told.clear();
        source = std::make_shared<Letters>();
        Scenes::Get().SetSource(source);
    }
    void TearDown() override { Context::Reset(); }
    std::string Frame()
    {
        told.clear();
        FrameLoop::Get().Run(0.1);
        return told;
    }
    std::shared_ptr<Letters> source;
};

TEST_F(SceneTest, OperationsRunInTheOrderInWhichTheyWereAskedFor)
{
    Scenes& scenes = Scenes::Get();
    scenes.SetLoadPriority(LoadPriority::Low);
    scenes.Load("a");
    const auto slow = scenes.Load("slow");
    const auto unload = scenes.Unload("a");
    const auto last = scenes.Load("b");
    EXPECT_EQ(Frame(), "+a!a");
    EXPECT_GT(slow->Progress(), 0);
    EXPECT_FALSE(slow->Done() || unload->Done());
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(Frame(), "+slow-a+b!slow!b");
    EXPECT_TRUE(slow->Done() && unload->Done() && last->Done());
    EXPECT_EQ(slow->Progress(), 1);
    EXPECT_EQ(slow->LoadedScene()->Name(), "slow");
}

TEST_F(SceneTest, AFailedLoadLeavesEverythingAsItWas)
{
    Scenes& scenes = Scenes::Get();
    Scene* before = scenes.LoadNow("a");
    Frame();
    for (const char* name : {"bad", "missing"})
    {
        LogCapture log;
        const auto load = scenes.Load(name, LoadMode::Alone);
        EXPECT_EQ(Frame(), "");
        EXPECT_TRUE(load->Done() && load->Failed());
        EXPECT_EQ(load->LoadedScene(), nullptr);
        EXPECT_TRUE(log.Has(std::string("Loading scene ") + name));
        EXPECT_EQ(scenes.Loaded(), std::vector{before});
    }
    EXPECT_TRUE(scenes.Unload("nothing like it").get());
    Frame();
}

TEST_F(SceneTest, AloneAndKeptObjects)
{
    Scenes& scenes = Scenes::Get();
    Scene* a = scenes.LoadNow("a");
    scenes.SetActive(*a);
    SceneObject& kept = SceneObject::Create("k");
    kept.AddComponent<Teller>();
    scenes.KeepAcrossScenes(kept);
    a->RootObjects()[0]->SetParent(&kept);
    scenes.LoadNow("b");
    scenes.LoadNow("b");
    const Ref<Scene> ended = a;
    Frame();
    scenes.Load("c", LoadMode::Alone);
    EXPECT_EQ(Frame(), "-b-b+c!c");
    EXPECT_FALSE(ended);
    EXPECT_EQ(scenes.Active().Name(), "c");
    EXPECT_EQ(scenes.FindAll<Teller>().size(), 3u);
}

TEST_F(SceneTest, AHookMayLoadAtOnceAndAnUnloadMeansItsOwnScene)
{
    Scenes& scenes = Scenes::Get();
    source->WhenCreated = [this]
    {
        source->WhenCreated = nullptr;
        Scenes::Get().LoadNow("inner");
    };
    scenes.Load("a");
    scenes.Load("b");
    EXPECT_EQ(Frame(), "+a+b+inner!b!inner!a");

    Scene* a = scenes.Find("a");
    scenes.Unload(a);
    scenes.Load("a");
    const auto again = scenes.Unload(a);
    EXPECT_EQ(Frame(), "-a+a!a");
    EXPECT_TRUE(again->Failed());
}

TEST_F(SceneTest, NothingHalfBuiltComesToLife)
{
    SceneObject& existing = SceneObject::Create("x");
    EXPECT_THROW(
        {
            BuildScope scope;
            SceneObject::Create("half", &existing).AddComponent<Teller>();
            throw std::runtime_error("no more");
        },
        std::runtime_error);
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(existing.ChildCount(), 0u);
}

TEST_F(SceneTest, TheCreatedHookDecidesWhetherEnabledFollows)
{
    class Sleeper : public Component
    {
        void OnCreated() override { SetEnabled(false); }
        void OnEnabled() override { told += "enabled"; }
        void OnDisabled() override { told += "disabled"; }
    };
    auto& sleeper = SceneObject::Create("x").AddComponent<Sleeper>();
    EXPECT_EQ(told, "");
    sleeper.SetEnabled(true);
    EXPECT_EQ(told, "enabled");
}

} // namespace
