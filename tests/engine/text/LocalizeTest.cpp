#include "engine/text/Localize.h"
#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/object/SceneObject.h"
#include "engine/text/Languages.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

struct Coins : Component, ITextParameters
{
    int Count = 3;
    std::optional<std::string> ParameterText(std::string_view name) const override
    {
        return name == "coins" ? std::optional(std::to_string(Count)) : std::nullopt;
    }
};

class LocalizeTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Context::Reset();
        Device::Get().SetDataFolder(folder / "data");
        Write("English", R"({"name": "English", "code": "en", "terms": {
            "Purse": "{coins} coins for {who}", "Play": "Play", "Only": "Only here"}})");
        Write("Hebrew", R"({"name": "Hebrew", "code": "he", "terms": {
            "Purse": "{coins} מטבעות", "Play": "שחק"}})");
    }
    void TearDown() override { Context::Reset(); }
    void Write(const std::string& name, std::string_view text) { WriteFileSafely(folder / (name + ".json"), text); }
    TemporaryFolder temporary;
    const std::filesystem::path& folder = temporary.Path();
};

TEST_F(LocalizeTest, ALabelFollowsTheLanguageAndItsParameters)
{
    Languages::Get().Load(folder, {"fr", "en-GB"});
    EXPECT_EQ(Languages::Get().Current(), "English");

    SceneObject& object = SceneObject::Create("Purse", nullptr, std::make_unique<RectTransform>());
    Label& label = object.AddComponent<Label>();
    Coins& coins = object.AddComponent<Coins>();
    Localize& localize = object.AddComponent<Localize>();
    localize.SetTerm("Purse");
    EXPECT_EQ(label.Text(), "3 coins for {who}");
    coins.Count = 4;
    localize.Refresh();
    EXPECT_EQ(label.Text(), "4 coins for {who}");

    object.AddComponent<Button>();
    object.AddComponent<SetLanguage>().Language = "Hebrew";
    object.GetComponent<Button>()->Press();
    EXPECT_EQ(Languages::Get().Current(), "Hebrew");
    EXPECT_EQ(label.Text(), "4 מטבעות");
    EXPECT_EQ(Preferences::Get().GetText(LanguagePreference), "Hebrew");
    // What is not translated yet shows in English.
    localize.SetTerm("Only");
    EXPECT_EQ(label.Text(), "Only here");
    localize.SetTerm("Nobody/Knows");
    EXPECT_EQ(label.Text(), "Nobody/Knows");

    localize.SetEnabled(false);
    Languages::Get().SetCurrent("English");
    EXPECT_EQ(label.Text(), "Nobody/Knows");
}

TEST_F(LocalizeTest, NumbersAreWrittenAsTheLanguageDoes)
{
    Write("German", R"({"name": "German", "code": "de", "number": "1.234.567,8", "terms": {}})");
    Write("Hindi", R"({"name": "Hindi", "code": "hi", "number": "12,34,567.8", "terms": {}})");
    Languages::Get().Load(folder);
    const char* const numbers[] = {"999", "-1241", "1234567.25"};
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"English", {"999", "-1,241", "1,234,567.25"}},
        {"German", {"999", "-1.241", "1.234.567,25"}},
        {"Hindi", {"999", "-1,241", "12,34,567.25"}},
    };
    for (const auto& [language, written] : cases)
    {
        Languages::Get().SetCurrent(language);
        for (std::size_t i = 0; i < written.size(); ++i)
            EXPECT_EQ(Languages::Get().WriteNumber(numbers[i]), written[i]) << language;
    }
}

TEST_F(LocalizeTest, ADamagedFileIsOneLineAndLosesNoOtherLanguage)
{
    Write("Broken", "{\"name\": ");
    LogCapture log;
    Languages::Get().Load(folder, {"he-IL"});
    EXPECT_EQ(log.Lines().size(), 1u);
    EXPECT_TRUE(log.Has("Broken.json:1: "));
    EXPECT_EQ(Languages::Get().Translate("Play"), "שחק");
}

TEST(FillInTest, ReplacesWhatIsKnown)
{
    Coins coins;
    const std::pair<const char*, const char*> cases[] = {
        {"", ""}, {"{coins}", "3"}, {"a {coins}{coins} {b", "a 33 {b"}, {"}{coins", "}{coins"}, {"{} {coins}", "{} 3"}};
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(FillIn(text, {&coins}), expected);
}

} // namespace
