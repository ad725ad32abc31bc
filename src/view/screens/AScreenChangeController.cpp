/*
 * Carries one change of screens through as a coroutine: the old screen is told, the new one is
 * loaded, prepared and shown, then the old one is hidden and disposed of. _oldScreen and
 * _newScreen hold the state between the steps, and an empty _oldScreen means that nothing is left
 * to hide or to go back to. An exception before LoadedOk is set is logged and leads to GoBack;
 * Clear ends both outcomes. The transition variant fills the three awaited hooks and extends
 * Clear.
 */
#include "view/screens/AScreenChangeController.h"

#include "engine/base/Log.h"
#include "view/screens/ScreenManager.h"

namespace vexa
{

using engine::Routine;

Routine AScreenChangeController::Run(std::string nextScreenName, const ScreenArguments& arguments)
{
    LoadedOk = false;
    _oldScreen = ScreenManager.ActiveScreen();
    _newScreen = ScreenManager.GetScreenDetail(nextScreenName);
    const bool reload = _newScreen == _oldScreen;

    if (BaseScreenController* old = OldController())
    {
        old->TellClosing();
        if (_oldScreen->IsGoingToBeUnloaded(ScreenManager))
            old->TellWillDestroy();
    }
    try
    {
        co_await OldScreenClosing(_oldScreen.get());
        if (reload)
        {
            // Both handles name the same screen here. Dropping this one keeps the steps below from
            // hiding and disposing of the screen that was just reloaded.
            _oldScreen = nullptr;
            co_await _newScreen->ReloadScene();
        }
        else
        {
            if (WaitForUnloadBeforeLoad && _oldScreen)
            {
                HideOldScreen();
                // The handle is emptied before the wait, so from here on the change has no old
                // screen: the start signal carries an empty name, and GoBack has nothing to return
                // to.
                co_await std::exchange(_oldScreen, nullptr)->DisposeScreen(ScreenManager);
            }
            co_await LoadNewScreen();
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
                // Started, not awaited: the new screen is activated without waiting for the
                // disposal to end.
                ScreenManager.StartRoutine(std::exchange(_oldScreen, nullptr)->DisposeScreen(ScreenManager));
            }
            ActivateNewScreen();
            // Set before the last hook, so that an exception in OldScreenGone is logged but no
            // longer undoes the change.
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

Routine AScreenChangeController::LoadNewScreen()
{
    engine::Scenes::Get().SetLoadPriority(
        _newScreen->LoadThreadPriority.value_or(ScreenManager.DefaultLoadThreadPriority));
    // Without a screen to go back to, a broken one is better than none.
    co_await _newScreen->LoadScreen(false, !_oldScreen);
    engine::Scenes::Get().SetLoadPriority(ScreenManager.DefaultLoadThreadPriority);
    // The counter is a member and is not refilled: the first load waits two frames (at 2 and at
    // 1), later ones none.
    for (; _loadDelay > 0; --_loadDelay)
        co_await engine::NextFrame();
}

void AScreenChangeController::InitializeNewScreen(const ScreenArguments& arguments)
{
    BaseScreenController& controller = *_newScreen->ScreenController();
    controller.SetActive(true);
    if (BaseScreenController* old = OldController())
        old->SetFocus(false);
    ScreenManager.SetActiveScreen(_newScreen);
    // Called without RunHook, so what PrepareScreen throws reaches the catch in Run and ends in
    // GoBack.
    controller.PrepareScreen(arguments);
    ScreenManager.OnNewScreenShownSignal.DispatchGuarded("A change of screens", *_newScreen);
}

/// The new screen did not come up: the old one, if it is still there, goes on as if nobody had asked. Else the player
/// stays on the new one, broken as it is.
void AScreenChangeController::GoBack()
{
    if (BaseScreenController* old = OldController())
    {
        // They differ once InitializeNewScreen has made the new screen active. After an earlier
        // break nothing is disposed of here.
        if (ScreenManager.ActiveScreen() != _oldScreen)
            ScreenManager.StartRoutine(_newScreen->DisposeScreen(ScreenManager));
        ScreenManager.SetActiveScreen(_oldScreen);
        old->TellClosingCancelled();
        return;
    }
    ScreenManager.SetActiveScreen(_newScreen->IsLoaded() ? _newScreen : nullptr);
    if (_newScreen->IsLoaded())
        ActivateNewScreen();
}

void AScreenChangeController::HideOldScreen()
{
    BaseScreenController* old = OldController();
    if (old)
        old->SetFocus(false);
    ScreenManager.OnOldScreenHiddenSignal.DispatchGuarded("A change of screens", *_oldScreen);
    if (old && ScreenManager.WindowManager)
        old->RemoveChildBehaviour(ScreenManager.WindowManager->RootViewEventBehaviour());
    // In the usual order InitializeNewScreen has already made the new screen the active one, and
    // that must stay. With an early unload the old one is still set, and null fills the gap until
    // the new one is loaded.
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
    // One answer picks the place of the animation: false plays it here, before Run hides an old
    // screen that it still holds; true leaves it to OldScreenGone.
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
    // The controller is used again, so the next change needs a transition of its own.
    ScreenTransition = nullptr;
    AScreenChangeController::Clear();
}

} // namespace vexa
