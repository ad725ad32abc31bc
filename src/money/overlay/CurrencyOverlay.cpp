/*
 * Shows a row of currencies that is filled anew for each window. CurrencyOverlay hands the
 * definitions to its items by position, and an item passes its own on to its controller and to a
 * chunks manager on the same object, if there is one. While shown, an item listens to the
 * controller's int and double changes, which meet in React, and to taps on its button.
 */
#include "money/overlay/CurrencyOverlay.h"

#include "engine/describe/TypeDescription.h"
#include "money/flyins/WalletChunks.h"
#include "money/windows/WindowExtensions.h"

namespace skarn
{

// --- CurrencyOverlayItem ---

void CurrencyOverlayItem::Describe(engine::TypeDescription<CurrencyOverlayItem>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("CurrencyController", &CurrencyOverlayItem::CurrencyController);
    type.Field("Button", &CurrencyOverlayItem::Button);
    type.Field("Animator", &CurrencyOverlayItem::Animator);
    type.Field("FlashStateName", &CurrencyOverlayItem::FlashStateName);
    type.Field("SpentStateName", &CurrencyOverlayItem::SpentStateName);
    type.Property("Clickable", &CurrencyOverlayItem::Clickable, &CurrencyOverlayItem::SetClickable);
}

void CurrencyOverlayItem::SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* currency)
{
    CurrencyController->SetCurrencyDefinition(currency);
    if (auto* chunks = GetSceneObject().GetComponent<GlobalCurrencyChunksManager>())
        chunks->SetCurrencyDefinition(currency);
}

// The flag is kept without a Button too, and OnShow applies it again, so it can be set before the
// item is shown.
void CurrencyOverlayItem::SetClickable(bool clickable)
{
    _clickable = clickable;
    if (Button)
        Button->SetInteractable(clickable);
}

void CurrencyOverlayItem::OnShow()
{
    ParentViewBehaviour::OnShow();
    SetClickable(_clickable);
    if (Button)
        _listening.Add(Button->OnClick, this, &CurrencyOverlayItem::OnClick);
    _listening.Add(CurrencyController->OnIntCurrencyChange, this, &CurrencyOverlayItem::OnIntChange);
    _listening.Add(CurrencyController->OnDoubleCurrencyChange, this, &CurrencyOverlayItem::OnDoubleChange);
}

void CurrencyOverlayItem::OnHide()
{
    _listening.Clear();
    ParentViewBehaviour::OnHide();
}

// Only the direction picks the trigger: 10 to 15 sets FlashStateName, 15 to 10 sets
// SpentStateName, and an equal value sets none. OnAmountChanged follows in all three cases, with
// or without an Animator.
template <class Change>
void CurrencyOverlayItem::React(const Change& change)
{
    if (Animator && change.CurrentValue != change.PreviousValue)
        Animator->SetTrigger(change.CurrentValue > change.PreviousValue ? FlashStateName : SpentStateName);
    OnAmountChanged();
}

void CurrencyOverlayItem::OnClick()
{
    // Without the service a tap does nothing.
    if (auto* extensions = vexa::AGame::Service<WindowExtensions>())
        extensions->ShowShop(CurrencyDefinition());
}

// --- CurrencyOverlay ---

void CurrencyOverlay::Describe(engine::TypeDescription<CurrencyOverlay>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("Currencies", &CurrencyOverlay::Currencies);
}

// Items are reused by position: for two currencies, items 0 and 1 are activated and given their
// definitions, and the rest from 2 on is deactivated.
void CurrencyOverlay::SetWindowCurrencies(const CurrencyList& currencies)
{
    const int count = static_cast<int>(currencies.size());
    Currencies.ActivateFirstXItems(count, true);
    Currencies.DeactivateRest(count);
    for (int i = 0; i < count; ++i)
        Currencies[i]->SetCurrencyDefinition(currencies[static_cast<std::size_t>(i)].Get());
}

} // namespace skarn
