#include "hexmap/LevelTest.h"

#include "hexmap/brains/AIPlayerBrains.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/land/OwnedLand.h"
#include "hexmap/research/TechnologyPresets.h"
#include "hexmap/units/HexUnit.h"
#include "hexmap/units/WorldUnits.h"

using namespace vexa;
using namespace vexa::test;

namespace
{

class MatchWorld : public TestWorld
{
public:
    int Current = 2;
    int CurrentPlayerNumber() const override { return Current; }
};

/// The rules of a small strategy game: it carries out what the computer players ask for.
class MatchController : public AGameStateController
{
public:
    MatchWorld* TheWorld = nullptr;
    int Kills = 0;
    int Captures = 0;

    IGameWorld* World() const override { return TheWorld; }
    bool OnBackKeyPressed() override { return false; }
    int GetTotalIncomePerTurn(int) const override { return 0; }

    void Listen()
    {
        IMapEventAggregator& bus = *MapEventAggregator();
        bus.Register(this, &MatchController::Move);
        bus.Register(this, &MatchController::Attack);
        bus.Register(this, &MatchController::RaiseLevel);
        bus.Register(this, &MatchController::Capture);
        bus.Register(this, &MatchController::Use);
        bus.Register(this, &MatchController::Earn);
        bus.Register(this, &MatchController::Grow);
    }
    void Reveal(const ABaseUnit& unit) const
    {
        const int player = CastRootOwnerToPlayer(&unit)->PlayerNumber();
        for (TestCell* cell : TheWorld->Cells())
            if (unit.GetDistanceTo(cell) <= unit.BaseData()->ViewDistance())
                cell->SetRevealedForPlayer(player, true);
    }

protected:
    void StartGame() override {}
    void StartNextTurn() override
    {
        for (ABaseUnit* unit : GetOwnedUnits(*TheWorld, TheWorld->Current))
            unit->OnStartTurn(*TheWorld);
        for (BaseCity* city : GetOwnedEntitiesOfType<BaseCity>(*TheWorld->CurrentPlayer()))
        {
            city->OnStartTurn(*TheWorld);
            city->AddPopulation(2);
        }
    }
    int SelectNextPlayer() override
    {
        TheWorld->Current = 5 - TheWorld->Current;
        if (TheWorld->Current == 2)
            TheWorld->SetTurnNumber(TheWorld->TurnNumber() + 1);
        return TheWorld->Current;
    }
    void EndTurn() override
    {
        for (ABaseUnit* unit : GetOwnedUnits(*TheWorld, TheWorld->Current))
            unit->OnEndTurn(*TheWorld);
    }
    bool CheckEndGame() override
    {
        return TheWorld->TurnNumber() >= 40 ||
               GetCountOfOwnedEntitiesOfType<BaseCity>(*TheWorld->GetPlayerByItsNumber(2)) == 0 ||
               GetCountOfOwnedEntitiesOfType<BaseCity>(*TheWorld->GetPlayerByItsNumber(3)) == 0;
    }

private:
    void Move(const UnitMoveEvent& event)
    {
        ABaseUnit& unit = *event.Unit;
        ABaseCell& to = *event.CellPath->DestinationCell();
        ASSERT_FALSE(to.IsTaken());
        ASSERT_TRUE(unit.IsCellAccessible(to));
        ASSERT_LE(event.CellPath->MovementCost, unit.MovementPoints());
        ABaseCell& from = *unit.Cell();
        if (auto* city = from.GetCellEntityOfType<BaseCity>())
            city->SetSiegeTurn(-1, true);
        from.RemoveMapEntity(unit);
        unit.SetEntityLocation(&to);
        to.AddMapEntity(OwnedByItsObject<IMapEntity>(unit));
        unit.BaseData()->SetMovementPoints(unit.MovementPoints() - event.CellPath->MovementCost);
        Reveal(unit);
        auto* city = to.GetCellEntityOfType<BaseCity>();
        if (city && CastRootOwnerToPlayer(city) != CastRootOwnerToPlayer(&unit))
            city->SetSiegeTurn(TheWorld->TurnNumber(), true);
    }
    void Attack(const UnitAttackEvent& event)
    {
        ASSERT_TRUE(event.Attacker->DealDamage(*event.Target));
        event.Attacker->SpendActionPoint();
        if (!event.Target->IsDestroyed())
            return;
        ++Kills;
        event.Attacker->BaseData()->SetKillCount(event.Attacker->BaseData()->KillCount() + 1);
        event.Target->RemoveFromGameWorld();
    }
    void RaiseLevel(const UnitLevelUpEvent& event) { EXPECT_TRUE(event.Unit->LevelUp()); }
    void Capture(const CaptureCityByUnitEvent& event)
    {
        ++Captures;
        auto* city = event.CaptureByUnit->Cell()->GetCellEntityOfType<BaseCity>();
        CastRootOwnerToPlayer(event.CaptureByUnit)->RegisterOwnedEntity(*city, true);
        city->SetSiegeTurn(-1, true);
    }
    void Use(const UseTechnologyOnCellEvent& event)
    {
        Player& player = *TheWorld->GetPlayerByItsNumber(event.PlayerNumber);
        if (const auto costs = event.TechnologyPreset->UseCost(); !costs.empty())
        {
            ASSERT_TRUE(player.Wallet()->HasEnoughCurrency(costs.front()));
            player.Wallet()->SpendCurrency(costs.front(), DirtyFlag::Manual);
        }
        if (const auto* remove = dynamic_cast<const ARemoveMapObjectTechnologyPreset*>(event.TechnologyPreset))
            remove->ApplyTechnology(*TheWorld, *event.OnCell);
        else if (const auto* build = dynamic_cast<const BuildUnitTechnologyPreset*>(event.TechnologyPreset))
            Reveal(CreateNewUnit(*TheWorld, *build->UnlockedUnitPreset, *event.OnCell, event.OverrideOwner,
                                 Direction::N, nullptr));
    }
    void Earn(const AddCurrencyToPlayerEvent& event)
    {
        for (const auto& amount : event.CurrencyAmountsInt)
            TheWorld->GetPlayerByItsNumber(event.ToPlayerNumber)->Wallet()->AddCurrency(amount, DirtyFlag::Manual);
    }
    void Grow(const AddPopulationToCityEvent& event) { event.TargetCity->AddPopulation(event.Amount); }
};

class MatchTest : public LevelTest
{
protected:
    MatchTest()
    {
        Gold.UniqueID = "Gold";
        Gold.InitialAmount = 10;
        Land.TerrainTags = TerrainTag::Land;
        Hills.TerrainTags = TerrainTag::Land;
        Hills.MovementCost = 2;
        Water.TerrainTags = TerrainTag::Water;

        Stats.ForbiddenTerrain = TerrainTag::Water;
        Stats.MovementPoints = 3;
        Stats.LevelUpKills = 1;
        Stats.ViewDistance = 2;
        Soldier.LevelStats = {&Stats, &Stats};
        Soldier.CapableOfCityCapture = true;
        Soldier.BuildingLevelRequirement = 0;
        Soldier.BuildCost = {&Gold, 4};
        Barracks.UnlockedUnitPreset = &Soldier;
        Harvest.RemovableObjectPreset = &Fruit;
        Harvest.Population = {&Gold, 3};
        Boats.AllowUnitMovementOn = TerrainTag::Water;
        Tree.DefaultUnlockedTechnologyPresets = {&Barracks, &Harvest};
        Tree.DefaultAvailableResearchPresets = {&Sailing};
        Tree.ResearchItems.resize(1);
        Tree.ResearchItems[0].Preset = &Sailing;
        Tree.ResearchItems[0].BaseCost = {&Gold, 15};
        Tree.ResearchItems[0].Technologies.resize(1);
        Tree.ResearchItems[0].Technologies[0].Preset = &Boats;

        CityKind.CityLevelBonuses = {{.LevelUpPopulation = 6, .AdditionalUnitCap = 2},
                                     {.LevelUpPopulation = 12, .AdditionalUnitCap = 1}};
        CityKind.BaseEarningsPerLevel = {{&Gold, 2}};
        CityTasks.MinimumCurrencyLeft = {&Gold, 0};
        Brain.ResearchTaskBrain = &ResearchTasks;
        Brain.CityTaskBrain = &CityTasks;
        Brain.UnitTaskBrain = &UnitTasks;
    }

