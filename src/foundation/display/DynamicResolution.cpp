#include "foundation/display/DynamicResolution.h"

#include "core/AGame.h"
#include "engine/app/Application.h"
#include "engine/describe/TypeDescription.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"

namespace vexa
{

namespace
{

std::string Key()
{
    return engine::Device::Get().ProductName() + "_dynamicResolution";
}

} // namespace

float DynamicResolution::DynamicResolutionFactor() const
{
    return static_cast<float>(engine::Preferences::Get().GetReal(Key(), 1));
}

void DynamicResolution::SetDynamicResolutionFactor(float factor)
{
    engine::Preferences::Get().SetReal(Key(), ApplyDynamicResolutionFactor(factor));
}

float DynamicResolution::ApplyDynamicResolutionFactor(float factor)
{
    const float limited = FactorLimits.Limit(factor);
    engine::Application::Get().SetResolutionFactor(limited);
    return limited;
}

void DynamicResolution::OnStarted()
{
    AGame::RegisterService<DynamicResolution>(this);
    ApplyDynamicResolutionFactor(DynamicResolutionFactor());
}

void DynamicResolution::OnDestroyed()
{
    AGame::UnregisterService<DynamicResolution>(this);
}

void DynamicResolution::Describe(engine::TypeDescription<DynamicResolution>& type)
{
    type.Field("FactorLimits", &DynamicResolution::FactorLimits);
}

} // namespace vexa
