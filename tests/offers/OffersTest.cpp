#include "economy/CurrencyManager.h"
#include "economy/rewards/CurrencyRewards.h"
#include "engine/content/Content.h"
#include "engine/content/Instantiate.h"
#include "foundation/remote/RemoteConfigFetcher.h"
#include "level/heroes/SkarnHeroManager.h"
#include "money/exchange/VCExchangeButton.h"
#include "offers/HexSpecialOfferManager.h"
#include "offers/OfferManager.h"
#include "offers/ShortcutOfferController.h"
#include "progress/GlobalData.h"
#include "services/ServicesGame.h"
#include "services/timers/LocalTimerManager.h"
#include "skarn/GameContent.h"

#include <gmock/gmock.h>

using namespace skarn;
using testing::ElementsAre;

namespace
{

constexpr std::int64_t Hour = 3600;

/// The game's own offers.
class OffersTest : public testing::Test, protected ServicesGame
{
protected:
    OffersTest() : ServicesGame(false)
    {
        OpenGameContent();
        engine::Instantiate(*engine::Content::Get().FindTemplate("Economy"));
        engine::Instantiate(*engine::Content::Get().FindTemplate("LiveServices"));
        engine::SceneObject& offers = engine::Instantiate(*engine::Content::Get().FindTemplate("Offers"));
        Offers = offers.GetComponentInChildren<OfferManager>();
        Special = offers.GetComponentInChildren<HexSpecialOfferManager>();
        AddCampaign();
        Frames(2);
    }

    static const vexa::CurrencyDefinitionInt* Currency(const char* name)
    {
        return engine::Content::Get().Find<vexa::CurrencyDefinitionInt>(name);
    }
    static void Give(const char* currency, std::int32_t count)
    {
        vexa::AGame::Service<vexa::ICurrencyManager>()->AddCurrency(currency, count, vexa::DirtyFlag::Manual);
    }
    static void Pass(std::int64_t seconds)
    {
        engine::Clock& clock = engine::Clock::Get();
        clock.SetManual(clock.UtcTicks() + seconds * engine::TimeSpan::TicksPerSecond);
        Frames(20, 0);
    }

