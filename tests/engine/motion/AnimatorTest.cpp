#include "engine/motion/Animator.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/content/ContentTypes.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/graphics/Model.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/MotionTypes.h"
#include "engine/object/ObjectTypes.h"

#include <gtest/gtest.h>
#include <unistd.h>

using namespace engine;

namespace
{

std::string told;

class Teller : public StateBehaviour
{
public:
    std::string Tag;
    std::function<void()> Once;

    void Tell(const char* what)
    {
        told += what + Tag + " ";
        if (Once)
            std::exchange(Once, nullptr)();
    }
    void OnStateEnter(Animator&, const AnimatorStateInfo&) override { Tell(">"); }
    void OnStateUpdate(Animator&, const AnimatorStateInfo& state) override
    {
        if (state.NormalizedTime >= 0.999f)
            Tell("=");
    }
    void OnStateExit(Animator&, const AnimatorStateInfo&) override { Tell("<"); }
    void OnStateMachineEnter(Animator& animator, std::int32_t path) override
    {
        Tell(">>");
        animator.SetInteger("Which", path == Animator::Id("Play") ? 2 : 0);
    }
    void OnStateMachineExit(Animator&, std::int32_t) override { Tell("<<"); }

    static void Describe(TypeDescription<Teller>& type) { type.Field("Tag", &Teller::Tag); }
};

enum class Mode
{
    Dark,
    Lit
};

class Window : public Component
{
public:
    float Alpha = 1;
    Mode Is = Mode::Dark;
    void Report(const std::string& what) { told += what + " "; }
    static void Describe(TypeDescription<Window>& type)
    {
        type.Field("Alpha", &Window::Alpha);
        type.Field("Mode", &Window::Is);
        type.Method("Report", &Window::Report);
    }
};

const char* const Assets = R"({
    "Open": {
        "$type": "AnimationClip",
        "Tracks": [
            { "Field": "Window.Alpha", "Keys": [[0, 0], [1, 1]], "Ease": "Linear" },
            { "Field": "Icon:Transform.Position.y", "Keys": [[0, 0], [0.5, 4], [1, 4]] },
            { "Field": "Icon:Active", "Steps": { "0": false, "0.5": true } },
            { "Field": "Window.Mode", "Steps": { "0.75": "Lit" } }
        ],
        "Events": [
            { "Time": 1, "Method": "Report", "Argument": "opened" },
            { "Method": "Report", "Argument": "opens" }
        ]
    },
    "Menu": {
        "$type": "AnimatorController",
        "Parameters": { "isOpen": false, "Jump": "trigger", "Which": 0 },
        "Entry": "Closed",
        "States": {
            "Closed": {
                "Transitions": [{ "To": "Opening", "When": ["isOpen"] }],
                "Behaviours": [{ "$type": "Teller", "Tag": "Closed" }]
            },
            "Opening": {
                "Clip": "Open",
                "Transitions": [{ "To": "Play" }],
                "Behaviours": [{ "$type": "Teller", "Tag": "Opening" }]
            },
            "Jumped": {
                "Length": 0.5,
                "ResetsOthers": true,
                "Transitions": [{ "To": "Closed" }]
            }
        },
        "Machines": {
            "Play": {
                "Entry": "One",
                "Entries": [{ "To": "Two", "When": ["Which == 2"] }],
                "States": {
                    "One": {},
                    "Two": {
                        "Length": 9,
                        "Transitions": [{ "When": ["!isOpen"] }],
                        "Behaviours": [{ "$type": "Teller", "Tag": "Two" }]
                    }
                },
                "Behaviours": [{ "$type": "Teller", "Tag": "Play" }],
                "Transitions": [{ "To": "Closed", "When": ["!isOpen"] }]
            }
        },
        "FromAny": [{ "To": "Jumped", "When": ["Jump"] }]
    }
})";

