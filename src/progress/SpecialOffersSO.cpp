#include "progress/SpecialOffersSO.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

SpecialOfferRewardPack::SpecialOfferRewardPack(std::string offerID, float hourDelayIfExpired, float hourDuration,
                                               int percentDiscount, vexa::CurrencyAmountInt price,
                                               std::shared_ptr<vexa::IRewardInstance> rewardInstance)
    : _offerID(std::move(offerID)), _hourDelayIfExpired(hourDelayIfExpired), _hourDuration(hourDuration),
      _percentDiscount(percentDiscount), _price(std::move(price)), _rewardInstance(std::move(rewardInstance))
{
}

void SpecialOfferRewardPack::Describe(engine::TypeDescription<SpecialOfferRewardPack>& type)
{
    type.Tag("SpOfRewPack");
    type.Field("ID", &SpecialOfferRewardPack::_offerID);
    type.Field("delayExpired", &SpecialOfferRewardPack::_hourDelayIfExpired);
    type.Field("duration", &SpecialOfferRewardPack::_hourDuration);
    type.Field("discount", &SpecialOfferRewardPack::_percentDiscount);
    type.Field("price", &SpecialOfferRewardPack::_price);
    type.Field("rew", &SpecialOfferRewardPack::_rewardInstance).TypeAlways();
}

std::optional<engine::DateTime> SpecialOffersSO::TryGetSpecialOfferLastShownTime(const std::string& offerID) const
{
    const auto found = _shownSpecialOfferTimeStamps.find(offerID);
    return found == _shownSpecialOfferTimeStamps.end() ? std::nullopt : std::optional(found->second);
}

void SpecialOffersSO::RegisterSpecialOfferShown(const std::string& offerID, engine::DateTime now)
{
    _lastShownSpecialOfferTime = _shownSpecialOfferTimeStamps[offerID] = now;
}

void SpecialOffersSO::Describe(engine::TypeDescription<SpecialOffersSO>& type)
{
    type.Field("actRew", &SpecialOffersSO::_activeRewardPack).TypeAlways();
    type.Field("shownSpOfTS", &SpecialOffersSO::_shownSpecialOfferTimeStamps);
    type.Field("lastShownSpOfT", &SpecialOffersSO::_lastShownSpecialOfferTime);
}

} // namespace skarn
