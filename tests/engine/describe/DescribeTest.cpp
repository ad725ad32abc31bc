#include "engine/base/Context.h"
#include "engine/describe/Calls.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/object/Component.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <gtest/gtest.h>
#include <set>

using namespace engine;

namespace
{

enum class Mood : std::uint8_t
{
    Calm,
    Angry = 7
};

struct Shape
{
    virtual ~Shape() = default;
    std::string Name;
    static void Describe(TypeDescription<Shape>& type) { type.Field("Name", &Shape::Name); }
};
struct Padding
{
    virtual ~Padding() = default;
    int Pad = 5;
};
struct Circle : Padding, Shape
{
    float Radius = 1;
    static void Describe(TypeDescription<Circle>& type)
    {
        type.Extends<Shape>();
        type.Field("Radius", &Circle::Radius);
    }
};
struct Ring : Circle
{
};

class Everything : public Component
{
public:
    std::vector<std::unique_ptr<Shape>> Shapes;
    std::vector<bool> Switches;
    std::map<std::string, Ref<Component>> Named;
    std::array<int, 3> Three{};
    std::optional<glm::vec3> Where;
    std::set<int> Numbers;
    Mood Feeling = Mood::Calm;
    glm::quat Turn{1, 0, 0, 0};
    Color Tint;
    Value Anything;

    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }
    void Play(const std::string& sound) { Played = sound; }
    void SetVolume(float volume) { SetAlpha(volume); }
    void Stop() { Played.clear(); }
    std::string Played;

    static void Describe(TypeDescription<Everything>& type)
    {
        type.Field("Shapes", &Everything::Shapes).TypeAlways().ReplacedOnRead();
        type.Field("Switches", &Everything::Switches);
        type.Field("Named", &Everything::Named);
        type.Field("Three", &Everything::Three);
        type.Field("Where", &Everything::Where);
        type.Field("Numbers", &Everything::Numbers);
        type.Field("Feeling", &Everything::Feeling);
        type.Field("Turn", &Everything::Turn);
        type.Field("Tint", &Everything::Tint);
        type.Field("Anything", &Everything::Anything);
        type.Property("Alpha", &Everything::Alpha, &Everything::SetAlpha);
        type.Method("Play", &Everything::Play);
        type.Method("Stop", &Everything::Stop);
        type.Method("SetVolume", &Everything::SetVolume);
    }

private:
    float _alpha = 1;
};

TEST(Describe, FieldsOfBasesAreFoundInTheirPlace)
{
    Ring ring;
    ring.Name = "Saturn";
    const FieldDescription* name = ClassOf<Ring>().FindField("Name");
    ASSERT_TRUE(name);
    name->Visit(&ring, false, [](void* value) { EXPECT_EQ(*static_cast<std::string*>(value), "Saturn"); });

    Everything everything;
    const FieldDescription* alpha = ClassOf<Everything>().FindField("Alpha");
    alpha->Visit(&everything, true, [](void* value) { *static_cast<float*>(value) = 0.5f; });
    EXPECT_EQ(everything.Alpha(), 0.5f);
}

TEST(Describe, MethodsAreCalledByName)
{
    Context::Reset();
    TypeRegistry::Get().Add<Everything>("Everything");
    Everything everything;
    CallMethod(everything, "Play", "Bell");
    EXPECT_EQ(everything.Played, "Bell");
    CallMethod(everything, "SetVolume", 2);
    EXPECT_EQ(everything.Alpha(), 2);
    EXPECT_THROW(CallMethod(everything, "Play", 3), std::invalid_argument);
    EXPECT_THROW(CallMethod(everything, "Sing"), std::invalid_argument);
    CallMethod(everything, "Stop");
    EXPECT_EQ(everything.Played, "");
}

TEST(Describe, ClassesAreFoundByNameAndByType)
{
    Context::Reset();
    TypeRegistry& types = TypeRegistry::Get();
    types.Add<Ring>("Ring");
    types.AddAbstract<Shape>("Shape");
    types.AddEnum<Mood>("Mood", {{"Calm", Mood::Calm}, {"Angry", Mood::Angry}});
    EXPECT_EQ(types.Find("Ring"), &ClassOf<Ring>());
    EXPECT_EQ(types.Find(typeid(Ring)), &ClassOf<Ring>());
    EXPECT_EQ(types.Find("Circle"), nullptr);
    EXPECT_EQ(types.FindEnum(typeid(Mood))->Values[1].second, 7);
    EXPECT_THROW(types.Add<Circle>("Ring"), std::logic_error);
    Context::Reset();
    EXPECT_EQ(TypeRegistry::Get().Find("Ring"), nullptr);
}

} // namespace
