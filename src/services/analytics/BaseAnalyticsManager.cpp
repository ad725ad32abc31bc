#include "services/analytics/BaseAnalyticsManager.h"

#include "engine/describe/TypeDescription.h"
#include "services/analytics/IEngagementTimeTracker.h"

#include <tuple>

namespace vexa
{

void BaseAnalyticsManager::Describe(engine::TypeDescription<BaseAnalyticsManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("Implementation", &BaseAnalyticsManager::Implementation);
}

void BaseAnalyticsManager::LogEvent(const std::string& eventName, const std::vector<AnalyticsParameter>& parameters)
{
    if (Implementation)
        Implementation->LogEvent(eventName, parameters);
}

void BaseAnalyticsManager::SetUserProperty(const std::string& name, const std::string& value)
{
    if (Implementation)
        Implementation->SetUserProperty(name, value);
}

void BaseAnalyticsManager::SetCurrentScreen(const std::string& name, const std::string& screenClass)
{
    if (std::tie(name, screenClass) == std::tie(_lastScreenName, _lastScreenClass))
        return;
    if (Implementation)
        Implementation->SetCurrentScreen(name, screenClass);
    _lastScreenName = name;
    _lastScreenClass = screenClass;
}

std::optional<AnalyticsParameter> BaseAnalyticsManager::ParamTimeInGame()
{
    const auto* tracker = AGame::Service<IEngagementTimeTracker>();
    const auto seconds = tracker ? tracker->TotalUserEngagement() : std::nullopt;
    return seconds ? std::optional(AnalyticsParameter{"timeInGame", *seconds}) : std::nullopt;
}

} // namespace vexa
