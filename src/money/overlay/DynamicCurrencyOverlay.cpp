#include "money/overlay/DynamicCurrencyOverlay.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"

using vexa::ABaseCurrencyDefinition;

namespace skarn
{
namespace
{

bool Has(const CurrencyList& currencies, const ABaseCurrencyDefinition* currency)
{
    return std::ranges::any_of(currencies, [&](const auto& each) { return each == currency; });
}

} // namespace

void DynamicCurrencyOverlay::CurrencyFreeTimerID::Describe(engine::TypeDescription<CurrencyFreeTimerID>& type)
{
    type.Field("CurrencyDefinition", &CurrencyFreeTimerID::CurrencyDefinition);
    type.Field("TimerID", &CurrencyFreeTimerID::TimerID);
}

void DynamicCurrencyOverlay::Describe(engine::TypeDescription<DynamicCurrencyOverlay>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("LeftParentTransform", &DynamicCurrencyOverlay::LeftParentTransform);
    type.Field("RightParentTransform", &DynamicCurrencyOverlay::RightParentTransform);
    type.Field("OverlayGroup", &DynamicCurrencyOverlay::OverlayGroup);
    type.Field("OverlayItemTemplate", &DynamicCurrencyOverlay::OverlayItemTemplate);
    type.Field("ChunksManager", &DynamicCurrencyOverlay::ChunksManager);
    type.Field("LeftCurrencies", &DynamicCurrencyOverlay::LeftCurrencies);
    type.Field("RightCurrencies", &DynamicCurrencyOverlay::RightCurrencies);
    type.Field("CurrencyFreeTimerIds", &DynamicCurrencyOverlay::CurrencyFreeTimerIds);
}

// --- What windows want ---

void DynamicCurrencyOverlay::SetWindowCurrencies(const CurrencyList& currencies)
{
    KeepRequested(currencies);
    for (const auto& currency : currencies)
        if (Item* item = ActivatedItem(currency.Get()))
            item->SetIsRequested(true);
    Reorder();
}

void DynamicCurrencyOverlay::WillRequireCurrencies(const CurrencyList& currencies)
{
    KeepRequested(currencies);
}

void DynamicCurrencyOverlay::KeepRequested(const CurrencyList& currencies)
{
    const auto active = _active;
    for (const auto& item : active)
        if (!Has(currencies, item->CurrencyDefinition()))
            item->SetIsRequested(false);
}

void DynamicCurrencyOverlay::IndicateNotEnoughCurrency(const ABaseCurrencyDefinition* currency)
{
    if (Item* item = currency ? ActiveItem(currency) : nullptr)
        item->AnimateNotEnoughCurrency();
}

engine::TweenHandle DynamicCurrencyOverlay::AnimateIn(float duration)
{
    OverlayGroup->SetAlpha(0);
    return engine::TweenAlpha(*OverlayGroup, 1, duration);
}

engine::TweenHandle DynamicCurrencyOverlay::AnimateOut(float duration)
{
    OverlayGroup->SetAlpha(1);
    return engine::TweenAlpha(*OverlayGroup, 0, duration);
}

// --- What becomes of the money ---

engine::Routine DynamicCurrencyOverlay::WatchPockets()
{
    co_await engine::Until(
        []
        {
            const auto* currencies = vexa::AGame::Service<vexa::ICurrencyManager>();
            return currencies && currencies->GlobalWallet();
        });
    for (const CurrencyList* side : {&LeftCurrencies, &RightCurrencies})
        for (const auto& currency : *side)
            vexa::WithPocket(vexa::ICurrencyManager::OwnPocket(currency.Get()),
                             [this]<class T>(vexa::TCurrencyPocket<T>& own)
                             {
                                 own.SignalOnCurrencyAnimateChange.Add(this, &DynamicCurrencyOverlay::OnAnimate<T>);
                                 own.SignalOnCurrencyDisplayValueChange.Add(
                                     this, &DynamicCurrencyOverlay::OnDisplayChange<T>);
                             });
}

template <class T>
void DynamicCurrencyOverlay::OnAnimate(vexa::TCurrencyPocket<T>& pocket,
                                       const typename vexa::TCurrencyPocket<T>::CurrencyAnimatedChange& change)
{
    const T difference = change.Change.Difference();
    // A loss is shown at once, and falls off then.
    if (difference < 0)
        pocket.AddDisplayValue(difference);
    else if (Item* item = ActivatedItem(pocket.BaseDefinition()))
        item->SetChunksAnimationPromise(ChunksManager->AnimateCurrency(static_cast<std::int32_t>(difference),
                                                                       *item->AnimationTarget, pocket.BaseDefinition(),
                                                                       change.FromPosition, change.Delay));
}

template <class T>
void DynamicCurrencyOverlay::OnDisplayChange(vexa::TCurrencyPocket<T>& pocket,
                                             const typename vexa::TCurrencyPocket<T>::CurrencyChange& change)
{
    const auto difference = static_cast<std::int32_t>(change.Difference());
    Item* item = difference < 0 ? ActivatedItem(pocket.BaseDefinition()) : nullptr;
    if (item)
        item->SetChunksAnimationPromise(
            ChunksManager->AnimateCurrencySpend(difference, *item->AnimationTarget, pocket.BaseDefinition()));
}

// --- Items ---

DynamicCurrencyOverlay::Item* DynamicCurrencyOverlay::ActiveItem(const ABaseCurrencyDefinition* currency) const
{
    const auto at =
        std::ranges::find_if(_active, [&](const auto& each) { return each->CurrencyDefinition() == currency; });
    return at == _active.end() ? nullptr : at->Get();
}

DynamicCurrencyOverlay::Item* DynamicCurrencyOverlay::ActivatedItem(const ABaseCurrencyDefinition* currency)
{
    if (!currency)
        return nullptr;
    if (Item* item = ActiveItem(currency))
        return item;
    if (Has(LeftCurrencies, currency))
        return &AddItem(*LeftParentTransform, *currency);
    if (Has(RightCurrencies, currency))
        return &AddItem(*RightParentTransform, *currency);
    return nullptr;
}

DynamicCurrencyOverlay::Item& DynamicCurrencyOverlay::AddItem(engine::SceneObject& parent,
                                                              const ABaseCurrencyDefinition& currency)
{
    Item* item = nullptr;
    if (_idle.empty())
    {
        item = engine::Instantiate(*OverlayItemTemplate, &parent).GetComponent<Item>();
        item->OnStateUpdatedEvent.Add(this, &DynamicCurrencyOverlay::OnItemState);
        item->OnCurrencyUpdatedEvent.Add(this, &DynamicCurrencyOverlay::OnItemAmount);
    }
    else
    {
        item = _idle.back().Get();
        _idle.pop_back();
        item->GetSceneObject().SetParent(&parent, false);
    }
    item->GetSceneObject().SetActive(true);
    _active.emplace_back(item);
    item->SetCurrencyDefinition(&currency);
    const auto timer = std::ranges::find_if(CurrencyFreeTimerIds,
                                            [&](const auto& each) { return each.CurrencyDefinition == &currency; });
    item->SetTimerID(timer == CurrencyFreeTimerIds.end() ? "" : timer->TimerID);
    Reorder();
    return *item;
}

void DynamicCurrencyOverlay::Reorder()
{
    for (const CurrencyList* side : {&LeftCurrencies, &RightCurrencies})
        for (const auto& currency : *side)
            if (Item* item = ActiveItem(currency.Get()))
                item->GetSceneObject().MoveToLast();
}

void DynamicCurrencyOverlay::OnItemState(Item& item)
{
    if (item.CurrentState() == Item::State::Hidden && std::erase(_active, &item))
    {
        item.CancelAnimationNotEnoughCurrency();
        item.SetTimerID("");
        _idle.emplace_back(&item);
        item.GetSceneObject().SetActive(false);
    }
    const bool animating = std::ranges::any_of(_active, [](const auto& each) { return each->IsAnimatingChunks(); });
    if (animating != std::exchange(_isAnimatingChunks, animating))
        OnChunksAnimationStateEvent.Dispatch(animating);
}

} // namespace skarn
