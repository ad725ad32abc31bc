#pragma once

#include "engine/base/FunctionRef.h"
#include "foundation/sequencing/ASequenceAction.h"
#include "foundation/sequencing/WalkedList.h"

#include <string_view>

namespace vexa
{

/// An action made of actions, which run one after another or side by side, and of named tracks: sequences that run
/// beside them. A track lives from the first action that is given to its name until it has run empty.
///
/// Where an operation takes a track, an empty name means the sequence itself and "A.B" the track B inside the track A.
class Sequence : public ASequenceAction
{
public:
    static constexpr char Separator = '.';

    static std::shared_ptr<Sequence> GetSequence() { return std::make_shared<Sequence>(); }
    ~Sequence() override;

    /// Side by side instead of one after another; may be switched at any time.
    bool RunActionsInParallel = false;

    /// Adds an action at the end. A sequence that was complete goes on with it.
    void Append(std::shared_ptr<ASequenceAction> sequenceAction, std::string_view track = {});
    /// Adds an action at the front or, when asked, right behind a first action that is playing.
    void Prepend(std::shared_ptr<ASequenceAction> sequenceAction, std::string_view track = {},
                 bool afterPlayingAction = false);
    /// Takes the action out of this sequence, its tracks, and when asked the sequences among its actions.
    bool RemoveAction(const ISequenceAction& sequenceAction, bool recursive = false);

    /// The track of exactly this name, or null: then it has nothing left to run.
    std::shared_ptr<Sequence> GetTrackSequence(std::string_view track) const;
    std::shared_ptr<Sequence> GetOrAddTrackSequence(std::string_view track);
    bool RemoveTrack(std::string_view track);
    /// "A" of "A.B.C".
    static std::string_view GetTrackFront(std::string_view track);
    /// "B.C" of "A.B.C".
    static std::string_view GetTrackRest(std::string_view track);

    const WalkedList<std::shared_ptr<ASequenceAction>>& Actions() const { return _actions; }
    bool HasActions() const { return !_actions.Empty() || !_tracks.Empty(); }

    /// Cuts short what plays at this moment, here and in every track, and nothing that waits behind it.
    void CompleteOnlyPlayingSequences();

    /// Calls something of an action: what that throws is logged and concerns no other. False when it has thrown.
    static bool Attempt(const ISequenceAction& action, engine::FunctionRef<void()> call);
    /// The same; and an action that throws is brought to its end, so that nothing waits for it for ever.
    static void Drive(ISequenceAction& action, engine::FunctionRef<void()> call);

    void Update(float parentDeltaTime) override;
    void Play() override;
    void Pause() override;
    void Complete(bool withCallbacks) override;
    void Kill(bool complete) override;

protected:
    void OnTimeScaleChanged() override;

private:
    void Adopt(ASequenceAction& action);
    std::shared_ptr<ASequenceAction> Take(const ISequenceAction& action);
    void DisposeAction(ISequenceAction& sequenceAction);
    void UpdateSerial(float deltaTime);
    void UpdateParallel(float deltaTime);
    void UpdateTracks(float deltaTime);

    // These call each one, whatever it does to the lists meanwhile.

    /// The actions, then the tracks.
    template <class Call>
    void ForEach(bool withAdded, Call call);
    template <class Call>
    void ForEachTrack(bool withAdded, Call call);

    WalkedList<std::shared_ptr<ASequenceAction>> _actions;
    WalkedList<std::shared_ptr<Sequence>> _tracks;
    /// The one that Pause has paused, to be compared only.
    const ASequenceAction* _pausedAction = nullptr;
    /// In the sequence above, when this is one of its tracks.
    std::string _trackName;
};

} // namespace vexa
