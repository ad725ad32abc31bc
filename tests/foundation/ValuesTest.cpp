#include "engine/base/Random.h"
#include "foundation/values/MaskedNumbers.h"
#include "foundation/values/PriorityList.h"
#include "foundation/values/TrackedValue.h"
#include "foundation/values/ValueTypes.h"

#include <bit>
#include <cmath>
#include <gtest/gtest.h>
#include <limits>

using namespace vexa;

namespace
{

TEST(MaskedNumbers, ReadBackWhatWentIn)
{
    engine::Random random(1);
    constexpr auto largest = std::numeric_limits<std::int32_t>::max();
    constexpr auto smallest = std::numeric_limits<std::int32_t>::min();
    for (int i = 0; i < 1000; ++i)
    {
        const std::int32_t whole = random.Next(smallest, largest);
        EXPECT_EQ(SInt(whole).Value(), whole);
        const double real = std::ldexp(random.NextDouble() - 0.5, random.Next(-60, 60));
        EXPECT_EQ(SDouble(real).Value(), real);
    }
    EXPECT_EQ((SInt(largest) + 1).Value(), smallest);
    EXPECT_EQ((SInt(smallest) - 1).Value(), largest);
    EXPECT_NE(SInt(0).ProtectedValue(), 0);
    // Saves of players hold these.
    EXPECT_EQ(SInt(1000).ProtectedValue(), -1252787635);
    EXPECT_EQ(SDouble(0.1).P1, 4589618379721397889);

    for (const double odd : {-0.0, std::numeric_limits<double>::infinity(), std::nan("7")})
        EXPECT_EQ(std::bit_cast<std::uint64_t>(SDouble::UnshuffleSingle(SDouble::ShuffleSingle(odd))),
                  std::bit_cast<std::uint64_t>(odd));

    SDouble sum(SDouble(2.5).P1, SDouble(2.5).P2, true);
    EXPECT_FALSE((sum + 0.25).Side);
    EXPECT_EQ((sum - 0.25).Value(), 2.25);
    EXPECT_EQ(sum.Add(1.5).Value(), 4);
    EXPECT_TRUE(sum.Side);
    EXPECT_EQ(sum.ToString(), "4");
}

TEST(TrackedValues, TellEveryWriteUntilDisposed)
{
    int turn = 7;
    ReferencedTrackedInt tracked([&] { return turn; }, [&](int value) { turn = value; });
    std::vector<std::pair<int, int>> heard;
    tracked.OnValueChange().Add(&heard, [&](int value, int old) { heard.emplace_back(value, old); });
    tracked.SetValue(7);
    turn = 8;
    tracked.SetValue(9);
    tracked.Dispose();
    tracked.SetValue(10);
    EXPECT_EQ(heard, (std::vector<std::pair<int, int>>{{7, 7}, {9, 8}}));
    EXPECT_EQ(tracked, 10);
}

TEST(PriorityLists, KeepTheirOrder)
{
    struct Line : IPriorityItem
    {
        Line(int priority, char text) : Priority(priority), Text(text) {}
        std::int32_t ItemPriority() const override { return Priority; }
        int Priority;
        char Text;
    };
    PriorityList<Line> lines;
    for (const Line& line : {Line(5, 'd'), Line(1, 'a'), Line(3, 'c'), Line(1, 'b')})
        lines.Add(line);
    std::string text;
    for (const Line& line : lines)
        text += line.Text;
    EXPECT_EQ(text, "abcd");
}

TEST(ValueTypes, KnowTheirLimits)
{
    const Size size{3, 2};
    EXPECT_TRUE(size.Contains(0, 0) && size.Contains(2, 1));
    EXPECT_FALSE(size.Contains(3, 0) || size.Contains(0, 2) || size.Contains(-1, 0) || size.Contains(0, -1));
    EXPECT_EQ(size.ToString(), "(3, 2)");
    EXPECT_EQ((Version{2, 0, 13, 5}).ToBaseString(), "2.0.13.5");

    const MinMaxPair pair{2, 5};
    EXPECT_EQ(pair.Limit(1), 2);
    EXPECT_EQ(pair.Limit(9), 5);
    for (int i = 0; i < 100; ++i)
    {
        const float value = pair.RandomValue();
        EXPECT_TRUE(value >= 2 && value <= 5);
    }

    UDateTime date{*engine::DateTime::Parse("2026-12-24T18:30:00")};
    using Stored = engine::StoredAs<UDateTime>;
    EXPECT_EQ(Stored::Get(date), "2026-12-24T18:30:00");
    Stored::Set(date, "soon");
    EXPECT_EQ(date.dateTime.Ticks, 0);
}

} // namespace
