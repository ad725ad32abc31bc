#include "core/DefaultGame.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/describe/Calls.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/graphics/Camera.h"
#include "engine/object/Scene.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/FoundationTypes.h"
#include "foundation/logic/CameraPositionTranslator.h"
#include "foundation/logic/LogicNodes.h"
#include "foundation/pools/Singleton.h"
#include "foundation/sounds/AnimatorTriggerSounds.h"
#include "foundation/sounds/ButtonSound.h"
#include "foundation/variables/Variables.h"

#include <gtest/gtest.h>

using namespace vexa;
using engine::SceneObject;

namespace
{

class SharedParts : public testing::Test
{
protected:
    void SetUp() override { engine::Context::Reset(); }
    void TearDown() override { engine::Context::Reset(); }
};

TEST_F(SharedParts, AVariableTellsRealChanges)
{
    FloatVariable variable;
    std::vector<std::string> heard;
    variable.OnChanged.Add(&heard, [&] { heard.push_back("changed to " + variable.ToString()); });
    const FloatVariable::OnValueChangedDelegate listener(&heard, [&](const float& old, const float& now)
                                                         { heard.push_back(fmt::format("{} to {}", old, now)); });
    variable.RegisterAutoUpdate(listener);
    variable.RegisterAutoUpdate(listener);
    heard.clear();
    variable.SetValue(0);
    variable.SetValue(2.5f);
    EXPECT_THROW(static_cast<AVariable&>(variable).SetValue(std::any(3)), std::bad_any_cast);
    static_cast<AVariable&>(variable).SetValue(std::any(3.0f));
    variable.UnregisterAutoUpdate(listener);
    variable.ForceUpdate();
    EXPECT_EQ(heard, (std::vector<std::string>{"changed to 2.50", "0 to 2.5", "changed to 3.00", "2.5 to 3",
                                               "changed to 3.00"}));
    EXPECT_EQ(variable.ToString("0"), "3");
    EXPECT_EQ(BoolVariable().ToString("0"), "False");
}

struct Fact : LogicParams
{
    std::vector<int>* Asked = nullptr;
};

class Says : public LogicNode<Fact>
{
public:
    explicit Says(int answer = 0) : Answer(answer) {}
    int Answer;

protected:
    bool IsTrue(const Fact& fact) const override
    {
        fact.Asked->push_back(Answer);
        return Answer == 1;
    }
};

TEST_F(SharedParts, GatesAskNoMoreThanTheyNeed)
{
    const struct
    {
        LogicGate Gate;
        std::vector<int> Inputs;
        bool Expected;
        std::size_t Asked;
    } cases[] = {
        {LogicGate::AND, {}, false, 0},       {LogicGate::AND, {1, 1}, true, 2},
        {LogicGate::AND, {0, 1}, false, 1},   {LogicGate::OR, {}, false, 0},
        {LogicGate::OR, {0, 1, 0}, true, 2},  {LogicGate::XOR, {1, 1, 1}, false, 2},
        {LogicGate::XOR, {0, 1, 0}, true, 3}, {LogicGate::NAND, {}, true, 0},
        {LogicGate::NOR, {0, 0}, true, 2},    {LogicGate::XNOR, {0, 1}, false, 2},
        {LogicGate::TRUE, {0}, true, 0},      {LogicGate::FALSE, {1}, false, 0},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(static_cast<int>(each.Gate));
        GateLogicNode<Fact> gate;
        gate.Gate = each.Gate;
        std::vector<std::unique_ptr<Says>> nodes;
        for (const int answer : each.Inputs)
            gate.Inputs.push_back(nodes.emplace_back(std::make_unique<Says>(answer)).get());
        std::vector<int> asked;
        Fact fact;
        fact.Asked = &asked;
        EXPECT_EQ(gate.GetState(fact), each.Expected);
        EXPECT_EQ(asked.size(), each.Asked);
    }
    EXPECT_THROW(LogicGates::GetState(LogicGate(8), std::vector<engine::Ref<Says>>(), LogicParams::Empty()),
                 std::out_of_range);
}

class LevelTranslator : public CameraPositionTranslator
{
};

TEST_F(SharedParts, ATranslatorIsFoundByItsOwnClass)
{
    SceneObject::Create("Game").AddComponent<DefaultGame>();
    auto& eye = SceneObject::Create("Eye");
    auto& camera = eye.AddComponent<engine::Camera>();
    auto& translator = eye.AddComponent<LevelTranslator>();
    EXPECT_EQ(AGame::Service<LevelTranslator>(), &translator);
    EXPECT_EQ(AGame::Service<CameraPositionTranslator>(), nullptr);
    EXPECT_EQ(translator.WorldToScreen({1, 2, 3}), camera.WorldToScreen({1, 2, 3}));
    engine::DestroyNow(&translator);
    EXPECT_FALSE(AGame::IsServiceRegistered<LevelTranslator>());
}

class Weather : public Singleton<Weather>
{
};

TEST_F(SharedParts, ASingletonIsFoundMadeAndReplaced)
{
    Weather* made = Weather::GetInstance();
    EXPECT_EQ(made->Name(), "(singleton) Weather");
    EXPECT_TRUE(engine::Scenes::Get().IsKept(made->GetSceneObject()));
    EXPECT_EQ(Weather::GetInstance(), made);

    Weather& second = SceneObject::Create("Rain").AddComponent<Weather>();
    EXPECT_EQ(Weather::Instance(), &second);
    EXPECT_EQ(second.Name(), "(singleton) Rain");
    engine::Scenes::Get().DestroyQueued();
    EXPECT_EQ(Weather::GetInstance(), &second);
    second.DestroyTemporarily();
    engine::Scenes::Get().DestroyQueued();
    Weather* third = Weather::GetInstance();
    ASSERT_NE(third, nullptr);
    engine::DestroyNow(third);
    EXPECT_EQ(Weather::GetInstance(), nullptr);
}

TEST_F(SharedParts, SoundsPlayAsSetUp)
{
    engine::Audio::Get().Load("content/sounds");
    const auto left = [] { return engine::Audio::Get().FindGroup("Hex_Appear")->Left; };
    const std::size_t all = left();

    auto& object = SceneObject::Create("Button");
    auto& button = object.AddComponent<engine::Button>();
    button.OnClick.Add(&object, [&] { object.SetActive(false); });
    auto& sound = object.AddComponent<ButtonSound>();
    sound.GroupName = "Hex_Appear";
    sound.VariationName = "Hex_Appear_9";
    sound.SetEnabled(false);
    button.Press();
    EXPECT_EQ(left(), all);
    object.SetActive(true);
    sound.SetEnabled(true);
    button.Press();
    EXPECT_EQ(left(), all - 1);
    engine::FrameLoop::Get().Run(0.1);
    sound.VariationType = SoundVariationType::PlaySpecific;
    EXPECT_EQ(sound.PlaySound()->Variation(), "Hex_Appear_9");

    RegisterFoundationTypes(engine::TypeRegistry::Get());
    auto& sounds = object.AddComponent<AnimatorTriggerSounds>();
    sounds.Sounds = {{.GroupName = "UI_Tap", .VariationName = "  "}};
    engine::LogCapture log;
    engine::CallMethod(sounds, "PlaySound", 0);
    EXPECT_TRUE(log.Lines().empty());
    engine::CallMethod(sounds, "PlaySound", 1);
    EXPECT_TRUE(log.Has("[AnimatorTriggerSounds] Index out of bounds (Button)"));
}

} // namespace
