#include "services/ServicesTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "services/adverts/AdsManager.h"
#include "services/adverts/BannerDisplayManager.h"
#include "services/adverts/MediationAdverts.h"
#include "services/adverts/PriorityAdsManager.h"
#include "services/adverts/VideoButton.h"
#include "services/adverts/VideoRewards.h"
#include "services/analytics/BaseAnalyticsManager.h"
#include "services/analytics/EngagementTimeTracker.h"
#include "services/reminders/NotificationsManager.h"
#include "services/timers/ConsumeTimersListeners.h"
#include "services/timers/TimerPreset.h"
#include "services/timers/TimerView.h"
#include "services/timers/UnbiasedLocalTimerManager.h"

namespace skarn
{

void RegisterServicesTypes(engine::TypeRegistry& types)
{
    // --- Adverts ---

    types.AddEnum<vexa::BannerPosition>("BannerPosition", {{"None", vexa::BannerPosition::None},
                                                           {"All", vexa::BannerPosition::All},
                                                           {"Top", vexa::BannerPosition::Top},
                                                           {"Bottom", vexa::BannerPosition::Bottom},
                                                           {"TopLeft", vexa::BannerPosition::TopLeft},
                                                           {"TopRight", vexa::BannerPosition::TopRight},
                                                           {"BottomLeft", vexa::BannerPosition::BottomLeft},
                                                           {"BottomRight", vexa::BannerPosition::BottomRight},
                                                           {"Center", vexa::BannerPosition::Center}});
    types.AddEnum<vexa::BannerSize>("BannerSize", {{"Undefined", vexa::BannerSize::Undefined},
                                                   {"Small", vexa::BannerSize::Small},
                                                   {"Normal", vexa::BannerSize::Normal},
                                                   {"Large", vexa::BannerSize::Large},
                                                   {"Smart", vexa::BannerSize::Smart}});
    types.AddAbstract<vexa::AAdverts>("AAdverts");
    types.Add<vexa::MediationAdverts>("MediationAdverts");
    types.Add<vexa::MediationRewardedVideoAds>("MediationRewardedVideoAds");
    types.Add<vexa::MediationInterstitialAds>("MediationInterstitialAds");
    types.Add<vexa::MediationBannerAds>("MediationBannerAds");
    types.Add<vexa::PriorityAdsManager>("PriorityAdsManager");
    types.Add<AdsManager>("AdsManager");
    types.Add<vexa::BannerDisplayManager>("BannerDisplayManager");

    using Action = ActionOnRewardedVideoAvailabilityChanged;
    types.AddEnum<Action>("ActionOnRewardedVideoAvailabilityChanged",
                          {{"SetButtonInteractable", Action::SetButtonInteractable},
                           {"SetToggle", Action::SetToggle},
                           {"SetButtonActive", Action::SetButtonActive},
                           {"SetGraphicAlpha", Action::SetGraphicAlpha},
                           {"DispatchEvent", Action::DispatchEvent}});
    types.Add<VideoButton>("VideoButton");
    types.Add<VideoRewards>("VideoRewards");

    // --- Analytics ---

    types.AddAbstract<vexa::AAnalyticsImplementation>("AAnalyticsImplementation");
    types.Add<vexa::SdkAnalyticsImplementation>("SdkAnalyticsImplementation");
    types.Add<vexa::MultiAnalyticsManager>("MultiAnalyticsManager");
    types.Add<vexa::HalvorneAnalyticsManager>("HalvorneAnalyticsManager");
    types.Add<EngagementTimeTracker>("EngagementTimeTracker");

    // --- Reminders ---

    types.AddEnum<vexa::ScheduleModes>("ScheduleModes",
                                       {{"DoNotSchedule", vexa::ScheduleModes::DoNotSchedule},
                                        {"OnGameStart", vexa::ScheduleModes::OnGameStart},
                                        {"OnSwitchToBackground", vexa::ScheduleModes::OnSwitchToBackground}});
    types.AddEnum<vexa::ScheduleTypes>("ScheduleTypes",
                                       {{"SingleAfterSeconds", vexa::ScheduleTypes::SingleAfterSeconds},
                                        {"SingleByDateTime", vexa::ScheduleTypes::SingleByDateTime},
                                        {"RepeatingAfterSeconds", vexa::ScheduleTypes::RepeatingAfterSeconds},
                                        {"RepeatingByDateTime", vexa::ScheduleTypes::RepeatingByDateTime}});
    types.AddAbstract<vexa::ALocalNotificationPreset>("ALocalNotificationPreset");
    types.Add<vexa::LocalNotificationPreset>("LocalNotificationPreset");
    types.Add<vexa::LocalAutoNotificationPreset>("LocalAutoNotificationPreset");
    types.Add<vexa::TimerNotificationPreset>("TimerNotificationPreset");
    types.Add<AutoPersonalizedNotificationPreset>("AutoPersonalizedNotificationPreset");
    types.Add<GiftNotificationPreset>("GiftNotificationPreset");
    types.Add<vexa::NotificationsManager>("NotificationsManager");
    types.Add<vexa::NotificationClickedTracker>("NotificationClickedTracker");

    // --- Timers ---

    types.Add<vexa::TimerPreset>("TimerPreset");
    types.Add<vexa::LocalTimerManager>("LocalTimerManager");
    types.Add<vexa::UnbiasedLocalTimerManager>("UnbiasedLocalTimerManager");
    types.Add<vexa::BaseTimerController>("BaseTimerController");
    types.AddEnum<vexa::TimerDisplayFormat>("TimerDisplayFormat",
                                            {{"Full", vexa::TimerDisplayFormat::Full},
                                             {"RelevantValues", vexa::TimerDisplayFormat::RelevantValues},
                                             {"HighestTwo", vexa::TimerDisplayFormat::HighestTwo},
                                             {"HighestOne", vexa::TimerDisplayFormat::HighestOne},
                                             {"Digital", vexa::TimerDisplayFormat::Digital}});
    types.Add<vexa::TimerView>("TimerView");
}

} // namespace skarn
