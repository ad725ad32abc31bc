/*
 * Plays a BasicT run several times with a pause between the runs. Step drives the inner run until
 * it is completed, then counts down the pause and resets the run while repeats are left. During
 * the pause the value stays where the run ended.
 */
#include "effects/timing/SequenceT.h"

namespace pellmore
{

void SequenceT::SetSettings(int timesAnimate, float delayOnAnimation, float firstTimeDelay, int repeatAnimationSequence,
                            float delayOnAnimationSequence, bool randomFirstTimeDelay, bool randomDelay)
{
    _repeats = repeatAnimationSequence;
    _delay = delayOnAnimationSequence;
    Reset(true);
    // Has to come after Reset, which would wipe out the random delay and start drawn here.
    _basicT.SetSettings(timesAnimate, firstTimeDelay, delayOnAnimation, randomFirstTimeDelay, randomDelay);
}

void SequenceT::Reset(bool resetFirstDelay)
{
    _basicT.Reset(resetFirstDelay);
    _repeatsLeft = _repeats;
    _delayLeft = _delay;
}

float SequenceT::Step(float increment, float deltaTime)
{
    if (!_basicT.IsCompleted())
        _basicT.Step(increment, deltaTime);
    if (_basicT.IsCompleted() && (_repeatsLeft >= 1 || _repeats == Endless))
    {
        _delayLeft -= deltaTime;
        if (_delayLeft <= 0)
        {
            // Before the last repeat the pause is set to 0, so that IsCompleted holds as soon as
            // that run ends. With 2 repeats there are 3 runs and 2 pauses.
            _delayLeft = _repeatsLeft <= 1 && _repeats != Endless ? 0 : _delay;
            --_repeatsLeft;
            _basicT.Reset(false);
        }
    }
    return _basicT.GetT();
}

bool SequenceT::IsCompleted() const
{
    return _basicT.IsCompleted() && _repeatsLeft <= 0 && _repeats != Endless && _delayLeft <= 0;
}

} // namespace pellmore