    void Found(Position2D at, TestPlayer& player)
    {
        TestCell& cell = *World->GetCell(at);
        auto record = std::make_shared<CityPersistentData>(World->GetNewUniqueEntityID());
        record->CityPreset = &CityKind;
        auto& city = engine::SceneObject::Create("city", &World->GetSceneObject()).AddComponent<BaseCity>();
        city.Initialize(record, cell);
        cell.AddMapEntity(OwnedByItsObject<IMapEntity>(city));
        player.RegisterOwnedEntity(city, true);
        for (const auto& neighbour : cell.GetCachedNeighbours())
            if (neighbour)
            {
                auto land = std::make_shared<OwnedLand>(
                    std::make_shared<OwnedLandPersistentData>(World->GetNewUniqueEntityID()), *neighbour);
                neighbour->AddMapEntity(land);
                city.RegisterOwnedEntity(*land, true);
            }
        auto fruit = std::make_shared<MapObject>();
        auto fruitRecord = std::make_shared<MapObjectPersistentData>();
        fruitRecord->Preset = &Fruit;
        ABaseCell& orchard = *cell.GetCachedNeighbours()[Direction::N];
        fruit->Initialize(&orchard, fruitRecord);
        orchard.AddMapEntity(fruit);
    }

    /// Gives the turn in which it ended; 0 when somebody waits for ever.
    int Play(std::int32_t seed)
    {
        engine::Random::SeedRun(seed);
        engine::Random random(seed);
        auto& world = engine::SceneObject::Create("match").AddComponent<MatchWorld>();
        World = &world;
        world.Currencies = {&Gold};
        world.MakeRecords(9, 9);
        for (const auto& record : world.Records)
        {
            const int kind = random.Next(8);
            record->Terrain.TerrainTilePreset = kind == 0 ? &Water : kind == 1 ? &Hills : &Land;
        }
        world.LoadWorld({Bus.get(), Sequencer.get()});
        for (int number = 2; number <= 3; ++number)
        {
            auto record = std::make_shared<PlayerPersistentData>(world.GetNewUniqueEntityID());
            record->PlayerNumber = record->TeamNumber = number;
            record->Brain = &Brain;
            record->ResearchTreePreset = &Tree;
            record->ResearchPersistentData = Tree.CreateResearchData();
            auto& player = engine::SceneObject::Create("side", &world.GetSceneObject()).AddComponent<TestPlayer>();
            player.Initialize(record, nullptr, world.WorldCurrencies(), &Relations);
            world.AddPlayer(&player);
            Found(number == 2 ? Position2D{2, 2} : Position2D{6, 6}, player);
        }

        auto& match = engine::SceneObject::Create("controller").AddComponent<MatchController>();
        match.TheWorld = &world;
        match.Listen();
        IntelligenceController intelligence(world.Players());
        match.OnPlayerChanged.Add(nullptr, [&](int player) { intelligence.OnPlayerChanged(player); });
        match.OnNextTurnStarted.Add(nullptr, [&](int player) { intelligence.OnNextTurnStarted(match, player); });
        Frame();
        match.InitializeGame();
        for (int frames = 0; !match.GameEnded() && frames < 20000; ++frames)
            Frame();
        Kills += match.Kills;
        Captures += match.Captures;
        for (int number = 2; number <= 3; ++number)
            Researched += world.GetPlayerByItsNumber(number)->AllowUnitMovementMask() == TerrainTag::Water;
        return match.GameEnded() ? std::max(world.TurnNumber(), 1) : 0;
    }

    CurrencyDefinitionInt Gold;
    TerrainTilePreset Land, Hills, Water;
    HexUnitPresetStats Stats;
    LandHexUnitPreset Soldier;
    MapObjectPreset Fruit;
    BuildUnitTechnologyPreset Barracks;
    GatherCityResourceTechnologyPreset Harvest;
    UnitMovementTechnologyPreset Boats;
    ResearchPreset Sailing;
    ResearchTree Tree;
    CityPreset CityKind;
    TeamRelationsManager Relations{EntityRelation::Enemy};
    BasicResearchTaskBrain ResearchTasks;
    BasicCityTaskBrain CityTasks;
    BasicUnitTaskBrain UnitTasks;
    NaiveAIBrain Brain;
    int Kills = 0;
    int Captures = 0;
    int Researched = 0;
};

TEST_F(MatchTest, ComputersPlayToTheEnd)
{
    for (int seed = 1; seed <= 200; ++seed)
    {
        ASSERT_GT(Play(seed), 0) << "with seed " << seed;
        TearDown();
        SetUp();
    }
    EXPECT_GT(Kills, 200);
    EXPECT_GT(Captures, 20);
    EXPECT_GT(Researched, 200);
}

} // namespace
