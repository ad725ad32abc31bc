#include "ui/gifts/GiftInputArgs.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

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
