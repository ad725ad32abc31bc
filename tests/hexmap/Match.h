#pragma once

#include "engine/app/FrameLoop.h"
#include "engine/base/Random.h"
#include "hexmap/brains/AIPlayerBrains.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/land/OwnedLand.h"
#include "hexmap/research/TechnologyPresets.h"
#include "hexmap/TestWorld.h"
#include "hexmap/units/HexUnit.h"
#include "hexmap/units/WorldUnits.h"

namespace vexa::test
{

// A farm: a building that feeds its city.

class FarmPreset;

class FarmRecord : public ABuildableCityDevelopmentPersistentData
{
public:
    using ABuildableCityDevelopmentPersistentData::ABuildableCityDevelopmentPersistentData;
    engine::Ref<const FarmPreset> Preset;
    const ABuildablePreset* BuildablePreset() const override;
    const ICityDevelopmentSourcePreset& CityDevelopmentSourcePreset() const override;
};

class Farm : public ABuildableCityDevelopmentMO<FarmRecord>
{
public:
    IMapEntityGraphic* CreateGraphic(AWorldGraphics*) override { return nullptr; }
};

class FarmPreset : public AUniqueBuildableMapObjectPreset<FarmRecord, Farm>, public ICityDevelopmentSourcePreset
{
public:
    CurrencyAmountInt Population;
    CurrencyAmountInt BasePopulation() const override { return Population; }
    CurrencyAmountInt GetTotalPopulation(IGameWorldState&, ABaseCell&) const override { return Population; }

protected:
    std::shared_ptr<FarmRecord> GetPersistentData(IEntityIDProvider& ids, Direction direction) const override
    {
        auto record = std::make_shared<FarmRecord>(ids.GetNewUniqueEntityID());
        record->Preset = this;
        record->Direction = direction;
        return record;
    }
};

inline const ABuildablePreset* FarmRecord::BuildablePreset() const
{
    return Preset.Get();
}
inline const ICityDevelopmentSourcePreset& FarmRecord::CityDevelopmentSourcePreset() const
{
    return *Preset;
}

/// What a small strategy game is made of.
struct MatchAssets
{
    CurrencyDefinitionInt Gold;
    TerrainTilePreset Land, Hills, Water;
    HexUnitPresetStats Stats;
    LandHexUnitPreset Soldier;
    MapObjectPreset Fruit;
    BuildUnitTechnologyPreset Barracks;
    GatherCityResourceTechnologyPreset Harvest;
    FarmPreset Farm;
    BuildStructureTechnologyPreset Farming;
    UnitMovementTechnologyPreset Boats;
    ResearchPreset Sailing;
    ResearchTree Tree;
    CityPreset CityKind;
    TeamRelationsManager Relations{EntityRelation::Enemy};
    BasicResearchTaskBrain ResearchTasks;
    BasicCityTaskBrain CityTasks;
    BasicUnitTaskBrain UnitTasks;
    NaiveAIBrain Naive;
    AdvancedAIBrain Advanced;
    BasicDefensiveAIBrain Defensive;

    MatchAssets()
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
        Farm.Tags = {"_Farm"};
        Farm.Population = {&Gold, 2};
        Farming.BuildablePreset = &Farm;
        Farming.BaseCost = {{&Gold, 5}};
        Farming.AllowedTilePresets = {&Land};
        Farming.ForbiddenTags = {"_Farm"};
        Tree.DefaultUnlockedTechnologyPresets = {&Barracks, &Harvest, &Farming};
        Tree.DefaultAvailableResearchPresets = {&Sailing};
        Tree.ResearchItems.resize(1);
        Tree.ResearchItems[0].Preset = &Sailing;
        Tree.ResearchItems[0].BaseCost = {&Gold, 15};
        Tree.ResearchItems[0].CostIncrement = 5;
        Tree.ResearchItems[0].Technologies.resize(1);
        Tree.ResearchItems[0].Technologies[0].Preset = &Boats;

