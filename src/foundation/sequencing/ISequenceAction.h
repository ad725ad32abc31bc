#pragma once

#include "engine/base/Signal.h"

#include <string>

namespace vexa
{

/// What a sequence or the sequencer needs of something that takes time on the screen.
class ISequenceAction
{
public:
    /// Called with the action itself.
    using Callbacks = engine::Event<ISequenceAction&>;

    virtual ~ISequenceAction() = default;

    virtual const std::string& StringID() const = 0;
    virtual bool IsCompleted() const = 0;
    /// Not disposed, or reset since.
    virtual bool IsActive() const = 0;

    virtual Callbacks& OnComplete() = 0;
    virtual Callbacks& OnDisposed() = 0;

    /// One frame further. Only the owner calls this.
    virtual void Update(float parentDeltaTime) = 0;
    /// Starts or resumes.
    virtual void Play() = 0;
    virtual void Pause() = 0;
    /// Stops it for good, after completing it when asked.
    virtual void Kill(bool complete) = 0;
    virtual void Dispose() = 0;
};

} // namespace vexa
