#include "engine/base/Context.h"
#include "engine/base/MainThread.h"
#include "foundation/remote/RemoteConfigFetcher.h"

#include <gmock/gmock.h>

using namespace vexa;

namespace
{

struct FakeService : IRemoteConfigService
{
    void Fetch(std::chrono::seconds, std::function<void(bool)> onDone) override { OnDone = std::move(onDone); }
    void Activate() override { Active = true; }
    std::string Value(const std::string& key) const override { return (Active ? "new " : "old ") + key; }

    std::function<void(bool)> OnDone;
    bool Active = false;
};

class RemoteConfigTest : public testing::TestWithParam<bool>
{
protected:
    void SetUp() override { engine::Context::Reset(); }
    void TearDown() override { engine::Context::Reset(); }
};

TEST_P(RemoteConfigTest, AnswersEveryQuestionOnce)
{
    const bool succeeds = GetParam();
    auto service = std::make_unique<FakeService>();
    FakeService& fake = *service;
    RemoteConfigFetcher::SetService(std::move(service));
    std::vector<std::string> answers;
    const auto ask = [&](const char* key)
    {
        return RemoteConfigFetcher::GetValue(
            key, {&fake, [&](const RemoteConfigValue& value) { answers.push_back(value.StringValue()); }});
    };
    const engine::LogCapture log;

    EXPECT_FALSE(ask("a"));
    RemoteConfigFetcher::GetValue("bad", {&fake, [](const RemoteConfigValue& value) { value.IntValue(); }});
    RemoteConfigFetcher::Fetch();
    EXPECT_FALSE(ask("b"));
    fake.OnDone(succeeds);
    EXPECT_TRUE(answers.empty()) << "Answered on the service's own thread";
    engine::MainThread::RunPosted();
    EXPECT_TRUE(ask("c"));
    EXPECT_EQ(answers, succeeds ? (std::vector<std::string>{"new a", "new b", "new c"})
                                : (std::vector<std::string>{"old a", "old b", "old c"}));
    EXPECT_EQ(log.Has("[RemoteConfig] Fetching from server has failed..."), !succeeds);
}

INSTANTIATE_TEST_SUITE_P(Fetch, RemoteConfigTest, testing::Bool());

TEST(RemoteConfigValueTest, ReadsWhatPeopleWrite)
{
    for (const char* yes : {"1", "true", "T", "Yes", "y", "ON"})
        EXPECT_TRUE(RemoteConfigValue(yes).BooleanValue()) << yes;
    for (const char* no : {"", "0", "FALSE", "f", "No", "n", "off"})
        EXPECT_FALSE(RemoteConfigValue(no).BooleanValue()) << no;
    EXPECT_FALSE(RemoteConfigValue("").HasValue());

    const std::pair<const char*, float> numbers[] = {{"1.5", 1.5f},  {" -2 ", -2},         {"3-", -3},
                                                     {"(4)", -4},    {"1,250.5", 1250.5f}, {"1e3", 1000},
                                                     {"\u00a45", 5}, {"+.25", .25f},       {"7.", 7}};
    for (const auto& [text, number] : numbers)
        EXPECT_EQ(RemoteConfigValue(text).FloatValue(), number) << text;
    EXPECT_EQ(RemoteConfigValue("(1,000)").IntValue(), -1000);

    for (const char* nonsense : {"", "2x", "inf", "--1", "(-1)", "0x10", "1e99999"})
    {
        EXPECT_ANY_THROW(RemoteConfigValue(nonsense).FloatValue()) << nonsense;
        EXPECT_ANY_THROW(RemoteConfigValue(nonsense).IntValue()) << nonsense;
    }
    EXPECT_ANY_THROW(RemoteConfigValue("1.5").IntValue());
    EXPECT_ANY_THROW(RemoteConfigValue("3000000000").IntValue());
    EXPECT_THAT([] { RemoteConfigValue("2").BooleanValue(); },
                testing::ThrowsMessage<std::invalid_argument>("ConfigValue '2' is not a boolean value"));
}

} // namespace