        CityKind.CityLevelBonuses = {{.LevelUpPopulation = 6, .AdditionalUnitCap = 2},
                                     {.LevelUpPopulation = 12, .AdditionalUnitCap = 1}};
        for (const Direction far : {Direction::N, Direction::S})
            CityKind.CityLevelBonuses[1].AdditionalLand.push_back(CubeCoordinates::GetBaseDirectionVector(far) +
                                                                  CubeCoordinates::GetBaseDirectionVector(far));
        CityKind.BaseEarningsPerLevel = {{&Gold, 2}};
        CityTasks.MinimumCurrencyLeft = {&Gold, 0};
        for (AStrategicAIBrain* brain :
             {static_cast<AStrategicAIBrain*>(&Naive), static_cast<AStrategicAIBrain*>(&Advanced)})
        {
            brain->ResearchTaskBrain = &ResearchTasks;
            brain->CityTaskBrain = &CityTasks;
        }
        Naive.UnitTaskBrain = &UnitTasks;
    }
};

/// Its rules: carries out what computer players ask for, and writes down what they must not. A unit that finds free
/// land far from all cities founds one there, when its player can pay.
class Match : public AGameStateController
{
public:
    int LastTurn = 40;
    int SettlersCost = 12;
    int Kills = 0;
    int Captures = 0;
    int Founded = 0;
    int Farms = 0;
    std::vector<std::string> Faults;

    /// A random map of 9 x 9 cells with a city for each of the players 2 and 3.
    void Begin(MatchAssets& assets, IMapEventAggregator& bus, IMapSequencer& sequencer, std::int32_t seed,
               PlayerBrain& brain2, PlayerBrain& brain3)
    {
        _assets = &assets;
        _world = &engine::SceneObject::Create("match").AddComponent<TestWorld>();
        engine::Random::SeedRun(seed);
        engine::Random random(seed);
        _world->Currencies = {&assets.Gold};
        _world->MakeRecords(9, 9);
        for (const auto& record : _world->Records)
        {
            const int kind = random.Next(8);
            record->Terrain.TerrainTilePreset = kind == 0 ? &assets.Water : kind == 1 ? &assets.Hills : &assets.Land;
        }
        _world->LoadWorld({&bus, &sequencer});
        Listen(bus);
        Join(2, brain2, {2, 2});
        Join(3, brain3, {6, 6});
        _world->Current = 2;

        _intelligence = std::make_unique<IntelligenceController>(_world->Players());
        OnPlayerChanged.Add(this, [this](int player) { _intelligence->OnPlayerChanged(player); });
        OnNextTurnStarted.Add(this, [this](int player) { _intelligence->OnNextTurnStarted(*this, player); });
        engine::FrameLoop::Get().Run(0.1);
        InitializeGame();
    }

    PlayerBrain& ActiveBrain() const { return *_intelligence->ActiveBrain(); }
    TestWorld* World() const override { return _world; }
    bool OnBackKeyPressed() override { return false; }
    int GetTotalIncomePerTurn(int) const override { return 0; }
    bool CanCaptureCity(const ABaseUnit& unit) const override
    {
        return dynamic_cast<const HumanoidHexUnit&>(unit).CanCaptureCity();
    }

protected:
    void StartGame() override {}
    void StartNextTurn() override
    {
        Player& player = *_world->CurrentPlayer();
        for (ABaseUnit* unit : GetOwnedUnits(*_world, _world->Current))
            if (!Settle(*unit, player))
                unit->OnStartTurn(*_world);
        for (BaseCity* city : GetOwnedEntitiesOfType<BaseCity>(player))
        {
            city->OnStartTurn(*_world);
            city->AddPopulation(2);
        }
        player.UpdateResearchCostIncrement();
    }
    int SelectNextPlayer() override
    {
        _world->Current = 5 - _world->Current;
        if (_world->Current == 2)
            _world->SetTurnNumber(_world->TurnNumber() + 1);
        return _world->Current;
    }
    void EndTurn() override
    {
        for (ABaseUnit* unit : GetOwnedUnits(*_world, _world->Current))
            unit->OnEndTurn(*_world);
    }
    bool CheckEndGame() override
    {
        const auto hasLost = [this](int player)
        { return GetCountOfOwnedEntitiesOfType<BaseCity>(*_world->GetPlayerByItsNumber(player)) == 0; };
        return _world->TurnNumber() >= LastTurn || hasLost(2) || hasLost(3);
    }

private:
    void Expect(bool holds, const char* rule)
    {
        if (!holds)
            Faults.emplace_back(rule);
    }

    void Listen(IMapEventAggregator& bus)
    {
        bus.Register(this, &Match::Move);
        bus.Register(this, &Match::Attack);
        bus.Register(this, &Match::RaiseLevel);
        bus.Register(this, &Match::Capture);
        bus.Register(this, &Match::Use);
        bus.Register(this, &Match::Earn);
        bus.Register(this, &Match::Feed);
        bus.Register(this, &Match::Grow);
        bus.Register(this, &Match::Reveal);
    }

