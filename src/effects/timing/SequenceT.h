#pragma once

#include "effects/timing/BasicT.h"

namespace pellmore
{

/// Repeats runs of loops. The first delay comes only before the first run.
class SequenceT
{
public:
    /// `repeatAnimationSequence` more runs after the first, or without end for -1.
    void SetSettings(int timesAnimate, float delayOnAnimation, float firstTimeDelay, int repeatAnimationSequence,
                     float delayOnAnimationSequence, bool randomFirstTimeDelay, bool randomDelay);
    void Reset(bool resetFirstDelay);
    float Step(float increment, float deltaTime);

    bool IsCompleted() const;
    bool IsProgressing() const { return _basicT.IsProgressing(); }
    BasicT& GetBasicT() { return _basicT; }
    const BasicT& GetBasicT() const { return _basicT; }

private:
    static constexpr int Endless = -1;

    int _repeats = 0;
    float _delay = 0;
    int _repeatsLeft = 0;
    float _delayLeft = 0;
    BasicT _basicT;
};

} // namespace pellmore
