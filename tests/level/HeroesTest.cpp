#include "economy/CurrencyManager.h"
#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/app/FrameLoop.h"
#include "engine/content/Content.h"
#include "engine/content/Instantiate.h"
#include "level/heroes/SkarnHeroManager.h"
#include "level/heroes/SkarnHeroNotificationManager.h"
#include "level/SkarnGame.h"
#include "skarn/GameContent.h"
#include "support/SaveFolder.h"

#include <gtest/gtest.h>

using namespace skarn;
using vexa::DirtyFlag;

namespace
{

/// The game's own heroes, and what it costs to have them.
class HeroesTest : public testing::Test, protected SaveFolder
{
protected:
    HeroesTest() : SaveFolder(false) { Begin(); }

    void Begin()
    {
        OpenGameContent();
        engine::SceneObject::Create("Game").AddComponent<SkarnGame>();
        for (const char* name : {"Economy", "Campaign"})
            engine::Instantiate(*engine::Content::Get().FindTemplate(name));
        engine::FrameLoop::Get().Run(0.1);
    }
    static SkarnHeroManager& Heroes() { return *vexa::AGame::Service<SkarnHeroManager>(); }
    static void Pay(const char* currency, int amount)
    {
        vexa::AGame::Service<vexa::ICurrencyManager>()->AddCurrency(std::string(currency), std::int32_t(amount),
                                                                    DirtyFlag::OnEndOfFrame);
    }
};

TEST_F(HeroesTest, TellWhatHasBecomeAffordable)
{
    auto& news = *Heroes().HeroNotification;
    const auto shown = [&news]
    {
        const UpgradesPossible any = news.IsPossibleNewUpgrade();
        return std::string(any.PossibleUpgrade ? "upgrade " : "") + (any.PossibleUnlock ? "unlock" : "");
    };
    EXPECT_EQ(shown(), "");
    Pay("coins", 100);
    Pay("pieces_fox", 10);
    EXPECT_EQ(shown(), "upgrade ") << "the first five levels pay for the first one";
    news.SetPlayerChecked("fox");
    Pay("coins", 50);
    EXPECT_EQ(shown(), "") << "the player knows";
    Pay("coins", 50);
    EXPECT_EQ(shown(), "unlock");
    Pay("coins", -150);
    EXPECT_EQ(shown(), "");
    Pay("coins", 50);
    EXPECT_EQ(shown(), "upgrade ") << "it was out of reach meanwhile";

    const SkarnPlayerHeroPreset& fox = *Heroes().GetCurrentHero();
    const auto missing = fox.GetMissingCurrencyAmountsForUpgrade(*vexa::AGame::Service<vexa::ICurrencyManager>(), 3);
    ASSERT_EQ(missing->size(), 2);
    EXPECT_EQ(missing->at(0).Value, 20);
    EXPECT_EQ(missing->at(1).Value, 350);
    EXPECT_FALSE(
        fox.GetMissingCurrencyAmountsForUpgrade(*vexa::AGame::Service<vexa::ICurrencyManager>(), 5).has_value());
}

TEST_F(HeroesTest, AreRewards)
{
    EXPECT_EQ(Heroes().GetCurrentHero()->HeroId, "fox");
    EXPECT_EQ(Heroes().GetUnlockedHeroesCount(), 1);
    HeroUnlockRewardDefinition definition;
    definition.HeroPreset = Heroes().GetHeroByID("owl");
    const auto reward = definition.CreateReward();
    auto& payer = *vexa::AGame::Service<vexa::IGlobalCurrencyClaimer>();
    const SkarnHeroNotificationManager& news = *Heroes().HeroNotification;
    Pay("coins", 700);
    EXPECT_TRUE(news.IsPossibleNewUpgrade("owl").PossibleUnlock);
    EXPECT_TRUE(payer.TryClaim(*reward));
    EXPECT_FALSE(news.IsPossibleNewUpgrade("owl").PossibleUnlock) << "no one buys whom he has";
    EXPECT_FALSE(payer.TryClaim(*reward)) << "once";
    SkarnPlayerHeroPreset stranger;
    stranger.HeroId = "bear";
    definition.HeroPreset = &stranger;
    EXPECT_FALSE(payer.TryClaim(*definition.CreateReward()));

    Heroes().ChangeToHero("owl");
    engine::FrameLoop::Get().Run(0.1);
    StartAgain();
    Begin();
    EXPECT_EQ(Heroes().GetCurrentHero()->HeroId, "owl");
    EXPECT_EQ(Heroes().GetUnlockedHeroesCount(), 2);
}

} // namespace
