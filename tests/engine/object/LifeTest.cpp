#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/object/Scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

std::vector<std::string> heard;

class Listener : public Component
{
public:
    std::string Tag() const { return Name(); }

private:
    void OnCreated() override { heard.push_back(Tag() + " created"); }
    void OnEnabled() override { heard.push_back(Tag() + " enabled"); }
    void OnStarted() override { heard.push_back(Tag() + " started"); }
    void OnFrame() override { heard.push_back(Tag() + " frame"); }
    void OnLateFrame() override { heard.push_back(Tag() + " late"); }
    void OnDisabled() override { heard.push_back(Tag() + " disabled"); }
    void OnDestroyed() override { heard.push_back(Tag() + " destroyed"); }
};

struct TwoListeners : ISceneSource
{
    bool Has(const std::string&) const override { return true; }
    void Build(const std::string& name, Scene&) override
    {
        SceneObject& a = SceneObject::Create(name + ".a");
        a.AddComponent<Listener>();
        SceneObject::Create(name + ".b", &a).AddComponent<Listener>();
        EXPECT_TRUE(heard.empty() || heard.back() == "1.b destroyed");
    }
};

class Life : public testing::Test
{
protected:
    void SetUp() override
    {
        Context::Reset();
        heard.clear();
        Scenes::Get().SetSource(std::make_shared<TwoListeners>());
    }
    void TearDown() override { Context::Reset(); }

    std::vector<std::string> Frame()
    {
        heard.clear();
        FrameLoop::Get().Run(0.1);
        return heard;
    }
};

using Lines = std::vector<std::string>;

TEST_F(Life, HooksOfASceneRunInTheirOrder)
{
    const auto load = Scenes::Get().Load("1");
    EXPECT_FALSE(load->Done());
    EXPECT_EQ(Frame(), (Lines{"1.a created", "1.b created", "1.a enabled", "1.b enabled", "1.a started", "1.b started",
                              "1.a frame", "1.b frame", "1.a late", "1.b late"}));
    ASSERT_TRUE(load->Done());

    SceneObject& a = *load->LoadedScene()->RootObjects()[0];
    heard.clear();
    a.SetActive(false);
    EXPECT_EQ(heard, (Lines{"1.a disabled", "1.b disabled"}));
    EXPECT_EQ(Frame(), Lines{});
    a.SetActive(true);
    Destroy(&a);
    Destroy(&a);
    const Ref<SceneObject> ref = &a;
    EXPECT_TRUE(ref);
    EXPECT_EQ(Frame(), (Lines{"1.a frame", "1.b frame", "1.a late", "1.b late", "1.a disabled", "1.b disabled",
                              "1.a destroyed", "1.b destroyed"}));
    EXPECT_FALSE(ref);
}

TEST_F(Life, ARestartDestroysTheOldCopyBeforeItMakesTheNewOne)
{
    Scenes::Get().Load("1");
    Frame();
    Scene* old = Scenes::Get().Find("1");
    Scenes::Get().Unload(old);
    const auto load = Scenes::Get().Load("1");
    const Lines lines = Frame();
    EXPECT_EQ(lines.front(), "1.a disabled");
    EXPECT_EQ(lines[3], "1.b destroyed");
    EXPECT_EQ(lines[4], "1.a created");
    EXPECT_TRUE(load->Done());
    EXPECT_EQ(Scenes::Get().Loaded().size(), 1u);
}

} // namespace
