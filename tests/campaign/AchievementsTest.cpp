#include "campaign/achievements/DailyRewards.h"
#include "campaign/achievements/SkarnAchievementManager.h"
#include "CampaignGame.h"
#include "economy/CurrencyManager.h"
#include "economy/rewards/CurrencyRewards.h"
#include "level/GeneratedLevel.h"
#include "level/heroes/SkarnHeroManager.h"
#include "progress/GlobalData.h"

using namespace skarn;

namespace
{

class AchievementsTest : public CampaignGame
{
protected:
    AchievementsTest() { FindManager(); }

    void FindManager()
    {
        Manager = dynamic_cast<SkarnAchievementManager*>(vexa::AGame::Service<AAchievementsManager>());
    }
    static void Change(const char* currency, std::int32_t by)
    {
        vexa::AGame::Service<vexa::ICurrencyManager>()->AddCurrency(std::string(currency), by,
                                                                    vexa::DirtyFlag::OnEndOfFrame);
    }
    bool CanClaim(const char* id) const
    {
        const LeveledAchievement* achievement = Manager->GetAchievement(id);
        return achievement && achievement->IsClaimable();
    }

    SkarnAchievementManager* Manager = nullptr;
};

TEST_F(AchievementsTest, EachStepIsClaimedOnceAndForGood)
{
    for (const LeveledAchievement& each : Manager->Achievements())
    {
        EXPECT_FALSE(each.Groups.empty()) << each.BaseID;
        EXPECT_FALSE(each.IsClaimable()) << each.BaseID;
        EXPECT_TRUE(Manager->TryGetCurrencyReward(each.AchievementLevels.size() - 1)) << each.BaseID;
    }
    Change("coins", 499);
    EXPECT_FALSE(CanClaim("CoinsFound_1"));
    Change("coins", 3000);
    EXPECT_TRUE(CanClaim("CoinsFound_1") && Manager->IsAchievementUnclaimed());
    EXPECT_TRUE(Manager->Claim("CoinsFound_1"));
    EXPECT_FALSE(Manager->Claim("CoinsFound_1"));
    EXPECT_FALSE(CanClaim("CoinsFound_2"));
    // Reached already; the next look finds it.
    EXPECT_EQ(Manager->CheckAchievements(), 1);
    EXPECT_TRUE(CanClaim("CoinsFound_2"));

    Frames(1);
    Restart();
    Begin();
    FindManager();
    EXPECT_FALSE(Manager->Claim("CoinsFound_1"));
    EXPECT_TRUE(Manager->Claim("CoinsFound_2"));
}

TEST_F(AchievementsTest, AreFoundAsSoonAsTheyAreReached)
{
    StatisticsSO& statistics = GlobalData::StatisticsData();
    Change("mana_potion", 5);
    Change("mana_potion", -2);
    EXPECT_TRUE(CanClaim("Potions_1"));
    Change("pieces_owl", 20);
    EXPECT_TRUE(CanClaim("Pieces_1"));
    Change("gems", -20);
    EXPECT_TRUE(CanClaim("Gems_1"));
    statistics.SetGiftsOpened(2);
    EXPECT_TRUE(CanClaim("Gifts_1"));

    for (int i = 0; i < 5; ++i)
        statistics.AddActivatedObjectsCount("geyser");
    statistics.AddSpellCount("fox", 4, 10);
    statistics.ConvertedTiles = 299;
    Manager->DoOnTurnEndedCheck();
    EXPECT_TRUE(CanClaim("Geysers_1") && CanClaim("SpellFox_1"));
    EXPECT_FALSE(CanClaim("Volcanos_1") || CanClaim("SpellOwl_1") || CanClaim("Land_1"));

    for (int i = 0; i < 5; ++i)
        GlobalData::MainCampaignData()->SetCampaignLevelData({i, {.Stars = 1}});
    Manager->DoOnLevelEndAchievementsCheck();
    EXPECT_TRUE(CanClaim("Wins_1"));

    auto& heroes = *vexa::AGame::Service<SkarnHeroManager>();
    heroes.UnlockHero(*heroes.GetHeroByID("owl"));
    EXPECT_TRUE(CanClaim("Heroes_1"));
}

TEST_F(AchievementsTest, AreReachedByPlaying)
{
    int levels = 0;
    for (; !CanClaim("Land_1") && levels < 10; ++levels)
    {
        GeneratedLevel level({.Size = {8, 10}, .Seed = levels + 1});
        while (!level.World->ConvertedAll())
        {
            level.Ask(GreedyMove(*level.World));
            level.PlayOut();
        }
    }
    EXPECT_EQ(levels, 4) << "three hundred cells";
    EXPECT_GE(GlobalData::StatisticsData().ConvertedTiles, 300);
}

TEST_F(AchievementsTest, AreLookedAtInTheirGroupsUntilTheLastStep)
{
    const std::string first = "CoinsFound_1";
    Manager->RemoveFromGroup(first, AchievementGroup::CoinsCollected);
    Change("coins", 500);
    EXPECT_FALSE(CanClaim("CoinsFound_1"));
    Manager->AddToGroup(first, AchievementGroup::CoinsCollected);
    Change("coins", 1);
    EXPECT_TRUE(CanClaim("CoinsFound_1"));

    std::vector<const LeveledAchievement*> gifts;
    ASSERT_TRUE(Manager->TryGetAchievementGroup(AchievementGroup::GiftsOpened, gifts));
    const std::size_t steps = gifts.front()->AchievementLevels.size();
    std::string id;
    for (std::size_t i = 0; i < steps; ++i)
    {
        id = gifts.front()->GetIdForSubAchievement(i);
        EXPECT_TRUE(Manager->IsInGroup(id, AchievementGroup::AllLocked)) << id;
        Manager->UnlockAchievement(id);
        if (i + 1 < steps)
            Manager->Claim(id);
    }
    EXPECT_FALSE(Manager->IsInGroup(id, AchievementGroup::AllLocked));
    Frames(1);
    Restart();
    Begin();
    FindManager();
    EXPECT_FALSE(Manager->TryGetAchievementGroup(AchievementGroup::GiftsOpened, gifts));
    EXPECT_TRUE(CanClaim(id.c_str()));
}

/// For things that are counted all the time.
TEST_F(AchievementsTest, MayBeLookedAtEveryFewFrames)
{
    struct Fast : AAchievementsManager
    {
        std::vector<LeveledAchievement> InitAchievements() const override
        {
            std::vector<LeveledAchievement> all;
            for (const std::string& group :
                 {AchievementGroup::LevelEachFrameGroup, AchievementGroup::Level15FramesGroup,
                  AchievementGroup::Level60FramesGroup})
            {
                all.emplace_back().BaseID = group;
                all.back().Groups = {group};
                all.back().AchievementLevels.resize(2);
            }
            return all;
        }
    };
    auto& manager = Add<Fast>();
    Frames(1);
    std::vector<std::pair<int, std::string>> reached;
    int frame = 1;
    int looks = 0;
    manager.OnAchievementUnlockedSignal.Add(nullptr, [&](const LeveledAchievement& each)
                                            { reached.emplace_back(frame, each.ID()); });
    manager.OnAchievementProgressCheckSignal.Add(nullptr, [&](const LeveledAchievement&) { ++looks; });
    for (; frame <= 60; ++frame)
        manager.DoEnterFrameCheck();
    using Reached = std::vector<std::pair<int, std::string>>;
    EXPECT_EQ(reached,
              (Reached{{1, "LevelEachFrameGroup_1"}, {15, "Level15FramesGroup_1"}, {60, "Level60FramesGroup_1"}}));
    EXPECT_EQ(looks, 3);

    // With its last step an achievement leaves the group by which it was looked up.
    manager.Claim("LevelEachFrameGroup_1");
    std::string checked;
    manager.OnAchievementCheckedSignal.Add(nullptr, [&](const std::string& group) { checked = group; });
    EXPECT_EQ(manager.CheckAchievements(manager.Achievements().front().Groups.front()), 1);
    EXPECT_EQ(checked, AchievementGroup::LevelEachFrameGroup);
    EXPECT_EQ(manager.JustUnlocked(), manager.UnlockedAchievements());
}

class OneADay : public ADailyRewardsManager
{
public:
    /// From a time when there were more rewards.
    std::int32_t Index = 7;

protected:
    std::int32_t RewardIndex() const override { return Index; }
    void SetRewardIndex(std::int32_t index) override { Index = index; }
    void SetRewardOpenedTicks(std::int64_t) override {}
    void Save() override {}
};

TEST_F(AchievementsTest, DailyRewardsComeOneAfterTheOther)
{
    auto& daily = Add<OneADay>(
        [](OneADay& made)
        {
            made.Timer = &engine::SceneObject::Create("timer").AddComponent<vexa::BaseTimerController>();
            made.Timer->SetTimerID("Daily");
            for (const std::int32_t gems : {3, 5})
            {
                auto reward = std::make_shared<vexa::CurrencyIntRewardDefinition>();
                reward->CurrencyAmount = {"gems", gems};
                made.DailyRewards.push_back(reward);
            }
        });
    Frames(2);
    const auto* gems = vexa::AGame::Service<vexa::ICurrencyManager>()->GetIntCurrencyPocket(std::string("gems"));
    vexa::UpdatedCurrencies updated;
    std::vector<bool> told;
    daily.OnClaimStateChangeSignal.Add(nullptr, [&](bool claimable) { told.push_back(claimable); });
    EXPECT_FALSE(daily.ClaimReward(updated));
    float wait = daily.InitialTimerDuration;
    for (const std::int32_t expected : {3, 8, 11})
    {
        engine::Clock& clock = engine::Clock::Get();
        clock.SetManual(clock.UtcTicks() + static_cast<std::int64_t>(wait + 1) * engine::TimeSpan::TicksPerSecond);
        Frames(20, 0);
        EXPECT_TRUE(daily.ClaimReward(updated));
        EXPECT_FALSE(daily.ClaimReward(updated));
        EXPECT_EQ(gems->Value(), expected);
        wait = daily.TimerDuration;
    }
    EXPECT_EQ(told, (std::vector{true, false, true, false, true, false}));
}

} // namespace
