#pragma once

#include "money/windows/ACurrencyOverlay.h"
#include "services/adverts/IShowBannerControl.h"
#include "view/screens/BaseScreenController.h"
#include "view/screens/ScreenManager.h"
#include "view/windows/ConfirmationWindow.h"

namespace skarn
{

/// What the game's windows have in common: they say which money they deal with, and can be heard.
template <class Base>
class TExtendedWindow : public Base
{
public:
    CurrencyList OverlayCurrencies;
    skarn::MoneyPlace MoneyPlace = skarn::MoneyPlace::Corner;
    /// Groups of sounds; empty is silent.
    std::string OpeningSound;
    std::string ClosingSound;

    // Windows that fill these in call them first.

    void OnWindowStateChange() override;
    void OnWindowOpening() override;
    void OnWindowClosing() override;

    static void Describe(engine::TypeDescription<TExtendedWindow>& type);
};

/// Base of the game's windows.
class WindowControllerExtended : public TExtendedWindow<vexa::BaseWindowController>, public vexa::IShowBannerControl
{
public:
    bool ShowBanner() const override { return _showBanner; }
    static void Describe(engine::TypeDescription<WindowControllerExtended>& type);

private:
    bool _showBanner = false;
};

/// The game's question with yes and no.
class HexConfirmationWindowController : public TExtendedWindow<vexa::ConfirmationWindowController>
{
};

/// Base of the game's screens.
class ScreenControllerExtended : public vexa::BaseScreenController,
                                 public vexa::IShowBannerControl,
                                 public vexa::IWindowManagerUpdateCallback
{
public:
    CurrencyList OverlayCurrencies;
    skarn::MoneyPlace MoneyPlace = skarn::MoneyPlace::Corner;
    bool ChangeScreenOnBackKey = false;
    std::string TargetScreen;

    bool ShowBanner() const override { return _showBanner; }
    void OnScreenFocusChange(bool hasFocus) override;
    void HandleBackKeyPress() override;
    /// The money is there again before the last window has quite gone.
    void OnWindowManagerUpdate(vexa::WindowEventType type, const vexa::WindowDetailHandle& detail) override;

    static void Describe(engine::TypeDescription<ScreenControllerExtended>& type);

protected:
    /// A screen whose things leave before it does sends the money away with them.
    void ShowCurrencies(bool show);

private:
    bool _showBanner = false;
};

extern template class TExtendedWindow<vexa::BaseWindowController>;
extern template class TExtendedWindow<vexa::ConfirmationWindowController>;

} // namespace skarn
