#pragma once

#include "engine/base/Signal.h"

namespace pellmore
{

/// Runs of loops, each of which takes a progress from 0 to 1: a first delay, then the loops with delays between them.
class BasicT
{
public:
    enum class ActionTypes
    {
        FirstTimeDelayStart,
        ProgressStart,
        ProcessEnd,
        ProgressCompleted
    };
    engine::Signal<ActionTypes> Action;

    /// `loops` below 0 run without end. A random first delay is shorter than asked for; with `randomDelay` the first
    /// loop begins somewhere in its middle.
    void SetSettings(int loops, float firstTimeDelay, float delayTime, bool randomFirstTimeDelay, bool randomDelay);
    void Reset(bool resetFirstDelay);
    /// `increment` is the frame's share of a loop.
    float Step(float increment, float deltaTime);
    float GetT() const { return _t < 1 ? _t : 1; }

    /// Inside a loop, not in a delay.
    bool IsProgressing() const { return _loopStartTold && _t != _startT; }
    bool IsCompleted() const { return _completed; }

private:
    float _t = 0;
    /// Where the loop began.
    float _startT = 0;
    bool _completed = false;
    bool _loopStartTold = false;
    bool _loopEndTold = false;

    int _loops = -1;
    float _delay = 0;
    float _firstDelay = 0;

    int _loopsLeft = -1;
    float _delayLeft = 0;
    float _firstDelayLeft = 0;
};

} // namespace pellmore
