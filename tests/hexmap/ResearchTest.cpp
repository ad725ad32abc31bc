#include "hexmap/LevelTest.h"

#include "hexmap/research/AvailableResearchManager.h"
#include "hexmap/research/TechnologyPresets.h"

using namespace vexa;
using namespace vexa::test;

namespace
{

/// Two researches, and a player with 10 gold who knows nothing yet.
class ResearchTest : public LevelTest
{
protected:
    void SetUp() override
    {
        LevelTest::SetUp();
        Gold.UniqueID = "Gold";
        Gold.InitialAmount = 10;
        World->Currencies = {&Gold};
        Load(3, 3);
        World->Current = 2;

        Farming.TitleTerm = "Farming";
        Harvest.RemovableObjectPreset = &Fruit;
        Harvest.Population = {&Gold, 3};
        Tree.ResearchItems.resize(2);
        Tree.ResearchItems[0].Preset = &Farming;
        Tree.ResearchItems[0].BaseCost = {&Gold, 5};
        Tree.ResearchItems[0].Technologies.resize(1);
        Tree.ResearchItems[0].Technologies[0].Preset = &Harvest;
        Tree.ResearchItems[0].RevealsResearchPresets = {&Sailing};
        Tree.ResearchItems[1].Preset = &Sailing;
        Tree.ResearchItems[1].BaseCost = {&Gold, 20};
        // Back to where it began.
        Tree.ResearchItems[1].RevealsResearchPresets = {&Farming};
        Tree.DefaultAvailableResearchPresets = {&Farming};

        auto record = std::make_shared<PlayerPersistentData>(World->GetNewUniqueEntityID());
        record->PlayerNumber = 2;
        record->Brain = &World->Brain;
        record->ResearchTreePreset = &Tree;
        record->ResearchPersistentData = Tree.CreateResearchData();
        Side = &engine::SceneObject::Create("side").AddComponent<TestPlayer>();
        Side->Initialize(record, nullptr, World->WorldCurrencies(), nullptr);
        World->AddPlayer(Side);
    }

    CurrencyDefinitionInt Gold;
    MapObjectPreset Fruit;
    GatherCityResourceTechnologyPreset Harvest;
    ResearchPreset Farming, Sailing;
    ResearchTree Tree;
    TestPlayer* Side = nullptr;
};

TEST_F(ResearchTest, ThePlayerHearsHowMuchItCanResearch)
{
    auto& controller = engine::SceneObject::Create("controller").AddComponent<TestController>();
    controller.TheWorld = World;
    controller.GetSceneObject().AddComponent<AvailableResearchManager>();
    std::vector<int> counts;
    engine::Object listener;
    Bus->Register<AvailableResearchChangedEvent>(
        {&listener, [&](const auto& event) { counts.push_back(event.AvailableResearchCount); }});
    const auto earn = [&](int amount)
    { Side->Wallet()->AddCurrency(CurrencyAmountInt(&Gold, amount), DirtyFlag::Manual); };

    controller.OnNextTurnStarted.Dispatch(2);
    earn(15);
    Research& farming = *Side->ResearchTree->GetUnlockableResearch().front();
    farming.Unlock();
    Bus->Trigger(ResearchUnlockedEvent(&farming));
    EXPECT_EQ(counts, std::vector{1}) << "one for the other, so far";
    Side->Wallet()->SpendCurrency(CurrencyAmountInt(&Gold, 10), DirtyFlag::Manual);
    EXPECT_EQ(counts, (std::vector{1, 0}));

    // Everything is known, in a circle.
    Side->ResearchTree->GetUnlockableResearch().front()->Unlock();
    EXPECT_TRUE(Side->ResearchTree->GetUnlockableResearch().empty());

    World->GetPlayerByItsNumber(1)->Data->Brain = nullptr;
    controller.OnNextTurnStarted.Dispatch(1);
    counts.clear();
    earn(100);
    EXPECT_TRUE(counts.empty()) << "it is somebody else's turn";
}

TEST_F(ResearchTest, NothingIsTakenTwice)
{
    Harvest.OnlyOnOwnedCell = false;
    TestCell& cell = *World->GetCell({1, 1});
    const auto fruit = std::make_shared<MapObject>();
    const auto record = std::make_shared<MapObjectPersistentData>();
    record->Preset = &Fruit;
    fruit->Initialize(&cell, record);
    cell.AddMapEntity(fruit);
    EXPECT_TRUE(Harvest.IsValidFor(*World, cell));
    Harvest.ApplyTechnology(*World, cell);
    EXPECT_EQ(fruit->BaseCell(), &cell) << "it is seen until it has shrunk";
    EXPECT_FALSE(Harvest.IsValidFor(*World, cell));
    Frame();
    Frame();
    EXPECT_FALSE(fruit->BaseCell());
}

TEST_F(ResearchTest, TechnologiesSayWhatTheyGiveAndNeed)
{
    TechnologyLockedInfoPreset locked;
    locked.Term = "Needs {Research}";
    locked.Priority = 1;
    Harvest.HasInfo = true;
    Harvest.RelevantInfo = {"Gives {Reward}", 5};
    Harvest.LockedInfo = &locked;
    Research& farming = Side->ResearchTree->ResearchItems[0];
    const Technology& harvest = farming.Technologies[0];

    TechnologyInfoDictionary technologies;
    EXPECT_TRUE(Harvest.GetTechnologyWithInfo(harvest, technologies));
    EXPECT_EQ(technologies.GetTechList(Fruit), std::vector{&harvest});

    MapObjectInfoDictionary texts;
    Harvest.GetMapObjectRelevantInfo(farming, texts);
    const auto& list = texts.GetPriorityList(Fruit);
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0].Term, "Needs {Research}");
    EXPECT_EQ(list[0].LocalizeParams.at(0)->ParamName, "Research");
    EXPECT_EQ(list[0].LocalizeParams.at(0)->GetParamValue(), "Farming");
    EXPECT_EQ(list[1].LocalizeParams.at(0)->ParamName, "Reward");
    EXPECT_NE(list[1].LocalizeParams.at(0)->GetParamValue().find('3'), std::string::npos);

    farming.Unlock();
    PriorityList<UniversalTranslation> now;
    Harvest.GetCurrentInfoForObject(MapObject(), harvest, *World, now);
    ASSERT_EQ(now.size(), 1u);
    EXPECT_EQ(now[0].Term, "Gives {Reward}");

    // What it gives was worked out once.
    Harvest.Population.Value = 7;
    EXPECT_NE(Harvest.TryGetMainInfo()->LocalizeParams.at(0)->GetParamValue().find('3'), std::string::npos);
}

} // namespace
