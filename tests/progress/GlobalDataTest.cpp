#include "progress/GlobalData.h"
#include "core/DefaultGame.h"
#include "engine/base/Context.h"
#include "engine/base/MainThread.h"
#include "engine/describe/Json.h"
#include "engine/object/SceneObject.h"
#include "foundation/remote/RemoteConfigFetcher.h"
#include "support/SaveFolder.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace skarn;

namespace
{

struct RemoteValues : vexa::IRemoteConfigService
{
    std::map<std::string, std::string> Values;

    void Fetch(std::chrono::seconds, std::function<void(bool)> onDone) override { onDone(true); }
    void Activate() override {}
    std::string Value(const std::string& key) const override
    {
        const auto found = Values.find(key);
        return found == Values.end() ? "" : found->second;
    }
};

class Worlds : public engine::Object, public IWorldSaves
{
public:
    std::vector<SaveFile> GetWorldSaves() const override { return {{"world0", "one"}, {"world1", ""}}; }
};

class GlobalDataTest : public testing::Test
{
protected:
    GlobalDataTest() { engine::SceneObject::Create("Game").AddComponent<vexa::DefaultGame>(); }

    SaveFolder Folder;
};

TEST_F(GlobalDataTest, RemoteValuesTuneTheApplicationData)
{
    struct Case
    {
        const char *Coins, *Vision;
        float Multiplier;
        VisionType Type;
        /// In the log.
        std::size_t Complaints;
    };
    // What makes no sense leaves what the last start received.
    for (const Case& each : {Case{"", "", 1, VisionType::radiusOne, 0}, Case{"2.5", "3", 2.5f, VisionType::all, 0},
                             Case{"much", "7", 2.5f, VisionType::all, 2}, Case{"-1", "", 2.5f, VisionType::all, 1},
                             Case{"1e6", "", 2.5f, VisionType::all, 1}, Case{"0", "1", 0, VisionType::radiusTwo, 0}})
    {
        SCOPED_TRACE(each.Coins);
        const engine::LogCapture log;
        auto service = std::make_unique<RemoteValues>();
        service->Values = {{"coin_reward_mult", each.Coins}, {"vision_type", each.Vision}};
        vexa::RemoteConfigFetcher::SetService(std::move(service));
        vexa::RemoteConfigFetcher::Fetch();
        GlobalData::ApplicationData();
        engine::MainThread::RunPosted();
        EXPECT_EQ(GlobalData::ApplicationData().CoinRewardMultiplier, each.Multiplier);
        EXPECT_EQ(GlobalData::ApplicationData().SelectedVisionType, each.Type);
        EXPECT_EQ(GlobalData::ApplicationData().FragmentRewardMultiplier, 1);
        EXPECT_EQ(log.Lines().size(), each.Complaints);
        GlobalData::ApplicationDS().Save();
        Folder.StartAgain();
    }
}

TEST_F(GlobalDataTest, EachWorldHasAFileOfItsOwn)
{
    EXPECT_EQ(GlobalData::MainCampaignData(), nullptr);
    Worlds worlds;
    vexa::AGame::RegisterService<IWorldSaves>(&worlds);
    EXPECT_EQ(GlobalData::GetWorldCampaignData(-1), nullptr);
    EXPECT_EQ(GlobalData::GetWorldCampaignData(2), nullptr);
    EXPECT_EQ(GlobalData::GetWorldCampaignData(0), GlobalData::MainCampaignData());
    EXPECT_NE(GlobalData::GetWorldCampaignData(1), GlobalData::MainCampaignData());
    EXPECT_TRUE(GlobalData::GetWorldCampaignData(1)->Save());
    EXPECT_TRUE(std::filesystem::exists(Folder.Path() / "world1.dat"));
    EXPECT_FALSE(std::filesystem::exists(Folder.Path() / "world0.dat"));
}

/// The names in players' files. What is new may come beside them.
TEST(SavedForms, StillHoldWhatPlayersHave)
{
    const auto expectKept = [](auto saved, const char* file)
    {
        engine::FromJson(file, saved);
        const nlohmann::json written = nlohmann::json::parse(engine::ToJson(saved));
        nlohmann::json both = written;
        both.merge_patch(nlohmann::json::parse(file));
        EXPECT_EQ(written, both);
    };
    expectKept(AppDataSO(),
               R"({"FirstRunTicks":1,"OpenCount":2,"LvlsPlayed":3,"CPage":4,"CWorld":1,"GiftProgressStars":5,)"
               R"("MuteA":true,"MuteM":true,"MuteE":true,"SpOf":{"shownSpOfTS":{"pack_fox":"2026-12-24T18:30:00"}},)"
               R"("nOfGifts":7,"vidCompl":8,"tutDone":true,"lvlAnimSpd":1,"CoinRewardMult":2,"FragRewardMult":3,)"
               R"("EnTime":{"rec":9,"s":10},"AppRated":true,"AppRateShownTicks":11,"VisionType":2,"PreregRew":true,)"
               R"("PreregShown":true,"lvlGift":12,"NewGiftStars":13})");
    expectKept(MainCampaignSO(), R"({"Lvls":[{"S":0,"BT":32767,"BS":0},{"S":3,"BT":12,"BS":140}],)"
                                 R"("Pages":[{"GiftClaimed":true}]})");
    expectKept(StatisticsSO(),
               R"({"ConvertedTiles":1,"ColectedCoins":2,"ColectedFragments":3,"SpentCoins":4,"SpentGems":5,)"
               R"("UsedManaPotions":6,"GiftsOpened":7,"ActivatedObjects":[{"Id":"Volcano","ActivatedCount":2}],)"
               R"("SpellCount":[{"HeroId":"Fox","SpellCount":1,"ContextCount":3}]})");
}

TEST(Statistics, CountForEachThingAndHero)
{
    StatisticsSO statistics;
    statistics.AddActivatedObjectsCount("Volcano");
    statistics.AddActivatedObjectsCount("Volcano");
    statistics.AddSpellCount("Fox", 1, 3);
    EXPECT_EQ(statistics.GetActivatedObjectsCount("Volcano"), 2);
    EXPECT_EQ(statistics.GetSpellContextCount("Fox"), 3);
    EXPECT_EQ(statistics.GetSpellContextCount("Owl"), 0);
}

TEST(Campaign, UnlocksLevelsAndPageGifts)
{
    MainCampaignSO campaign;
    EXPECT_TRUE(campaign.IsLevelUnlocked(0));
    EXPECT_FALSE(campaign.IsLevelUnlocked(1));
    campaign.InitializeLevelData(0);
    EXPECT_EQ(campaign.GetCompletedLevelsCount(), 0);
    EXPECT_EQ(campaign.GetDirtyFlag(), vexa::DirtyFlag::OnEndOfFrame);
    campaign.SetCampaignLevelData({0, {1, 9, 50}});
    EXPECT_EQ(campaign.GetCompletedLevelsCount(), 1);
    EXPECT_TRUE(campaign.IsLevelUnlocked(1));
    campaign.InitializeLevelData(0);
    EXPECT_EQ(campaign.TryGetCampaignLevelData(0)->Data.BestScore, 50);
    EXPECT_FALSE(campaign.TryGetCampaignLevelData(1));

    for (int level = 39; level >= 20; --level)
    {
        EXPECT_FALSE(campaign.TryGetPageData(1));
        campaign.SetCampaignLevelData({level, {3, 5, 100}});
    }
    // The second page is complete; the first one has an entry only because of it, and no gift.
    ASSERT_TRUE(campaign.TryGetPageData(1));
    EXPECT_FALSE(campaign.IsLowerPageGiftNotClaimed(1));
    EXPECT_TRUE(campaign.IsHigherPageGiftNotClaimed(0));
    campaign.SetGiftClaimed(1);
    EXPECT_FALSE(campaign.IsHigherPageGiftNotClaimed(0));
    EXPECT_FALSE(campaign.IsNotClaimedGiftForPageCompletion());
    for (int level = 0; level < 20; ++level)
        campaign.SetCampaignLevelData({level, {3, 5, 100}});
    EXPECT_TRUE(campaign.IsLowerPageGiftNotClaimed(1));
    EXPECT_FALSE(campaign.IsLowerPageGiftNotClaimed(0));
    EXPECT_TRUE(campaign.IsNotClaimedGiftForPageCompletion());
    EXPECT_EQ(campaign.GetNumberOfPageGiftClaimed(), 1);
    EXPECT_ANY_THROW(campaign.IsLevelCompleted(-1));
}

/// Somebody had a look at a later one.
TEST(Campaign, SkippedLevelsAreNeitherWonNorStarted)
{
    MainCampaignSO campaign;
    campaign.InitializeLevelData(69);
    EXPECT_EQ(campaign.GetCompletedLevelsCount(), 0);
    EXPECT_FALSE(campaign.TryGetLevelData(4));
    campaign.InitializeLevelData(4);
    EXPECT_TRUE(campaign.TryGetLevelData(4));
}

} // namespace
