#include "core/DefaultGame.h"
#include "economy/CurrencyManagerExternal.h"
#include "economy/EconomyTypes.h"
#include "economy/rewards/CurrencyRewards.h"
#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/app/FrameLoop.h"
#include "engine/describe/TypeRegistry.h"
#include "support/SaveFolder.h"

#include <gtest/gtest.h>

using namespace vexa;

namespace
{

/// Whoever has seen a reward has it in the next run, however this one ends.
TEST(CurrencyManager, KeepsWhatWasPaid)
{
    SaveFolder folder;
    CurrencyDefinitionInt coins;
    coins.UniqueID = "coins";
    coins.InitialAmount = 50;
    std::int32_t expected = 50;
    for (const bool async : {false, true, false})
    {
        RegisterEconomyTypes(engine::TypeRegistry::Get());
        engine::SceneObject::Create("Game").AddComponent<DefaultGame>();
        {
            engine::BuildScope build;
            auto& manager = engine::SceneObject::Create("Currencies").AddComponent<HexCurrencyManager>();
            manager.RegInGlobalManager = true;
            manager.UseAsyncLoad = async;
            manager.CurrencyDefinitions = {&coins};
        }
        auto* currencies = AGame::Service<ICurrencyManager>();
        while (!currencies->GlobalWallet())
            engine::FrameLoop::Get().Run(0.01);
        EXPECT_EQ(currencies->GetIntCurrencyPocket(coins)->Value(), expected);
        EXPECT_TRUE(AGame::Service<IGlobalCurrencyClaimer>()->TryClaim(*ToRewardInstance({&coins, 100})));
        EXPECT_TRUE(currencies->HasEnoughCurrency(CurrencyAmountInt(&coins, expected + 100)));
        currencies->SpendCurrency(CurrencyAmountInt(&coins, 10), DirtyFlag::OnEndOfFrame);
        engine::FrameLoop::Get().Run(0.01);
        folder.StartAgain();
        expected += 90;
    }
}

/// What the player has earned comes once, whether he takes it or the game is killed before.
TEST(CurrencyManager, PaysWhatItOwesOnce)
{
    SaveFolder folder;
    CurrencyDefinitionInt coins;
    coins.UniqueID = "coins";
    std::int32_t earned = 0;
    for (const bool takes : {true, false, false, true, true})
    {
        RegisterEconomyTypes(engine::TypeRegistry::Get());
        auto& game = engine::SceneObject::Create("Game");
        game.AddComponent<DefaultGame>();
        game.AddComponent<CurrencyDefinitions>().AvailableCurrencies = {&coins};
        {
            engine::BuildScope build;
            auto& manager = engine::SceneObject::Create("Currencies").AddComponent<HexCurrencyManager>();
            manager.RegInGlobalManager = true;
            manager.CurrencyDefinitions = {&coins};
        }
        for (int i = 0; i < 4; ++i)
            engine::FrameLoop::Get().Run(0.01);
        auto& currencies = *AGame::Service<ICurrencyManager>();
        EXPECT_EQ(currencies.GetIntCurrencyPocket(coins)->Value(), earned);
        const RewardHandle reward = ToRewardInstance({&coins, 10});
        currencies.Owe(reward);
        engine::FrameLoop::Get().Run(0.01);
        EXPECT_TRUE(!takes || AGame::Service<IGlobalCurrencyClaimer>()->TryClaim(*reward));
        engine::FrameLoop::Get().Run(0.01);
        folder.StartAgain();
        earned += 10;
    }
}

TEST(CurrencyManager, CarriesTheWalletToAnotherDevice)
{
    SaveFolder folder;
    CurrencyDefinitionInt coins, gems;
    coins.UniqueID = "coins";
    gems.UniqueID = "gems";
    gems.InitialAmount = 7;
    std::string carried;
    for (const std::int32_t owned : {30, 5})
    {
        RegisterEconomyTypes(engine::TypeRegistry::Get());
        engine::SceneObject::Create("Game").AddComponent<DefaultGame>();
        CurrencyManagerExternal* manager = nullptr;
        {
            engine::BuildScope build;
            manager = &engine::SceneObject::Create("Currencies").AddComponent<CurrencyManagerExternal>();
            manager->CurrencyDefinitions = {&coins};
            if (!carried.empty())
                manager->CurrencyDefinitions.emplace_back(&gems);
        }
        Wallet& wallet = *manager->GlobalWallet();
        wallet.SetCurrency(coins, owned, DirtyFlag::Manual);
        EXPECT_FALSE(manager->ExternalLoadData("{}}"));
        EXPECT_EQ(wallet.GetIntCurrencyPocket(coins)->Value(), owned);
        if (carried.empty())
            carried = manager->ExternalSaveData();
        EXPECT_TRUE(manager->ExternalLoadData(carried));
        EXPECT_EQ(wallet.GetIntCurrencyPocket(coins)->DisplayValue(), 30);
        wallet.AddCurrency(coins, 1, DirtyFlag::Manual);
        EXPECT_EQ(wallet.GetIntCurrencyPocket(coins)->Value(), 31);
        folder.StartAgain();
    }
}

} // namespace
