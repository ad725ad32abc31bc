#include "view/screens/AScreenChangeController.h"

#include "engine/base/Log.h"
#include "view/screens/ScreenManager.h"

namespace vexa
{

using engine::Routine;

Routine AScreenChangeController::Run(std::string nextScreenName, ScreenArguments arguments)
{
    LoadedOk = false;
    _oldScreen = ScreenManager.ActiveScreen();
    _newScreen = ScreenManager.GetScreenDetail(nextScreenName);
    const bool reload = _newScreen == _oldScreen;

    TellOldScreen([](BaseScreenController& screen) { screen.OnScreenClosing(); });
    if (_oldScreen && _oldScreen->IsGoingToBeUnloaded(ScreenManager))
        TellOldScreen([](BaseScreenController& screen) { screen.OnScreenWillDestroy(); });

    try
    {
        co_await OldScreenClosing(_oldScreen.get());
        if (reload)
        {
            _oldScreen = nullptr;
            co_await _newScreen->ReloadScene();
        }
        else
        {
            if (WaitForUnloadBeforeLoad && _oldScreen)
            {
                HideOldScreen();
                co_await std::exchange(_oldScreen, nullptr)->DisposeScreen(ScreenManager);
            }
            co_await _newScreen->LoadScreen(false);
            for (; _loadDelay > 0; --_loadDelay)
                co_await engine::NextFrame();
        }

        if (_newScreen->IsLoaded())
        {
            InitializeNewScreen(arguments);
            ScreenManager.OnScreenStartChangingSignal.DispatchGuarded(
                "A change of screens", {nextScreenName, _oldScreen ? _oldScreen->ScreenName : std::string()});
            co_await NewScreenShown(*_newScreen);
            if (_oldScreen)
            {
                HideOldScreen();
                ScreenManager.StartRoutine(std::exchange(_oldScreen, nullptr)->DisposeScreen(ScreenManager));
            }
            ActivateNewScreen();
            LoadedOk = true;
            co_await OldScreenGone();
        }
    }
    catch (...)
    {
        engine::LogCurrentException("Changing to screen " + nextScreenName);
    }
    if (!LoadedOk)
        GoBack();
    Clear();
}

/// A screen that breaks while it is left must not keep the player.
void AScreenChangeController::TellOldScreen(const std::function<void(BaseScreenController&)>& hook)
{
    if (_oldScreen && _oldScreen->ScreenController())
        engine::Guard([&] { return "Leaving screen " + _oldScreen->ScreenName; },
                      [&] { hook(*_oldScreen->ScreenController()); });
}

void AScreenChangeController::InitializeNewScreen(const ScreenArguments& arguments)
{
    BaseScreenController& controller = *_newScreen->ScreenController();
    controller.SetActive(true);
    TellOldScreen([](BaseScreenController& screen) { screen.SetFocus(false); });
    ScreenManager.SetActiveScreen(_newScreen);
    controller.PrepareScreen(arguments);
    ScreenManager.OnNewScreenShownSignal.DispatchGuarded("A change of screens", *_newScreen);
}

/// The new screen did not come up: the old one, if it is still there, goes on as if nobody had asked. Else the player
/// stays on the new one, broken as it is.
void AScreenChangeController::GoBack()
{
    if (_oldScreen && _oldScreen->IsLoaded())
    {
        if (ScreenManager.ActiveScreen() != _oldScreen)
            ScreenManager.StartRoutine(_newScreen->DisposeScreen(ScreenManager));
        ScreenManager.SetActiveScreen(_oldScreen);
        TellOldScreen([](BaseScreenController& screen) { screen.OnScreenClosingCancelled(); });
        return;
    }
    ScreenManager.SetActiveScreen(_newScreen->IsLoaded() ? _newScreen : nullptr);
    if (_newScreen->IsLoaded())
        ActivateNewScreen();
}

void AScreenChangeController::HideOldScreen()
{
    TellOldScreen([](BaseScreenController& screen) { screen.SetFocus(false); });
    if (ScreenManager.WindowManager && _oldScreen->ScreenController())
        _oldScreen->ScreenController()->RemoveChildBehaviour(ScreenManager.WindowManager->RootViewEventBehaviour());
    ScreenManager.OnOldScreenHiddenSignal.DispatchGuarded("A change of screens", *_oldScreen);
    if (ScreenManager.ActiveScreen() == _oldScreen)
        ScreenManager.SetActiveScreen(nullptr);
}

void AScreenChangeController::ActivateNewScreen()
{
    _newScreen->SetAsActiveScreen();
    // What windows report goes on to the screen below them.
    if (ScreenManager.WindowManager && _newScreen->ScreenController())
        _newScreen->ScreenController()->AddChildBehaviour(ScreenManager.WindowManager->RootViewEventBehaviour());
}

Routine AScreenChangeController::OldScreenClosing(ScreenDetail*)
{
    co_return;
}

Routine AScreenChangeController::NewScreenShown(ScreenDetail&)
{
    co_return;
}

Routine AScreenChangeController::OldScreenGone()
{
    co_return;
}

void AScreenChangeController::Clear()
{
    _oldScreen = nullptr;
    _newScreen = nullptr;
}

// --- With a transition ---

Routine DefaultTransitionScreenChangeController::OldScreenClosing(ScreenDetail* oldScreen)
{
    co_await ScreenTransition->OnOldScreenClosing(oldScreen);
    ScreenTransition->EnableTransitionOverlay();
}

Routine DefaultTransitionScreenChangeController::NewScreenShown(ScreenDetail& newScreen)
{
    co_await ScreenTransition->OnNewScreenLoaded(newScreen);
    if (!ScreenTransition->DisposeOldScreenBeforeAnimation())
        co_await ScreenTransition->Animate(true);
}

Routine DefaultTransitionScreenChangeController::OldScreenGone()
{
    if (ScreenTransition->DisposeOldScreenBeforeAnimation())
        co_await ScreenTransition->Animate(true);
}

void DefaultTransitionScreenChangeController::Clear()
{
    if (ScreenTransition)
        ScreenTransition->End();
    ScreenTransition = nullptr;
    AScreenChangeController::Clear();
}

} // namespace vexa
