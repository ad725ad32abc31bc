#pragma once

#include "engine/device/IAnalyticsService.h"

#include <vector>

namespace vexa
{

/// A whole number, a real one or a text, with its name.
using AnalyticsParameter = engine::AnalyticsValue;

/// Where the game reports what the player does. Look the service up when something happens; there may be none.
///
///     analytics->LogEvent("level_won", {{"level", level}, {"turns", turns}});
class IAnalytics
{
public:
    virtual ~IAnalytics() = default;
    virtual void LogEvent(const std::string& eventName, const std::vector<AnalyticsParameter>& parameters) = 0;

    void LogEvent(const std::string& eventName) { LogEvent(eventName, std::vector<AnalyticsParameter>()); }
    void LogEvent(const std::string& eventName, const std::string& parameterName, std::int64_t value)
    {
        LogEvent(eventName, {{parameterName, value}});
    }
    void LogEvent(const std::string& eventName, const std::string& parameterName, const std::string& value)
    {
        LogEvent(eventName, {{parameterName, value}});
    }
};

} // namespace vexa
