#include "services/analytics/AnalyticsImplementations.h"

#include "engine/base/MainThread.h"
#include "engine/describe/TypeDescription.h"
#include "engine/device/DeviceServices.h"

namespace vexa
{

// --- The device's own ---

void SdkAnalyticsImplementation::OnStarted()
{
    const auto& service = engine::DeviceServices::Get().Analytics;
    if (!service)
        return;
    // The answer may come on any thread, and late.
    service->Check(
        [this, life = GetLife()](bool works)
        {
            engine::MainThread::Post(
                [this, life, works]
                {
                    if (life.Alive())
                        _isInitialized = works;
                });
        });
}

void SdkAnalyticsImplementation::LogEvent(const std::string& eventName,
                                          const std::vector<AnalyticsParameter>& parameters)
{
    if (const auto& service = engine::DeviceServices::Get().Analytics)
        service->LogEvent(eventName, parameters);
}

void SdkAnalyticsImplementation::SetUserProperty(const std::string& name, const std::string& value)
{
    if (const auto& service = engine::DeviceServices::Get().Analytics)
        service->SetUserProperty(name, value);
}

void SdkAnalyticsImplementation::SetCurrentScreen(const std::string& name, const std::string& screenClass)
{
    if (const auto& service = engine::DeviceServices::Get().Analytics)
        service->SetCurrentScreen(name, screenClass);
}

// --- Several ---

void MultiAnalyticsManager::Describe(engine::TypeDescription<MultiAnalyticsManager>& type)
{
    type.Field("Implementations", &MultiAnalyticsManager::Implementations);
}

void MultiAnalyticsManager::LogEvent(const std::string& eventName, const std::vector<AnalyticsParameter>& parameters)
{
    for (const auto& each : Implementations)
        if (each)
            each->LogEvent(eventName, parameters);
}

void MultiAnalyticsManager::SetUserProperty(const std::string& name, const std::string& value)
{
    for (const auto& each : Implementations)
        if (each)
            each->SetUserProperty(name, value);
}

void MultiAnalyticsManager::SetCurrentScreen(const std::string& name, const std::string& screenClass)
{
    for (const auto& each : Implementations)
        if (each)
            each->SetCurrentScreen(name, screenClass);
}

} // namespace vexa
