#include "view/windows/WindowWidgets.h"

#include "core/AGame.h"
#include "engine/app/Application.h"
#include "engine/describe/TypeDescription.h"
#include "engine/ui/widgets/Button.h"
#include "view/windows/BaseWindowController.h"
#include "view/windows/ConfirmationWindow.h"

namespace vexa
{

void ABaseWindowBehaviour::CloseWindow(bool immediately, const engine::Value& result)
{
    SendGameEvent(CloseWindowEvent::EventName, std::make_shared<CloseWindowEvent>(immediately, result));
}

void AWindowBehaviour::Describe(engine::TypeDescription<AWindowBehaviour>& type)
{
    DescribeLink(type);
}

void AWindowButton::OnShowView(BaseParentViewBehaviour* parentView)
{
    AWindowBehaviour::OnShowView(parentView);
    if (!_button)
        _button = GetSceneObject().GetComponent<engine::Button>();
    if (!_button)
        return;
    // Shown twice, it still reacts once.
    _button->OnClick.Remove(this, &AWindowButton::OnClick);
    _button->OnClick.Add(this, &AWindowButton::OnClick);
}

void AWindowButton::OnHideView(BaseParentViewBehaviour* parentView)
{
    AWindowBehaviour::OnHideView(parentView);
    if (_button)
        _button->OnClick.Remove(this, &AWindowButton::OnClick);
}

void CloseWindowButton::OnClick()
{
    engine::Value result;
    switch (ReturnValue)
    {
    case ReturnType::Nothing:
        break;
    case ReturnType::String:
        result = ReturnString;
        break;
    case ReturnType::Integer:
        result = ReturnInt;
        break;
    case ReturnType::Bool:
        result = ReturnBool;
        break;
    }
    CloseWindow(CloseImmediately, result);
}

void CloseWindowButton::Describe(engine::TypeDescription<CloseWindowButton>& type)
{
    type.Extends<AWindowBehaviour>();
    type.Field("CloseImmediately", &CloseWindowButton::CloseImmediately);
    type.Field("ReturnValue", &CloseWindowButton::ReturnValue);
    type.Field("ReturnString", &CloseWindowButton::ReturnString);
    type.Field("ReturnInt", &CloseWindowButton::ReturnInt);
    type.Field("ReturnBool", &CloseWindowButton::ReturnBool);
}

void OpenWindowButton::OnCreated()
{
    if (auto* button = GetSceneObject().GetComponent<engine::Button>())
        button->OnClick.Add(this, &OpenWindowButton::OnClick);
}

void OpenWindowButton::OnClick()
{
    auto* windows = AGame::Service<WindowManager>();
    if (!windows)
        return;
    // The window may outlive this button.
    const auto closed = [calls = CloseCallbackEvents](const WindowReturnData& data)
    { engine::CallAll(calls, std::make_shared<WindowReturnData>(data)); };
    if (WindowDefinition)
        windows->OpenWindowOnRoot(WindowDefinition.Get(), {}, closed);
    else
        windows->OpenWindowOnRoot(OrWindowID, {}, closed);
}

void OpenWindowButton::Describe(engine::TypeDescription<OpenWindowButton>& type)
{
    type.Field("WindowDefinition", &OpenWindowButton::WindowDefinition);
    type.Field("OrWindowID", &OpenWindowButton::OrWindowID);
    type.Field("CloseCallbackEvents", &OpenWindowButton::CloseCallbackEvents);
}

void QuitGameButton::OnClick()
{
    if (ShowConfirmationWindow)
        QuitGameWithConfirmation(ConfirmationWindowDefinition.Get(), ConfirmationWindowSetup.Get());
    else
        QuitGame();
}

void QuitGameButton::QuitGameWithConfirmation(const WindowDefinition* definition, vexa::ConfirmationWindowSetup* setup)
{
    if (auto* windows = AGame::Service<WindowManager>())
        windows->OpenWindowOnRoot(definition, setup, &QuitGameButton::OnExitConfirmation);
}

void QuitGameButton::OnExitConfirmation(const WindowReturnData& answer)
{
    if (answer.Result == engine::Value(true))
        QuitGame();
}

void QuitGameButton::QuitGame()
{
#ifdef __ANDROID__
    engine::Application::Get().MoveToBackground();
#else
    engine::Application::Get().Quit();
#endif
}

void QuitGameButton::Describe(engine::TypeDescription<QuitGameButton>& type)
{
    type.Extends<AWindowBehaviour>();
    type.Field("ShowConfirmationWindow", &QuitGameButton::ShowConfirmationWindow);
    type.Field("ConfirmationWindowDefinition", &QuitGameButton::ConfirmationWindowDefinition);
    type.Field("ConfirmationWindowSetup", &QuitGameButton::ConfirmationWindowSetup);
}

} // namespace vexa
