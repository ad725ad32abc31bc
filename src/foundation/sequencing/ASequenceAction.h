#pragma once

#include "foundation/sequencing/ISequenceAction.h"

#include <cstdint>
#include <memory>

namespace vexa
{

/// A timed step of the game: a wave, a spell, a camera move, a call that waits for the animations before it. It may
/// wait for a delay, runs at its own speed within its parent's, can be paused, completed early and killed, and tells
/// who listens. Made with make_shared and handed to a sequence or the sequencer, which advance it once per frame.
class ASequenceAction : public engine::Object,
                        public ISequenceAction,
                        public std::enable_shared_from_this<ASequenceAction>
{
public:
    const std::string& StringID() const override { return _stringID; }
    void SetStringID(std::string id) { _stringID = std::move(id); }

    bool IsPlaying() const { return _playing; }
    bool IsPaused() const { return _paused; }
    bool IsCompleted() const override { return _completed; }
    bool IsActive() const override { return _active; }

    /// The speed that counts: its own times that of everything above it.
    float TimeScale() const { return _timeScale; }
    float LocalTimeScale() const { return _localTimeScale; }
    void SetLocalTimeScale(float scale);
    /// Called by the sequence that holds the action.
    void SetParentTimeScale(float scale);

    /// Seconds of its own time before it starts; then frames. Setting one begins that wait anew.
    float Delay() const { return _delay; }
    void SetDelay(float seconds) { _delay = _remainingDelay = seconds; }
    std::uint16_t FrameDelay() const { return _frameDelay; }
    void SetFrameDelay(std::uint16_t frames) { _frameDelay = _remainingFrameDelay = frames; }
    float RemainingDelay() const { return _remainingDelay; }
    void SetRemainingDelay(float seconds) { _remainingDelay = seconds; }
    std::uint16_t RemainingFrameDelay() const { return _remainingFrameDelay; }
    void SetRemainingFrameDelay(std::uint16_t frames) { _remainingFrameDelay = frames; }

    Callbacks& OnPlay() { return _onPlay; }
    Callbacks& OnPause() { return _onPause; }
    Callbacks& OnComplete() override { return _onComplete; }
    Callbacks& OnKill() { return _onKill; }
    Callbacks& OnDisposed() override { return _onDisposed; }
    void ClearCallbacks();

    void Play() override;
    void Pause() override;
    /// Jumps to the end. `withCallbacks` is for what the action would still have called.
    virtual void Complete(bool withCallbacks);
    void Kill(bool complete) override;
    /// Makes the action ready to run again, for those who keep one. True when it had been disposed and has to be handed
    /// to a sequence anew; one that its owner still holds starts over there.
    virtual bool Reset(float delay, bool completeActiveTween, bool withCallbacks);
    /// Drops all callbacks after a last word to OnDisposed.
    void Dispose() override;

protected:
    ASequenceAction() = default;

    /// The one place where an action becomes complete. To put things into their final state, override it and call the
    /// base first.
    virtual void SetAsComplete();
    /// After every change of TimeScale: pass it on to what the action drives.
    virtual void OnTimeScaleChanged() {}
    virtual void DisposeActionOnReset() {}
    /// True while the action still waits.
    virtual bool ConsumeDelay(float deltaTime);

    /// Something was added that has yet to run.
    void ClearCompleted() { _completed = false; }
    /// Waiting for its first start.
    bool IsIdle() const { return !_playing && !_paused && !_completed; }
    float GetLocalDeltaTime(float parentDeltaTime) const { return parentDeltaTime * _localTimeScale; }

private:
    Callbacks _onPlay, _onPause, _onComplete, _onKill, _onDisposed;
    std::string _stringID;
    float _timeScale = 1;
    float _parentTimeScale = 1;
    float _localTimeScale = 1;
    float _delay = 0;
    float _remainingDelay = 0;
    std::uint16_t _frameDelay = 0;
    std::uint16_t _remainingFrameDelay = 0;
    bool _playing = false;
    bool _paused = false;
    bool _completed = false;
    bool _active = true;
};

} // namespace vexa