    void Join(int number, PlayerBrain& brain, Position2D home)
    {
        auto record = std::make_shared<PlayerPersistentData>(_world->GetNewUniqueEntityID());
        record->PlayerNumber = record->TeamNumber = number;
        record->Brain = &brain;
        record->ResearchTreePreset = &_assets->Tree;
        record->ResearchPersistentData = _assets->Tree.CreateResearchData();
        auto& player = engine::SceneObject::Create("side", &_world->GetSceneObject()).AddComponent<TestPlayer>();
        player.Initialize(record, nullptr, _world->WorldCurrencies(), &_assets->Relations);
        _world->AddPlayer(&player);
        Found(*_world->GetCell(home), player);
    }

    void Found(TestCell& cell, Player& player)
    {
        auto record = std::make_shared<CityPersistentData>(_world->GetNewUniqueEntityID());
        record->CityPreset = &_assets->CityKind;
        auto& city = engine::SceneObject::Create("city", &_world->GetSceneObject()).AddComponent<BaseCity>();
        city.Initialize(record, cell);
        cell.AddMapEntity(OwnedByItsObject<IMapEntity>(city));
        player.RegisterOwnedEntity(city, true);
        for (const auto& neighbour : cell.GetCachedNeighbours())
            Claim(neighbour.Get(), city);
        auto fruit = std::make_shared<MapObject>();
        auto fruitRecord = std::make_shared<MapObjectPersistentData>();
        fruitRecord->Preset = &_assets->Fruit;
        if (AHexagonCell* orchard = cell.GetCachedNeighbours()[Direction::N])
        {
            fruit->Initialize(orchard, fruitRecord);
            orchard->AddMapEntity(fruit);
        }
    }
    TestCell* CellAt(const CubeCoordinates& place) const
    {
        return _world->GetCell(place.ToOffsetCoord(HexGridType::even_q));
    }
    void Claim(ABaseCell* cell, BaseCity& city)
    {
        if (!cell || cell->GetCellEntityOfType<OwnedLand>())
            return;
        auto land = std::make_shared<OwnedLand>(
            std::make_shared<OwnedLandPersistentData>(_world->GetNewUniqueEntityID()), *cell);
        cell->AddMapEntity(land);
        city.RegisterOwnedEntity(*land, true);
    }
    bool Settle(ABaseUnit& unit, Player& player)
    {
        auto& cell = dynamic_cast<TestCell&>(*unit.Cell());
        const CurrencyAmountInt cost(&_assets->Gold, SettlersCost);
        bool isFar = true;
        for (const TestCell* each : _world->Cells())
            isFar &= !each->GetCellEntityOfType<BaseCity>() || cell.GetDistance(each) > 3;
        if (!isFar || !player.Wallet()->HasEnoughCurrency(cost))
            return false;
        player.Wallet()->SpendCurrency(cost, DirtyFlag::Manual);
        unit.RemoveFromGameWorld();
        Found(cell, player);
        ++Founded;
        return true;
    }

    void Show(const ABaseCell& center, int radius, int player) const
    {
        for (TestCell* cell : _world->Cells())
            if (cell->GetDistance(&center) <= radius)
                cell->SetRevealedForPlayer(player, true);
    }
    void Look(const ABaseUnit& unit, int player) const { Show(*unit.Cell(), unit.BaseData()->ViewDistance(), player); }
    void Reveal(const RevealCellsInRadiusEvent& event)
    {
        Show(*CellAt(event.CenterHexPosition), event.Radius, event.ForPlayerNumber);
    }

