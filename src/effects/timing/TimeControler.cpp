/*
 * Turns elapsed time into an eased value within a range. Play, Stop and Reset all go through
 * SetUp, which hands the timing fields to the sequence. Step advances that sequence and sends its
 * raw progress from 0 to 1 through GetT, which applies splitting, back and forth, easing, range,
 * shift and end value in that order. Delays and loop counts therefore take effect at the next
 * set-up, while Duration and the shaping fields are read in each Step.
 */
#include "effects/timing/TimeControler.h"

#include "effects/timing/MathHelper.h"
#include "engine/describe/TypeDescription.h"

#include <algorithm>
#include <cmath>

namespace pellmore
{
namespace
{

constexpr float Tolerance = 0.00001f;

float Between(const glm::vec2& range, float t)
{
    return range.x + (range.y - range.x) * t;
}

} // namespace

float TimeControler::Step(float delta)
{
    // Keeps the division below away from 0; the raised value is written back to the public field.
    Duration = std::max(Duration, MINIMAL_DURATION);
    const float t = _sequence.Step(delta / Duration, delta);
    // Tested before the update below, so TIMING_COMPETED is sent only once per set-up. Later steps
    // show the end value.
    if (_completed)
        return GetT(1);
    _completed = _sequence.IsCompleted();
    if (_completed)
        TIMING_COMPETED.Dispatch();
    return GetT(t);
}

float TimeControler::GetT(float t) const
{
    const TimeDimension& shape = TDimension;
    const bool isSplit = shape.TSplit >= 2;
    if (isSplit)
        t = shape.TSplitEaseCurve.At(t);

    // The second half runs through the easing forwards and is turned round afterwards: a linear t
    // of 0.75 becomes 1.5, then 0.5, then 1 - 0.5. At t = 1 Modulo gives 1 and not 0, so the way
    // back ends at 0.
    const bool comesBack = shape.YoyoEmulation && 2 * t > 1;
    float value = shape.YoyoEmulation ? 2 * t : t;
    if (comesBack)
        value = MathHelper::Modulo(value, 1);

    const float width = 1 / static_cast<float>(std::max(shape.TSplit, 1u));
    // The index of the current part. The tolerance keeps a value on a border in the part that it
    // ends: with 2 parts, 0.5 belongs to part 0, matching Modulo below, which gives the full width
    // there.
    const float step = std::trunc((value - Tolerance) / width);
    if (isSplit)
    {
        const float moving = MathHelper::GetDistribution(shape.TSplit, shape.TSplitPercentDelay).ProgressDistribution;
        // Progress within the part, held at 1 for its rest. With 4 parts and a delay of 0.2, width
        // is 0.25 and moving 0.2: a value of 0.6 lies 0.1 into part 2 and gives 0.5, while 0.72
        // lies 0.22 in and gives 1.
        value = std::min(MathHelper::Modulo(value, width) / moving, 1.0f);
    }
    // A split progress is eased part by part, not as a whole.
    value = CustomEase ? EaseCurve.At(value) : GetTByFunction(value, EaseFunction);
    // Puts the eased part back in its place: 0.25 * (0.5 + 2) is 0.625 in that example when
    // linear.
    if (isSplit)
        value = width * (value + step);
    if (comesBack)
        value = 1 - value;

    const glm::vec2& range = shape.TRange;
    float result = Between(range, value);
    if (shape.TShift != 0)
    {
        const float span = std::abs(range.x - range.y);
        // The shift is a share of the range and wraps round: for a range from 0 to 1, a shift of
        // 0.25 and a value of 0.9 make 1.15 and so 0.15.
        result = std::min(range.x, range.y) + MathHelper::Modulo(span * (shape.TShift + value), span);
        if (range.x > range.y)
            result = 1 - result;
    }
    // t is 1 at the end of a loop, not only of the whole timing, so the end value also shows
    // during the delays between loops.
    if (!MathHelper::EqualsInTolerance(t, 1, Tolerance) || shape.TEndValue == TimeEndValue::End)
        return result;
    if (shape.TEndValue == TimeEndValue::Custom)
        return shape.TEndValueCustom;
    // A shifted timing has its start somewhere inside the range, so the result is kept instead of
    // range.x.
    return shape.TShift == 0 ? range.x : result;
}

float TimeControler::GetTByFunction(float t, EaseFunctions function)
{
    t = std::clamp(t, 0.0f, 1.0f);
    switch (function)
    {
    case EaseFunctions::Linear:
        return t;
    case EaseFunctions::QuaterSin:
        return std::sin(t * 1.57079f);
    // This curve and Sin rise to 1 in the middle and are back near 0 at the end, unlike QuaterSin,
    // which ends near 1.
    case EaseFunctions::HalfSin:
        return std::sin(t * 3.1415f);
    case EaseFunctions::Sin:
        return (std::cos(6.283f * std::fmod(t + 0.5f, 1.0f)) + 1) / 2;
    case EaseFunctions::OutQuint:
        return 1 + std::pow(t - 1, 5.0f);
    // Overshoots: at t = 0.175 it is about 1.3 before it settles at 1.
    case EaseFunctions::OutElastic:
        return std::pow(2.0f, -10 * t) * std::sin((t - 0.0875f) * 6.28319f / 0.35f) + 1;
    case EaseFunctions::InOutCubic:
        // Both halves use fourth powers and meet at 0.5.
        return t < 0.5f ? 8 * std::pow(t, 4.0f) : 1 - 8 * std::pow(t - 1, 4.0f);
    case EaseFunctions::InCubic:
        return t * t * t;
    case EaseFunctions::Digital:
        break;
    }
    return t < 0.5f ? 1 : 0;
}

void TimeControler::Play()
{
    const bool isOnce =
        PlayMode == pellmore::PlayMode::FromBeginOnce || PlayMode == pellmore::PlayMode::RandomInTimeOnce;
    // Enabled again, a once-only timing goes on from where it stood.
    if (isOnce && _played)
        return;
    const bool isRandom =
        PlayMode == pellmore::PlayMode::RandomInTime || PlayMode == pellmore::PlayMode::RandomInTimeOnce;
    // Randomness shortens the first delay if there is one, and otherwise starts the first loop
    // part of the way through.
    Reset(isRandom && FirstDelay != 0, isRandom && FirstDelay == 0);
    // Set after Reset, which clears it.
    _played = true;
    RESET_FROM_ENABLE.Dispatch();
}

void TimeControler::Stop()
{
    // With no loops, the next Step of the inner run marks it completed without telling its
    // listeners. Loops itself is untouched, so a later Play or Reset starts normally.
    SetUp(0, false, false);
}

void TimeControler::Reset(bool randomFirstDelay, bool randomDelay)
{
    SetUp(Loops, randomFirstDelay, randomDelay);
}

void TimeControler::SetUp(int loops, bool randomFirstDelay, bool randomDelay)
{
    _completed = _played = false;
    _sequence.SetSettings(loops, Delay, FirstDelay, SequenceLoops, SequenceLoopDelay, randomFirstDelay, randomDelay);
}

void TimeControler::Describe(engine::TypeDescription<TimeControler>& type)
{
    type.Field("Duration", &TimeControler::Duration);
    type.Field("FirstDelay", &TimeControler::FirstDelay);
    type.Field("Delay", &TimeControler::Delay);
    type.Field("Loops", &TimeControler::Loops);
    type.Field("SequenceLoopDelay", &TimeControler::SequenceLoopDelay);
    type.Field("SequenceLoops", &TimeControler::SequenceLoops);
    type.Field("PlayMode", &TimeControler::PlayMode);
    type.Field("CustomEase", &TimeControler::CustomEase);
    type.Field("EaseCurve", &TimeControler::EaseCurve);
    type.Field("EaseFunction", &TimeControler::EaseFunction);
    type.Field("TDimension", &TimeControler::TDimension);
}

void TimeDimension::Describe(engine::TypeDescription<TimeDimension>& type)
{
    type.Field("TSplit", &TimeDimension::TSplit);
    type.Field("TSplitPercentDelay", &TimeDimension::TSplitPercentDelay);
    type.Field("TSplitEaseCurve", &TimeDimension::TSplitEaseCurve);
    type.Field("YoyoEmulation", &TimeDimension::YoyoEmulation);
    type.Field("TRange", &TimeDimension::TRange);
    type.Field("TShift", &TimeDimension::TShift);
    type.Field("TEndValue", &TimeDimension::TEndValue);
    type.Field("TEndValueCustom", &TimeDimension::TEndValueCustom);
}

} // namespace pellmore
