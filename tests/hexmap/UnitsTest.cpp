#include "hexmap/UnitsTest.h"

#include "hexmap/cities/BaseCityGraphic.h"
#include "hexmap/land/OwnedLand.h"
#include "hexmap/research/TechnologyPresets.h"
#include "hexmap/TestGraphics.h"
#include "hexmap/units/ATransportUnit.h"

#include <map>

using namespace vexa;
using namespace vexa::test;

namespace
{

/// What the way to each cell costs, found by letting costs fall until none does.
std::map<const ABaseCell*, int> CostsFrom(const HexUnit& unit, const std::vector<TestCell*>& cells)
{
    std::map<const ABaseCell*, int> costs{{unit.Cell(), 0}};
    for (bool changed = true; changed;)
    {
        changed = false;
        for (const TestCell* cell : cells)
            if (costs.contains(cell))
                for (const auto& next : cell->GetCachedNeighbours())
                    if (next && unit.IsCellAccessible(*next) && unit.IsCellTraversable(*next, *cell))
                        if (const int cost = costs[cell] + next->MovementCost();
                            !costs.contains(next.Get()) || cost < costs[next.Get()])
                        {
                            costs[next.Get()] = cost;
                            changed = true;
                        }
    }
    return costs;
}

TEST_F(UnitsTest, PathsAreTheCheapest)
{
    for (int seed = 1; seed <= 8; ++seed)
    {
        LoadGround(14, seed);
        HexUnit& unit = Place({6, 6}, 0);
        Place({6, 8}, 0);
        Place({5, 6}, 1);
        Place({7, 7}, 1);
        const ABaseCell* origin = unit.Cell();
        const auto costs = CostsFrom(unit, World->Cells());
        const auto all = World->IGameWorldState::Cells();
        const CellPaths paths = unit.CachePathsInDistance(12, false);
        for (const ABaseCell* cell : all)
        {
            const auto cost = costs.find(cell);
            const bool isReached = cell != origin && cost != costs.end();
            const CellPath* path = paths.Find(cell);
            ASSERT_EQ(path != nullptr, isReached && !cell->IsTaken() && cost->second <= 12);
            if (path)
            {
                EXPECT_EQ(path->MovementCost, cost->second);
                EXPECT_EQ(path->DestinationCell(), cell);
                EXPECT_LE(unit.GetPathTowards(*path).MovementCost, 8);
            }
            const CellPath anyLength = unit.FindCellPath(all, *cell);
            EXPECT_EQ(anyLength.Path.empty(), !isReached);
            EXPECT_EQ(anyLength.MovementCost, isReached ? cost->second : 0);
        }
        unit.CreateCachedPaths(1, false);
        unit.SetEntityLocation(World->GetCell({0, 0}));
        EXPECT_FALSE(unit.GetCurrentCachedPaths()) << "they began where it stood";
        TearDown();
        SetUp();
    }
}

class Wall : public MapObject, public ICellMovableModifier
{
public:
    MoveEffect IsCellAccessible(const ICellMovable&) const override { return MoveEffect::Forbidden; }
    MoveEffect IsCellMovableTo(const ICellMovable&) const override { return MoveEffect::Unchanged; }
    MoveEffect IsCellTraversable(const ICellMovable&, const ABaseCell&) const override { return MoveEffect::Unchanged; }
};

TEST_F(UnitsTest, WallsEndNearAndFarWays)
{
    LoadGround(5, 1);
    for (TestCell* cell : World->Cells())
        cell->Data->Terrain.TerrainTilePreset = &Ground[0];
    const HexUnit& unit = Place({0, 0}, 0);
    const TestCell& beyond = *World->GetCell({4, 0});
    const auto cells = World->IGameWorldState::Cells();
    EXPECT_EQ(unit.FindPath(cells, beyond).size(), 4u);
    for (int row = 0; row < 5; ++row)
        World->GetCell({2, row})->AddMapEntity(std::make_shared<Wall>());
    EXPECT_FALSE(unit.CachePathsInDistance(99, false).Find(&beyond));
    EXPECT_TRUE(unit.FindPath(cells, beyond).empty());
}

TEST_F(UnitsTest, FightUntilOneIsGone)
{
    LoadGround(5, 1);
    HexUnit& attacker = Place({2, 2}, 0);
    HexUnit& defender = Place({2, 3}, 1);
    EXPECT_EQ(defender.GetFinalDamageFrom(attacker, 4), 3);
    attacker.Data()->SetHitPoints(5, false);
    EXPECT_EQ(defender.GetFinalDamageFrom(attacker, 4), 2);
    EXPECT_TRUE(attacker.SpendActionPoint());
    EXPECT_EQ(attacker.MovementPoints(), 0);

    for (int strikes = 0; !defender.IsDestroyed() && strikes < 20; ++strikes)
        EXPECT_TRUE(attacker.DealDamage(defender));
    ASSERT_TRUE(defender.IsDestroyed());
    defender.RemoveFromGameWorld();
    EXPECT_FALSE(World->GetCell({2, 3})->IsTaken());
    EXPECT_EQ(GetEnemyUnits(*World, 2, false).size(), 0u);
    EXPECT_EQ(GetOwnedUnits(*World, 2).size(), 1u);
    Frame();
}

TEST_F(UnitsTest, CitiesGrowWithWhatIsLeftOver)
{
    LoadGround(3, 1);
    CityPreset preset;
    preset.CityLevelBonuses = {{.LevelUpPopulation = 10}, {.LevelUpPopulation = 20}};
    auto record = std::make_shared<CityPersistentData>(World->GetNewUniqueEntityID());
    record->CityPreset = &preset;
    record->PopulationProgress = 4;
    auto& city = engine::SceneObject::Create("city").AddComponent<BaseCity>();
    city.Initialize(record, *World->GetCell({1, 1}));
    int changes = 0;
    city.OnDataChanged.Add(&city, [&](BaseCity&) { ++changes; });
    Sides[0]->RegisterOwnedEntity(city, true);
    EXPECT_EQ(changes, 1) << "a new owner";
    city.AddPopulation(30);
    EXPECT_EQ(city.Level(), 2);
    EXPECT_EQ(city.PopulationProgress(), 4);
    EXPECT_EQ(city.TotalPopulation(), 30);
    // One that costs nothing does not go on for ever.
    preset.CityLevelBonuses = {{.LevelUpPopulation = 0}};
    city.AddPopulation(1);
    EXPECT_EQ(city.Level(), 2);
}

TEST_F(UnitsTest, EverySiegeTakesATurn)
{
    LoadGround(3, 1);
    Preset.CapableOfCityCapture = true;
    CityPreset preset;
    const auto besiege = [&](Position2D at, int turn)
    {
        auto record = std::make_shared<CityPersistentData>(World->GetNewUniqueEntityID());
        record->CityPreset = &preset;
        record->SiegeTurn = turn;
        auto& city = engine::SceneObject::Create("city").AddComponent<BaseCity>();
        city.Initialize(record, *World->GetCell(at));
        World->GetCell(at)->AddMapEntity(OwnedByItsObject<IMapEntity>(city));
        Sides[1]->RegisterOwnedEntity(city, true);
    };
    besiege({1, 1}, 4);
    besiege({1, 2}, 5);
    auto& unit = dynamic_cast<HumanoidHexUnit&>(Place({1, 1}, 0));
    World->SetTurnNumber(5);
    unit.OnStartTurn(*World);
    EXPECT_TRUE(unit.CanCaptureCity());
    unit.SetEntityLocation(World->GetCell({1, 2}));
    EXPECT_FALSE(unit.CanCaptureCity()) << "it has only just come to this one";
}

class Boat : public ATransportUnit
{
public:
    std::shared_ptr<HexUnitData> Data;
    IBaseUnitData* BaseData() const override { return Data.get(); }
    void Launch(std::shared_ptr<BaseUnitPersistentData> record, ABaseCell& cell)
    {
        Data = std::make_shared<HexUnitData>(std::move(record));
        SetEntityLocation(&cell);
        Initialize();
    }
};

TEST_F(UnitsTest, ABoatTakesASoldierAcross)
{
    LoadGround(4, 1);
    for (TestCell* cell : World->Cells())
        cell->Data->Terrain.TerrainTilePreset = &Ground[cell->OffsetCoord().x == 1 ? 4 : 0];
    HexUnit& soldier = Place({0, 1}, 0);
    const int soldierID = soldier.EntityID();

    HexUnitPresetStats stats;
    stats.ForbiddenTerrain = TerrainTag::Land;
    stats.MovementPoints = 9;
    HexUnitPreset preset;
    preset.LevelStats = {&stats};
    auto record = std::make_shared<TransportUnitPersistentData>(World->GetNewUniqueEntityID());
    record->UnitPreset = &preset;
    TestCell& water = *World->GetCell({1, 1});
    const auto launch = [&]() -> Boat&
    {
        auto& boat = engine::SceneObject::Create("boat").AddComponent<Boat>();
        boat.Launch(record, water);
        InitializeMapEntitiesInTransportUnit(*World, boat, nullptr);
        World->RegisterEntity(boat);
        water.AddMapEntity(OwnedByItsObject<IMapEntity>(boat));
        Sides[0]->RegisterOwnedEntity(boat, true);
        boat.ResetMovementPoints();
        return boat;
    };
    Boat& boat = launch();
    const TestCell& shore = *World->GetCell({2, 1});
    EXPECT_FALSE(boat.IsCellAccessible(shore));

    boat.EmbarkUnit(soldier);
    EXPECT_FALSE(World->GetCell({0, 1})->IsTaken());
    EXPECT_EQ(boat.TransportedUnit(), &soldier);
    EXPECT_EQ(soldier.Owner(), &boat);
    EXPECT_EQ(soldier.Cell(), nullptr);
    EXPECT_FALSE(soldier.CanAttackUnit(boat, false));
    EXPECT_TRUE(boat.IsCellAccessible(shore));
    EXPECT_EQ(boat.GetMovementCost(water, shore, 2), 7) << "landing ends the turn's movement";
    const CellPath inland = boat.FindCellPath(World->IGameWorldState::Cells(), *World->GetCell({3, 1}));
    EXPECT_EQ(boat.GetPathTowards(inland).Path.size(), 1u);
    boat.NoMovementAfterDisembark = false;
    EXPECT_EQ(boat.GetMovementCost(water, shore, 2), 1);

    // As when a game is loaded.
    boat.Destroy();
    Frame();
    EXPECT_TRUE(World->Units().empty());
    Boat& loaded = launch();
    World->LinkOwnedObjects();
    ABaseUnit* passenger = loaded.TransportedUnit();
    ASSERT_TRUE(passenger);
    EXPECT_EQ(passenger->EntityID(), soldierID);
    EXPECT_EQ(passenger->Owner(), &loaded);

    EXPECT_EQ(loaded.DisembarkUnit(*World->GetCell({2, 1})), passenger);
    EXPECT_EQ(passenger->Owner(), Sides[0]);
    EXPECT_EQ(shore.Units(), std::vector{passenger});
    EXPECT_EQ(record->MapEntityDataContainer->Count(), 0u);

    loaded.EmbarkUnit(*passenger);
    loaded.RemoveFromGameWorld();
    EXPECT_TRUE(World->Units().empty()) << "it sank with the boat";
    Frame();
}

TEST_F(UnitsTest, GroundHelpsWhoStandsOnItAndKnowsHow)
{
    LoadGround(3, 1);
    for (TestCell* cell : World->Cells())
        cell->Data->Terrain.TerrainTilePreset = &Ground[cell->OffsetCoord().x == 1 ? 1 : 0];
    UnitBonusStatsTechnologyPreset digging;
    digging.SourceTiles = {&Ground[1]};
    Sides[0]->ResearchTree = std::make_unique<ResearchTree>();
    Sides[0]->ResearchTree->DefaultUnlockedTechnologyPresets = {&digging};
    Sides[0]->ResearchTree->SetUp();

    HexUnit& unit = Place({1, 1}, 0);
    EXPECT_EQ(unit.Bonuses.size(), 1u);
    unit.SetEntityLocation(World->GetCell({2, 1}));
    EXPECT_EQ(unit.Bonuses.size(), 0u);
    unit.SetEntityLocation(World->GetCell({1, 0}));
    EXPECT_EQ(unit.Bonuses.size(), 1u);
    Sides[1]->RegisterOwnedEntity(unit, true);
    EXPECT_EQ(unit.Bonuses.size(), 0u);

    BaseBuildableMapObjectPreset fort;
    digging.SourceMapObjects = {&fort};
    const HexUnit& guard = Place({2, 2}, 0);
    const auto walls = World->CreateNewBuildableMapObject(fort, *World->GetCell({2, 2}), nullptr, Direction::N);
    EXPECT_EQ(guard.Bonuses.size(), 1u);
    walls->RemoveFromGameWorld();
    EXPECT_EQ(guard.Bonuses.size(), 0u);
}

TEST_F(UnitsTest, RestHealsMoreAtHome)
{
    LoadGround(3, 1);
    Preset.LevelStats = {&Stats, &Stats};
    HexUnit& unit = Place({1, 1}, 0);
    auto& healing = *unit.GetSceneObject().GetComponent<BasicUnitHealing>();
    EXPECT_FALSE(healing.IsHealAvailable()) << "it is not hurt";
    unit.Data()->SetHitPoints(3, false);
    EXPECT_TRUE(healing.IsHealAvailable());
    EXPECT_EQ(healing.Heal(), 2);

    auto land = std::make_shared<OwnedLand>(std::make_shared<OwnedLandPersistentData>(World->GetNewUniqueEntityID()),
                                            *unit.Cell());
    unit.Cell()->AddMapEntity(land);
    Sides[1]->RegisterOwnedEntity(*land, true);
    EXPECT_EQ(healing.HealAmount(), 2);
    Sides[0]->RegisterOwnedEntity(*land, true);
    EXPECT_EQ(healing.Heal(), 4);
    EXPECT_EQ(unit.Data()->HitPoints(), 9);
    unit.Data()->SetMovementPoints(unit.MovementPoints() - 1);
    EXPECT_FALSE(healing.IsHealAvailable());

    // A new level heals too; kills beyond it count for the next.
    unit.Data()->SetKillCount(7);
    EXPECT_TRUE(unit.LevelUp());
    EXPECT_FALSE(unit.LevelUp());
    EXPECT_EQ(unit.Data()->KillCount(), 4);
    EXPECT_EQ(unit.Data()->HitPoints(), 10);
}

TEST_F(UnitsTest, BordersRunAroundTheLandOfOneOwner)
{
    LoadGround(3, 1);
    auto& graphics = engine::SceneObject::Create("graphics").AddComponent<TestGraphics>();
    const auto claim = [&](Position2D at, TestPlayer& owner)
    {
        TestCell& cell = *World->GetCell(at);
        auto land =
            std::make_shared<OwnedLand>(std::make_shared<OwnedLandPersistentData>(World->GetNewUniqueEntityID()), cell);
        land->SetGraphic(std::make_unique<OwnedLandGraphic>(&graphics));
        cell.AddMapEntity(land);
        owner.RegisterOwnedEntity(*land, true);
        return land;
    };
    const auto middle = claim({1, 1}, *Sides[0]);
    const auto update = [](OwnedLand& land) { land.Graphic()->UpdateState(land); };
    update(*middle);
    EXPECT_EQ(graphics.Borders, 0) << "nobody sees it yet";
    for (TestCell* cell : World->Cells())
        cell->SetIsRevealed(true);
    EXPECT_EQ(graphics.Borders, 6);

    auto above = claim({1, 2}, *Sides[0]);
    const auto below = claim({1, 0}, *Sides[1]);
    for (const auto& land : {middle, above, below, middle})
        update(*land);
    EXPECT_EQ(graphics.Borders, 5 + 5 + 6);
    const engine::SceneObject& lines = below->Graphic()->ModelTransform()->GetSceneObject();
    Sides[0]->Data->Color = engine::Color::White();
    Sides[0]->RegisterOwnedEntity(*below, true);
    EXPECT_EQ(lines.GetComponentInChildren<engine::MeshRenderer>()->Properties().GetColor("_Color"),
              engine::Color::White())
        << "it was taken";
    Sides[1]->RegisterOwnedEntity(*below, true);
    // Its pieces go with it, also when nobody but the cell holds it.
    OwnedLand& lost = *std::exchange(above, nullptr);
    lost.RemoveFromGameWorld();
    update(*middle);
    Frame();
    EXPECT_EQ(
        middle->Graphic()->ModelTransform()->GetSceneObject().GetComponentsInChildren<engine::MeshRenderer>().size(),
        6u);
    EXPECT_FALSE(World->GetCell({1, 2})->GetCellEntityOfType<OwnedLand>());
}

/// A sign over a city.
class CitySign : public AMapObjectUIController, public IBaseCityUIController
{
public:
    bool IsSelected = false;
    int Observer = 0;
    void OnShow() override { AMapObjectUIController::OnShow(); }
    void OnHide() override { AMapObjectUIController::OnHide(); }
    void Destroy() override { AMapObjectUIController::Destroy(); }
    void OnLandSelectionChange(bool selected) override { IsSelected = selected; }
    void SetObserver(int observerPlayerNumber, bool) override { Observer = observerPlayerNumber; }
};

class Signs : public AMapUI
{
public:
    CitySign* Sign = nullptr;
    IMapObjectUIController* CreateMapUI(IMapEntity& entity) override
    {
        if (!dynamic_cast<BaseCity*>(&entity))
            return nullptr;
        Sign = &engine::SceneObject::Create("sign").AddComponent<CitySign>();
        return static_cast<IBaseCityUIController*>(Sign);
    }
};

TEST_F(UnitsTest, CitiesAndUnitsAreSeenWithTheirCell)
{
    LoadGround(3, 1);
    auto& graphics = engine::SceneObject::Create("graphics").AddComponent<TestGraphics>();
    auto& signs = engine::SceneObject::Create("signs").AddComponent<Signs>();
    graphics.MapUI = &signs;
    TestCell& cell = *World->GetCell({1, 1});
    cell.GetTransform().SetLocalPosition({4, 2, 0});
    CityPreset preset;
    preset.LevelTemplates = {&engine::SceneObject::Create("village")};
    auto record = std::make_shared<CityPersistentData>(World->GetNewUniqueEntityID());
    record->CityPreset = &preset;
    record->Level = 3;
    auto& city = engine::SceneObject::Create("city").AddComponent<BaseCity>();
    city.Initialize(record, cell);
    city.SetGraphic(city.GetCityGraphic(&graphics));
    cell.AddMapEntity(OwnedByItsObject<IMapEntity>(city));
    Sides[0]->RegisterOwnedEntity(city, true);
    Graphics = &graphics;
    Preset.Template = &engine::SceneObject::Create("soldier");
    Preset.TemplateScale = 2;
    const HexUnit& unit = Place({1, 1}, 0);
    EXPECT_FALSE(city.Graphic()->ModelTransform() || unit.Graphic()->ModelTransform() || signs.Sign);

    cell.SetIsRevealed(true);
    const engine::Transform* model = city.Graphic()->ModelTransform();
    ASSERT_TRUE(model && unit.Graphic()->IsGraphicVisible() && signs.Sign);
    EXPECT_EQ(model->Position(), glm::vec3(4, 2, 0));
    EXPECT_EQ(unit.GetTransform().LocalScale(), glm::vec3(2));
    EXPECT_EQ(signs.Sign->Observer, 1);

    // Twice: the second jump cuts the first one short.
    for (int i = 0; i < 2; ++i)
    {
        city.OnCityLandSelected();
        EXPECT_TRUE(signs.Sign->IsSelected);
        Frame(0.01);
        Frame(0.05);
        EXPECT_NE(model->LocalScale(), glm::vec3(1)) << "it jumps";
    }
    for (int i = 0; i < 5; ++i)
        Frame();
    EXPECT_EQ(model->LocalScale(), glm::vec3(1));
    preset.LevelTemplates.emplace_back(&engine::SceneObject::Create("town"));
    city.LevelUp();
    EXPECT_EQ(city.Graphic()->ModelTransform()->GetSceneObject().Name(), "town");

    cell.SetIsRevealed(false);
    EXPECT_FALSE(city.Graphic()->IsGraphicVisible() || unit.Graphic()->IsGraphicVisible());
    EXPECT_FALSE(signs.Sign->GetSceneObject().ActiveSelf());
    city.RemoveFromGameWorld();
    Frame();
    EXPECT_EQ(cell.MapEntities()->Count(), 1u) << "the unit stays";
}

} // namespace
