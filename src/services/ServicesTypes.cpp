#include "services/ServicesTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "services/analytics/BaseAnalyticsManager.h"
#include "services/analytics/EngagementTimeTracker.h"
#include "services/timers/ConsumeTimersListeners.h"
#include "services/timers/TimerPreset.h"
#include "services/timers/TimerView.h"
#include "services/timers/UnbiasedLocalTimerManager.h"

namespace skarn
{

void RegisterServicesTypes(engine::TypeRegistry& types)
{
    types.AddAbstract<vexa::AAnalyticsImplementation>("AAnalyticsImplementation");
    types.Add<vexa::SdkAnalyticsImplementation>("SdkAnalyticsImplementation");
    types.Add<vexa::MultiAnalyticsManager>("MultiAnalyticsManager");
    types.Add<vexa::HalvorneAnalyticsManager>("HalvorneAnalyticsManager");
    types.Add<EngagementTimeTracker>("EngagementTimeTracker");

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
