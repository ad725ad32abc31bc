/*
 * Shows items for currencies that a window requests or whose pockets change. Window calls set or
 * clear an item's request, and pocket signals start chunk animations whose completion is handed to
 * the item. Both ways go through ActivatedItem, which creates an item on first use, fades the
 * overlay back in after Leave and applies the place that MoveTo stored. Items report their state
 * back to OnItemState, which switches hidden ones off and tells listeners when chunks begin or
 * stop flying.
 */
#include "money/overlay/DynamicCurrencyOverlay.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Camera.h"
#include "engine/motion/UiTweens.h"
#include "engine/ui/Canvas.h"

using vexa::ABaseCurrencyDefinition;

namespace skarn
{
namespace
{

constexpr float FadeSeconds = 0.15f;

bool Has(const CurrencyList& currencies, const ABaseCurrencyDefinition* currency)
{
    return std::ranges::any_of(currencies, [&](const auto& each) { return each == currency; });
}

} // namespace

void DynamicCurrencyOverlay::OwnItem::Describe(engine::TypeDescription<OwnItem>& type)
{
    type.Field("CurrencyDefinition", &OwnItem::CurrencyDefinition);
    type.Field("Template", &OwnItem::Template);
}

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
    type.Field("OwnItemTemplates", &DynamicCurrencyOverlay::OwnItemTemplates);
    type.Field("ChunksManager", &DynamicCurrencyOverlay::ChunksManager);
    type.Field("HeightOfTop", &DynamicCurrencyOverlay::HeightOfTop);
    type.Field("WidthOfCorner", &DynamicCurrencyOverlay::WidthOfCorner);
    type.Field("LeftCurrencies", &DynamicCurrencyOverlay::LeftCurrencies);
    type.Field("RightCurrencies", &DynamicCurrencyOverlay::RightCurrencies);
    type.Field("CurrencyFreeTimerIds", &DynamicCurrencyOverlay::CurrencyFreeTimerIds);
}

void DynamicCurrencyOverlay::OnStarted()
{
    if (const engine::SceneObject* row = LeftParentTransform->Parent())
        _row = row->GetComponent<engine::LayoutGroup>();
    // The right side has to be filled before WatchPockets starts, because that goes through both
    // lists once to find the pockets to listen to. A currency on the left is skipped, so it
    // doesn't stand on both sides.
    if (RightCurrencies.empty())
        for (const auto& currency : vexa::CurrencyHelper::ListedOrOwned({}))
            if (!Has(LeftCurrencies, currency.Get()))
                RightCurrencies.emplace_back(currency);
    StartRoutine(WatchPockets());
}

// The row is scaled down to fit and widened by the same factor, so that on the screen it still
// fills the room. With room for 600 and a preferred width of 800 the scale is 0.75 and the width
// 600 / 0.75 = 800. A row that fits keeps scale 1. The lower bound of 1 avoids a division by zero
// for an empty row.
void DynamicCurrencyOverlay::OnLateFrame()
{
    if (!_row)
        return;
    const float room = engine::RectTransform::On(*_row->GetSceneObject().Parent()).Size().x -
                       (_takenPlace == MoneyPlace::BesideCorner ? WidthOfCorner : 0);
    const float scale = std::min(1.0f, room / std::max(1.0f, _row->SizesAlong(0).Preferred));
    auto& area = engine::RectTransform::On(_row->GetSceneObject());
    // Most frames change nothing, and then the transform isn't written.
    if (area.LocalScale().x == scale && area.Size().x == room / scale)
        return;
    area.SetLocalScale({scale, scale, 1});
    area.SetWidth(room / scale);
}

// --- What windows want ---

void DynamicCurrencyOverlay::SetWindowCurrencies(const CurrencyList& currencies)
{
    // This only withdraws requests from items that aren't in the list; the loop then makes the new
    // ones. A currency on neither side gets no item and is passed over.
    WillRequireCurrencies(currencies);
    for (const auto& currency : currencies)
        if (Item* item = ActivatedItem(currency.Get()))
            item->SetIsRequested(true);
}

