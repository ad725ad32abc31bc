#include "money/windows/LeavingWindow.h"

#include "engine/base/Clock.h"
#include "money/windows/WindowExtensions.h"
#include "view/screens/ScreenManager.h"

using vexa::AGame;

namespace skarn
{
namespace
{

/// A level may take this long to be made before its screen is asked for.
constexpr double SecondsToPrepare = 3;

} // namespace

void ALeavingWindowController::BeginLeaving()
{
    if (auto* screens = AGame::Service<vexa::ScreenManager>())
        screens->OnScreenChangedSignal.Add(this, &ALeavingWindowController::OnScreenChanged);
    if (auto* extensions = AGame::Service<WindowExtensions>())
        extensions->SendMoneyAway();
    _leaving = StartRoutine(AwaitChange());
}

void ALeavingWindowController::OnScreenChanged(const std::string&)
{
    if (auto* screens = AGame::Service<vexa::ScreenManager>())
        screens->OnScreenChangedSignal.Remove(this, &ALeavingWindowController::OnScreenChanged);
    if (_leaving)
        _leaving->Stop();
    CloseWindow();
}

engine::Routine ALeavingWindowController::AwaitChange()
{
    const auto isChanging = []
    {
        const auto* screens = AGame::Service<vexa::ScreenManager>();
        return screens && screens->IsChanging();
    };
    // The first step runs before the level has heard of it.
    co_await engine::NextFrame();
    for (double waited = 0; !isChanging() && waited < SecondsToPrepare;
         waited += engine::Clock::Get().UnscaledDeltaTime())
        co_await engine::NextFrame();
    while (isChanging())
        co_await engine::NextFrame();
    // Its success would have ended this.
    if (auto* screens = AGame::Service<vexa::ScreenManager>())
        screens->OnScreenChangedSignal.Remove(this, &ALeavingWindowController::OnScreenChanged);
    if (auto* extensions = AGame::Service<WindowExtensions>())
        extensions->SetRequiredCurrencies(OverlayCurrencies, MoneyPlace);
    OnStayed();
}

} // namespace skarn
