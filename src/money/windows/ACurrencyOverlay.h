#pragma once

#include "economy/CurrencyDefinition.h"
#include "view/screens/ParentViewBehaviour.h"

namespace engine
{
class RectTransform;
}

namespace skarn
{

using CurrencyList = std::vector<engine::Ref<const vexa::ABaseCurrencyDefinition>>;

/// Where the money is in nobody's way.
enum class MoneyPlace
{
    Corner,
    BesideCorner, ///< A button stands in the corner: the money moves over to the right.
    BelowTop      ///< All of the screen's upper edge is taken.
};

/// The player's money at the top of the screen, above all windows. It shows what the screen or window in front deals
/// with.
class ACurrencyOverlay : public vexa::ParentViewBehaviour
{
public:
    virtual void SetWindowCurrencies(const CurrencyList& currencies) = 0;
    /// A window that will need these is on its way.
    virtual void WillRequireCurrencies(const CurrencyList& currencies) = 0;
    virtual void MoveTo(MoneyPlace place) {}
    /// Another screen is there: what it has no need for leaves at once, however new it is.
    virtual void OnScreenChanged() {}
    /// The player goes elsewhere: out of sight until somebody needs it there, with all that still flies.
    virtual void Leave() {}
    virtual void IndicateNotEnoughCurrency(const vexa::ABaseCurrencyDefinition* currency) = 0;
    virtual bool Covers(const engine::RectTransform& area) const { return false; }
};

} // namespace skarn