    OfferManager* Offers = nullptr;
    HexSpecialOfferManager* Special = nullptr;
};

TEST_F(OffersTest, TheSmallestThatIsEnoughFitsBest)
{
    Add<SkarnHeroManager>();
    struct Case
    {
        const char* Missing;
        std::int32_t Amount;
        const char* Offer;
        std::int32_t Price;
    };
    for (const Case& each :
         {Case{"Coins", 1, "coins_600", 20}, Case{"Coins", 600, "coins_600", 20}, Case{"Coins", 601, "coins_1800", 50},
          Case{"Coins", 90000, "coins_5000", 120}, Case{"ManaPotions", 1, "potion_1", 15},
          Case{"FoxPieces", 11, "gems_to_pieces_fox_25", 45}, Case{"OwlPieces", 500, "gems_to_pieces_owl_120", 180}})
    {
        const auto offer = Offers->TryGetCurrencyOffer({Currency(each.Missing), each.Amount});
        ASSERT_TRUE(offer) << each.Missing;
        EXPECT_EQ(offer->OfferID(), each.Offer);
        EXPECT_EQ(Offers->GetVirtualCurrencyOffer(each.Offer)->GetPrice().Value, each.Price);
    }
    EXPECT_FALSE(Offers->TryGetCurrencyOffer({Currency("Gems"), 1}));

    const auto potion = [this] { return Offers->TryGetCurrencyOffer({Currency("ManaPotions"), 1})->OfferID(); };
    Give("coins", 5000);
    EXPECT_EQ(potion(), "potion_coins") << "the one that he can pay";
    Give("gems", 15);
    EXPECT_EQ(potion(), "potion_1");
}

/// Price and reward change hands together or not at all.
TEST_F(OffersTest, AButtonSwapsOrSaysWhatIsMissing)
{
    auto& button = Add<VCExchangeButton>(
        [](VCExchangeButton& made)
        {
            made.SetExchangeOfferID("potion_1");
            made.Button = &made.GetSceneObject().AddComponent<engine::Button>();
        });
    std::vector<std::string> taken;
    button.OnOfferConsumedEvent.Add(nullptr, [&](IOfferConsumer&, const std::string& id) { taken.push_back(id); });
    button.OnShowView(nullptr);
    vexa::Wallet& wallet = *vexa::AGame::Service<vexa::ICurrencyManager>()->GlobalWallet();
    wallet.AddCurrency<std::int32_t>("gems", 40, vexa::DirtyFlag::Manual);
    for (int i = 0; i < 4; ++i)
        button.Button->Press();
    EXPECT_EQ(wallet.GetIntCurrencyPocket("gems")->Value(), 10);
    EXPECT_EQ(wallet.GetIntCurrencyPocket("mana_potion")->Value(), 2);
    EXPECT_THAT(taken, ElementsAre("potion_1", "potion_1"));

    button.SetExchangeOfferID("nobody knows");
    EXPECT_FALSE(button.Button->IsInteractable());
}

/// Each time less, then nothing, until the timer has run out.
TEST_F(OffersTest, ShortcutsGiveLessEachTime)
{
    DiminishingTimedOfferDefinition offer;
    offer.TimerPreset = engine::Content::Get().Find<vexa::TimerPreset>("VideoCoins");
    offer.OfferBaseID = "video_coins";
    offer.Rewards = {{Currency("Coins"), 150}, {Currency("Coins"), 100}, {Currency("Coins"), 50}};
    std::vector<std::string> taken;
    const auto take = [&]
    {
        const vexa::OfferInstance instance = offer.CreateOfferInstance();
        if (instance.OfferID.empty())
            return taken.emplace_back("-");
        offer.OfferConsumed(instance.OfferID);
        const auto& reward = dynamic_cast<const vexa::CurrencyIntRewardInstance&>(*instance.RewardInstance);
        return taken.emplace_back(fmt::format("{} {}", instance.OfferID, reward.CurrencyAmount.Value));
    };
    for (int i = 0; i < 4; ++i)
        take();
    Pass(3 * Hour);
    take();
    vexa::AGame::Service<vexa::ITimerManager>()->ChangeActiveTimerParam("VideoCoins", "nonsense");
    take();
    EXPECT_THAT(taken, ElementsAre("video_coins_0 150", "video_coins_1 100", "video_coins_2 50", "-",
                                   "video_coins_0 150", "-"));
}

TEST_F(OffersTest, SpecialOffersComeAndGo)
{
    MainCampaignSO& campaign = *GlobalData::MainCampaignData();
    for (int level = 0; level < 14; ++level)
        campaign.SetCampaignLevelData({level, {1}});
    EXPECT_FALSE(Special->TryStartOffer());
    EXPECT_FALSE(Special->GetActiveOffer());
    campaign.SetCampaignLevelData({14, {1}});
    EXPECT_FALSE(Special->TryStartOffer()) << "he can't pay it";
    Give("gems", 40);
    Special->SetPlayerBusy(true);
    Special->TryStartOrShowOffer();
    EXPECT_FALSE(Special->GetActiveOffer());
    Special->SetPlayerBusy(false);

    // What is on at the end of each of the first days.
    std::vector<std::string> days;
    for (int day = 0; day < 9; ++day)
    {
        Special->TryStartOrShowOffer();
        days.push_back(Special->GetActiveOffer() ? Special->GetActiveOffer()->OfferID() : "-");
        Pass(24 * Hour + 60);
    }
    EXPECT_THAT(days, ElementsAre("pack_hedgehog", "-", "-", "-", "-", "-", "-", "pack_frog", "-"));
}

/// A clock that was a year ahead for a while keeps nothing away.
TEST_F(OffersTest, SpecialOffersForgetTheFuture)
{
    for (int level = 0; level < 15; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {1}});
    Give("gems", 40);
    Pass(365 * 24 * Hour);
    Special->TryStartOffer();
    ASSERT_TRUE(Special->GetActiveOffer());
    Pass(-365 * 24 * Hour);
    Pass(24 * Hour);
    EXPECT_FALSE(Special->GetActiveOffer());
    Special->TryStartOffer();
    EXPECT_TRUE(Special->GetActiveOffer());
}

