#pragma once

#include "hexmap/cells/HexCell.h"
#include "hexmap/turns/AGameStateController.h"
#include "hexmap/turns/IntelligenceController.h"
#include "hexmap/world/AGameWorld.h"

namespace vexa::test
{

class TestCell : public HexCell
{
};

class TestPlayer : public Player
{
};

/// A world of a few cells and one player, built from records as a level's is.
class TestWorld : public AGameWorld<TestCell, TestPlayer>, public IMapData
{
public:
    int Current = 1;
    int CurrentPlayerNumber() const override { return Current; }
    ITrackedValue<int>& TrackedTurnNumber() const override { return _trackedTurn; }
    int Observer() const override { return _observer; }
    void SetObserver(int player) override
    {
        _observer = player;
        for (TestCell* cell : Cells())
            cell->SetIsRevealed(cell->IsRevealedForPlayer(player));
    }
    std::int32_t GetNewUniqueEntityID() override { return _nextID++; }
    IMapData* MapData() const override { return const_cast<TestWorld*>(this); }
    const std::vector<engine::Ref<ABaseCurrencyDefinition>>& MapCurrencies() const override { return Currencies; }
    RevealedAreaPersistentData* GetRevealedAreaPersistentData() const override { return &Revealed; }
    std::shared_ptr<IBuildableMapObject> CreateNewBuildableMapObject(const ABuildablePreset& preset, AHexagonCell& cell,
                                                                     IOwnerEntity*, Direction direction) override
    {
        auto made = preset.CreateNewMapObject(cell, *this, direction);
        cell.AddMapEntity(made);
        return made;
    }

    /// Takes the list of cell records, the bus and the sequencer.
    void LoadWorld(const std::vector<engine::Value>& arguments) override
    {
        MapEventAggregator = arguments.at(0).As<IMapEventAggregator>();
        MapSequencer = arguments.at(1).As<IMapSequencer>();
        auto& player = engine::SceneObject::Create("player", &GetSceneObject()).AddComponent<TestPlayer>();
        auto record = std::make_shared<PlayerPersistentData>(GetNewUniqueEntityID());
        record->PlayerNumber = 1;
        record->Brain = &Brain;
        player.Initialize(record, nullptr, WorldCurrencies(), nullptr);
        AddPlayer(&player);

        for (const auto& cellRecord : Records)
        {
            auto& cell = engine::SceneObject::Create("cell", &GetSceneObject()).AddComponent<TestCell>();
            cellRecord->RevealedAreaPersistentData = &Revealed;
            cell.InitializeData(cellRecord);
            cell.InitializeMapEntities(std::make_unique<MapEntitiesContainer>(cellRecord, Load(cell, *cellRecord)));
            AddCell(cell);
        }
        AHexagonCell::FindAllNeighbors(Cells());
        LinkOwnedObjects();
        TellEntitiesAwake();
    }
    void SaveWorld() override { ++Saves; }
    using AGameWorldBase::LinkOwnedObjects;

    void MakeRecords(int columns, int rows)
    {
        Revealed.SetSize({columns, rows});
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < columns; ++column)
            {
                auto record = std::make_shared<BaseCellPersistentData>();
                record->OffsetPosition = {column, row};
                Records.push_back(record);
            }
    }

    std::vector<std::shared_ptr<BaseCellPersistentData>> Records;
    mutable RevealedAreaPersistentData Revealed;
    std::vector<engine::Ref<ABaseCurrencyDefinition>> Currencies;
    HumanAIBrain Brain;
    int Saves = 0;

private:
    static std::vector<std::shared_ptr<IMapEntity>> Load(TestCell& cell, const MapEntityDataContainer& records)
    {
        std::vector<std::shared_ptr<IMapEntity>> entities;
        const auto all = records.CellEntityData();
        for (const auto& record : all)
            if (const auto* buildable = dynamic_cast<const IBuildableMapObjectData*>(record.get()))
                entities.push_back(buildable->BuildablePreset()->LoadMapObject(cell, record));
        return entities;
    }

    int _turn = 0;
    int _observer = 0;
    std::int32_t _nextID = 1;
    mutable ReferencedTrackedValue<int> _trackedTurn{[this] { return _turn; }, [this](int turn) { _turn = turn; }};
};

/// A level that counts its turns and ends after the third.
class TestController : public AGameStateController
{
public:
    TestWorld* TheWorld = nullptr;
    int FramesPerStep = 0;
    std::vector<std::string> Steps;

    IGameWorld* World() const override { return TheWorld; }
    bool OnBackKeyPressed() override { return false; }
    int GetTotalIncomePerTurn(int) const override { return 0; }

protected:
    void StartGame() override { Steps.push_back("start"); }
    void StartNextTurn() override { TheWorld->SetTurnNumber(TheWorld->TurnNumber() + 1); }
    int SelectNextPlayer() override { return 1; }
    void EndTurn() override { SetNewGameState<TurnChangingState>(); }
    bool CheckEndGame() override { return TheWorld->TurnNumber() == 3; }
};

} // namespace vexa::test
