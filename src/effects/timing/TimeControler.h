#pragma once

#include "effects/timing/SequenceT.h"
#include "effects/timing/TimeDimension.h"

namespace pellmore
{

/// What playing a timing means.
enum class PlayMode
{
    FromBegin,
    /// Only the first time; later it goes on where it stands.
    FromBeginOnce,
    /// Somewhere in its first delay, or without one in its first loop, so that several do not move alike.
    RandomInTime,
    RandomInTimeOnce,
    /// A transform animator waits until it is told to play.
    OnPlay
};

enum class EaseFunctions
{
    Linear,
    QuaterSin,
    HalfSin,
    /// There and back.
    Sin,
    OutQuint,
    OutElastic,
    InOutCubic,
    InCubic,
    /// 1 in the first half, then 0.
    Digital
};

/// A designer's timing: turns the time of frames into a value that animators show.
class TimeControler
{
public:
    static constexpr float MINIMAL_DURATION = 0.0001f;

    /// All loops and their repeats are over.
    engine::Event<> TIMING_COMPETED;
    /// It was played and begins anew.
    engine::Event<> RESET_FROM_ENABLE;

    /// In seconds, of one loop.
    float Duration = 1;
    float FirstDelay = 0;
    float Delay = 0;
    /// Below 0 without end.
    int Loops = -1;
    float SequenceLoopDelay = 0;
    /// How often all loops are run again; -1 is without end.
    int SequenceLoops = 0;
    pellmore::PlayMode PlayMode = pellmore::PlayMode::FromBegin;
    /// `EaseCurve` counts instead of `EaseFunction`.
    bool CustomEase = false;
    engine::Curve EaseCurve = engine::Curve::EaseInOut();
    EaseFunctions EaseFunction = EaseFunctions::QuaterSin;
    TimeDimension TDimension;

    /// Tells of delays and loops.
    engine::Signal<BasicT::ActionTypes>& Action() { return _sequence.GetBasicT().Action; }

    /// Lets time pass; gives the new value.
    float Step(float delta);
    /// What a progress from 0 to 1 looks like.
    float GetT(float t) const;
    static float GetTByFunction(float t, EaseFunctions function);

    void Play();
    /// Completed from the next step on.
    void Stop();
    void Reset(bool randomFirstDelay, bool randomDelay);

    bool IsCompleted() const { return _completed; }
    /// Inside a loop, not in a delay.
    bool IsLoopingProgressing() const { return _sequence.IsProgressing(); }

    static void Describe(engine::TypeDescription<TimeControler>& type);

private:
    void SetUp(int loops, bool randomFirstDelay, bool randomDelay);

    SequenceT _sequence;
    bool _completed = false;
    bool _played = false;
};

} // namespace pellmore
