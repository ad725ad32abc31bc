#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/motion/TransformTweens.h"
#include "engine/object/Scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

class Mortal;

/// What happens in the place that the test has chosen, the first time that a Mortal comes there.
std::function<void(Mortal&)> deed;
std::string place;

/// Hears everything that a component can hear, and notices when it is told something that it should not.
class Mortal : public Component
{
public:
    Ref<Mortal> Other;
    Signal<> Shout;
    int Hooks = 0;

    void Hear(const char* what)
    {
        ++Hooks;
        EXPECT_TRUE(IsAlive()) << what << " after the end";
        EXPECT_FALSE(_destroyed) << what << " after destroyed";
        if (place != what || !deed)
            return;
        const auto now = std::exchange(deed, nullptr);
        now(*this);
    }

    Routine Live()
    {
        struct Leaves
        {
            Mortal& Who;
            // The owner is still there when its routine is cleared away.
            ~Leaves() { Who.Hooks = Who.Hooks + 1; }
        } leaves{*this};
        while (true)
        {
            co_await NextFrame();
            Hear("routine");
            co_await EndOfFrame();
            Hear("end of frame");
        }
    }

    void HearShout() { Hear("signal"); }

private:
    void OnCreated() override
    {
        Hear("created");
        StartRoutine(Live());
        const TweenHandle tween = TweenPosition(GetTransform(), {1, 2, 3}, 1);
        tween->SetOwner(this)->SetLoops(-1)->OnStep.Add(this, [this] { Hear("tween"); });
    }
    void OnEnabled() override { Hear("enabled"); }
    void OnStarted() override
    {
        Hear("started");
        if (Other)
        {
            Other->Shout.Add(this, &Mortal::HearShout);
            Shout.Add(Other.Get(), &Mortal::HearShout);
        }
        Shout.Add(this, &Mortal::HearShout);
    }
    void OnFrame() override
    {
        Hear("frame");
        Shout.Dispatch();
    }
    void OnLateFrame() override { Hear("late frame"); }
    void OnDisabled() override { Hear("disabled"); }
    void OnDestroyed() override
    {
        Hear("destroyed");
        _destroyed = true;
    }
    void OnParentChanged() override { Hear("parent changed"); }
    void OnApplicationPause(bool) override { Hear("pause"); }
    void OnApplicationQuit() override { Hear("quit"); }

    bool _destroyed = false;
};

struct Family : ISceneSource
{
    bool Has(const std::string& name) const override { return name == "family" || name == "empty"; }
    void Build(const std::string& name, Scene&) override
    {
        if (name == "empty")
            return;
        SceneObject& parent = SceneObject::Create("parent");
        SceneObject& child = SceneObject::Create("child", &parent);
        auto& first = parent.AddComponent<Mortal>();
        auto& second = child.AddComponent<Mortal>();
        auto& third = child.AddComponent<Mortal>();
        first.Other = &second;
        second.Other = &third;
        third.Other = &first;
    }
};

struct Way
{
    const char* Name;
    void (*Do)(Mortal&);
};

TEST(Death, HasOneBoringOutcomeWhereverItComes)
{
    const Way ways[] = {
        {"object at once", [](Mortal& m) { DestroyNow(&m.GetSceneObject()), DestroyNow(&m.GetSceneObject()); }},
        {"object", [](Mortal& m) { Destroy(&m.GetSceneObject()); }},
        {"component at once", [](Mortal& m) { DestroyNow(&m), DestroyNow(&m); }},
        {"component", [](Mortal& m) { Destroy(&m); }},
        {"the other at once", [](Mortal& m) { DestroyNow(m.Other.Get()); }},
        {"the other's object at once", [](Mortal& m) { DestroyNow(m.Other ? &m.Other->GetSceneObject() : nullptr); }},
        {"root at once",
         [](Mortal& m)
         {
             SceneObject* root = &m.GetSceneObject();
             while (root->Parent())
                 root = root->Parent();
             DestroyNow(root);
         }},
        {"inactive", [](Mortal& m) { m.GetSceneObject().SetActive(false); }},
        {"disabled", [](Mortal& m) { m.SetEnabled(false); }},
        {"moved, then destroyed",
         [](Mortal& m)
         {
             m.GetSceneObject().SetParent(nullptr);
             DestroyNow(&m.GetSceneObject());
             m.GetSceneObject().SetParent(&SceneObject::Create("late"));
             m.GetSceneObject().SetSiblingIndex(0);
             m.GetSceneObject().SetActive(true);
             m.StartRoutine(m.Live());
         }},
        {"unloaded at once", [](Mortal&) { Scenes::Get().LoadNow("empty", LoadMode::Alone); }},
        {"restarted",
         [](Mortal&)
         {
             Scenes::Get().Unload("family");
             Scenes::Get().Load("family");
         }},
        {"everything", [](Mortal&) { Scenes::Get().DestroyAll(); }},
        {"an exception", [](Mortal&) { throw std::runtime_error("stumbled"); }},
    };
    const char* const places[] = {"created",  "enabled",      "started",        "frame", "late frame",
                                  "disabled", "destroyed",    "parent changed", "pause", "quit",
                                  "routine",  "end of frame", "tween",          "signal"};
    for (const Way& way : ways)
        for (const char* where : places)
        {
            SCOPED_TRACE(std::string(way.Name) + " in " + where);
            Context::Reset();
            LogCapture log;
            Scenes::Get().SetSource(std::make_shared<Family>());
            place = where;
            deed = way.Do;

            Scenes::Get().Load("family");
            FrameLoop& loop = FrameLoop::Get();
            loop.Run(0.1);
            loop.Run(0.1);
            if (Scene* scene = Scenes::Get().Find("family"); scene && !scene->RootObjects().empty())
            {
                SceneObject& root = *scene->RootObjects()[0];
                root.SetParent(&SceneObject::Create("grandparent"));
                loop.Run(0.1);
            }
            loop.SetPaused(true);
            loop.SetPaused(false);
            loop.Run(0.1);
            loop.End();
            EXPECT_FALSE(deed) << "never came there";

            EXPECT_TRUE(Scenes::Get().FindAll<Component>(true).empty());
            loop.Run(0.1);
            EXPECT_EQ(Routines::Get().Count(), 0u);
            EXPECT_EQ(Tweens::Get().Count(), 0u);
            EXPECT_EQ(log.Has("stumbled"), std::string_view(way.Name) == "an exception");
        }
    Context::Reset();
}

TEST(Death, CannotBeRefused)
{
    Context::Reset();
    class Stubborn : public Component
    {
        void OnDisabled() override
        {
            SetEnabled(false);
            SetEnabled(true);
        }
        void OnDestroyed() override
        {
            EXPECT_FALSE(IsActiveAndEnabled());
            SceneObject::Create("heir").AddComponent<Stubborn>();
        }
    };
    DestroyNow(&SceneObject::Create("a").AddComponent<Stubborn>());
    SceneObject& kept = SceneObject::Create("b");
    kept.AddComponent<Stubborn>();
    Scenes::Get().KeepAcrossScenes(kept);
    Scenes::Get().DestroyAll();
    EXPECT_TRUE(Scenes::Get().FindAll<Component>(true).empty());
    Context::Reset();
}

} // namespace
