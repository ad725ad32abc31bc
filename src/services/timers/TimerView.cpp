/*
 * Shows the state of a timer controller as text and presets. While the view is visible, the
 * controller's signal calls ApplyState, which picks the preset, writes the time and starts or
 * stops the routine that rewrites it. Each text goes through ShowTime, which formats the span and
 * then puts in the translated units. Showing, hiding and changing the controller all apply a state
 * directly as well, since the signal only tells of later changes.
 */
#include "services/timers/TimerView.h"

#include "engine/describe/TypeDescription.h"
#include "engine/text/Languages.h"
#include "engine/ui/Label.h"
#include "foundation/helpers/TextHelpers.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace vexa
{
namespace
{

/// Writes "2m 40s" with the units of the player's language.
std::string InOwnUnits(const std::string& time)
{
    static const std::string Term = "Time/Units";
    constexpr std::string_view Units = "dhms";
    if (!engine::Languages::Get().Knows(Term))
        return time;
    std::istringstream names(engine::Languages::Get().Translate(Term));
    // The translation holds the names separated by white space, in the order of `Units`: with "T
    // Std Min Sek", "2m 40s" becomes "2Min 40Sek". A name that is missing leaves its unit blank.
    std::string own[Units.size()];
    for (std::string& name : own)
        names >> name;
    std::string text;
    for (const char letter : time)
        if (const std::size_t unit = Units.find(letter); unit != std::string_view::npos)
            text += own[unit];
        else
            text += letter;
    return text;
}

} // namespace

void TimerView::Describe(engine::TypeDescription<TimerView>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("TimeText", &TimerView::TimeText);
    type.Field("TimeParameter", &TimerView::TimeParameter);
    type.Field("DisplayFormat", &TimerView::DisplayFormat);
    type.Field("OptionalDivider", &TimerView::OptionalDivider);
    type.Field("UpdateFrequency", &TimerView::UpdateFrequency);
    type.Field("IdleStatePreset", &TimerView::IdleStatePreset);
    type.Field("RunningStatePreset", &TimerView::RunningStatePreset);
    type.Field("PausedStatePreset", &TimerView::PausedStatePreset);
    type.Field("ExpiredStatePreset", &TimerView::ExpiredStatePreset);
    type.Field("BaseTimerController", &TimerView::_controller);
}

void TimerView::SetBaseTimerController(const engine::Ref<vexa::BaseTimerController>& controller)
{
    // Must come before the assignment, because Follow works on the current `_controller`;
    // afterwards the old one would keep calling this view.
    Follow(false);
    _controller = controller;
    Follow(IsVisible());
    ApplyState(_controller ? _controller->State() : TimerState::Undefined);
}

void TimerView::OnShow()
{
    Follow(true);
    if (_controller)
        ApplyState(_controller->State());
}

void TimerView::OnHide()
{
    Follow(false);
    // Undefined has no preset, so the look stays, but the time is written as zero and the routine
    // stops.
    ApplyState(TimerState::Undefined);
}

void TimerView::Follow(bool follow)
{
    if (!_controller)
        return;
    if (follow)
        _controller->SignalOnTimerStateChange().Add(this, &TimerView::ApplyState);
    else
        _controller->SignalOnTimerStateChange().Remove(this, &TimerView::ApplyState);
}

void TimerView::ApplyState(TimerState state)
{
    if (state == TimerState::Running)
        RunningStatePreset.Apply();
    else if (state == TimerState::Paused)
        PausedStatePreset.Apply();

    if (state == TimerState::Running || state == TimerState::Paused)
        DoTimeUpdate();
    else
        ShowTime({});

    // These two presets come after the time is written, so that the zero from ShowTime can't
    // overwrite what they set. The running and paused ones come before it.
    if (state == TimerState::NotRunning)
        IdleStatePreset.Apply();
    else if (state == TimerState::Expired)
        ExpiredStatePreset.Apply();

    // Only a running timer needs the routine; a paused one is written once above. The member is
    // emptied before the stop, and a routine still at work is kept, so repeated Running signals
    // don't pile up loops.
    if (state != TimerState::Running && _updating)
        std::exchange(_updating, nullptr)->Stop();
    else if (state == TimerState::Running && (!_updating || _updating->Done()))
        _updating = StartRoutine(UpdateTime());
}

engine::Routine TimerView::UpdateTime()
{
    while (true)
    {
        // Waits first, as ApplyState has just written the time. The loop has no end of its own and
        // runs until ApplyState stops it.
        co_await engine::RealSeconds(UpdateFrequency);
        DoTimeUpdate();
    }
}

void TimerView::DoTimeUpdate()
{
    // Without a controller the text stays as it was.
    if (_controller)
        ShowTime(_controller->GetRemainingTimeSpan());
}

void TimerView::ShowTime(engine::TimeSpan left)
{
    if (!TimeText && !TimeParameter)
        return;
    // A timer may be due for some frames before it runs out.
    left = std::max(left, engine::TimeSpan());
    const auto write = [&]() -> std::string
    {
        switch (DisplayFormat)
        {
        case TimerDisplayFormat::Full:
            return DateTimeHelper::TimeSpanToString(left, OptionalDivider);
        case TimerDisplayFormat::RelevantValues:
            return DateTimeHelper::TimeSpanToStringRelevantValues(left, OptionalDivider);
        case TimerDisplayFormat::HighestTwo:
            return DateTimeHelper::TimeSpanToStringHighest2(left, OptionalDivider);
        case TimerDisplayFormat::HighestOne:
            return DateTimeHelper::TimeSpanToStringHighestOne(left, OptionalDivider);
        case TimerDisplayFormat::Digital:
            return DateTimeHelper::TimeSpanToIntervalDigital(left, OptionalDivider);
        }
        // Reached only by a value outside the enum, as each named format returns above.
        throw std::out_of_range("TimerDisplayFormat");
    };
    const std::string text = InOwnUnits(write());
    if (TimeText)
        TimeText->SetText(text);
    if (TimeParameter)
        TimeParameter->SetValue(text);
}

} // namespace vexa
