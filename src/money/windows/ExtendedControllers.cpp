#include "money/windows/ExtendedControllers.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "money/windows/WindowExtensions.h"

using vexa::AGame;

namespace skarn
{
namespace
{

void PlayIfAny(const std::string& sound)
{
    if (!sound.empty())
        engine::Audio::Get().Play(sound);
}

} // namespace

template <class Base>
void TExtendedWindow<Base>::OnWindowStateChange()
{
    Base::OnWindowStateChange();
    auto* extensions = AGame::Service<WindowExtensions>();
    if (!this->HasFocus() || !extensions)
        return;
    if (this->State() == vexa::WindowState::Opening)
        extensions->WillRequireCurrencies(OverlayCurrencies);
    else if (this->State() == vexa::WindowState::Opened)
        extensions->SetRequiredCurrencies(OverlayCurrencies, MoneyPlace);
}

template <class Base>
void TExtendedWindow<Base>::OnWindowOpening()
{
    Base::OnWindowOpening();
    PlayIfAny(OpeningSound);
}

template <class Base>
void TExtendedWindow<Base>::OnWindowClosing()
{
    Base::OnWindowClosing();
    PlayIfAny(ClosingSound);
}

template <class Base>
void TExtendedWindow<Base>::Describe(engine::TypeDescription<TExtendedWindow>& type)
{
    type.template Extends<Base>();
    type.Field("OverlayCurrencies", &TExtendedWindow::OverlayCurrencies);
    type.Field("MoneyPlace", &TExtendedWindow::MoneyPlace);
    type.Field("OpeningSound", &TExtendedWindow::OpeningSound);
    type.Field("ClosingSound", &TExtendedWindow::ClosingSound);
}

template class TExtendedWindow<vexa::BaseWindowController>;
template class TExtendedWindow<vexa::ConfirmationWindowController>;

void WindowControllerExtended::Describe(engine::TypeDescription<WindowControllerExtended>& type)
{
    type.Extends<TExtendedWindow>();
    type.Field("ShowBanner", &WindowControllerExtended::_showBanner);
}

void ScreenControllerExtended::OnScreenFocusChange(bool hasFocus)
{
    if (hasFocus)
        ShowCurrencies(true);
}

void ScreenControllerExtended::OnWindowManagerUpdate(vexa::WindowEventType type, const vexa::WindowDetailHandle&)
{
    const auto* windows = AGame::Service<vexa::WindowManager>();
    const auto* screens = AGame::Service<vexa::ScreenManager>();
    // Not for a moment on the way to another screen.
    const bool isLeft = screens && screens->IsChanging();
    if (type == vexa::WindowEventType::Closing && !isLeft && windows && windows->OpenedWindows().size() == 1)
        ShowCurrencies(true);
}

void ScreenControllerExtended::ShowCurrencies(bool show)
{
    if (auto* extensions = AGame::Service<WindowExtensions>())
        extensions->SetRequiredCurrencies(show ? OverlayCurrencies : CurrencyList(), MoneyPlace);
}

void ScreenControllerExtended::HandleBackKeyPress()
{
    if (auto* screens = AGame::Service<vexa::ScreenManager>(); screens && ChangeScreenOnBackKey)
        screens->ChangeScreen(TargetScreen);
}

void ScreenControllerExtended::Describe(engine::TypeDescription<ScreenControllerExtended>& type)
{
    type.Extends<BaseScreenController>();
    type.Field("OverlayCurrencies", &ScreenControllerExtended::OverlayCurrencies);
    type.Field("MoneyPlace", &ScreenControllerExtended::MoneyPlace);
    type.Field("ChangeScreenOnBackKey", &ScreenControllerExtended::ChangeScreenOnBackKey);
    type.Field("TargetScreen", &ScreenControllerExtended::TargetScreen);
    type.Field("ShowBanner", &ScreenControllerExtended::_showBanner);
}

} // namespace skarn