/// Whoever saved one before they had prices of their own can still buy it.
TEST_F(OffersTest, ABundleOfAnOlderGameStaysForSale)
{
    const auto pack =
        std::make_shared<SpecialOfferRewardPack>("pack_frog", 192.0f, 24.0f, 50, vexa::CurrencyAmountInt(), nullptr);
    GlobalData::ApplicationData().SpecialOffersSO.SetActiveRewardPack(pack);
    Add<HexSpecialOfferManager>([&](auto& made) { made.Config = Special->Config; });
    Frames(1);
    EXPECT_EQ(pack->Price().Value, 40);
}

/// What a server says by mistake changes nothing.
TEST_F(OffersTest, NonsenseFromOutsideChangesNothing)
{
    struct Remote : vexa::IRemoteConfigService
    {
        std::string Text;
        void Fetch(std::chrono::seconds, std::function<void(bool)> onDone) override { onDone(true); }
        void Activate() override {}
        std::string Value(const std::string& key) const override { return key == "special_offers" ? Text : ""; }
    };
    const std::string offer = R"({"$type":"Monetization.SpecialOffers.SpecialOfferDefinition, Game","ID":"new",)";
    const std::pair<std::string, bool> cases[] = {
        {"", false},
        {"offers!", false},
        {"[1, 2]", false},
        {R"({"shared":{"min_delay_hrs":-1}})", false},
        {R"({"shared":{"min_delay_hrs":"soon"}})", false},
        {R"({"offerGens":[{"$type":"SavingSettings"}]})", false},
        {R"({"offerGens":[{"$type":"NoSuchClass"}]})", false},
        {R"({"offerGens":[)" + offer + R"("discount":400}]})", false},
        {R"({"offerGens":[)" + offer + R"("duration":1e30}]})", false},
        {R"({"offerGens":[)" + offer + R"("duration":2}]})", false}, // Nobody knows its price.
        {R"({"offerGens":[)" + offer +
             R"("duration":2,"discount":20,"Price":{"UID":"gems","V":9},"CurrencyRewardDefinition":{"Rews":[)"
             R"({"$type":"crcIRewDef","UID":"coins","V":7}]}}]})",
         true},
    };
    for (const auto& [text, fits] : cases)
    {
        SCOPED_TRACE(text);
        const engine::LogCapture log;
        auto service = std::make_unique<Remote>();
        service->Text = text;
        vexa::RemoteConfigFetcher::SetService(std::move(service));
        vexa::RemoteConfigFetcher::Fetch();
        Frames(1);
        auto& manager = Add<HexSpecialOfferManager>([](auto& made) { made.FirstOfferAfterLevelCount = 1; });
        Frames(1);
        EXPECT_EQ(manager.Config.SpecialOffersGenerators.size(), fits ? 1u : 0u);
        EXPECT_EQ(log.Lines().size(), fits || text.empty() ? 0u : 1u) << testing::PrintToString(log.Lines());
        if (fits)
        {
            const auto pack = manager.Config.SpecialOffersGenerators[0]->CreateSpecialOfferPack();
            EXPECT_EQ(vexa::ExtractCurrencyRewards(pack->RewardInstance()).size(), 1u);
        }
        engine::DestroyNow(&manager.GetSceneObject());
    }
}

} // namespace
