#include "engine/device/LocalAnalytics.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"

namespace engine
{

void LocalAnalytics::Check(std::function<void(bool)> onDone)
{
    MainThread::Post([onDone = std::move(onDone)] { onDone(true); });
}

void LocalAnalytics::LogEvent(const std::string& name, std::span<const AnalyticsValue> values)
{
    std::string line = name;
    for (const AnalyticsValue& each : values)
        std::visit([&](const auto& value) { line += fmt::format(" {}={}", each.Name, value); }, each.Value);
    Keep(std::move(line));
}

void LocalAnalytics::SetUserProperty(const std::string& name, const std::string& value)
{
    Keep(fmt::format("(player) {}={}", name, value));
}

void LocalAnalytics::SetCurrentScreen(const std::string& name, const std::string& screenClass)
{
    Keep(fmt::format("(screen) {} {}", name, screenClass));
}

void LocalAnalytics::Keep(std::string line)
{
    constexpr std::size_t kept = 100;
    LogInfo("Analytics: {}", line);
    _lastEvents.push_back(std::move(line));
    if (_lastEvents.size() > kept)
        _lastEvents.pop_front();
}

} // namespace engine
