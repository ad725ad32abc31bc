#include "engine/describe/Json.h"
#include "engine/base/Context.h"
#include "engine/base/Curve.h"
#include "engine/base/DateTime.h"
#include "engine/describe/TypeRegistry.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <gtest/gtest.h>
#include <limits>
#include <map>

using namespace engine;

namespace
{

enum class Suit : std::uint8_t
{
    Hearts,
    Spades = 200
};

struct IReward
{
    virtual ~IReward() = default;
};
struct Reward : Object, IReward
{
    int Amount = 0;
    static void Describe(TypeDescription<Reward>& type) { type.Field("Amount", &Reward::Amount); }
};
struct Bundle : Reward
{
    std::vector<std::shared_ptr<IReward>> Rewards;
    static void Describe(TypeDescription<Bundle>& type)
    {
        type.Tag("_Bndl");
        type.Alias("OldBundle");
        type.Extends<Reward>();
        type.Field("Rewards", &Bundle::Rewards);
    }
};

struct Hero
{
    std::string Name;
    float Size = 1;
    bool operator==(const Hero&) const = default;
    static void Describe(TypeDescription<Hero>& type)
    {
        type.Field("N", &Hero::Name);
        type.Field("S", &Hero::Size);
    }
};

struct Save
{
    std::int64_t Big = 0;
    std::uint8_t Small = 0;
    double Real = 0;
    Suit Card = Suit::Hearts;
    std::vector<Hero> Heroes;
    std::vector<int> Replaced{1, 2};
    std::map<std::string, DateTime> Dates;
    std::map<Suit, int> Cards;
    std::optional<DateTime> Last;
    std::array<std::int16_t, 2> Pair{};
    Color Tint;
    glm::vec3 Place{0};
    glm::quat Turn{1, 0, 0, 0};
    Curve Ease = Curve::Linear();
    Hero Main;
    std::unique_ptr<IReward> Prize;
    std::unique_ptr<Reward> Plain;
    std::vector<std::shared_ptr<IReward>> More;
    std::vector<Value> Carried;

    static void Describe(TypeDescription<Save>& type)
    {
        type.Field("Big", &Save::Big);
        type.Field("Small", &Save::Small);
        type.Field("Real", &Save::Real).WrittenAtDefault();
        type.Field("Card", &Save::Card);
        type.Field("Heroes", &Save::Heroes).OmittedAtDefault();
        type.Field("Replaced", &Save::Replaced).ReplacedOnRead();
        type.Field("Dates", &Save::Dates);
        type.Field("Cards", &Save::Cards);
        type.Field("Last", &Save::Last);
        type.Field("Pair", &Save::Pair);
        type.Field("Tint", &Save::Tint);
        type.Field("Place", &Save::Place);
        type.Field("Turn", &Save::Turn);
        type.Field("Ease", &Save::Ease);
        type.Field("Main", &Save::Main);
        type.Field("Prize", &Save::Prize);
        type.Field("Plain", &Save::Plain).TypeAlways();
        type.Field("More", &Save::More);
        type.Field("Carried", &Save::Carried).OmittedAtDefault();
    }
};

class Json : public testing::Test
{
protected:
    void SetUp() override
    {
        Context::Reset();
        TypeRegistry::Get().Add<Reward>("Reward");
        TypeRegistry::Get().Add<Bundle>("Bundle");
        TypeRegistry::Get().Add<Hero>("Hero");
    }
    void TearDown() override { Context::Reset(); }

