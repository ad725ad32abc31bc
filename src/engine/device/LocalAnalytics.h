#pragma once

#include "engine/device/IAnalyticsService.h"

#include <deque>

namespace engine
{

/// Tells nobody: events go to the log, and the last ones are kept.
class LocalAnalytics : public IAnalyticsService
{
public:
    /// "level_won level=1_4 turns=7", the newest last.
    const std::deque<std::string>& LastEvents() const { return _lastEvents; }

    void Check(std::function<void(bool)> onDone) override;
    void LogEvent(const std::string& name, std::span<const AnalyticsValue> values) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void SetCurrentScreen(const std::string& name, const std::string& screenClass) override;

private:
    void Keep(std::string line);

    std::deque<std::string> _lastEvents;
};

} // namespace engine