class AnimatorTest : public testing::Test
{
protected:
    void Open(const std::string& assets)
    {
        Context::Reset();
        told.clear();
        TypeRegistry& types = TypeRegistry::Get();
        RegisterObjectTypes(types);
        RegisterContentTypes(types);
        RegisterMotionTypes(types);
        types.Add<Teller>("Teller");
        types.Add<Window>("Window");
        types.AddEnum<Mode>("Mode", {{"Dark", Mode::Dark}, {"Lit", Mode::Lit}});
        folder = std::filesystem::temp_directory_path() / ("animator" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
        WriteFileSafely(folder / "menu.assets.json", assets);
        Content::Get().Open(folder);
    }
    void SetUp() override
    {
        Open(Assets);
        SceneObject& object = SceneObject::Create("menu");
        icon = &SceneObject::Create("Icon", &object);
        icon->GetTransform().SetLocalPosition({1, 2, 3});
        window = &object.AddComponent<Window>();
        animator = &object.AddComponent<Animator>();
        animator->SetController(Content::Get().Find<AnimatorController>("Menu"));
    }
    void TearDown() override
    {
        Context::Reset();
        std::filesystem::remove_all(folder);
    }

    std::string Frames(int count)
    {
        told.clear();
        for (int i = 0; i < count; ++i)
            FrameLoop::Get().Run(0.25);
        return told;
    }
    bool In(const char* state) const { return animator->CurrentState().Path == Animator::Id(state); }
    Teller* Behaviour(const char* tag) const
    {
        for (Teller* teller : animator->Behaviours<Teller>())
            if (teller->Tag == tag)
                return teller;
        return nullptr;
    }

    std::filesystem::path folder;
    SceneObject* icon = nullptr;
    Window* window = nullptr;
    Animator* animator = nullptr;
};

TEST_F(AnimatorTest, WalksThroughItsStatesAndTellsTheirBehaviours)
{
    // Known before the first step, and each animator has its own.
    ASSERT_TRUE(Behaviour("Play"));
    EXPECT_EQ(Frames(1), ">Closed ");
    EXPECT_EQ(Frames(2), "=Closed =Closed ");
    animator->SetBool("isOpen", true);
    EXPECT_EQ(told, "=Closed =Closed ");
    EXPECT_EQ(Frames(1), "=Closed <Closed >Opening opens ");
    EXPECT_EQ(window->Alpha, 0);
    EXPECT_FALSE(icon->ActiveSelf());
    EXPECT_EQ(Frames(2), "");
    EXPECT_EQ(window->Alpha, 0.5f);
    EXPECT_EQ(icon->GetTransform().LocalPosition(), glm::vec3(1, 4, 3));
    EXPECT_TRUE(icon->ActiveSelf());
    EXPECT_EQ(Frames(2), "opened =Opening <Opening >>Play >Two ");
    EXPECT_TRUE(In("Play/Two"));
    EXPECT_EQ(window->Alpha, 1);
    EXPECT_EQ(window->Is, Mode::Lit);

    animator->SetBool("isOpen", false);
    EXPECT_EQ(Frames(1), "<Two <<Play >Closed ");
    window->Alpha = 0.3f;
    animator->SetTrigger(Animator::Id("Jump"));
    animator->SetSpeed(0);
    EXPECT_TRUE(animator->GetBool("Jump"));
    Frames(1);
    EXPECT_FALSE(animator->GetBool("Jump"));
    EXPECT_TRUE(In("Jumped"));
    // Back to how the animator found it.
    EXPECT_EQ(window->Alpha, 1);
    EXPECT_EQ(icon->GetTransform().LocalPosition(), glm::vec3(1, 2, 3));
    Frames(5);
    EXPECT_TRUE(In("Jumped"));
    animator->SetSpeed(2);
    Frames(1);
    EXPECT_TRUE(In("Closed"));
}

TEST_F(AnimatorTest, PlaysWhatItIsToldInItsOwnStep)
{
    animator->Play("Opening", 0.5f);
    EXPECT_EQ(told, "");
    EXPECT_EQ(Frames(1), ">Opening ");
    EXPECT_EQ(window->Alpha, 0.5f);
    animator->Play("Play/Two");
    animator->SetEnabled(false);
    EXPECT_EQ(Frames(1), "");
    animator->SetEnabled(true);
    EXPECT_EQ(Frames(1), "<Opening >>Play >Two ");

    // Switched off with its object it begins anew; what is set meanwhile counts.
    animator->SetTrigger("Jump");
    animator->GetSceneObject().SetActive(false);
    EXPECT_FALSE(animator->GetBool("Jump"));
    animator->SetBool("isOpen", true);
    animator->GetSceneObject().SetActive(true);
    EXPECT_EQ(Frames(2), ">Closed =Closed <Closed >Opening opens ");

    LogCapture log;
    animator->SetTrigger("Dance");
    animator->Play("Dancing");
    EXPECT_TRUE(log.Has("no parameter \"Dance\"") && log.Has("no state \"Dancing\""));
    EXPECT_TRUE(animator->HasParameter("isOpen") && !animator->HasParameter("Dance"));
}

TEST_F(AnimatorTest, StandsWhatItsBehavioursDo)
{
    const std::pair<const char*, std::function<void()>> deeds[] = {
        {"destroyed", [this] { DestroyNow(&animator->GetSceneObject()); }},
        {"inactive", [this] { animator->GetSceneObject().SetActive(false); }},
        {"another controller", [this] { animator->SetController(nullptr); }},
        {"disabled", [this] { animator->SetEnabled(false); }},
        {"another state", [this] { animator->Play("Closed"); }},
    };
    const LogCapture quiet;
    for (const auto& [name, deed] : deeds)
        for (const char* tag : {"Closed", "Opening", "Play", "Two"})
        {
            SCOPED_TRACE(std::string(name) + " by " + tag);
            TearDown();
            SetUp();
            animator->SetBool("isOpen", true);
            Behaviour(tag)->Once = deed;
            Frames(10);
        }
}

/// At once or in the end, as something that fades away does.
TEST_F(AnimatorTest, AClipMaySwitchItsOwnObjectOff)
{
    for (const float time : {0.0f, 0.5f})
    {
        TearDown();
        SetUp();
        ClipTrack& track = Content::Get().Find<AnimationClip>("Open")->Tracks.emplace_back();
        track.Field = "Active";
        track.Steps = {{time, false}};
        animator->SetBool("isOpen", true);
        Frames(10);
        EXPECT_FALSE(animator->GetSceneObject().ActiveSelf());
    }
}

TEST_F(AnimatorTest, AClipPlayerPlaysClipsByThemselves)
{
    DestroyNow(animator);
    auto& player = window->GetSceneObject().AddComponent<ClipPlayer>();
    player.Clips = {Content::Get().Find<AnimationClip>("Open")};
    EXPECT_FALSE(player.Play("Close"));
    EXPECT_TRUE(player.Play("Open"));
    EXPECT_EQ(Frames(3), "opens ");
    EXPECT_EQ(window->Alpha, 0.5f);
    EXPECT_EQ(Frames(2), "opened ");
    EXPECT_FALSE(player.IsPlaying());

    player.WrapMode = WrapMode::Loop;
    player.Play("Open");
    EXPECT_EQ(Frames(10), "opens opened opens opened opens ");
    EXPECT_EQ(window->Alpha, 0.25f);
    player.WrapMode = WrapMode::PingPong;
    player.SetNormalizedTime(1.25f);
    Frames(1);
    EXPECT_EQ(window->Alpha, 0.75f);
    player.SetSpeed(0);
    EXPECT_EQ(Frames(3), "");
}

TEST_F(AnimatorTest, ModelsMoveAsTheirOwnClipsSay)
{
    const std::unique_ptr<Model> fox = Model::Load(ContentFolder() / "models/heroes/fox.glb");
    AnimationClip clip;
    clip.ModelClip = "CastSpell";
    SceneObject& hero = fox->Build(nullptr);
    const auto pose = [&]
    {
        std::string all;
        for (const Transform* part : hero.GetComponentsInChildren<Transform>())
            all += fmt::format("{} {} {} ", part->LocalPosition().y, part->LocalRotation().w, part->LocalScale().x);
        return all;
    };
    const std::string rest = pose();
    auto& player = hero.AddComponent<ClipPlayer>();
    player.Model = fox.get();
    player.Play(&clip);
    Frames(2);
    EXPECT_NE(pose(), rest);
    EXPECT_TRUE(player.IsPlaying());
    Frames(40);
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(AnimatorTest, AFountainThatShootsAgainDoesNotJump)
{
    Content::Get().Open(ContentFolder() / "animations");
    const std::unique_ptr<Model> geyser = Model::Load(ContentFolder() / "models/objects/geyser.glb");
    SceneObject& object = geyser->Build(nullptr);
    auto& shooting = object.AddComponent<Animator>();
    shooting.Model = geyser.get();
    shooting.SetController(Content::Get().Find<AnimatorController>("Eruption"));
    const Transform& jet = object.FindChild("Geyser/Model/Jet")->GetTransform();
    FrameLoop::Get().Run(1 / 60.0);
    float height = jet.LocalScale().y;
    for (int frame = 0; frame < 90; ++frame)
    {
        if (frame % 36 == 0)
            shooting.SetTrigger("Explode");
        FrameLoop::Get().Run(1 / 60.0);
        EXPECT_NEAR(jet.LocalScale().y, std::exchange(height, jet.LocalScale().y), 0.45f) << frame;
    }
}

TEST_F(AnimatorTest, HeroesAndMapObjectsDoWhatTheLevelAsks)
{
    Content::Get().Open(ContentFolder() / "animations");
    struct Case
    {
        const char* Controller;
        std::vector<std::string> Triggers;
        std::vector<std::string> Models;
    };
    const Case cases[] = {
        {"Hero",
         {"ChangeBiome", "ChangeHeight", "CastSpell", "Victory", "Lost"},
         {"heroes/fox", "heroes/hedgehog", "heroes/rabbit", "heroes/frog", "heroes/ram", "heroes/stag", "heroes/owl"}},
        {"Eruption", {"Explode"}, {"objects/volcano", "objects/geyser"}},
        {"Shrine",
         {"Activate"},
         {"objects/oracle", "objects/runestone_one", "objects/runestone_triangle", "objects/runestone_all"}},
    };
    const LogCapture log;
    std::vector<std::unique_ptr<Model>> loaded;
    for (const auto& [controller, triggers, models] : cases)
        for (const std::string& name : models)
        {
            SCOPED_TRACE(name);
            Model* model = loaded.emplace_back(Model::Load(ContentFolder() / "models" / (name + ".glb"))).get();
            auto& moved = model->Build(nullptr).AddComponent<Animator>();
            moved.Model = model;
            moved.SetController(Content::Get().Find<AnimatorController>(controller));
            for (const std::string& trigger : triggers)
            {
                Frames(1);
                moved.SetTrigger(trigger);
                Frames(2);
                EXPECT_EQ(moved.CurrentState().Name, Animator::Id(trigger));
                EXPECT_GT(moved.CurrentState().Length, 0.3f);
            }
        }
    EXPECT_EQ(log.Lines(), std::vector<std::string>());
}

TEST_F(AnimatorTest, WrongContentIsALineThatNamesThePlace)
{
    const std::pair<const char*, const char*> wrong[] = {
        {R"({ "States": {} })", "the controller has no states"},
        {R"({ "States": { "A": {}, "B": {} } })", "no entry state"},
        {R"({ "States": { "A": { "Transitions": [{ "To": "B" }] } } })", "A leads to \"B\", which does not exist"},
        {R"({ "States": { "A": { "Transitions": [{ "When": ["open"] }] } } })", "the parameter \"open\""},
        {R"({ "States": { "A": { "Transitions": [{ "When": ["Stars > many"] }] } } })", "compares no parameter"},
        {R"({ "States": { "A": {} }, "Parameters": { "x": "text" } })", "the parameter x"},
    };
    for (const auto& [text, problem] : wrong)
    {
        SCOPED_TRACE(text);
        const std::string body = std::string(text).substr(1);
        Open(R"({ "Wrong": { "$type": "AnimatorController",)" + body + "}");
        const std::vector<std::string> problems = Content::Get().Check();
        ASSERT_EQ(problems.size(), 1u);
        EXPECT_NE(problems[0].find(problem), std::string::npos) << problems[0];
        EXPECT_NE(problems[0].find("menu.assets.json"), std::string::npos) << problems[0];
    }
}

} // namespace
