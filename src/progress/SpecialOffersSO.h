#pragma once

#include "economy/CurrencyAmount.h"
#include "economy/rewards/IRewardInstance.h"
#include "engine/base/DateTime.h"

#include <map>
#include <memory>
#include <optional>
#include <string>

namespace skarn
{

/// What a special offer gives and how it is shown.
class ISpecialOfferRewardPack
{
public:
    virtual ~ISpecialOfferRewardPack() = default;
    virtual const std::string& OfferID() const = 0;
    virtual int PercentDiscount() const = 0;
    virtual const vexa::CurrencyAmountInt& Price() const = 0;
    virtual const std::shared_ptr<vexa::IRewardInstance>& RewardInstance() const = 0;
};

class SpecialOfferRewardPack : public ISpecialOfferRewardPack
{
public:
    SpecialOfferRewardPack() = default;
    SpecialOfferRewardPack(std::string offerID, float hourDelayIfExpired, float hourDuration, int percentDiscount,
                           vexa::CurrencyAmountInt price, std::shared_ptr<vexa::IRewardInstance> rewardInstance);

    const std::string& OfferID() const override { return _offerID; }
    float HourDuration() const { return _hourDuration; }
    int PercentDiscount() const override { return _percentDiscount; }
    const vexa::CurrencyAmountInt& Price() const override { return _price; }
    void SetPrice(vexa::CurrencyAmountInt price) { _price = std::move(price); }
    const std::shared_ptr<vexa::IRewardInstance>& RewardInstance() const override { return _rewardInstance; }
    void SetRewardInstance(std::shared_ptr<vexa::IRewardInstance> reward) { _rewardInstance = std::move(reward); }

    static void Describe(engine::TypeDescription<SpecialOfferRewardPack>& type);

private:
    std::string _offerID;
    float _hourDelayIfExpired = 12;
    float _hourDuration = 1;
    int _percentDiscount = 75;
    vexa::CurrencyAmountInt _price;
    std::shared_ptr<vexa::IRewardInstance> _rewardInstance;
};

/// The running offer and when offers were last shown, in local time.
class SpecialOffersSO
{
public:
    /// Null when no offer is running.
    const std::shared_ptr<ISpecialOfferRewardPack>& ActiveRewardPack() const { return _activeRewardPack; }
    void SetActiveRewardPack(std::shared_ptr<ISpecialOfferRewardPack> pack) { _activeRewardPack = std::move(pack); }

    std::optional<engine::DateTime> TryGetSpecialOfferLastShownTime(const std::string& offerID) const;
    /// The offer is on the screen.
    void RegisterSpecialOfferShown(const std::string& offerID, engine::DateTime now);
    /// When any offer was.
    std::optional<engine::DateTime> LastShownSpecialOfferTime() const { return _lastShownSpecialOfferTime; }
    void SetLastShownSpecialOfferTime(std::optional<engine::DateTime> time) { _lastShownSpecialOfferTime = time; }

    void WipeData() { *this = {}; }

    static void Describe(engine::TypeDescription<SpecialOffersSO>& type);

private:
    std::shared_ptr<ISpecialOfferRewardPack> _activeRewardPack;
    std::map<std::string, engine::DateTime> _shownSpecialOfferTimeStamps;
    std::optional<engine::DateTime> _lastShownSpecialOfferTime;
};

} // namespace skarn
