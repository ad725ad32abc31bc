#include "foundation/sequencing/CallbackSequenceAction.h"

namespace vexa
{

void ADelayedSequenceAction::Update(float parentDeltaTime)
{
    if (ConsumeDelay(GetLocalDeltaTime(parentDeltaTime)))
        return;
    if (IsIdle())
        Play();
    InvokeAction(true);
    // What was called may have completed the sequence that this action is in.
    if (!IsCompleted())
        SetAsComplete();
}

void ADelayedSequenceAction::Complete(bool withCallbacks)
{
    if (IsCompleted())
        return;
    InvokeAction(withCallbacks);
    if (!IsCompleted())
        SetAsComplete();
}

void CallbackSequenceAction::InvokeAction(bool withCallbacks)
{
    if (!withCallbacks || !Callback)
        return;
    // Away while it runs: it may complete or dispose this very action.
    auto callback = std::exchange(Callback, {});
    callback();
    if (IsActive() && !Callback)
        Callback = std::move(callback);
}

void CallbackSequenceAction::Dispose()
{
    // Destroyed last: it may hold what keeps this action alive.
    const auto callback = std::exchange(Callback, {});
    ADelayedSequenceAction::Dispose();
}

} // namespace vexa