    void Move(const UnitMoveEvent& event)
    {
        ABaseUnit& unit = *event.Unit;
        ABaseCell& from = *unit.Cell();
        ABaseCell& to = *event.CellPath->DestinationCell();
        Expect(!to.IsTaken(), "a move ends on a free cell");
        Expect(event.CellPath->MovementCost <= unit.MovementPoints(), "a unit walks no further than it can");
        const ABaseCell* last = &from;
        for (auto step = event.CellPath->Path.rbegin(); step != event.CellPath->Path.rend(); last = *step++)
            Expect(last->GetDistance(*step) == 1 && unit.IsCellAccessible(**step) &&
                       unit.IsCellTraversable(**step, *last),
                   "every step of a way can be taken");
        if (auto* city = from.GetCellEntityOfType<BaseCity>())
            city->SetSiegeTurn(-1, true);
        from.RemoveMapEntity(unit);
        unit.SetEntityLocation(&to);
        to.AddMapEntity(OwnedByItsObject<IMapEntity>(unit));
        unit.BaseData()->SetMovementPoints(unit.MovementPoints() - event.CellPath->MovementCost);
        Look(unit, event.PlayerNumber);
        auto* city = to.GetCellEntityOfType<BaseCity>();
        if (city && CastRootOwnerToPlayer(city) != CastRootOwnerToPlayer(&unit))
            city->SetSiegeTurn(_world->TurnNumber(), true);
    }
    void Attack(const UnitAttackEvent& event)
    {
        Expect(event.Attacker->DealDamage(*event.Target), "only enemies in reach are attacked");
        Expect(event.Attacker->SpendActionPoint(), "an attack takes an action");
        if (!event.Target->IsDestroyed())
            return;
        ++Kills;
        event.Attacker->BaseData()->SetKillCount(event.Attacker->BaseData()->KillCount() + 1);
        event.Target->RemoveFromGameWorld();
    }
    void RaiseLevel(const UnitLevelUpEvent& event) { Expect(event.Unit->LevelUp(), "a level is earned"); }
    void Capture(const CaptureCityByUnitEvent& event)
    {
        ++Captures;
        auto* city = event.CaptureByUnit->Cell()->GetCellEntityOfType<BaseCity>();
        CastRootOwnerToPlayer(event.CaptureByUnit)->RegisterOwnedEntity(*city, true);
        city->SetSiegeTurn(-1, true);
    }
    void Use(const UseTechnologyOnCellEvent& event)
    {
        const Player& player = *_world->GetPlayerByItsNumber(event.PlayerNumber);
        const auto* remove = dynamic_cast<const ARemoveMapObjectTechnologyPreset*>(event.TechnologyPreset);
        const auto* build = dynamic_cast<const BuildStructureTechnologyPreset*>(event.TechnologyPreset);
        const auto* train = dynamic_cast<const BuildUnitTechnologyPreset*>(event.TechnologyPreset);
        const auto* onCell = dynamic_cast<const IOnCellTechnology*>(event.TechnologyPreset);
        const auto costs = event.TechnologyPreset->UseCost();
        // Some ask for more than they can pay.
        if ((onCell && !onCell->IsValidFor(*_world, *event.OnCell)) ||
            (!costs.empty() && !player.Wallet()->HasEnoughCurrency(costs.front())))
            return;
        if (!costs.empty())
            player.Wallet()->SpendCurrency(costs.front(), DirtyFlag::Manual);
        if (train)
            Expect(dynamic_cast<const BaseCity&>(*event.OverrideOwner).CanSpawnUnit(*train->UnlockedUnitPreset),
                   "a city raises only what it has room for");
        if (remove)
            remove->ApplyTechnology(*_world, *event.OnCell);
        if (build)
        {
            const auto made = _world->CreateNewBuildableMapObject(
                *build->BuildablePreset, dynamic_cast<TestCell&>(*event.OnCell), nullptr, Direction::N);
            dynamic_cast<IAddedToMapListener&>(*made).OnAddedToMapNewlyCreated(*_world);
            ++Farms;
        }
        if (train)
            Look(CreateNewUnit(*_world, *train->UnlockedUnitPreset, *event.OnCell, event.OverrideOwner, Direction::N,
                               nullptr),
                 event.PlayerNumber);
    }
    void Earn(const AddCurrencyToPlayerEvent& event)
    {
        for (const auto& amount : event.CurrencyAmountsInt)
            _world->GetPlayerByItsNumber(event.ToPlayerNumber)->Wallet()->AddCurrency(amount, DirtyFlag::Manual);
    }
    void Feed(const AddPopulationToCityEvent& event) { event.TargetCity->AddPopulation(event.Amount); }
    void Grow(const CityLevelledUpEvent& event)
    {
        const auto& center = dynamic_cast<const TestCell&>(*event.City->BaseCell()).CubeCoord();
        for (const auto& offset : event.City->CityPreset().GetCurrentLevelBonus(event.City->Level()).AdditionalLand)
            Claim(CellAt(center + offset), *event.City);
    }

    MatchAssets* _assets = nullptr;
    TestWorld* _world = nullptr;
    std::unique_ptr<IntelligenceController> _intelligence;
};

} // namespace vexa::test
