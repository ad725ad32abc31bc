#pragma once

#include "engine/base/DateTime.h"
#include "engine/content/Asset.h"

#include <map>
#include <optional>

namespace vexa
{

enum class ScheduleModes
{
    DoNotSchedule,
    OnGameStart,
    OnSwitchToBackground
};

enum class ScheduleTypes
{
    SingleAfterSeconds,
    SingleByDateTime,
    RepeatingAfterSeconds,
    RepeatingByDateTime
};

/// When a reminder comes.
struct ScheduleSetup
{
    ScheduleTypes Type = ScheduleTypes::SingleAfterSeconds;
    std::int32_t FirstTriggerInSeconds = 60;
    /// By the device's clock.
    std::optional<engine::DateTime> FirstTrigger;
    std::int32_t IntervalSeconds = 0;

    static void Describe(engine::TypeDescription<ScheduleSetup>& type);
};

/// Comes back with the reminder when the player taps it.
using NotificationOptions = std::map<std::string, std::string>;

/// A reminder that the phone shows while the game is closed.
class ALocalNotificationPreset : public engine::Asset
{
public:
    /// A new one replaces the waiting one with the same id.
    std::int32_t UniqueID = 0;
    ScheduleModes ScheduleMode = ScheduleModes::OnSwitchToBackground;
    /// Sound and icon.
    std::string NotificationProfile;
    /// What analytics calls it; empty keeps taps on it untold.
    std::string TrackingID;

    /// None when there is nothing to remind of.
    virtual std::optional<ScheduleSetup> OnRescheduleRequest(NotificationOptions& options) const
    {
        return std::nullopt;
    }
    virtual std::string GetLocalizedTitleString() const = 0;
    virtual std::string GetLocalizedTextString() const = 0;

    static void Describe(engine::TypeDescription<ALocalNotificationPreset>& type);
};

/// Says the texts of two terms, when the game asks for it.
class LocalNotificationPreset : public ALocalNotificationPreset
{
public:
    std::string TitleTerm;
    std::string TextTerm;

    std::string GetLocalizedTitleString() const override;
    std::string GetLocalizedTextString() const override;

    static void Describe(engine::TypeDescription<LocalNotificationPreset>& type);
};

/// Always comes when its setup says.
class LocalAutoNotificationPreset : public LocalNotificationPreset
{
public:
    vexa::ScheduleSetup ScheduleSetup;

    std::optional<vexa::ScheduleSetup> OnRescheduleRequest(NotificationOptions&) const override
    {
        return ScheduleSetup;
    }

    static void Describe(engine::TypeDescription<LocalAutoNotificationPreset>& type);
};
using AutoNotificationPreset = LocalAutoNotificationPreset;

/// Comes when a timer runs out, if it runs.
class TimerNotificationPreset : public LocalNotificationPreset
{
public:
    std::string TimerID;

    std::optional<ScheduleSetup> OnRescheduleRequest(NotificationOptions& options) const override;

    static void Describe(engine::TypeDescription<TimerNotificationPreset>& type);
};

} // namespace vexa

namespace skarn
{

/// Its texts may name how many levels the player has won. Whoever has won none is spared the reminder.
class AutoPersonalizedNotificationPreset : public vexa::LocalAutoNotificationPreset
{
public:
    std::string LevelNumberParamName = "levelNum";

    std::optional<vexa::ScheduleSetup> OnRescheduleRequest(vexa::NotificationOptions& options) const override;
    std::string GetLocalizedTitleString() const override;
    std::string GetLocalizedTextString() const override;

    static void Describe(engine::TypeDescription<AutoPersonalizedNotificationPreset>& type);
};

/// The gift for stars can be opened again.
class GiftNotificationPreset : public vexa::TimerNotificationPreset
{
public:
    GiftNotificationPreset() { TimerID = "AfterLvlGift"; }
};

} // namespace skarn
