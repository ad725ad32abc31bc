/*
 * Checks a timing from its parts to the whole: the bare ease functions, the shaping of a value by
 * a TimeDimension, the events over many steps, and what a second Play and a Stop do. The first two
 * ask for the value at a given t; the others call Play and then move time by hand with Step. Most
 * cases stand in tables, and a failure prints its row.
 */
#include "effects/timing/TimeControler.h"

#include <gtest/gtest.h>

using namespace pellmore;

namespace
{

// Values such as 0.7071 are rounded to four digits; this leaves room for that and for float error.
constexpr float Near = 0.0002f;

// The numbers in these tables were worked out by hand.

TEST(TimeControlerTest, Eases)
{
    using enum EaseFunctions;
    // Linear stops at its end, so 1.5 gives 1. OutQuint at 0.5 is 1 - 0.5^5 = 0.96875, and Digital
    // falls from 1 to 0 at 0.5 itself.
    const struct
    {
        EaseFunctions Function;
        float T, Value;
    } cases[] = {
        {Linear, 0.25f, 0.25f},
        {Linear, 1.5f, 1},
        {QuaterSin, 0.5f, 0.7071f},
        {QuaterSin, 1, 1},
        {HalfSin, 0.5f, 1},
        {HalfSin, 1, 0},
        {Sin, 0, 0},
        {Sin, 0.25f, 0.5f},
        {Sin, 0.5f, 1},
        {Sin, 1, 0},
        {OutQuint, 0.5f, 0.96875f},
        {OutElastic, 0, 0},
        {OutElastic, 0.0875f, 1},
        {OutElastic, 0.5f, 1.0282f},
        {InOutCubic, 0.25f, 0.03125f},
        {InOutCubic, 0.75f, 0.96875f},
        {InCubic, 0.5f, 0.125f},
        {Digital, 0.49f, 1},
        {Digital, 0.5f, 0},
    };
    for (const auto& [function, t, value] : cases)
        EXPECT_NEAR(TimeControler::GetTByFunction(t, function), value, Near) << static_cast<int>(function) << " " << t;
}

TEST(TimeControlerTest, ShapesItsValue)
{
    // With rests, half of each quarter moves and half stands: t = 0.0625 is halfway through the
    // moving 0.125, so halfway to 0.25. The shift wraps: 0.9 + 0.25 becomes 0.15, and 2 + 0.15 * 2
    // = 2.3. An end value counts at t = 1, not yet at 0.9.
    const struct
    {
        const char* Name;
        TimeDimension Shape;
        std::vector<std::pair<float, float>> Values;
    } cases[] = {
        {"plain", {}, {{0, 0}, {0.3f, 0.3f}, {1, 1}}},
        {"there and back", {.YoyoEmulation = true}, {{0.25f, 0.5f}, {0.5f, 1}, {0.75f, 0.5f}, {1, 0}}},
        {"four steps", {.TSplit = 4}, {{0, 0}, {0.125f, 0.125f}, {0.25f, 0.25f}, {1, 1}}},
        {"steps with rests",
         {.TSplit = 4, .TSplitPercentDelay = 0.5f},
         {{0.0625f, 0.125f}, {0.125f, 0.25f}, {0.2f, 0.25f}, {0.3125f, 0.375f}, {1, 1}}},
        {"backwards", {.TRange = {1, 0}, .TEndValue = TimeEndValue::Begin}, {{0.25f, 0.75f}, {0.9f, 0.1f}, {1, 1}}},
        {"shifted", {.TRange = {2, 4}, .TShift = 0.25f}, {{0, 2.5f}, {0.5f, 3.5f}, {0.9f, 2.3f}, {1, 2.5f}}},
        {"own end", {.TEndValue = TimeEndValue::Custom, .TEndValueCustom = 7}, {{0.9f, 0.9f}, {1, 7}}},
    };
    for (const auto& [name, shape, values] : cases)
        for (const auto& [t, value] : values)
        {
            TimeControler timing;
            timing.EaseFunction = EaseFunctions::Linear;
            timing.TDimension = shape;
            EXPECT_NEAR(timing.GetT(t), value, Near) << name << " at " << t;
        }
}

/// Steps of a quarter of a second: each shows the value, behind what was told: (d)elay, (s)tart, (e)nd of a loop,
/// (c)ompleted, and (T) for the whole timing.
std::string Course(TimeControler& timing, int steps)
{
    std::string course;
    timing.EaseFunction = EaseFunctions::Linear;
    // The enumerator's number picks the letter, so "dsec" must keep the order of ActionTypes.
    timing.Action().Add(nullptr, [&](BasicT::ActionTypes moment) { course += "dsec"[static_cast<int>(moment)]; });
    timing.TIMING_COMPETED.Add(nullptr, [&] { course += 'T'; });
    timing.Play();
    // The value is appended after Step returns, which puts the letters of its events in front of
    // it.
    for (int i = 0; i < steps; ++i)
        course += std::to_string(static_cast<int>(timing.Step(0.25f) * 100)) + " ";
    return course;
}

TEST(TimeControlerTest, CountsDelaysLoopsAndRepeats)
{
    // In "once" the value is 100 by the fourth step, but the end is told on the sixth. "repeated"
    // tells (c) after both sequences and (T) after the last.
    const struct
    {
        const char* Name;
        float FirstDelay, Delay;
        int Loops, SequenceLoops;
        const char* Course;
    } cases[] = {
        {"once", 0, 0, 1, 0, "s25 50 75 100 100 ecT100 100 "},
        {"delays", 0.5f, 0.5f, 2, 0, "d0 s25 50 75 100 100 e100 s25 50 75 100 100 ecT100 "},
        {"repeated", 0.25f, 0, 1, 1, "ds25 50 75 100 100 ec0 s25 50 75 100 100 ecT100 "},
        {"endless", 0, 0, -1, 0, "s25 50 75 100 100 es25 50 75 100 100 es25 "},
        {"never", 0, 0, 0, 0, "T0 100 100 "},
    };
    for (const auto& [name, firstDelay, delay, loops, sequenceLoops, expected] : cases)
    {
        TimeControler timing;
        timing.FirstDelay = firstDelay;
        timing.Delay = delay;
        timing.Loops = loops;
        timing.SequenceLoops = sequenceLoops;
        // A step writes one space, so the spaces in the expected text are the steps to take.
        const auto steps = static_cast<int>(std::count(expected, expected + std::strlen(expected), ' '));
        EXPECT_EQ(Course(timing, steps), expected) << name;
    }
}

TEST(TimeControlerTest, PlaysOnOrAnewAsItsModeSays)
{
    using enum PlayMode;
    // Begun anew, the second value is again 0.125; played on, it is larger. Comparing the two also
    // serves the random mode, whose start is unknown.
    for (const auto& [mode, isAnew] : {std::pair(FromBegin, true), {FromBeginOnce, false}, {RandomInTimeOnce, false}})
    {
        TimeControler timing;
        timing.PlayMode = mode;
        timing.EaseFunction = EaseFunctions::Linear;
        timing.Play();
        const float first = timing.Step(0.125f);
        timing.Play();
        EXPECT_EQ(timing.Step(0.125f) <= first, isAnew) << static_cast<int>(mode);
    }
    TimeControler stopped;
    stopped.Play();
    stopped.Stop();
    stopped.Step(0.1f);
    EXPECT_TRUE(stopped.IsCompleted());
}

} // namespace
