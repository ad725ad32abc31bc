/*
 * Holds three small components around screens: a pause switch on the back key, a button that asks
 * the ScreenManager for a screen, and a low-memory listener that turns loading ahead off. They
 * share no state with each other.
 */
#include "view/screens/ScreenHelpers.h"

#include "core/AGame.h"
#include "engine/app/Application.h"
#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/device/Preferences.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/Button.h"
#include "view/screens/ScreenManager.h"

namespace vexa
{

void PauseManager::OnStarted()
{
    _canvas = GetSceneObject().GetComponent<engine::Canvas>();
    if (_canvas)
        _canvas->SetEnabled(false);
}

void PauseManager::OnFrame()
{
    if (engine::Input::Get().IsPressed(engine::Key::Back))
        Pause();
}

void PauseManager::Pause()
{
    // Canvas and clock are flipped separately, so they match as long as the canvas starts hidden
    // and time starts running. Without a canvas only time changes.
    if (_canvas)
        _canvas->SetEnabled(!_canvas->Enabled());
    engine::Clock& clock = engine::Clock::Get();
    // Any scale but 0 counts as running: 0.5 becomes 0, and the next call sets 1.
    clock.SetTimeScale(clock.TimeScale() == 0 ? 1.0f : 0.0f);
}

void PauseManager::Quit()
{
    engine::Application::Get().Quit();
}

void PauseManager::Describe(engine::TypeDescription<PauseManager>& type)
{
    type.Method("Pause", &PauseManager::Pause);
    type.Method("Quit", &PauseManager::Quit);
}

void ChangeScreenButton::OnCreated()
{
    if (auto* button = GetSceneObject().GetComponent<engine::Button>())
        button->OnClick.Add(this, &ChangeScreenButton::OnClick);
}

void ChangeScreenButton::OnClick()
{
    // The result is ignored: a tap during a running change, or with an empty ScreenID, does
    // nothing.
    if (auto* screens = AGame::Service<ScreenManager>())
        screens->ChangeScreen(ScreenID);
}

void ChangeScreenButton::Describe(engine::TypeDescription<ChangeScreenButton>& type)
{
    type.Field("ScreenID", &ChangeScreenButton::ScreenID);
}

void LowMemoryDetectionForPreload::OnStarted()
{
    // For the rest of the run, whatever becomes of this scene; twice is as good as once.
    auto& lowMemory = engine::Application::Get().OnLowMemory;
    lowMemory.Add(engine::Delegate<>(&engine::Application::Get(), &LowMemoryDetectionForPreload::OnLowMemory));
}

void LowMemoryDetectionForPreload::OnLowMemory()
{
    WindowManager::SetPreloadUserTurnedOn(false);
    // From now on ScreenDetail::IsGoingToBeUnloaded is true for every screen, so kept ones are
    // unloaded when left.
    ScreenManager::SetPreloadUserTurnedOn(false);
    // The process may be ended next.
    engine::Preferences::Get().Save();
}

} // namespace vexa
