#pragma once

#include "foundation/sequencing/ASequenceAction.h"

#include <functional>
#include <utility>

namespace vexa
{

/// Does one thing as soon as its delay is over, and is complete.
class ADelayedSequenceAction : public ASequenceAction
{
public:
    void Update(float parentDeltaTime) override;
    void Complete(bool withCallbacks) override;

protected:
    ADelayedSequenceAction() = default;
    explicit ADelayedSequenceAction(float delay) { SetDelay(delay); }
    explicit ADelayedSequenceAction(std::uint16_t frameDelay) { SetFrameDelay(frameDelay); }

    virtual void InvokeAction(bool withCallbacks) = 0;
};

/// Calls a function, for what has to wait until the animations before it have run. One that throws is not called again.
class CallbackSequenceAction : public ADelayedSequenceAction
{
public:
    explicit CallbackSequenceAction(std::function<void()> callback) : Callback(std::move(callback)) {}
    CallbackSequenceAction(std::function<void()> callback, float delay)
        : ADelayedSequenceAction(delay), Callback(std::move(callback))
    {
    }
    CallbackSequenceAction(std::function<void()> callback, std::uint16_t frameDelay)
        : ADelayedSequenceAction(frameDelay), Callback(std::move(callback))
    {
    }

    void Dispose() override;

    std::function<void()> Callback;

protected:
    void InvokeAction(bool withCallbacks) override;
};

} // namespace vexa
