#include "foundation/display/FrameRateSetter.h"

#include "engine/app/Application.h"
#include "engine/base/Context.h"
#include "engine/device/Preferences.h"

#include <limits>

namespace vexa
{

namespace
{

constexpr const char* TargetFpsID = "TargetFPS";
/// Reads as this when the player has chosen nothing.
constexpr int DefaultSaveValue = std::numeric_limits<int>::min();

int Stored()
{
    return engine::Preferences::Get().GetInt(TargetFpsID, DefaultSaveValue);
}

struct Listeners
{
    engine::Signal<int> TargetFpsChanged;
};

} // namespace

engine::Signal<int>& FrameRateSetter::OnTargetFpsChanged()
{
    return engine::Context::Get<Listeners>().TargetFpsChanged;
}

int FrameRateSetter::GetTargetFps()
{
    return engine::Application::Get().TargetFrameRate();
}

void FrameRateSetter::SetTargetFps(int value)
{
    engine::Application::Get().SetTargetFrameRate(value);
    engine::Preferences::Get().SetInt(TargetFpsID, value);
    engine::Preferences::Get().Save();
    OnTargetFpsChanged().Dispatch(GetTargetFps());
}

void FrameRateSetter::SetDefaultFrameRate(int defaultValue)
{
    if (Stored() == DefaultSaveValue)
        engine::Application::Get().SetTargetFrameRate(defaultValue);
}

void FrameRateSetter::ApplyAtStart()
{
    engine::Application::Get().AtStart("FrameRateSetter",
                                       []
                                       {
                                           ClearOnReload();
                                           OnRuntimeMethodLoad();
                                       });
}

void FrameRateSetter::ClearOnReload()
{
    OnTargetFpsChanged().Clear();
}

void FrameRateSetter::OnRuntimeMethodLoad()
{
    if (Stored() > 0)
        engine::Application::Get().SetTargetFrameRate(Stored());
}

} // namespace vexa
