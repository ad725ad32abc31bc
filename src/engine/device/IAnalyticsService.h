#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <variant>

namespace engine
{

struct AnalyticsValue
{
    std::string Name;
    std::variant<std::int64_t, double, std::string> Value;
};

/// Counts what players do, to learn where the game is too hard or too dull.
class IAnalyticsService
{
public:
    virtual ~IAnalyticsService() = default;
    /// Looks whether the service can work here. `onDone` may be called on any thread.
    virtual void Check(std::function<void(bool)> onDone) = 0;
    virtual void LogEvent(const std::string& name, std::span<const AnalyticsValue> values) = 0;
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void SetCurrentScreen(const std::string& name, const std::string& screenClass) = 0;
};

} // namespace engine
