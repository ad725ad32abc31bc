#pragma once

#include "effects/timing/TimeAnimatorEngine.h"
#include "effects/transforms/TransformAction.h"
#include "effects/transforms/TransformSettings.h"

#include <optional>

namespace pellmore
{

/// Turns, scales and moves something by itself: decorations of the world and parts of the interface. With the play mode
/// OnPlay it waits, in the end value of its timing, until it is told to play.
class TransformAnimatorUltimate : public UpdateInEditorCore, public IResetTimers
{
public:
    /// Its own object when there is none.
    engine::Ref<engine::Transform> Target;
    TimeControler GlobalTimeSettings;
    bool Position = false;
    pellmore::PositionSettings PositionSettings;
    bool Rotation = false;
    pellmore::RotationSettings RotationSettings;
    bool Scale = false;
    pellmore::ScaleSettings ScaleSettings;
    std::vector<TransformAction> Actions;

    void Play();
    void Stop();
    void ResetScaleTime() { ScaleSettings.TimeSettings.Reset(false, false); }
    void ResetTimers() override;
    bool isActiveAndEnabled() const override { return IsActiveAndEnabled(); }
    /// Back to the middle, unturned and in its own size.
    void SetToDefault();

    /// After changing the list of actions.
    void RegisterActions();
    void ResetAllActions();
    void AddActionEnabled(engine::Delegate<> callback) { _onEnable.Listeners.Add(std::move(callback)); }
    void AddActionOnPlay(engine::Delegate<> callback) { _onPlay.Listeners.Add(std::move(callback)); }
    /// It hears the shared timing and the channel's own.
    void AddActionAnimation(Targets target, const engine::Delegate<BasicT::ActionTypes>& callback);

    static void Describe(engine::TypeDescription<TransformAnimatorUltimate>& type);

private:
    /// Actions that set each other off end when one comes round again.
    struct Moment
    {
        engine::Signal<> Listeners;
        bool IsNow = false;
        void Tell();
    };

    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;

    /// The one that the channel follows.
    TimeControler& TimingOf(Settings& channel);
    /// For each channel that is on.
    template <class Call>
    void ForTimings(Call call);
    /// None while the channel's own timing rests.
    std::optional<float> ValueOf(Settings& channel, float shared) const;
    void Turn(float value);
    void Resize(float value);
    void Move(float value);
    glm::vec2 PointAt(float value) const;
    void LookAhead();

    Moment _onEnable;
    Moment _onPlay;
    /// Where it stood when it last looked ahead.
    std::optional<glm::vec3> _lastPosition;
};

} // namespace pellmore
