#include "economy/EconomyTypes.h"
#include "economy/rewards/CurrencyRewards.h"
#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/base/Context.h"
#include "engine/describe/Json.h"
#include "engine/describe/TypeRegistry.h"

#include <gtest/gtest.h>

using namespace vexa;

namespace
{

/// What no wallet pays.
struct Hero : ARewardInstance
{
};

class RewardsTest : public testing::Test
{
protected:
    RewardsTest()
    {
        engine::Context::Reset();
        RegisterEconomyTypes(engine::TypeRegistry::Get());
        Coins.UniqueID = "coins";
        Gems.UniqueID = "gems";
        Stones.UniqueID = "stones";
        Definitions = {&Coins, &Gems};
        Purse.emplace("Global", Data, nullptr, Definitions);
        Claimer.Initialize(*Purse);
    }

    std::shared_ptr<MultiRewardInstance> CoinsAndGems()
    {
        auto bundle = std::make_shared<MultiRewardInstance>();
        auto inner = std::make_shared<MultiRewardInstance>();
        inner->AddReward(ToRewardInstance({&Gems, 5}));
        bundle->AddReward(ToRewardInstance({&Coins, 100})).AddReward(inner);
        return bundle;
    }
    std::int32_t Shown(const CurrencyDefinitionInt& currency)
    {
        return Purse->GetIntCurrencyPocket(currency)->DisplayValue();
    }

    CurrencyDefinitionInt Coins, Gems, Stones;
    std::vector<engine::Ref<ABaseCurrencyDefinition>> Definitions;
    BaseWalletData Data;
    std::optional<Wallet> Purse;
    GlobalCurrencyClaimer Claimer;
};

TEST_F(RewardsTest, ABundleIsPaidOnce)
{
    const auto bundle = CoinsAndGems();
    UpdatedCurrencies updated;
    EXPECT_TRUE(Claimer.TryClaimSilently(*bundle, true, updated));
    EXPECT_FALSE(Claimer.TryClaim(*bundle));
    EXPECT_EQ(Purse->GetIntCurrencyPocket(Coins)->Value(), 100);
    EXPECT_EQ(Shown(Coins), 0);
    ASSERT_EQ(updated.Updates.size(), 2u);
    updated.Updates.front()->ApplyToDisplayValue();
    EXPECT_EQ(Shown(Coins), 100);
    EXPECT_EQ(Shown(Gems), 0);
    // Whoever was to show the rest is gone.
    updated = {};
    EXPECT_EQ(Shown(Coins), 100);
    EXPECT_EQ(Shown(Gems), 5);
}

TEST_F(RewardsTest, WhatCannotBePaidStaysUnclaimed)
{
    const auto bundle = CoinsAndGems();
    const auto hero = std::make_shared<Hero>();
    const auto stones = ToRewardInstance({&Stones, 3});
    bundle->AddReward(hero).AddReward(stones);
    UpdatedCurrencies updated;
    EXPECT_FALSE(Claimer.TryClaimSilently(*bundle, true, updated));
    EXPECT_EQ(Purse->GetIntCurrencyPocket(Coins)->Value(), 0);
    for (int i = 0; i < 2; ++i)
        EXPECT_FALSE(Claimer.TryClaim(*bundle));
    EXPECT_EQ(Shown(Coins), 100);
    EXPECT_FALSE(bundle->IsClaimed() || hero->IsClaimed() || stones->IsClaimed());
}

TEST_F(RewardsTest, PaysWhatIsLeftOfADamagedBundle)
{
    MultiRewardInstance bundle;
    bundle.Rewards = {nullptr, ToRewardInstance({&Coins, 10})};
    EXPECT_TRUE(Claimer.CanBeFullyClaimed(bundle));
    EXPECT_TRUE(Claimer.TryClaim(bundle));
    EXPECT_EQ(Shown(Coins), 10);
}

TEST_F(RewardsTest, MultipliesAndRoundsHalvesToEven)
{
    const auto bundle = CoinsAndGems();
    MultiplyCurrencies(bundle, 1.5f, false);
    EXPECT_EQ(engine::ToJson(*bundle),
              R"({"clmd":false,"rews":[{"$type":"crcIRew","clmd":false,"UID":"coins","V":150},)"
              R"({"$type":"multiRew","clmd":false,"rews":[{"$type":"crcIRew","clmd":false,"UID":"gems","V":5}]}]})");
    const RewardHandle three = ToRewardInstance({&Coins, 3});
    MultiplyCurrencies(three, 1.5f, false);
    EXPECT_EQ(ExtractCurrencyRewards(three).at(0)->GetCurrencyAmount().GetID(), "coins");
    EXPECT_EQ(dynamic_cast<CurrencyIntRewardInstance&>(*three).CurrencyAmount.Value, 4);
}

} // namespace
