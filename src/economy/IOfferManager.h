#pragma once

#include "economy/CurrencyAmount.h"
#include "economy/rewards/IRewardInstance.h"

#include <memory>
#include <string>
#include <vector>

namespace vexa
{

/// What the player gets for taking an offer. Empty, without an id, when there is nothing to take.
struct OfferInstance
{
    std::string OfferID;
    std::shared_ptr<IRewardInstance> RewardInstance;
};

class IOfferDefinition
{
public:
    virtual ~IOfferDefinition() = default;
    virtual std::string OfferID() const = 0;
    /// With a reward of its own each time.
    virtual OfferInstance CreateOfferInstance() const = 0;
};

/// One that is paid for with a currency of the game.
class IVirtualCurrencyOfferDefinition
{
public:
    virtual ~IVirtualCurrencyOfferDefinition() = default;
    virtual CurrencyAmountInt GetPrice() const = 0;
};

/// Knows all offers, and proposes one to a player who lacks something.
class IOfferManager
{
public:
    virtual ~IOfferManager() = default;
    /// Null when nobody knows it.
    virtual std::shared_ptr<const IVirtualCurrencyOfferDefinition>
    GetVirtualCurrencyOffer(const std::string& offerID) const = 0;
    /// Opens a window with what fits best. False when nothing does.
    virtual bool DisplayOffer(const std::vector<std::shared_ptr<ICurrencyAmount>>& currenciesNeeded) = 0;
};

} // namespace vexa