void DynamicCurrencyOverlay::MoveTo(MoneyPlace place)
{
    // Beside a page's title there is no room for what the page has no need of, and what has told its news elsewhere
    // would lie over buttons here.
    const bool isNew = place != std::exchange(_place, place);
    // While chunks fly, the items are hurried away only by a change to BesideCorner; when none
    // fly, by every call. Without flying chunks the new place just waits in _place until
    // ActivatedItem next shows something.
    if (!_isAnimatingChunks || (isNew && place == MoneyPlace::BesideCorner))
        OnScreenChanged();
    // What only leaves does so from where it stands.
    if (_isAnimatingChunks)
        TakePlace();
}

// Nothing has been taken at first, so the first call gets past this comparison even for the
// default Corner. After that, a call with an unchanged place does nothing.
void DynamicCurrencyOverlay::TakePlace()
{
    if (_place == std::exchange(_takenPlace, _place))
        return;
    if (auto* row = LeftParentTransform->GetComponent<engine::LayoutGroup>())
        row->SetAlignment({_place == MoneyPlace::Corner ? 0 : 1, 0.5f});
    // Only BelowTop shifts the row: a HeightOfTop of 120 puts it at -120, and the other places put
    // it back to 0.
    if (engine::SceneObject* row = LeftParentTransform->Parent())
        engine::RectTransform::On(*row).SetAnchoredPosition({0, _place == MoneyPlace::BelowTop ? -HeightOfTop : 0});
    for (const auto& item : _items)
        item->StartAnew();
}

void DynamicCurrencyOverlay::OnScreenChanged()
{
    for (const auto& item : _items)
        item->HurryAway();
}

void DynamicCurrencyOverlay::Leave()
{
    WillRequireCurrencies({});
    OnScreenChanged();
    // AnimateOut starts from full alpha, so fading again when all has left already would make the
    // overlay flash up. ActivatedItem clears the flag.
    if (!std::exchange(_hasLeft, true))
        AnimateOut(FadeSeconds);
}

void DynamicCurrencyOverlay::WillRequireCurrencies(const CurrencyList& currencies)
{
    for (const auto& item : _items)
        if (!Has(currencies, item->CurrencyDefinition()))
            item->SetIsRequested(false);
}

void DynamicCurrencyOverlay::IndicateNotEnoughCurrency(const ABaseCurrencyDefinition* currency)
{
    Item* item = FindItem(currency);
    if (item && item->GetSceneObject().ActiveInHierarchy())
        item->AnimateNotEnoughCurrency();
}

// Tests each active item's rectangle against the area, in the area's own coordinates. Corners 0
// and 2 lie opposite each other, so they are enough to span it. Without a camera the world corners
// are taken as points of the screen as they are.
bool DynamicCurrencyOverlay::Covers(const engine::RectTransform& area) const
{
    const auto* canvas = GetSceneObject().GetComponentInParents<engine::Canvas>();
    const engine::Camera* camera = canvas ? canvas->SeenThrough() : nullptr;
    const auto toArea = [&](const glm::vec3& corner)
    { return area.ScreenToLocal(camera ? camera->WorldToScreen(corner) : corner).value_or(glm::vec2(0)); };
    const engine::Rect covered = area.GetRect();
    return std::ranges::any_of(_items,
                               [&](const auto& item)
                               {
                                   if (!item->GetSceneObject().ActiveInHierarchy())
                                       return false;
                                   const auto corners =
                                       engine::RectTransform::On(item->GetSceneObject()).WorldCorners();
                                   const auto money = engine::Rect::FromCorners(toArea(corners[0]), toArea(corners[2]));
                                   return engine::Rect::Common(covered, money).width > 0;
                               });
}

engine::TweenHandle DynamicCurrencyOverlay::AnimateIn(float duration)
{
    OverlayGroup->SetAlpha(0);
    return engine::FadeTo(*OverlayGroup, 1, duration);
}

engine::TweenHandle DynamicCurrencyOverlay::AnimateOut(float duration)
{
    OverlayGroup->SetAlpha(1);
    return engine::FadeTo(*OverlayGroup, 0, duration);
}

// --- What becomes of the money ---

