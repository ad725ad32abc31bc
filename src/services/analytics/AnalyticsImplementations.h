#pragma once

#include "engine/object/Component.h"
#include "services/analytics/IAnalytics.h"

namespace vexa
{

/// Something that takes the game's events. The manager has one.
class AAnalyticsImplementation : public engine::Component, public IAnalytics
{
public:
    virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
    virtual void SetCurrentScreen(const std::string& name, const std::string& screenClass) = 0;
};

/// Hands them to the device's analytics service.
class SdkAnalyticsImplementation : public AAnalyticsImplementation
{
public:
    using IAnalytics::LogEvent;
    void LogEvent(const std::string& eventName, const std::vector<AnalyticsParameter>& parameters) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void SetCurrentScreen(const std::string& name, const std::string& screenClass) override;

    /// The service has said that it works here. Events are handed on in any case.
    bool IsInitialized() const { return _isInitialized; }

protected:
    void OnStarted() override;

private:
    bool _isInitialized = false;
};

/// Hands them to several others, in their order.
class MultiAnalyticsManager : public AAnalyticsImplementation
{
public:
    std::vector<engine::Ref<AAnalyticsImplementation>> Implementations;

    using IAnalytics::LogEvent;
    void LogEvent(const std::string& eventName, const std::vector<AnalyticsParameter>& parameters) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void SetCurrentScreen(const std::string& name, const std::string& screenClass) override;

    static void Describe(engine::TypeDescription<MultiAnalyticsManager>& type);
};

} // namespace vexa
