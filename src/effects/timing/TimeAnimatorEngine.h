#pragma once

#include "effects/timing/TimeControler.h"
#include "effects/update/UpdateInEditorCore.h"

namespace pellmore
{

/// An animator whose time can be set back to its start.
class IResetTimers
{
public:
    virtual ~IResetTimers() = default;
    virtual void ResetTimers() = 0;
    virtual bool isActiveAndEnabled() const = 0;
};

/// Base of the animators that show the value of a timing: derive and override `UpdateProgress`.
class TimeAnimatorEngine : public UpdateInEditorCore, public IResetTimers
{
public:
    TimeControler GlobalTimeSettings;
    /// The effect is off in delays and after the end.
    bool Optimalization = true;

    void ResetAnimation() { GlobalTimeSettings.Reset(false, false); }
    void ResetTimers() override;
    /// Of all active animators from the topmost object downwards.
    void ResetAllTimers();
    bool isActiveAndEnabled() const override { return IsActiveAndEnabled(); }

    static void Describe(engine::TypeDescription<TimeAnimatorEngine>& type);

protected:
    /// With `turnOff` it leaves things as they are without it.
    virtual void UpdateProgress(float progressValue, bool turnOff) {}
    float ProgressValue() const { return _progressValue; }

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    /// Gives whether the effect is to be turned off.
    bool UpdateAdvancedTiming();

    float _progressValue = 0;
};

} // namespace pellmore
