#pragma once

#include "level/world/ConversionSearch.h"

namespace skarn
{

/// Where each part of a wave is, as seen from its radius: the ring itself comes when the action has had its time to
/// begin, and what it uncovers trails behind.
struct AnimationOffsets
{
    float Wave = 0;
    float ShadowHide = 0;
    float RevealConvert = 0;
    float Reveal = 0;
    float RevealObject = 0;
    float ShadowReveal = 0;
    /// Of the last part.
    float MaxAnimationOffset = 0;
    float MaxAnimationOffsetAndSpread = 0;
};

struct ActionsRadiusDelays
{
    /// World units a second, before the ring gathers speed.
    static constexpr float RadiusAnimationSpeed = 12;
    static constexpr float ShadowHideRelOffset = 13;
    static constexpr float RevealConvertRelOffset = 10;
    static constexpr float RevealRelOffset = -5;
    static constexpr float RevealObjectRelOffset = -12;
    static constexpr float ShadowRevealRelOffset = -12;

    /// The ring leaves its centre after `convertTime` seconds. Parts without cells don't make it longer.
    static AnimationOffsets CalculateOffsets(float convertTime, const ConversionResult& cells);
};

} // namespace skarn
