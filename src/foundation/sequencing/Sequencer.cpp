#include "foundation/sequencing/Sequencer.h"

#include "engine/base/Clock.h"

#include <algorithm>

namespace vexa
{

Sequencer::~Sequencer()
{
    for (const auto& action : _immediate)
    {
        action->OnComplete().Clear();
        action->OnDisposed().Clear();
    }
}

void Sequencer::Append(std::shared_ptr<ASequenceAction> sequenceAction, std::string_view track)
{
    MainSequence->Append(std::move(sequenceAction), track);
}

void Sequencer::AddSingleImmediate(std::shared_ptr<ISequenceAction> sequenceAction)
{
    // One that was killed and begins anew in the same frame has not left yet.
    if (std::ranges::find(_immediate, sequenceAction) == _immediate.end())
        _immediate.push_back(std::move(sequenceAction));
}

std::shared_ptr<Sequence> Sequencer::GetTrackSequence(std::string_view track) const
{
    return MainSequence->GetTrackSequence(track);
}

template <class Call>
void Sequencer::ForEachImmediate(Call call)
{
    for (std::size_t i = _immediate.size(); i-- > 0;)
        if (const auto action = _immediate[i]; !action->IsCompleted())
            Sequence::Drive(*action, [&] { call(*action); });
}

void Sequencer::Pause(bool pause)
{
    if (pause && !IsPaused())
        Pause();
    else if (!pause && IsPaused())
        Play();
}

void Sequencer::Pause()
{
    MainSequence->Pause();
    ForEachImmediate([](ISequenceAction& action) { action.Pause(); });
}

void Sequencer::Play()
{
    MainSequence->Play();
    ForEachImmediate([](ISequenceAction& action) { action.Play(); });
}

void Sequencer::OnUpdate()
{
    const engine::LifeRef life = GetLife();
    const auto main = MainSequence;
    const float deltaTime = engine::Clock::Get().DeltaTime();
    const float timeScale = main->LocalTimeScale();
    main->Update(deltaTime);
    if (!life.Alive() || main->IsPaused())
        return;

    for (std::size_t i = _immediate.size(); i-- > 0;)
    {
        const auto action = _immediate[i];
        const bool wasActive = action->IsActive();
        if (wasActive && !action->IsCompleted())
            Sequence::Drive(*action, [&] { action->Update(deltaTime * timeScale); });
        if (!life.Alive())
            return;
        if (wasActive && !action->IsCompleted())
            continue;
        std::erase(_immediate, action);
        Sequence::Attempt(*action, [&] { action->Dispose(); });
        // One that was killed since the last frame ends the round: those before it go on in the next.
        if (!wasActive || !life.Alive())
            return;
    }
}

} // namespace vexa
