#pragma once

#include "foundation/sequencing/Sequence.h"

namespace vexa
{

/// The service that runs the game's timed actions. Tracks are named as in Sequence.
class ISequencer
{
public:
    virtual ~ISequencer() = default;

    /// Playing, or paused with work left.
    virtual bool IsPlaying() const = 0;
    virtual bool IsPaused() const = 0;
    /// The main sequence has nothing left to run.
    virtual bool IsCompleted() const = 0;
    virtual float TimeScale() const = 0;
    virtual void SetTimeScale(float scale) = 0;

    virtual void Append(std::shared_ptr<ASequenceAction> sequenceAction, std::string_view track = {}) = 0;
    /// Runs the action beside everything else, from the next frame on.
    virtual void AddSingleImmediate(std::shared_ptr<ISequenceAction> sequenceAction) = 0;
    /// Null when the track has nothing left to run.
    virtual std::shared_ptr<Sequence> GetTrackSequence(std::string_view track) const = 0;

    virtual void Pause(bool pause) = 0;
    virtual void Dispose() = 0;
};

} // namespace vexa
