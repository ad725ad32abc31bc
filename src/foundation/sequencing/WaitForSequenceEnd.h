#pragma once

#include "core/AGame.h"
#include "foundation/sequencing/ISequencer.h"

#include <stdexcept>

namespace vexa
{

/// `co_await WaitForSequenceEnd<ISequencer>("Track")` in a routine: until the track, or with no name everything in the
/// main sequence, has run. T is the service to ask.
template <class T>
class WaitForSequenceEnd : public engine::AWait
{
public:
    explicit WaitForSequenceEnd(std::string_view track = {}) : _track(track), _sequencer(AGame::Service<T>())
    {
        if (!_sequencer)
            throw std::runtime_error("ISequencer not available in Services");
    }

    bool KeepWaiting() override
    {
        if (!_sequencer)
            return false;
        if (_track.empty())
            return !_sequencer->IsCompleted();
        const auto sequence = _sequencer->GetTrackSequence(_track);
        return sequence && !sequence->IsCompleted();
    }

private:
    std::string _track;
    engine::Ref<T> _sequencer;
};

} // namespace vexa
