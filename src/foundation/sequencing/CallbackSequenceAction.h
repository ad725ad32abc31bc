#pragma once

#include "engine/base/Delegate.h"
#include "foundation/sequencing/ASequenceAction.h"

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

/// Calls something, for what has to wait until the animations before it have run: a member function of its owner, or a
/// closure, which is not called once the owner is gone. The owner may be `nullptr` when the closure needs nobody. One
/// that throws is not called again.
class CallbackSequenceAction : public ADelayedSequenceAction
{
public:
    /// `delay` is none, seconds (float) or frames (std::uint16_t).
    template <class Owner, class Call, class... Delay>
    CallbackSequenceAction(Owner owner, Call call, Delay... delay)
        : ADelayedSequenceAction(delay...), Callback(owner, std::move(call))
    {
    }

    void Dispose() override;

    engine::Delegate<> Callback;

protected:
    void InvokeAction(bool withCallbacks) override;
};

} // namespace vexa
