#include "ui/gifts/GiftInputArgs.h"

#include "engine/describe/TypeDescription.h"
#include "progress/GlobalData.h"

#include <cmath>

namespace skarn
{

GiftInputArgs GiftInputArgs::WithRewards(int coins, int fragments, int fragmentsForAd) const
{
    const auto scaled = [](float multiplier, int amount)
    { return static_cast<std::int32_t>(std::nearbyint(multiplier * static_cast<float>(amount))); };
    const AppDataSO& data = GlobalData::ApplicationData();
    GiftInputArgs gift = *this;
    gift.CoinAmount = scaled(data.CoinRewardMultiplier, coins);
    gift.FragmentAmount = scaled(data.FragmentRewardMultiplier, fragments);
    gift.FragmentAmountForAd = scaled(data.FragmentRewardMultiplier, fragmentsForAd);
    return gift;
}

void GiftInputArgs::Describe(engine::TypeDescription<GiftInputArgs>& type)
{
    type.Field("CoinAmount", &GiftInputArgs::CoinAmount);
    type.Field("FragmentAmount", &GiftInputArgs::FragmentAmount);
    type.Field("Type", &GiftInputArgs::Type);
    type.Field("HeroFragmentType", &GiftInputArgs::HeroFragmentType);
    type.Field("Bonus", &GiftInputArgs::Bonus);
    type.Field("FragmentAmountForAd", &GiftInputArgs::FragmentAmountForAd);
    type.Field("Multiplication", &GiftInputArgs::Multiplication);
    type.Field("UniqueLocationID", &GiftInputArgs::UniqueLocationID);
}

} // namespace skarn
