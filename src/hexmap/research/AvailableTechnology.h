#pragma once

#include "economy/CurrencyAmount.h"

#include <optional>

namespace vexa
{

class Technology;

/// A technology with what it costs a player now.
struct AvailableTechnology
{
    vexa::Technology* Technology = nullptr;
    /// To use it once.
    std::optional<CurrencyAmountInt> PurchaseCost;
    bool CanAffordPurchase = false;
    /// Of the research that is still missing.
    std::optional<CurrencyAmountInt> ResearchCost;
    bool CanAffordResearch = false;
};

} // namespace vexa
