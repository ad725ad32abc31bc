#pragma once

#include "core/GameHandlers.h"
#include "foundation/sequencing/ISequencer.h"

namespace vexa
{

/// Registered as a service it is advanced every frame by the scaled frame time.
class Sequencer : public engine::Object, public virtual ISequencer, public IUpdateHandler
{
public:
    Sequencer() : MainSequence(Sequence::GetSequence()) {}
    ~Sequencer() override;

    const std::shared_ptr<Sequence> MainSequence;

    bool IsPlaying() const override { return MainSequence->IsPlaying() || MainSequence->HasActions(); }
    bool IsPaused() const override { return MainSequence->IsPaused(); }
    bool IsCompleted() const override { return MainSequence->IsCompleted(); }
    float TimeScale() const override { return MainSequence->LocalTimeScale(); }
    void SetTimeScale(float scale) override { MainSequence->SetLocalTimeScale(scale); }

    void Append(std::shared_ptr<ASequenceAction> sequenceAction, std::string_view track = {}) override;
    void AddSingleImmediate(std::shared_ptr<ISequenceAction> sequenceAction) override;
    std::shared_ptr<Sequence> GetTrackSequence(std::string_view track) const override;

    void Pause(bool pause) override;
    void Pause();
    void Play();
    /// Waiting actions are dropped without a word.
    void Dispose() override { MainSequence->Dispose(); }

    void OnUpdate() override;

private:
    template <class Call>
    void ForEachImmediate(Call call);

    std::vector<std::shared_ptr<ISequenceAction>> _immediate;
};

} // namespace vexa
