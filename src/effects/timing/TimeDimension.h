#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Described.h"

#include <cstdint>
#include <glm/vec2.hpp>

namespace pellmore
{

/// What is reported when a progress has come to its end.
enum class TimeEndValue
{
    Begin,
    End,
    Custom
};

/// The shape that a progress from 0 to 1 is given beside its easing.
struct TimeDimension
{
    /// From 2 on the progress goes in that many equal steps, each with the whole easing.
    std::uint32_t TSplit = 1;
    /// Share of the time in which a step rests at its end.
    float TSplitPercentDelay = 0;
    /// When the steps come.
    engine::Curve TSplitEaseCurve = engine::Curve::Linear();
    /// There and back in one loop.
    bool YoyoEmulation = false;
    glm::vec2 TRange{0, 1};
    /// Begins this share of the range later, and goes on from its start where it ends.
    float TShift = 0;
    TimeEndValue TEndValue = TimeEndValue::End;
    float TEndValueCustom = 0;

    static void Describe(engine::TypeDescription<TimeDimension>& type);
};

} // namespace pellmore
