/*
 * Counts a run of loops and tells listeners where they begin and end. SetSettings stores the
 * timing and resets; after that Step is to be called once a frame, using deltaTime for the delays
 * and increment for the progress. A loop's end is handled in the Step after the one that passed 1,
 * so the full value is seen before anything restarts.
 */
#include "effects/timing/BasicT.h"

#include "engine/base/Random.h"

namespace pellmore
{

void BasicT::SetSettings(int loops, float firstTimeDelay, float delayTime, bool randomFirstTimeDelay, bool randomDelay)
{
    _loops = loops;
    _firstDelay = firstTimeDelay;
    _delay = delayTime;
    Reset(true);
    engine::Random& random = engine::Random::Shared();
    // Must follow Reset, which would overwrite both random values.
    if (randomFirstTimeDelay)
        _firstDelayLeft = (1 - static_cast<float>(random.NextDouble())) * _firstDelay;
    // _startT moves along with _t, because Step knows the start of a loop by the two being equal.
    if (randomDelay)
        _t = _startT = static_cast<float>(random.NextDouble());
}

void BasicT::Reset(bool resetFirstDelay)
{
    _loopsLeft = _loops;
    _delayLeft = _delay;
    if (resetFirstDelay)
        _firstDelayLeft = _firstDelay;
    _t = _startT = 0;
    _completed = _loopStartTold = _loopEndTold = false;
}

float BasicT::Step(float increment, float deltaTime)
{
    if (_completed || _loops == 0)
    {
        _completed = true;
        return GetT();
    }
    // Only an untouched delay is announced; one that was shortened at random differs from
    // _firstDelay.
    if (_firstDelayLeft != 0 && _firstDelayLeft == _firstDelay)
        Action.Dispatch(ActionTypes::FirstTimeDelayStart);
    _firstDelayLeft -= deltaTime;
    if (_firstDelayLeft > 0)
        return GetT();

    if (_t > 1)
    {
        _delayLeft -= deltaTime;
        if (!_loopEndTold)
        {
            _t = 1;
            _loopEndTold = true;
            _loopStartTold = false;
            _completed = _loopsLeft == 1;
            Action.Dispatch(ActionTypes::ProcessEnd);
            // Reads the field again after the dispatch: a listener that called Reset has cleared
            // it, and the new run must not be reported as completed.
            if (_completed)
                Action.Dispatch(ActionTypes::ProgressCompleted);
        }
        // A listener may have begun anew.
        if (_loopEndTold && _delayLeft <= 0 && (_loopsLeft >= 2 || _loopsLeft < 0))
        {
            // With 3 loops, _loopsLeft goes from 3 to 2 to 1, and the end at 1 completes the run.
            // Negative counts just go on falling.
            _t = _startT = 0;
            _loopEndTold = false;
            --_loopsLeft;
            _delayLeft = _delay;
        }
    }
    if (!_loopStartTold && _t == _startT)
    {
        _loopStartTold = true;
        Action.Dispatch(ActionTypes::ProgressStart);
    }
    _t += increment;
    return GetT();
}

} // namespace pellmore
