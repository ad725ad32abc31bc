#pragma once

namespace engine
{

/// How a movement spreads over its time. In: slow at first. Out: slow at the end.
enum class Ease
{
    /// Whatever the animation uses by itself: OutQuad for tweens of values.
    Default,
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InElastic,
    OutElastic,
    InOutElastic,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    InOutBounce
};

/// How far a movement has come, 0 to 1, after the share `t` of its time. `t` may lie outside 0 to 1: the curves go on
/// as they are, and none of them gives anything but a number. `overshoot` is for Back: how far it swings past its
/// goal. `period` is for Elastic: the length of one swing as a share of the time.
float Evaluate(Ease ease, float t, float overshoot = 1.70158f, float period = 0.3f);

} // namespace engine
