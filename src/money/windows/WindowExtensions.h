#pragma once

#include "core/AServiceManager.h"
#include "money/windows/ACurrencyOverlay.h"
#include "view/windows/WindowManager.h"

namespace skarn
{

/// The way from any window or screen to the money at the top and to the shop.
class WindowExtensions : public vexa::AServiceManager<WindowExtensions>
{
public:
    engine::Ref<vexa::WindowDefinition> ShopWindowDefinition;
    /// None: nobody shows money, and all that is said about it is lost.
    engine::Ref<ACurrencyOverlay> CurrencyOverlay;

    /// Once at a time. With a currency, the player lacks this one.
    void ShowShop(const vexa::ABaseCurrencyDefinition* currency = nullptr);

    void SetRequiredCurrencies(const CurrencyList& currencies, MoneyPlace place = MoneyPlace::Corner);
    void WillRequireCurrencies(const CurrencyList& currencies);
    /// Before the player goes elsewhere.
    void SendMoneyAway();
    void IndicateOnNotEnoughCurrency(const vexa::ABaseCurrencyDefinition* currency);

    static void Describe(engine::TypeDescription<WindowExtensions>& type);

private:
    void OnStarted() override;
    void OnScreenChanged(const std::string&);
    void OnShopClosed(const vexa::WindowReturnData&) { _shopWindowDetail = nullptr; }

    vexa::WindowDetailHandle _shopWindowDetail;
};

/// The button beside it opens the shop.
class OpenShopButton : public engine::Component
{
private:
    void OnCreated() override;
    void OnClick();
};

} // namespace skarn
