/*
 * Runs a sequence's actions and its named tracks, and copes with calls that change both lists on
 * the way. Update scales the time, waits out the delay, starts the sequence if need be, then
 * advances the actions and after them the tracks; once both lists are empty the sequence
 * completes. Adopt listens for an action's disposal and Take ends that, so an action disposed of
 * elsewhere leaves the list. Update's calls into actions and tracks go through Attempt or Drive,
 * so one that throws does not stop the others.
 */
#include "foundation/sequencing/Sequence.h"

#include "engine/base/Log.h"
#include "engine/describe/TypeRegistry.h"

namespace vexa
{

bool Sequence::Attempt(const ISequenceAction& action, engine::FunctionRef<void()> call)
{
    return engine::Guard([&] { return engine::TypeRegistry::Get().NameOf(typeid(action)); }, call);
}

void Sequence::Drive(ISequenceAction& action, engine::FunctionRef<void()> call)
{
    // One that threw after completing needs nothing more, as the update takes completed actions
    // out. Otherwise Kill(true) is tried first, to still reach the final state; only if that
    // throws too is the completion left out.
    if (Attempt(action, call) || action.IsCompleted())
        return;
    if (!Attempt(action, [&] { action.Kill(true); }))
        Attempt(action, [&] { action.Kill(false); });
}

Sequence::~Sequence()
{
    // Listeners often hold their own action: only dropping them frees what was never run.
    for (const auto& action : _actions)
        action->ClearCallbacks();
}

void Sequence::Append(std::shared_ptr<ASequenceAction> sequenceAction, std::string_view track)
{
    if (track.empty())
    {
        _actions.Append(sequenceAction);
        // For "A.B" the track A is found or added here and gets the action with "B"; its track B
        // then gets it with an empty name and lands in this branch.
        Adopt(*sequenceAction);
    }
    else
        GetOrAddTrackSequence(GetTrackFront(track))->Append(std::move(sequenceAction), GetTrackRest(track));
    // Each level on the way down clears its own flag, because Update returns at once from a
    // completed sequence.
    ClearCompleted();
}

void Sequence::Prepend(std::shared_ptr<ASequenceAction> sequenceAction, std::string_view track, bool afterPlayingAction)
{
    if (track.empty())
    {
        Adopt(*sequenceAction);
        // With a playing first action a and b behind it, the new one goes to index 1: a, new, b.
        // Otherwise it goes to the front, and a serial sequence runs it before a continues.
        const bool behindFirst = afterPlayingAction && !_actions.Empty() && _actions[0]->IsPlaying();
        _actions.Insert(behindFirst ? 1 : 0, std::move(sequenceAction));
    }
    else
        GetOrAddTrackSequence(GetTrackFront(track))
            ->Prepend(std::move(sequenceAction), GetTrackRest(track), afterPlayingAction);
    ClearCompleted();
}

void Sequence::Adopt(ASequenceAction& action)
{
    action.OnDisposed().Add(this, &Sequence::DisposeAction);
    // OnTimeScaleChanged reaches only what is already listed, so a newcomer has to be given the
    // current scale.
    action.SetParentTimeScale(TimeScale());
}

std::shared_ptr<ASequenceAction> Sequence::Take(const ISequenceAction& action)
{
    // Looks among the actions only, not in the tracks. The listener goes too, so a later Dispose
    // does not come back here. Null tells the caller that somebody else has taken the action out
    // already.
    auto taken = _actions.Take([&](const auto& entry) { return entry.get() == &action; });
    if (taken)
        taken->OnDisposed().Remove(this, &Sequence::DisposeAction);
    return taken;
}

void Sequence::DisposeAction(ISequenceAction& sequenceAction)
{
    RemoveAction(sequenceAction);
}

bool Sequence::RemoveAction(const ISequenceAction& sequenceAction, bool recursive)
{
    // Stops at the first place that holds the action, and does not dispose of it. Tracks are
    // searched in any case, sequences among the actions only with `recursive`.
    if (Take(sequenceAction))
        return true;
    if (recursive)
        for (const auto& action : _actions)
            if (auto* sequence = dynamic_cast<Sequence*>(action.get());
                sequence && sequence->RemoveAction(sequenceAction, true))
                return true;
    for (const auto& track : _tracks)
        if (track->RemoveAction(sequenceAction, recursive))
            return true;
    return false;
}

std::shared_ptr<Sequence> Sequence::GetTrackSequence(std::string_view track) const
{
    for (const auto& sequence : _tracks)
        if (sequence->_trackName == track)
            return sequence;
    return nullptr;
}

std::shared_ptr<Sequence> Sequence::GetOrAddTrackSequence(std::string_view track)
{
    if (auto existing = GetTrackSequence(track))
    {
        if (existing->IsActive())
            return existing;
        // Killed, and not dropped yet: nothing that is given to it would ever run.
        RemoveTrack(track);
    }
    auto added = GetSequence();
    added->_trackName = track;
    // Unlike Adopt, this adds no disposal listener: a killed track stays listed until
    // UpdateTracks, RemoveTrack or the next call for its name takes it out.
    added->SetParentTimeScale(TimeScale());
    _tracks.Append(added);
    return added;
}

bool Sequence::RemoveTrack(std::string_view track)
{
    // Taken out before Dispose, so that listeners no longer find the track under its name.
    const auto removed = _tracks.Take([&](const auto& sequence) { return sequence->_trackName == track; });
    if (removed)
        removed->Dispose();
    return removed != nullptr;
}

std::string_view Sequence::GetTrackFront(std::string_view track)
{
    // Without a separator, find gives npos and substr takes the whole name.
    return track.substr(0, track.find(Separator));
}

std::string_view Sequence::GetTrackRest(std::string_view track)
{
    const std::size_t separator = track.find(Separator);
    return separator == track.npos ? std::string_view() : track.substr(separator + 1);
}

template <class Call>
void Sequence::ForEach(bool withAdded, Call call)
{
    {
        // The local share keeps an action alive even if the call takes it out of the list.
        WalkedList<std::shared_ptr<ASequenceAction>>::Walk walk(_actions, withAdded);
        for (std::shared_ptr<ASequenceAction> action; walk.Next(action);)
            Attempt(*action, [&] { call(*action); });
    }
    ForEachTrack(withAdded, call);
}

template <class Call>
void Sequence::ForEachTrack(bool withAdded, Call call)
{
    WalkedList<std::shared_ptr<Sequence>>::Walk walk(_tracks, withAdded);
    for (std::shared_ptr<Sequence> track; walk.Next(track);)
        Attempt(*track, [&] { call(*track); });
}

void Sequence::Update(float parentDeltaTime)
{
    if (IsPaused() || IsCompleted())
        return;
    const float deltaTime = GetLocalDeltaTime(parentDeltaTime);
    if (ConsumeDelay(deltaTime))
        return;
    if (!IsPlaying())
    {
        // What starts now has not lived through the time since the last frame.
        Play();
        // This second pass finds the sequence playing, or returns at the top if a listener of
        // OnPlay has paused or completed it. Actions that need no time still run in this frame.
        Update(0);
        return;
    }
    if (RunActionsInParallel)
        UpdateParallel(deltaTime);
    else
        UpdateSerial(deltaTime);
    UpdateTracks(deltaTime);
    // What ran above may have paused, completed or killed this sequence; only one that still plays
    // completes here.
    if (!HasActions() && IsPlaying())
        SetAsComplete();
}

void Sequence::UpdateSerial(float deltaTime)
{
    // Goes on within the same frame while the first action completes, so a row of callbacks runs
    // at once. Each action gets the whole deltaTime: with 0.5, a fade of 2 seconds behind a
    // callback is at 0.25 after this call.
    while (!_actions.Empty())
    {
        const auto action = _actions[0];
        // Disposal mostly takes an action out through its listener. Reset clears that listener, so
        // one that was reset and later disposed of is still here.
        if (!action->IsActive())
        {
            Take(*action);
            continue;
        }
        if (!action->IsCompleted())
            Drive(*action, [&] { action->Update(deltaTime); });
        if (!action->IsCompleted())
            return;
        // It may have gone already, when its own callback completed this sequence.
        if (Take(*action))
            Attempt(*action, [&] { action->Dispose(); });
    }
}

void Sequence::UpdateParallel(float deltaTime)
{
    WalkedList<std::shared_ptr<ASequenceAction>>::Walk walk(_actions, true);
    for (std::shared_ptr<ASequenceAction> action; walk.Next(action);)
    {
        // Read before the update, which may dispose of the action. One that was inactive from the
        // start is only taken out; one that has completed is disposed of too, unless it has left
        // the list by itself.
        const bool wasActive = action->IsActive();
        if (wasActive && !action->IsCompleted())
            Drive(*action, [&] { action->Update(deltaTime); });
        if ((!wasActive || action->IsCompleted()) && Take(*action) && wasActive)
            Attempt(*action, [&] { action->Dispose(); });
    }
}

void Sequence::UpdateTracks(float deltaTime)
{
    ForEachTrack(false,
                 [&](Sequence& track)
                 {
                     if (track.IsActive() && !track.IsCompleted())
                         track.Update(deltaTime);
                 });
    // Finished tracks go only now: until all have had their turn, each is still found under its name, and one that was
    // given something new in the meantime stays.
    ForEachTrack(false,
                 [&](Sequence& track)
                 {
                     // Compared by address and not by name, since a new track may have taken over
                     // the name of a killed one.
                     if ((!track.IsActive() || track.IsCompleted()) &&
                         _tracks.Take([&](const auto& each) { return each.get() == &track; }))
                         track.Dispose();
                 });
}

void Sequence::Play()
{
    // Starts only the first action. In a parallel sequence the others start in their own first
    // Update.
    ASequenceAction::Play();
    // The action that was paused goes on too when something was put before it in the meantime.
    const ASequenceAction* paused = std::exchange(_pausedAction, nullptr);
    WalkedList<std::shared_ptr<ASequenceAction>>::Walk walk(_actions, false);
    bool isFirst = true;
    for (std::shared_ptr<ASequenceAction> action; walk.Next(action); isFirst = false)
        if (isFirst || (action.get() == paused && action->IsPaused()))
            Drive(*action, [&] { action->Play(); });
    ForEachTrack(false, [](Sequence& track) { track.Play(); });
}

void Sequence::Pause()
{
    ASequenceAction::Pause();
    if (!_actions.Empty())
    {
        const auto first = _actions[0];
        // A second Pause without a Play between them keeps the action noted first, even if another
        // has been put before it; Play then resumes both.
        if (!_pausedAction)
            _pausedAction = first.get();
        Attempt(*first, [&] { first->Pause(); });
    }
    ForEachTrack(false, [](Sequence& track) { track.Pause(); });
}

void Sequence::Complete(bool withCallbacks)
{
    ForEach(true, [&](ASequenceAction& action) { action.Complete(withCallbacks); });
    // In a playing sequence this pass disposes of the completed actions and tracks and, with
    // nothing left, reaches SetAsComplete.
    Update(0);
}

void Sequence::Kill(bool complete)
{
    ForEach(false,
            [&](ASequenceAction& action)
            {
                action.Kill(complete);
                // One that was reset meanwhile would stay, though it may belong to somebody else by now. One that had
                // completed has yet to be disposed of.
                if (!action.IsActive() || !action.IsCompleted())
                    Take(action);
            });
    // Comes after the children, as its Dispose drops this sequence's listeners and resets its
    // delays and time scales.
    ASequenceAction::Kill(complete);
}

void Sequence::CompleteOnlyPlayingSequences()
{
    if (!IsPlaying())
        return;
    const auto completeIfPlaying = [this](std::size_t index)
    {
        // The index is checked on each call, because completing an action may change the list. A
        // completed one stays listed until the next update takes it out.
        const auto action = index < _actions.Size() ? _actions[index] : nullptr;
        if (!action || !action->IsPlaying())
            return false;
        action->Complete(true);
        return true;
    };
    if (RunActionsInParallel)
        for (std::size_t i = _actions.Size(); i-- > 0;)
            completeIfPlaying(i);
    else
        for (std::size_t i = 0; i < _actions.Size() && !completeIfPlaying(i); ++i)
        {
        }
    ForEachTrack(false,
                 [](Sequence& track)
                 {
                     if (track.IsPlaying())
                         track.Complete(true);
                 });
}

void Sequence::OnTimeScaleChanged()
{
    // Each call leads to the action's own OnTimeScaleChanged, so the change goes down through
    // nested sequences: with 2 here, one with a local 0.5 hands on 1.
    for (const auto& action : _actions)
        action->SetParentTimeScale(TimeScale());
    for (const auto& track : _tracks)
        track->SetParentTimeScale(TimeScale());
}

} // namespace vexa
