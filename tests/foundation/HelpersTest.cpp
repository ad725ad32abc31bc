#include "engine/base/Log.h"
#include "foundation/helpers/ListHelper.h"
#include "foundation/helpers/MathHelper.h"
#include "foundation/helpers/TextHelpers.h"

#include <cmath>
#include <gtest/gtest.h>

using namespace vexa;

namespace
{

engine::TimeSpan Span(int days, int hours, int minutes, int seconds)
{
    return engine::TimeSpan::FromSeconds(((days * 24.0 + hours) * 60 + minutes) * 60 + seconds);
}

TEST(TextHelpers, ShowTimesAsTimersDo)
{
    const struct
    {
        std::string (*Show)(engine::TimeSpan, std::string_view);
        engine::TimeSpan Span;
        const char* Divider;
        const char* Expected;
    } cases[] = {
        {DateTimeHelper::TimeSpanToString, Span(1, 2, 3, 4), ":", "01d:02h:03m:04"},
        {DateTimeHelper::TimeSpanToString, Span(1, 2, 3, 4), "", "01d02h03m04"},
        {DateTimeHelper::TimeSpanToStringRelevantValues, Span(0, 1, 0, 5), ":", "1h:5s"},
        {DateTimeHelper::TimeSpanToStringRelevantValues, Span(0, 0, 0, 0), ":", ""},
        {DateTimeHelper::TimeSpanToStringHighest2, Span(2, 5, 0, 0), ":", "2d:05h"},
        {DateTimeHelper::TimeSpanToStringHighest2, Span(0, 0, 0, 45), ":", "45s"},
        {DateTimeHelper::TimeSpanToStringHighestOne, Span(0, 3, 9, 0), ":", "3h"},
        {DateTimeHelper::TimeSpanToStringHighestOne, Span(0, 0, 0, 0), ":", "0s"},
        {DateTimeHelper::TimeSpanToIntervalDigital, Span(1, 0, 5, 0), ":", "01d:05m:00s"},
        {DateTimeHelper::TimeSpanToIntervalDigital, Span(0, 0, 0, 59), ":", "00m:59s"},
        {DateTimeHelper::TimeSpanToIntervalDigital, Span(0, 0, 0, -5), ":", ""},
    };
    for (const auto& each : cases)
        EXPECT_EQ(each.Show(each.Span, each.Divider), each.Expected);
}

TEST(TextHelpers, ReadColoursAndGroupDigits)
{
    EXPECT_EQ(ColorHelper::ConvertStringToColor("00FF00"), (engine::Color{0, 1, 0, 1}));
    EXPECT_NEAR(ColorHelper::ConvertStringToColor("#ff800080").a, 0.50196, 1e-5);
    engine::LogCapture log;
    EXPECT_EQ(ColorHelper::ConvertStringToColor("#FF"), engine::Color::White());
    EXPECT_TRUE(log.Has("#FF"));

    EXPECT_EQ(FormatHelper::FormatLargeNumber(std::int64_t{1234567}), "1,234,567");
    EXPECT_EQ(FormatHelper::FormatLargeNumber(0), "0");
    EXPECT_EQ(FormatHelper::FormatLargeNumber(std::int64_t{-123}), "-123");
    EXPECT_EQ(FormatHelper::FormatLargeNumber(123456.0), "123,456");
    EXPECT_EQ(FormatHelper::FormatLargeNumber(1234.5), "1,234.5");
}

TEST(MathHelpers, DrawEachOnceWithOneDrawPerItem)
{
    engine::Random random(5), sameRandom(5);
    std::vector<int> drawn;
    for (const int index : MathHelper::RandomIndexEnumerate(100'000, random))
        drawn.push_back(index);
    for (int rest = 100'000; rest > 0; --rest)
        sameRandom.Next(rest);
    EXPECT_EQ(random.Next(), sameRandom.Next());
    std::sort(drawn.begin(), drawn.end());
    ASSERT_EQ(drawn.size(), 100'000u);
    EXPECT_EQ(drawn.front(), 0);
    EXPECT_EQ(std::unique(drawn.begin(), drawn.end()), drawn.end());
    EXPECT_EQ(drawn.back(), 99'999);

    const std::vector<char> items{'a', 'b', 'c', 'd'};
    std::vector<char> some = MathHelper::RandomItems(items, 2, 1, 3);
    std::sort(some.begin(), some.end());
    EXPECT_EQ(some, (std::vector<char>{'b', 'c'}));
    EXPECT_TRUE(MathHelper::RandomItems(items, 0).empty());
    EXPECT_THROW(MathHelper::RandomItems(items, 3, 2), std::invalid_argument);
    std::string all;
    for (const char item : MathHelper::RandomItemEnumerate(items))
        all += item;
    std::sort(all.begin(), all.end());
    EXPECT_EQ(all, "abcd");
    EXPECT_EQ(MathHelper::RandomItem(std::vector<int>()), nullptr);

    const glm::vec3 direction = MathHelper::NextSphericalRandom();
    EXPECT_NEAR(std::hypot(direction.x, direction.y, direction.z), 1, 1e-5);
}

TEST(ListHelpers, RemoveOneOrAll)
{
    const int a = 0, b = 0, c = 0;
    std::vector<const int*> list{&a, &a, &b};
    EXPECT_EQ(ListHelper::RemoveUnion(list, {&a}), 1);
    EXPECT_EQ(list, (std::vector<const int*>{&a, &b}));
    list = {&a, &a};
    EXPECT_EQ(ListHelper::RemoveUnion(list, {&a, &c}), 2);
    EXPECT_EQ(ArrayHelper::ConcatArrays<int>({1}, {2, 3}), (std::vector<int>{1, 2, 3}));
}

} // namespace
