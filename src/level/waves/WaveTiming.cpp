#include "level/waves/WaveTiming.h"

namespace skarn
{

AnimationOffsets ActionsRadiusDelays::CalculateOffsets(float convertTime, const ConversionResult& cells)
{
    const float start = -convertTime * RadiusAnimationSpeed;
    const bool revealsConverted = !cells.CellsToRevealConvert.empty(), reveals = !cells.CellsToReveal.empty(),
               revealsShadows = !cells.ShadowsToReveal.empty();
    AnimationOffsets offsets;
    offsets.Wave = start;
    offsets.ShadowHide = start + ShadowHideRelOffset;
    offsets.RevealConvert = start + (revealsConverted ? RevealConvertRelOffset : 0);
    offsets.Reveal = start + (reveals ? RevealRelOffset : 0);
    offsets.RevealObject = reveals ? offsets.Reveal + RevealObjectRelOffset : start;
    offsets.ShadowReveal = offsets.Reveal + (revealsShadows ? ShadowRevealRelOffset : 0);

    offsets.MaxAnimationOffset = start;
    offsets.MaxAnimationOffsetAndSpread = start + 1.5f;
    if (revealsConverted || reveals)
    {
        offsets.MaxAnimationOffset = offsets.RevealObject;
        offsets.MaxAnimationOffsetAndSpread = offsets.RevealObject - 7;
    }
    if (revealsShadows)
    {
        offsets.MaxAnimationOffset = offsets.ShadowReveal;
        offsets.MaxAnimationOffsetAndSpread = offsets.ShadowReveal - 10;
    }
    return offsets;
}

} // namespace skarn
