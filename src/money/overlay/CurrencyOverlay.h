#pragma once

#include "engine/motion/Animator.h"
#include "engine/ui/widgets/Button.h"
#include "money/displays/CurrencyControllers.h"
#include "money/windows/ACurrencyOverlay.h"
#include "view/controls/DynamicObjectList.h"

namespace skarn
{

/// One currency at the top of the screen. A tap on it leads to the shop.
class CurrencyOverlayItem : public vexa::ParentViewBehaviour
{
public:
    engine::Ref<GlobalCurrencyController> CurrencyController;
    engine::Ref<engine::Button> Button;
    /// Gets a trigger when there is more, and another one when there is less.
    engine::Ref<engine::Animator> Animator;
    std::string FlashStateName = "Flash";
    std::string SpentStateName = "Spent";

    const vexa::ABaseCurrencyDefinition* CurrencyDefinition() const { return CurrencyController->CurrencyDefinition(); }
    virtual void SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* currency);

    bool Clickable() const { return _clickable; }
    void SetClickable(bool clickable);

    static void Describe(engine::TypeDescription<CurrencyOverlayItem>& type);

protected:
    void OnShow() override;
    void OnHide() override;
    virtual void OnAmountChanged() {}

private:
    void OnIntChange(const vexa::CurrencyPocketInt::CurrencyChange& change) { React(change); }
    void OnDoubleChange(const vexa::CurrencyPocketDouble::CurrencyChange& change) { React(change); }
    template <class Change>
    void React(const Change& change);
    void OnClick();

    bool _clickable = true;
    engine::Connections _listening;
};

/// Shows just what the window in front deals with.
class CurrencyOverlay : public ACurrencyOverlay
{
public:
    vexa::DynamicObjectList<CurrencyOverlayItem> Currencies;

    void SetWindowCurrencies(const CurrencyList& currencies) override;
    void WillRequireCurrencies(const CurrencyList&) override {}
    void IndicateNotEnoughCurrency(const vexa::ABaseCurrencyDefinition*) override {}

    static void Describe(engine::TypeDescription<CurrencyOverlay>& type);
};

} // namespace skarn
