/*
 * Covers the small tools for text, time, curves and promises, each on its own. Tables and single
 * lines pin down the edges: rounding, missing digits, dates that do not exist, curves without
 * keys, and listeners that come late or destroy their promise.
 */
#include "engine/base/Curve.h"
#include "engine/base/DateTime.h"
#include "engine/base/NumberText.h"
#include "engine/base/Promise.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

TEST(NumberText, FollowsTheFormat)
{
    // Halves round away from zero: 1234.5 gives 1235 and 0.125 gives 0.13. A result of zero loses
    // its minus, '#' drops digits that are not needed, and a percent sign is plain text, so 12
    // stays 12.
    const struct
    {
        double Number;
        const char* Format;
        const char* Text;
    } cases[] = {
        {1.5, "", "1.5"},
        {1234.5, "0", "1235"},
        {-0.4, "0", "0"},
        {0.125, "0.00", "0.13"},
        {3, "0.00", "3.00"},
        {1234567, "#,0", "1,234,567"},
        {0, "#,0", "0"},
        {0.5, "0.##", "0.5"},
        {2, "0.##", "2"},
        {7, "000", "007"},
        {9.996, "F2", "10.00"},
        {1234.56, "N0", "1,235"},
        {-1234.5, "N1", "-1,234.5"},
        {0.07, "F1", "0.1"},
        {12, "x 0%", "x 12%"},
        {0.25, "#.0", ".3"},
    };
    for (const auto& each : cases)
        EXPECT_EQ(NumberText(each.Number, each.Format), each.Text) << each.Format;
    EXPECT_EQ(NumberText(5, "D2"), "05");
    EXPECT_EQ(NumberText(-5, "D3"), "-005");
    // As a double, 0.35f lies just below 0.35 and would round down to 0.3. A float is therefore
    // taken by its short decimal form, which also makes 0.1f read "0.1".
    EXPECT_EQ(NumberText(0.35f, "F1"), "0.4");
    EXPECT_EQ(NumberText(0.1f), "0.1");
}

TEST(DateTime, ReadsAndWritesDates)
{
    const DateTime date = DateTime::From({2026, 12, 24, 18, 30, 5});
    EXPECT_EQ(date.ToText(), "2026-12-24T18:30:05");
    EXPECT_EQ(DateTime::Parse("2026-12-24T18:30:05Z"), date);
    // A second has 10,000,000 ticks, so 2,500,000 are a quarter, and the text drops zeros at its
    // end.
    EXPECT_EQ(DateTime{date.Ticks + 2500000}.ToText(), "2026-12-24T18:30:05.25");
    EXPECT_EQ(DateTime::Parse("2026-12-24T18:30:05.25")->Ticks, date.Ticks + 2500000);
    EXPECT_EQ(DateTime{}.ToText(), "0001-01-01T00:00:00");
    EXPECT_EQ(date.Date(), DateTime::Parse("2026-12-24"));
    EXPECT_EQ((date + TimeSpan::FromSeconds(3600.0004)).ToCalendar().Hour, 19);
    // Time stops at the first tick: going back from there stays at 0.
    EXPECT_EQ((DateTime{} - TimeSpan{5}).Ticks, 0);
    for (const char* wrong : {"", "2026", "2026-02-30", "2026-12-24T25:00:00", "2026-12-24T18:30:05x", "24.12.2026"})
        EXPECT_FALSE(DateTime::Parse(wrong)) << wrong;
}

TEST(Curve, RunsThroughItsKeys)
{
    EXPECT_FLOAT_EQ(Curve::Linear().At(0.3f), 0.3f);
    EXPECT_FLOAT_EQ(Curve::EaseInOut().At(0.5f), 0.5f);
    EXPECT_FLOAT_EQ(Curve::EaseInOut().At(2), 1);
    // Without keys a curve gives 0 and a gradient white. Outside its keys a curve keeps the
    // nearest value, as At(2) above shows.
    EXPECT_EQ(Curve().At(1), 0);
    EXPECT_EQ(Gradient().At(0.5f), Color::White());
    EXPECT_EQ(Gradient({{0, {0, 0, 0, 1}}, {2, {1, 1, 1, 1}}}).At(1), (Color{0.5f, 0.5f, 0.5f, 1}));
}

TEST(Promise, IsHeardOnceBeforeAndAfter)
{
    auto promise = std::make_unique<Promise<int>>();
    std::vector<int> heard;
    Object owner;
    promise->Then(&owner,
                  [&](int value)
                  {
                      // The first listener hears 1 and then adds another to the promise already
                      // kept, which hears the same 1 and notes 2. The later Dispatch(5) reaches
                      // nobody.
                      heard.push_back(value);
                      promise->Then(&owner, [&](int again) { heard.push_back(again + 1); });
                  });
    promise->Dispatch(1);
    promise->Dispatch(5);
    EXPECT_EQ(heard, (std::vector{1, 2}));
    promise = std::make_unique<Promise<int>>();
    // The listener destroys the promise in the middle of its dispatch, which must not touch it
    // afterwards.
    promise->Then(&owner, [&](int) { promise.reset(); });
    promise->Dispatch(1);
    EXPECT_FALSE(promise);
}

} // namespace