    static std::string ErrorOf(std::string_view text)
    {
        Save save;
        try
        {
            FromJson(text, save);
        }
        catch (const JsonError& error)
        {
            return error.what();
        }
        return "";
    }
};

TEST_F(Json, EverythingComesBack)
{
    Save save;
    save.Big = std::numeric_limits<std::int64_t>::min();
    save.Small = 255;
    save.Real = 0.1;
    save.Card = Suit::Spades;
    save.Heroes = {{"Ann \"\xC3\xA4\"\n\x01", 0.1f}, {"", std::numeric_limits<float>::infinity()}};
    save.Dates["now"] = DateTime::From({2026, 12, 24});
    save.Cards[Suit::Spades] = 3;
    save.Last = DateTime{};
    save.Pair = {-5, 6};
    save.Place = {1, -2.5f, 0};
    save.Turn = {0.5f, 0.5f, 0.5f, 0.5f};
    save.Ease = Curve::EaseInOut();
    auto bundle = std::make_unique<Bundle>();
    bundle->Amount = 7;
    bundle->Rewards = {std::make_shared<Reward>(), nullptr};
    save.Prize = std::move(bundle);
    save.Plain = std::make_unique<Reward>();
    save.Carried = {true, 5, 0.5, "text", glm::vec3(1, 0.5f, -3)};

    const std::string text = ToJson(save);
    EXPECT_NE(text.find(R"("Real":0.1,"Card":200,"Heroes":[{"N":"Ann \"ä\"\n\u0001","S":0.1})"), std::string::npos)
        << text;
    EXPECT_NE(text.find(R"("Prize":{"$type":"_Bndl","Amount":7,"Rewards":[{"$type":"Reward","Amount":0},null]})"),
              std::string::npos)
        << text;
    EXPECT_NE(text.find(R"("Plain":{"$type":"Reward",)"), std::string::npos) << text;
    EXPECT_NE(text.find(R"("Carried":[true,5,0.5,"text",{"x":1,"y":0.5,"z":-3}])"), std::string::npos) << text;

    for (const bool indented : {false, true})
    {
        Save read;
        read.Replaced = {9};
        FromJson(ToJson(save, {.Indented = indented}), read);
        EXPECT_EQ(ToJson(read), text);
    }
    EXPECT_EQ(ToJson(std::vector<int>{1, 2}, {.Indented = true}), "[\n  1,\n  2\n]");
}

TEST_F(Json, ReadingFillsWhatIsThere)
{
    Save save;
    save.Heroes = {{"Ann", 1}};
    save.Main = {"Bo", 3};
    save.Dates["old"] = {};
    save.Plain = std::make_unique<Bundle>();
    const Reward* plain = save.Plain.get();
    FromJson(R"({"Unknown": [{"x": 1}], "Heroes": [{"N": "Cy"}], "Main": {"S": 4}, "Dates": {"new": "2026-12-24"},
                 "Replaced": [5], "Plain": {"Amount": 2}, "More": [{"$type": "Gone"}, {"$type": "OldBundle"}]})",
             save);
    EXPECT_EQ(save.Heroes, (std::vector<Hero>{{"Ann", 1}, {"Cy", 1}}));
    EXPECT_EQ(save.Main, (Hero{"Bo", 4}));
    EXPECT_EQ(save.Dates.size(), 2u);
    EXPECT_EQ(save.Replaced, std::vector<int>{5});
    EXPECT_EQ(save.Plain.get(), plain);
    EXPECT_EQ(plain->Amount, 2);
    ASSERT_EQ(save.More.size(), 1u);
    EXPECT_TRUE(dynamic_cast<Bundle*>(save.More[0].get()));
}

TEST_F(Json, DefaultsCanBeLeftOut)
{
    Save save;
    const std::string text = ToJson(save, {.OmitDefaults = true});
    EXPECT_TRUE(text.starts_with(R"({"Real":0,"Replaced":[1,2],"Dates":{},)")) << text;
    EXPECT_EQ(text.find("Prize"), std::string::npos);
}

TEST_F(Json, CutCharactersDoNotSpoilTheText)
{
    std::vector<std::string> names;
    FromJson(ToJson(std::vector<std::string>{"a\xC3", "\xE2\x82z"}), names);
    EXPECT_EQ(names, (std::vector<std::string>{"a\uFFFD", "\uFFFD\uFFFDz"}));
}

TEST_F(Json, ErrorsNameThePlace)
{
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Heroes": [{}, {"S": "big"}]})", "Heroes[1].S: \"big\" is no number"},
        {R"({"Small": 256})", "Small: 256 is not between 0 and 255"},
        {R"({"Prize": {"$type": "Gone"}})", "Prize: there is no class \"Gone\""},
        {R"({"Prize": {"$type": "Hero"}})", "Prize: Hero is no "},
        {R"({"Dates": {"a": "soon"}})", "Dates.a: \"soon\" is no date"},
        {R"({"Main": 5})", "Main: 5 is no object"},
        {R"({"Big": 1)", "this is no JSON"},
        {"", "this is no JSON"},
    };
    for (const auto& [text, error] : cases)
        EXPECT_TRUE(ErrorOf(text).starts_with(error)) << text << " gives " << ErrorOf(text);

    std::string deep;
    for (int i = 0; i < 100000; ++i)
        deep += R"({"$type":"_Bndl","Rewards":[)";
    EXPECT_NE(ErrorOf(R"({"Prize":)" + deep), "");
    for (int i = 0; i < 100000; ++i)
        deep += "]}";
    EXPECT_EQ(ErrorOf(R"({"Prize":)" + deep + "}"), "the text is nested too deeply");
}

} // namespace