engine::Routine DynamicCurrencyOverlay::WatchPockets()
{
    // Pockets are asked for only once the wallet is loaded. Until then no change is followed,
    // though windows can already request items.
    co_await engine::Until(&vexa::ICurrencyManager::IsWalletLoaded);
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

// A loss only lowers the shown balance here; its falling chunks are the work of OnDisplayChange. A
// gain isn't added to the shown balance here but goes to ChunksManager, which flies it to the
// item. Fractions are cut off for the flight: a gain of 2.7 flies as 2.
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
    // A rise must not activate an item here, as gains are animated from OnAnimate. The test is on
    // the whole number, so a loss of 0.4 becomes 0 and shows nothing either.
    Item* item = difference < 0 ? ActivatedItem(pocket.BaseDefinition()) : nullptr;
    if (item)
        item->SetChunksAnimationPromise(
            ChunksManager->AnimateCurrencySpend(difference, *item->AnimationTarget, pocket.BaseDefinition()));
}

// --- Items ---

DynamicCurrencyOverlay::Item* DynamicCurrencyOverlay::FindItem(const ABaseCurrencyDefinition* currency) const
{
    // Finds switched-off items too, so a currency that comes back gets its old item instead of a
    // second one.
    const auto at =
        std::ranges::find_if(_items, [&](const auto& each) { return each->CurrencyDefinition() == currency; });
    return at == _items.end() ? nullptr : at->Get();
}

// Looks for an existing item, then on the left, then on the right, so a currency in both lists
// stands on the left.
DynamicCurrencyOverlay::Item* DynamicCurrencyOverlay::ActivatedItem(const ABaseCurrencyDefinition* currency)
{
    Item* item = currency ? FindItem(currency) : nullptr;
    if (!item && Has(LeftCurrencies, currency))
        item = &AddItem(LeftCurrencies, *LeftParentTransform, *currency);
    if (!item && Has(RightCurrencies, currency))
        item = &AddItem(RightCurrencies, *RightParentTransform, *currency);
    if (item)
    {
        if (std::exchange(_hasLeft, false))
            AnimateIn(FadeSeconds);
        // The place is taken before the item is switched on, so that it appears where it belongs.
        // A place that MoveTo stored while nothing flew takes effect here.
        TakePlace();
        item->GetSceneObject().SetActive(true);
    }
    return item;
}

DynamicCurrencyOverlay::Item& DynamicCurrencyOverlay::AddItem(const CurrencyList& side, engine::SceneObject& parent,
                                                              const ABaseCurrencyDefinition& currency)
{
    // Serves both searches, for the template and for the timer, since both structs have a
    // CurrencyDefinition. Without an own template the common one is used, and without a timer
    // entry no ID is set.
    const auto isOfThis = [&](const auto& each) { return each.CurrencyDefinition == &currency; };
    const auto own = std::ranges::find_if(OwnItemTemplates, isOfThis);
    const auto& look = own == OwnItemTemplates.end() ? OverlayItemTemplate : own->Template;
    Item& item = *engine::Instantiate(*look, &parent).GetComponent<Item>();
    item.SetCurrencyDefinition(&currency);
    const auto timer = std::ranges::find_if(CurrencyFreeTimerIds, isOfThis);
    if (timer != CurrencyFreeTimerIds.end())
        item.SetTimerID(timer->TimerID);
    item.OnStateUpdatedEvent.Add(this, &DynamicCurrencyOverlay::OnItemState);
    item.OnCurrencyUpdatedEvent.Add(this, &DynamicCurrencyOverlay::OnItemAmount);
    // Has to come before the loop below: FindItem searches _items, and the new item would
    // otherwise not be put in order.
    _items.emplace_back(&item);

    // Moving each existing item to the end, in the order of the list, leaves them in that order.
    // If the first and third stood there and the second is new, first, third, second becomes
    // first, second, third.
    for (const auto& each : side)
        if (const Item* placed = FindItem(each.Get()))
            placed->GetSceneObject().MoveToLast();
    return item;
}

void DynamicCurrencyOverlay::OnItemState(Item& item)
{
    // A hidden item is only switched off. It stays in _items, and ActivatedItem switches it on
    // again.
    if (item.CurrentState() == Item::State::Hidden)
    {
        item.CancelAnimationNotEnoughCurrency();
        item.GetSceneObject().SetActive(false);
    }
    // The flag covers all items, and listeners hear only when it flips. If two items receive
    // chunks and one is done, nothing is dispatched; when the other is done too, false is. The
    // flag is already updated when listeners are called.
    const bool animating = std::ranges::any_of(_items, [](const auto& each) { return each->IsAnimatingChunks(); });
    if (animating != std::exchange(_isAnimatingChunks, animating))
        OnChunksAnimationStateEvent.Dispatch(animating);
}

} // namespace skarn
