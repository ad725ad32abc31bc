#pragma once

#include "engine/ui/layout/LayoutGroup.h"
#include "money/flyins/MultiCurrencyChunksManager.h"
#include "money/overlay/DynamicCurrencyOverlayItem.h"

namespace skarn
{

/// Shows a currency as long as the window in front deals with it, or as long as it changes: rewards fly to it, and what
/// is spent falls off.
class DynamicCurrencyOverlay : public ACurrencyOverlay
{
public:
    /// A currency that looks different from the others.
    struct OwnItem
    {
        engine::Ref<vexa::ABaseCurrencyDefinition> CurrencyDefinition;
        engine::Ref<engine::SceneObject> Template;

        static void Describe(engine::TypeDescription<OwnItem>& type);
    };
    /// The timer after which there is something free of this currency.
    struct CurrencyFreeTimerID
    {
        engine::Ref<vexa::ABaseCurrencyDefinition> CurrencyDefinition;
        std::string TimerID;

        static void Describe(engine::TypeDescription<CurrencyFreeTimerID>& type);
    };

    engine::Ref<engine::SceneObject> LeftParentTransform;
    engine::Ref<engine::SceneObject> RightParentTransform;
    engine::Ref<engine::CanvasGroup> OverlayGroup;
    engine::Ref<engine::SceneObject> OverlayItemTemplate;
    std::vector<OwnItem> OwnItemTemplates;
    engine::Ref<MultiCurrencyChunksManager> ChunksManager;
    /// How far below its usual place the money stands for `MoneyPlace::BelowTop`.
    float HeightOfTop = 0;
    /// What `MoneyPlace::BesideCorner` leaves free.
    float WidthOfCorner = 0;
    // In the order in which they stand there.
    CurrencyList LeftCurrencies;
    /// An empty list means all that a player can own and that don't stand on the left.
    CurrencyList RightCurrencies;
    std::vector<CurrencyFreeTimerID> CurrencyFreeTimerIds;

    void SetWindowCurrencies(const CurrencyList& currencies) override;
    void WillRequireCurrencies(const CurrencyList& currencies) override;
    void MoveTo(MoneyPlace place) override;
    void OnScreenChanged() override;
    void Leave() override;
    void IndicateNotEnoughCurrency(const vexa::ABaseCurrencyDefinition* currency) override;
    bool Covers(const engine::RectTransform& area) const override;

    // All of it.
    engine::TweenHandle AnimateIn(float duration);
    engine::TweenHandle AnimateOut(float duration);

    bool IsAnimatingChunks() const { return _isAnimatingChunks; }

    /// As long as the player sees it.
    engine::Event<DynamicCurrencyOverlayItem&> OnDisplayedCurrencyUpdatedEvent;
    engine::Event<bool> OnChunksAnimationStateEvent;

    static void Describe(engine::TypeDescription<DynamicCurrencyOverlay>& type);

private:
    using Item = DynamicCurrencyOverlayItem;

    void OnStarted() override;
    /// As wide as there is room. More than fits makes all of it smaller.
    void OnLateFrame() override;
    engine::Routine WatchPockets();

    template <class T>
    void OnAnimate(vexa::TCurrencyPocket<T>& pocket,
                   const typename vexa::TCurrencyPocket<T>::CurrencyAnimatedChange& change);
    template <class T>
    void OnDisplayChange(vexa::TCurrencyPocket<T>& pocket,
                         const typename vexa::TCurrencyPocket<T>::CurrencyChange& change);

    void TakePlace();
    Item* FindItem(const vexa::ABaseCurrencyDefinition* currency) const;
    /// Null for a currency that stands on neither side.
    Item* ActivatedItem(const vexa::ABaseCurrencyDefinition* currency);
    Item& AddItem(const CurrencyList& side, engine::SceneObject& parent, const vexa::ABaseCurrencyDefinition& currency);
    void OnItemState(Item& item);
    void OnItemAmount(Item& item)
    {
        if (!_hasLeft)
            OnDisplayedCurrencyUpdatedEvent.Dispatch(item);
    }

    engine::Ref<engine::LayoutGroup> _row;
    MoneyPlace _place = MoneyPlace::Corner;
    std::optional<MoneyPlace> _takenPlace;
    bool _hasLeft = false;
    bool _isAnimatingChunks = false;
    /// One for each currency that was ever shown. Those that are hidden are switched off.
    std::vector<engine::Ref<Item>> _items;
};

} // namespace skarn
