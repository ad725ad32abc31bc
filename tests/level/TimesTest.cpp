#include "level/objects/SpecialMapObjectPresets.h"
#include "level/spells/SpellActions.h"
#include "level/TestLevel.h"
#include "level/waves/PlayerMoveWave.h"

#include <gmock/gmock.h>

#include <cmath>

using namespace skarn;

namespace
{

/// Between the middles of two cells, and to a corner.
constexpr float Step = 5.196152f, Radius = 3;

/// A ring begins with 12 units a second and gathers speed until it has passed the distance and its own crest, which
/// has grown with it.
float SecondsToPass(float distance)
{
    const float last = (distance + 1.5f) / (1 - 0.45f * 12 / 25);
    return 25 / 12.0f * std::log(1 + last / 25);
}

std::shared_ptr<vexa::ASequenceAction> Move(TestLevel& level)
{
    return std::make_shared<ChangeBiomeSAction>(*level.World, level.Biome('a'));
}
std::shared_ptr<vexa::ASequenceAction> Fireball(TestLevel& level)
{
    return std::make_shared<PlayerFireballSpellSAction>(*level.World, nullptr, nullptr, 0);
}
std::shared_ptr<vexa::ASequenceAction> Shot(TestLevel& level)
{
    return std::make_shared<PlayerProjectileShotSpellAction>(*level.World, nullptr, 1, std::vector{vexa::Direction::N});
}
std::shared_ptr<vexa::ASequenceAction> Leap(TestLevel& level)
{
    return std::make_shared<PlayerMoveHeroSpellSAction>(*level.World, level.At(0, 1), nullptr);
}

TEST(Times, AreFullWithoutHaste)
{
    SkarnVolcanoMapObjectPreset volcano;
    SkarnGeyserMapObjectPreset geyser;
    geyser.NumberToConvert = 1;
    geyser.Range = 1;
    SkarnRunestoneMapObjectPreset stone;
    stone.ConvertLength = 1;
    const TestLevel::Options things{.Things = {{'v', &volcano}, {'g', &geyser}, {'*', &stone}}};

    const struct
    {
        const char* Map;
        std::shared_ptr<vexa::ASequenceAction> (*Make)(TestLevel&);
        /// From the beginning of the last thing or spell: when a ring leaves or something lands, and the end.
        std::vector<float> Shakes;
        float End;
    } cases[] = {
        {"a | o@", Move, {0.9f}, 0.9f + SecondsToPass(Step + 2 * Radius)},
        {"b | av | o@", Move, {0.8f}, 0.8f + SecondsToPass(Step + 2 * Radius)},
        {"b | ag | o@", Move, {0.8f}, 0.8f + 0.5f + SecondsToPass(1 + 2 * Radius)},
        // Away from wild land its bolts fly on over the edge of the map.
        {"b | a* | o@", Move, {0.8f}, 0.8f + SecondsToPass(Step + 3 * Radius + 4 * Radius)},
        {"a | o@", Fireball, {1 + 0.8f + 1}, 1 + 0.8f + 1 + 1.2f},
        {"a | o@", Shot, {0.5f + 1.8f}, 0.5f + 1.8f + SecondsToPass(Step + 4 * Radius) + 0.5f},
        {"a | o | o@", Leap, {2, 3.5f}, 3.3f + SecondsToPass(Step + 2 * Radius) + 2},
    };
    for (const auto& expected : cases)
    {
        TestLevel level(expected.Map, things);
        level.World->Haste = 0;
        float time = 0, begin = 0;
        std::vector<float> shakes;
        level.Bus.Register<ComboCounterEvent>(vexa::EventHandler<ComboCounterEvent>(level.World,
                                                                                    [&](const auto&)
                                                                                    {
                                                                                        begin = time;
                                                                                        shakes.clear();
                                                                                    }));
        level.Bus.Register<ShakeCameraEvent>(
            vexa::EventHandler<ShakeCameraEvent>(level.World, [&](const auto&) { shakes.push_back(time - begin); }));
        constexpr float frame = 0.01f;
        level.Sequencer.AppendMapEvent(expected.Make(level));
        for (; level.Sequencer.IsPlaying(); time += frame)
            engine::FrameLoop::Get().Run(frame);
        // Each step begins in a frame of its own.
        constexpr float most = 12 * frame;
        EXPECT_THAT(shakes, testing::Pointwise(testing::FloatNear(most), expected.Shakes)) << expected.Map;
        EXPECT_NEAR(time - begin, expected.End, most) << expected.Map;
    }
}

} // namespace
