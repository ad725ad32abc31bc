#include "economy/CurrencyManager.h"
#include "economy/EconomyTypes.h"
#include "engine/app/EngineTypes.h"
#include "engine/describe/TypeRegistry.h"
#include "foundation/FoundationTypes.h"
#include "money/flyins/CurrencyChunk.h"
#include "money/flyins/MultiCurrencyChunksManager.h"
#include "money/flyins/WalletChunks.h"
#include "money/MoneyTypes.h"
#include "money/overlay/DynamicCurrencyOverlay.h"
#include "services/ServicesGame.h"
#include "view/ViewTypes.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

class FlyInsTest : public testing::Test, protected ServicesGame
{
protected:
    FlyInsTest()
    {
        engine::TypeRegistry& types = engine::TypeRegistry::Get();
        engine::RegisterEngineTypes(types);
        vexa::RegisterFoundationTypes(types);
        vexa::RegisterEconomyTypes(types);
        vexa::RegisterViewTypes(types);
        RegisterMoneyTypes(types);
        Coins.UniqueID = "coins";
        Coins.InitialAmount = 100;
        Purse = Add<vexa::HexCurrencyManager>([&](auto& made) { made.CurrencyDefinitions = {&Coins}; }).GlobalWallet();
        Pocket = Purse->GetIntCurrencyPocket(Coins);
        {
            engine::BuildScope build;
            Chunk = &MakeRect("chunk", nullptr);
            auto& shown = Chunk->AddComponent<CurrencyChunk>();
            shown.Icon = &Chunk->AddComponent<engine::Image>();
            Chunk->SetActive(false);
        }
        Pocket->SignalOnCurrencyDisplayValueChange.Add(this, [this](auto&, const auto& change)
                                                       { Arrived.push_back(change.Difference()); });
    }

    static engine::SceneObject& MakeRect(const char* name, engine::SceneObject* parent)
    {
        return engine::SceneObject::Create(name, parent, std::make_unique<engine::RectTransform>());
    }

    template <class T>
    T& AddFlights()
    {
        engine::BuildScope build;
        T& made = MakeRect("flights", nullptr).template AddComponent<T>();
        made.AdditionPoolUniqueID = "additions";
        made.AdditionChunkTemplate = Chunk;
        made.SubtractionPoolUniqueID = "subtractions";
        made.SubtractionChunkTemplate = Chunk;
        if constexpr (requires { made.TweenTarget; })
            made.TweenTarget = &made.GetTransform();
        return made;
    }

    void Credit(std::int32_t amount)
    {
        Purse->AddCurrencySilent(Coins, amount, vexa::DirtyFlag::Manual).Animate(glm::vec3(1, 2, 0), 0);
    }
    bool AllIsShown() const { return Pocket->DisplayValue() == Pocket->Value(); }

    vexa::CurrencyDefinitionInt Coins;
    vexa::Wallet* Purse = nullptr;
    vexa::CurrencyPocketInt* Pocket = nullptr;
    engine::SceneObject* Chunk = nullptr;
    std::vector<std::int32_t> Arrived;
};

TEST_F(FlyInsTest, ACreditArrivesInChunks)
{
    auto& flights = AddFlights<GlobalCurrencyChunksManager>();
    flights.SetCurrencyDefinition(&Coins);
    flights.OnShowView(nullptr);
    Credit(25);
    Frames(40);
    EXPECT_EQ(Arrived, std::vector<std::int32_t>{});
    Frames(60);
    EXPECT_EQ(Arrived, (std::vector<std::int32_t>{3, 3, 3, 3, 3, 3, 3, 4}));
    Purse->SpendCurrencySilent(Coins, 7, vexa::DirtyFlag::Manual).Animate(std::nullopt, 0);
    EXPECT_EQ(Arrived.back(), -7);
    EXPECT_TRUE(AllIsShown());
}

/// However it ends, the shown balance is right afterwards, and whoever waits for the money is told.
TEST_F(FlyInsTest, WhatIsCutOffArrivesAtOnce)
{
    using End = std::function<void(GlobalMultiCurrencyChunksManager&)>;
    const std::vector<End> ends = {
        [](auto& flights) { flights.OnHideView(nullptr); },
        [](auto& flights) { flights.GetSceneObject().SetActive(false); },
        [](auto& flights) { engine::Destroy(&flights.GetSceneObject()); },
        [](auto& flights) { engine::Destroy(&flights); },
    };
    for (const End& end : ends)
    {
        auto& other = AddFlights<GlobalMultiCurrencyChunksManager>();
        other.OnShowView(nullptr);
        auto& flights = AddFlights<GlobalMultiCurrencyChunksManager>();
        flights.OnShowView(nullptr);
        Purse->AddCurrencySilent(Coins, 25, vexa::DirtyFlag::Manual);
        const auto done = flights.AnimateCurrency(25, other.GetTransform(), &Coins, glm::vec3(0), 0);
        Frames(50);
        EXPECT_FALSE(AllIsShown() || done->IsResolved());
        end(flights);
        Frames(2);
        EXPECT_TRUE(AllIsShown() && done->IsResolved());
        // The other one still has the chunks that both share.
        other.AnimateCurrency(3, other.GetTransform(), &Coins, glm::vec3(0), 0);
        Purse->AddCurrencySilent(Coins, 3, vexa::DirtyFlag::Manual);
        Frames(70);
        EXPECT_TRUE(AllIsShown());
        engine::Destroy(&other.GetSceneObject());
        Frames(1);
    }
}

