#pragma once

#include "core/AServiceManager.h"
#include "core/IEventAggregator.h"
#include "services/analytics/AnalyticsImplementations.h"

#include <optional>

namespace vexa
{

/// The game's analytics: whatever it is told goes to one implementation, or nowhere.
class BaseAnalyticsManager : public AServiceManager<IAnalytics>, public IAnalytics
{
public:
    engine::Ref<AAnalyticsImplementation> Implementation;

    using IAnalytics::LogEvent;
    void LogEvent(const std::string& eventName, const std::vector<AnalyticsParameter>& parameters) override;
    void SetUserProperty(const std::string& name, const std::string& value);
    /// The same screen twice in a row is reported once.
    void SetCurrentScreen(const std::string& name, const std::string& screenClass);
    const std::string& LastScreenClass() const { return _lastScreenClass; }

    /// How long the player has played, all runs together; none for players who are not tracked.
    static std::optional<AnalyticsParameter> ParamTimeInGame();

    // For a game that reports what it hears on the bus or from signals. Ends with the manager.

    template <class T>
    void RegisterEventHandler(std::function<void(const T&)> handler)
    {
        if (auto* bus = AGame::Service<IEventAggregator>())
            bus->Register<T>(EventHandler<T>(this, std::move(handler)));
    }
    template <class... Args, class F>
    void RegisterSignalListener(engine::Signal<Args...>& signal, F listener)
    {
        signal.Add(this, std::move(listener));
    }

    static void Describe(engine::TypeDescription<BaseAnalyticsManager>& type);

private:
    std::string _lastScreenName;
    std::string _lastScreenClass;
};
using HalvorneAnalyticsManager = BaseAnalyticsManager;

} // namespace vexa
