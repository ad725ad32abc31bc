#include "money/windows/RateAppWindowController.h"

#include "engine/app/Application.h"
#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/device/Device.h"
#include "engine/ui/widgets/Button.h"
#include "progress/GlobalData.h"

namespace skarn
{
namespace
{

constexpr std::int64_t TicksPerDay = 864'000'000'000;

void SaveLater()
{
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnApplicationPause);
}

} // namespace

bool RateAppWindowController::ShouldDisplay()
{
    const AppDataSO& data = GlobalData::ApplicationData();
    return !data.AppRated && data.AppRateShownTicks < engine::Clock::Get().UtcTicks() - TicksPerDay;
}

void RateAppWindowController::PrepareToOpenWindow(const engine::Value& context)
{
    WindowControllerExtended::PrepareToOpenWindow(context);
    GlobalData::ApplicationData().AppRateShownTicks = engine::Clock::Get().UtcTicks();
    SaveLater();
}

void RateAppWindowController::OnShow()
{
    WindowControllerExtended::OnShow();
    _clicks.Add(RateButton->OnClick, this, &RateAppWindowController::Rate);
    _clicks.Add(CloseButton->OnClick, this, &RateAppWindowController::Close);
}

void RateAppWindowController::OnHide()
{
    WindowControllerExtended::OnHide();
    _clicks.Clear();
}

void RateAppWindowController::Rate()
{
    engine::Application::Get().OpenAddress("market://details?id=" + engine::Device::Get().ApplicationId());
    GlobalData::ApplicationData().AppRated = true;
    SaveLater();
    CloseWindow(true);
}

void RateAppWindowController::Describe(engine::TypeDescription<RateAppWindowController>& type)
{
    type.Extends<WindowControllerExtended>();
    type.Field("RateButton", &RateAppWindowController::RateButton);
    type.Field("CloseButton", &RateAppWindowController::CloseButton);
}

} // namespace skarn