TEST_F(FlyInsTest, WhereItFliesToMayGo)
{
    auto& flights = AddFlights<GlobalMultiCurrencyChunksManager>();
    flights.OnShowView(nullptr);
    auto& target = MakeRect("target", nullptr);
    Purse->AddCurrencySilent(Coins, 25, vexa::DirtyFlag::Manual);
    const auto done = flights.AnimateCurrency(25, target.GetTransform(), &Coins, glm::vec3(0), 0);
    Frames(30);
    engine::Destroy(&target);
    Frames(90);
    EXPECT_TRUE(AllIsShown() && done->IsResolved());
}

class OverlayTest : public FlyInsTest
{
protected:
    using State = DynamicCurrencyOverlayItem::State;

    OverlayTest()
    {
        engine::SceneObject* item = nullptr;
        {
            engine::BuildScope build;
            item = &MakeRect("item", nullptr);
            item->SetActive(false);
            auto& view = item->AddComponent<DynamicCurrencyOverlayItem>();
            view.CurrencyController = &item->AddComponent<GlobalCurrencyController>();
            view.AnimationTarget = &item->GetTransform();
            view.Layout = &item->AddComponent<AnimatedLayout>();
            view.Layout->FadeGroup = &item->AddComponent<engine::CanvasGroup>();
            view.Layout->AnimatedTransform = dynamic_cast<engine::RectTransform*>(&item->GetTransform());
        }
        auto& flights = AddFlights<GlobalMultiCurrencyChunksManager>();
        flights.OnShowView(nullptr);
        engine::BuildScope build;
        Row = &MakeRect("row", nullptr);
        Overlay = &Row->AddComponent<DynamicCurrencyOverlay>();
        Overlay->LeftParentTransform = Row;
        Overlay->OverlayItemTemplate = item;
        Overlay->ChunksManager = &flights;
        Overlay->LeftCurrencies = {&Coins};
    }

    /// The only item there is, told to be active as templates are.
    State ItemState() const
    {
        const auto* item = Row->GetComponentInChildren<DynamicCurrencyOverlayItem>(true);
        return item && item->GetSceneObject().ActiveSelf() ? item->CurrentState() : State::Hidden;
    }

    engine::SceneObject* Row = nullptr;
    DynamicCurrencyOverlay* Overlay = nullptr;
};

TEST_F(OverlayTest, AnItemStaysAsLongAsItIsWanted)
{
    Overlay->OnShowView(nullptr);
    Frames(1);
    Overlay->SetWindowCurrencies({&Coins});
    EXPECT_EQ(ItemState(), State::Showing);
    // Nobody wants it any more before it is there.
    Overlay->SetWindowCurrencies({});
    Frames(35);
    EXPECT_EQ(ItemState(), State::HideTimeOut);
    Overlay->SetWindowCurrencies({&Coins});
    EXPECT_EQ(ItemState(), State::Visible);
    Overlay->WillRequireCurrencies({});
    Frames(45);
    EXPECT_EQ(ItemState(), State::Hidden);
}

TEST_F(OverlayTest, NothingStaysOverAnotherScreen)
{
    Overlay->OnShowView(nullptr);
    Frames(1);
    Credit(25);
    Frames(50);
    Overlay->OnScreenChanged();
    EXPECT_TRUE(Overlay->IsAnimatingChunks());
    Frames(100);
    EXPECT_EQ(ItemState(), State::Hidden);
}

TEST_F(OverlayTest, MoneyThatMovesIsSeen)
{
    Overlay->OnShowView(nullptr);
    Frames(1);
    Credit(25);
    Frames(50);
    EXPECT_TRUE(Overlay->IsAnimatingChunks());
    Frames(60);
    EXPECT_TRUE(AllIsShown());
    EXPECT_FALSE(Overlay->IsAnimatingChunks());
    Frames(100);
    EXPECT_NE(ItemState(), State::Hidden);
    Frames(60);
    EXPECT_EQ(ItemState(), State::Hidden);

    Purse->SpendCurrency(Coins, 50, vexa::DirtyFlag::Manual);
    EXPECT_TRUE(Overlay->IsAnimatingChunks() && AllIsShown());
    Purse->SpendCurrencySilent(Coins, 5, vexa::DirtyFlag::Manual).Animate(std::nullopt, 0);
    EXPECT_TRUE(AllIsShown());
    Frames(85);
    EXPECT_FALSE(Overlay->IsAnimatingChunks());
}

} // namespace
