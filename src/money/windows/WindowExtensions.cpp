#include "money/windows/WindowExtensions.h"

#include "engine/describe/TypeDescription.h"
#include "engine/ui/widgets/Button.h"
#include "view/screens/ScreenManager.h"

using vexa::AGame;

namespace skarn
{

void WindowExtensions::OnStarted()
{
    SetRequiredCurrencies({});
    if (auto* screens = AGame::Service<vexa::ScreenManager>())
        screens->OnScreenChangedSignal.Add(this, &WindowExtensions::OnScreenChanged);
}

void WindowExtensions::OnScreenChanged(const std::string&)
{
    if (CurrencyOverlay)
        CurrencyOverlay->OnScreenChanged();
}

void WindowExtensions::ShowShop(const vexa::ABaseCurrencyDefinition* currency)
{
    auto* windows = AGame::Service<vexa::WindowManager>();
    if (_shopWindowDetail || !windows)
        return;
    _shopWindowDetail = windows->OpenWindowOnRoot(ShopWindowDefinition.Get(), currency);
    if (_shopWindowDetail)
        _shopWindowDetail->OnClosed.Add(this, &WindowExtensions::OnShopClosed);
}

void WindowExtensions::SetRequiredCurrencies(const CurrencyList& currencies, MoneyPlace place)
{
    if (!CurrencyOverlay)
        return;
    CurrencyOverlay->WillRequireCurrencies(currencies);
    CurrencyOverlay->MoveTo(place);
    CurrencyOverlay->SetWindowCurrencies(currencies);
}

void WindowExtensions::WillRequireCurrencies(const CurrencyList& currencies)
{
    if (CurrencyOverlay)
        CurrencyOverlay->WillRequireCurrencies(currencies);
}

void WindowExtensions::SendMoneyAway()
{
    if (CurrencyOverlay)
        CurrencyOverlay->Leave();
}

void WindowExtensions::IndicateOnNotEnoughCurrency(const vexa::ABaseCurrencyDefinition* currency)
{
    if (CurrencyOverlay)
        CurrencyOverlay->IndicateNotEnoughCurrency(currency);
}

void WindowExtensions::Describe(engine::TypeDescription<WindowExtensions>& type)
{
    type.Extends<AServiceManager>();
    type.Field("ShopWindowDefinition", &WindowExtensions::ShopWindowDefinition);
    type.Field("CurrencyOverlay", &WindowExtensions::CurrencyOverlay);
}

void OpenShopButton::OnCreated()
{
    if (auto* button = GetSceneObject().GetComponent<engine::Button>())
        button->OnClick.Add(this, &OpenShopButton::OnClick);
}

void OpenShopButton::OnClick()
{
    if (auto* extensions = AGame::Service<WindowExtensions>())
        extensions->ShowShop();
}

} // namespace skarn
