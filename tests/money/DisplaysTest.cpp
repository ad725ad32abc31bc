#include "economy/CurrencyManager.h"
#include "economy/EconomyTypes.h"
#include "economy/rewards/CurrencyRewards.h"
#include "engine/describe/TypeRegistry.h"
#include "money/displays/CurrencyControllers.h"
#include "money/displays/CurrencyRewardsDisplay.h"
#include "services/ServicesGame.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

class DisplaysTest : public testing::Test, protected ServicesGame
{
protected:
    DisplaysTest()
    {
        vexa::RegisterEconomyTypes(engine::TypeRegistry::Get());
        Coins.UniqueID = "coins";
        Coins.IconColor = engine::Color(1, 0, 0, 1);
        Gems.UniqueID = "gems";
        auto& manager = Add<vexa::HexCurrencyManager>([&](auto& made) { made.CurrencyDefinitions = {&Coins, &Gems}; });
        Purse = manager.GlobalWallet();
    }

    template <class T>
    static T& AddDisplay()
    {
        T& display =
            Add<T>([](T& made) { made.TextField = &made.GetSceneObject().template AddComponent<engine::Label>(); });
        Frames(1);
        display.OnShowView(nullptr);
        return display;
    }

    vexa::CurrencyDefinitionInt Coins, Gems;
    vexa::Wallet* Purse = nullptr;
};

TEST_F(DisplaysTest, AnAmountIsWrittenAsTheDesignerWants)
{
    auto& display = AddDisplay<CurrencyDisplay>();
    EXPECT_EQ(display.TextField->Text(), "N/A");
    display.SetAmount(vexa::CurrencyAmountInt(&Coins, 1234567));
    EXPECT_EQ(display.TextField->Text(), "1,234,567");
    display.UseTextAdditions = true;
    display.Prefix = "+";
    display.AddCurrency(-1234517);
    EXPECT_EQ(display.TextField->Text(), "+50");
    EXPECT_EQ(display.GetFormattedValue(2500), "+2,500");
    display.AddCurrency(1.0);
    display.AddCurrency(2.0);
    EXPECT_EQ(display.TextField->Text(), "+3");
    display.SetAmount(vexa::CurrencyAmountInt(&Coins, 50), engine::Color(0, 1, 0, 1));
    EXPECT_EQ(display.TextField->GetColor(), engine::Color(0, 1, 0, 1));
    display.UpdateText = false;
    display.SetAmount(7);
    EXPECT_EQ(display.TextField->Text(), "+50");
    EXPECT_EQ(display.IntAmount(), 7);
}

/// It counts up when a reward arrives on the screen, not when it is booked.
TEST_F(DisplaysTest, AControllerFollowsWhatIsShown)
{
    auto& controller = AddDisplay<GlobalCurrencyController>();
    int changes = 0;
    controller.OnCurrencyChange.Add(nullptr, [&](ACurrencyController&) { ++changes; });
    controller.SetCurrencyDefinition(&Coins);
    EXPECT_EQ(controller.TextField->Text(), "0");
    const auto entry = Purse->AddCurrencySilent<std::int32_t>("coins", 20, vexa::DirtyFlag::Manual);
    EXPECT_EQ(controller.TextField->Text(), "0");
    entry.ApplyToDisplayValue();
    EXPECT_EQ(controller.TextField->Text(), "20");
    EXPECT_EQ(changes, 1);

    // Spent before it has arrived.
    const auto late = Purse->AddCurrencySilent<std::int32_t>("coins", 30, vexa::DirtyFlag::Manual);
    Purse->AddCurrency<std::int32_t>("coins", -40, vexa::DirtyFlag::Manual);
    EXPECT_EQ(controller.TextField->Text(), "0");
    late.ApplyToDisplayValue();
    EXPECT_EQ(controller.TextField->Text(), "10");
    Purse->AddCurrency<std::int32_t>("coins", 10, vexa::DirtyFlag::Manual);

    controller.OnHideView(nullptr);
    Purse->AddCurrency<std::int32_t>("coins", 5, vexa::DirtyFlag::Manual);
    EXPECT_EQ(controller.TextField->Text(), "20");
    controller.OnShowView(nullptr);
    EXPECT_EQ(controller.TextField->Text(), "25");
    controller.SetCurrencyDefinition(&Gems);
    EXPECT_EQ(controller.TextField->Text(), "0");
}

TEST_F(DisplaysTest, ARewardTakesAsManyDisplaysAsItNeeds)
{
    auto& rewards = Add<CurrencyRewardsDisplay>(
        [](CurrencyRewardsDisplay& made)
        {
            for (int i = 0; i < 3; ++i)
                made.RewardDisplays.push_back(&engine::SceneObject::Create("one").AddComponent<CurrencyDisplay>());
        });
    rewards.SetReward(vexa::ToRewardInstance({{&Coins, 5}, {&Gems, 3}}));
    std::vector<int> shown;
    for (const auto& each : rewards.RewardDisplays)
        shown.push_back(each->GetSceneObject().ActiveSelf() ? each->IntAmount() : 0);
    EXPECT_EQ(shown, (std::vector<int>{5, 3, 0}));
}

} // namespace
