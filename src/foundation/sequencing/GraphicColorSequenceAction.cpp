/*
 * Leads a graphic from the colour it has when Play runs to the target colour. Update waits out the
 * delay, starts the action and advances _progress; SetAsComplete sets the exact target, also when
 * Complete cuts the fade short. Without a graphic the action completes at its next step.
 */
#include "foundation/sequencing/GraphicColorSequenceAction.h"

#include "engine/ui/Graphic.h"

#include <algorithm>

namespace vexa
{

GraphicColorSequenceAction::GraphicColorSequenceAction(engine::Graphic& graphic, const engine::Color& targetColor,
                                                       float duration, bool disableOnComplete)
    : _graphic(&graphic), _targetColor(targetColor), _duration(duration), _disableOnComplete(disableOnComplete)
{
}

void GraphicColorSequenceAction::Play()
{
    ASequenceAction::Play();
    if (_graphic)
        _startColor = _graphic->GetColor();
}

bool GraphicColorSequenceAction::Reset(float delay, bool completeActiveTween, bool withCallbacks)
{
    const bool wasDisposed = ASequenceAction::Reset(delay, completeActiveTween, withCallbacks);
    _progress = 0;
    return wasDisposed;
}

void GraphicColorSequenceAction::Update(float parentDeltaTime)
{
    const float deltaTime = GetLocalDeltaTime(parentDeltaTime);
    if (ConsumeDelay(deltaTime))
        return;
    if (IsIdle())
        Play();
    // With a duration of 2 and updates of 0.5 it goes 0.25, 0.5, 0.75, 1. A duration of 0 is done
    // at once, without the division.
    _progress = _duration > 0 ? std::min(_progress + deltaTime / _duration, 1.0f) : 1;
    if (_progress >= 1 || !_graphic)
        SetAsComplete();
    else
        _graphic->SetColor(engine::Mix(_startColor, _targetColor, _progress));
}

void GraphicColorSequenceAction::SetAsComplete()
{
    if (_graphic)
    {
        // Done before the base call, so that listeners of OnComplete find the final colour.
        _graphic->SetColor(_targetColor);
        if (_disableOnComplete)
            _graphic->SetEnabled(false);
    }
    ASequenceAction::SetAsComplete();
}

} // namespace vexa
