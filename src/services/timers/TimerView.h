#pragma once

#include "services/timers/BaseTimerController.h"
#include "view/controls/StatePresets.h"
#include "view/screens/ABaseViewBehaviour.h"
#include "view/texts/UniversalTranslation.h"

namespace engine
{
class Label;
}

namespace vexa
{

/// How the time that is left is written: see DateTimeHelper.
enum class TimerDisplayFormat
{
    Full,
    RelevantValues,
    HighestTwo,
    HighestOne,
    Digital
};

/// Shows how long a timer still takes, and a look for each of its states.
class TimerView : public AViewBehaviour
{
public:
    engine::Ref<engine::Label> TimeText;
    /// For a sentence that says the time.
    engine::Ref<SingleStringParam> TimeParameter;
    TimerDisplayFormat DisplayFormat = TimerDisplayFormat::HighestTwo;
    std::string OptionalDivider;
    /// Seconds from one look at the clock to the next.
    float UpdateFrequency = 0.25f;
    StatePreset IdleStatePreset;
    StatePreset RunningStatePreset;
    StatePreset PausedStatePreset;
    StatePreset ExpiredStatePreset;

    const engine::Ref<vexa::BaseTimerController>& BaseTimerController() const { return _controller; }
    /// May be none.
    void SetBaseTimerController(const engine::Ref<vexa::BaseTimerController>& controller);

    void DoTimeUpdate();

    static void Describe(engine::TypeDescription<TimerView>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void Follow(bool follow);
    void ApplyState(TimerState state);
    void ShowTime(engine::TimeSpan left);
    engine::Routine UpdateTime();

    engine::Ref<vexa::BaseTimerController> _controller;
    engine::RoutineHandle _updating;
};

} // namespace vexa
