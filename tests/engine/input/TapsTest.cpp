#include "engine/input/Taps.h"

#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Something can be seen from the tenth second on.
TEST(Taps, AreMeantForWhatCouldBeSeenWhenTheyBegan)
{
    constexpr glm::vec2 Here{180, 50}, Beside{247, 50};
    struct Tap
    {
        double Time;
        glm::vec2 Place;
    };
    const struct
    {
        const char* What;
        std::vector<Tap> Taps;
        bool IsMeant, IsAfterRest;
    } cases[] = {
        {"a first tap", {{10.1, Here}}, true, false},
        {"a considered one", {{10.9, Here}}, true, true},
        {"in rhythm", {{9.5, Here}, {9.9, Here + 10.0f}, {10.4, Here - 10.0f}}, false, false},
        {"in a slow one", {{9.0, Here}, {9.7, Here}, {10.4, Here}}, false, false},
        {"in an uneven one", {{9.0, Here}, {9.55, Here}, {9.9, Here}, {10.45, Here}}, false, false},
        {"after a look at what the first one brought", {{9.8, Here}, {10.4, Here}}, true, false},
        {"after a rest that a thumb in rhythm doesn't take", {{9.6, Here}, {9.8, Here}, {10.4, Here}}, true, false},
        {"on and on", {{9.5, Here}, {9.9, Here}, {10.4, Here}, {10.8, Here}}, true, false},
        {"after a rest", {{8.9, Here}, {10.4, Here}}, true, false},
        {"after a short one", {{9.9, Here}, {10.9, Here}}, true, true},
        {"on the next button", {{9.5, Here}, {9.9, Here}, {10.4, Beside}}, true, false},
        {"two thumbs", {{9.95, Here}, {10.1, Beside}, {10.4, Here}}, false, false},
        {"on and on for long",
         {{9.5, Here}, {9.9, Here}, {10.4, Here}, {10.8, Here}, {11.2, Here}, {11.6, Here}},
         true,
         true},
        {"here and there for long",
         {{9.5, Here}, {9.9, Beside}, {10.3, Here}, {10.7, Beside}, {11.1, Here}, {11.5, Beside}, {11.9, Here}},
         true,
         false},
        {"from the next button", {{10.3, Beside}, {10.8, Here}}, true, false},
        {"twice at once", {{10.4, Here}, {10.55, Here}}, true, true},
        {"a second try", {{10.4, Here}, {11.3, Here}}, true, true},
    };
    for (const auto& [what, taps, isMeant, isAfterRest] : cases)
    {
        Context::Reset();
        Screen::Get().SetSize({360, 780});
        Clock::Get().SetManual(0);
        for (const Tap& tap : taps)
        {
            Clock::Get().BeginFrame(tap.Time - Clock::Get().RealTime());
            Taps::Get().Add(tap.Place);
        }
        EXPECT_EQ(Taps::Get().AreHeard(HeardTaps::Meant, 10), isMeant) << what;
        EXPECT_EQ(Taps::Get().AreHeard(HeardTaps::AfterRest, 10), isAfterRest) << what;
    }
    Context::Reset();
}

TEST(Taps, PayOnceUntilTheThumbHasRested)
{
    Context::Reset();
    Clock::Get().SetManual(0);
    const auto pays = [](double time, double seenSince)
    {
        Clock::Get().BeginFrame(time - Clock::Get().RealTime());
        Taps::Get().Add({180, 50});
        return Taps::Get().AreHeard(HeardTaps::AfterRest, seenSince);
    };
    EXPECT_TRUE(pays(9, 0));
    Taps::Get().Pay();
    for (const double time : {9.4, 9.8, 10.2, 10.6})
        EXPECT_FALSE(pays(time, 0)) << time;
    // It rests, but something new comes just before it goes on.
    for (const double time : {11.5, 11.9, 12.3})
        EXPECT_FALSE(pays(time, 11.3)) << time;
    EXPECT_TRUE(pays(12.8, 11.3)) << "it insists";
    Context::Reset();
}

} // namespace
