#include "level/world/SkarnMapData.h"

#include "hexmap/coordinates/HeadingExtensions.h"
#include "hexmap/presets/BaseUnitPreset.h"
#include "hexmap/records/OwnerRecords.h"
#include "mapgen/SkarnMapObstaclePreset.h"
#include "mapgen/SkarnNodeMapGenerator.h"

#include <stdexcept>

namespace skarn
{

SkarnMapData::SkarnMapData(int worldIndex, int levelNumber, float difficultyMod, int completionTurns,
                           SkarnBiomePreset* ownedBiome, std::vector<engine::Ref<SkarnBiomePreset>> availableBiomes,
                           engine::Ref<SkarnNodeMapGenerator> mapGenerator, const vexa::MapGenerationResult& map)
    : MapGenerator(std::move(mapGenerator)), BiomesInGame(std::move(availableBiomes)), OwnedBiome(ownedBiome),
      _mapCurrencies(MapGenerator->Currencies), _persistentData(std::make_unique<SkarnMapPersistentData>()),
      _revealedAreaData(std::make_unique<vexa::RevealedAreaPersistentData>()),
      _turnNumber([this] { return _persistentData->TurnNumber; },
                  [this](int turn) { _persistentData->TurnNumber = turn; })
{
    _persistentData->WorldIndex = worldIndex;
    _persistentData->LevelNumber = levelNumber;
    _persistentData->DifficultyMod = difficultyMod;
    _persistentData->CompletionTurns = completionTurns;
    CreateNewMap(map);
}

int SkarnMapData::NumberOfHeights() const
{
    return MapGenerator->GetHeightsCount();
}

void SkarnMapData::CreateNewMap(const vexa::MapGenerationResult& map)
{
    const vexa::PresetMap& terrain = *map.TerrainObjectMap;
    _persistentData->Version = map.MapVersion.ToBaseString();
    _persistentData->Size = terrain.GetSize();
    _persistentData->GridType = terrain.HexGridType;
    _revealedAreaData->SetVersion(_persistentData->Version);
    _revealedAreaData->SetSize(terrain.GetSize());
    CreatePlayer(map.Players.at(0));

    // Which models stand where is no part of a seed.
    engine::Random random;
    for (int i = 0; i < terrain.Length(); ++i)
    {
        auto* ground = dynamic_cast<vexa::TerrainTilePreset*>(terrain[i].Get());
        if (!ground)
            throw std::invalid_argument("Every cell of a level needs a terrain");
        auto cell = std::make_shared<SkarnCellPersistentData>();
        cell->OffsetPosition = terrain.IndexToPosition(i);
        cell->HeightLevel = ground->HeightLevel;
        cell->Terrain = {ground, (*map.BiomeObjectMap)[i], {ground->Tiles, random}, {ground->AdditionalTiles, random}};
        for (const vexa::NamedObjectMap& objects : map.ObjectMaps)
            for (const auto& object : objects[i])
                AddObject(*cell, object.Get(), random);
        _persistentData->CellDataList.push_back(std::move(cell));
    }
    for (const vexa::MapGeneratedUnit& unit : map.Units)
        if (auto* cell = _persistentData->GetTileData(unit.OffsetPosition); cell && unit.UnitPreset)
            AddUnit(*cell, *unit.UnitPreset, unit.Level, random);
}

void SkarnMapData::CreatePlayer(const vexa::MapGeneratedPlayer& player)
{
    auto record = std::make_shared<SkarnPlayerPersistentData>(_persistentData->GetNewUniqueEntityID());
    record->PlayerNumber = record->PlayerWalletData.PlayerNumber = player.PlayerNumber;
    record->PlayerPreset = player.PlayerPreset;
    record->Brain = player.Brain;
    record->Color = player.Color;
    _persistentData->Player = std::move(record);
}

void SkarnMapData::AddObject(SkarnCellPersistentData& cell, vexa::AMapObjectPreset* object, engine::Random& random)
{
    if (auto* hero = dynamic_cast<SkarnPlayerHeroPreset*>(object))
    {
        PlayerCharecterPreset = hero;
        PlayerCharacterPosition = cell.OffsetPosition;
    }
    else if (const auto* unit = dynamic_cast<const vexa::BaseUnitPreset*>(object))
    {
        // Those among the things are the player's. What they see is kept apart from what the region sees.
        _persistentData->Player->RegisterOwnedObject(AddUnit(cell, *unit, 0, random));
        RevealAreaAround(cell.OffsetPosition, unit->GetStats(0).ViewDistance, 0);
    }
    else if (auto* buildable = dynamic_cast<vexa::ABuildablePreset*>(object))
    {
        const bool isForest = dynamic_cast<const vexa::ForestPreset*>(object);
        if (!isForest || !dynamic_cast<const SkarnMapObstaclePreset*>(cell.GetTerrainTilePreset().Get()))
            cell.Add(buildable->GetNewPersistentData(*_persistentData, vexa::Direction::N));
    }
    else if (auto* hidden = dynamic_cast<vexa::HiddenResourcePreset*>(object))
    {
        auto record = std::make_shared<vexa::HiddenResourcePersistentData>();
        record->Preset = hidden;
        cell.Add(std::move(record));
    }
    else if (auto* plain = dynamic_cast<vexa::MapObjectPreset*>(object); plain && plain->GetTemplate())
    {
        auto record = std::make_shared<vexa::MapObjectPersistentData>();
        record->Preset = plain;
        cell.Add(std::move(record));
    }
}

std::int32_t SkarnMapData::AddUnit(SkarnCellPersistentData& cell, const vexa::BaseUnitPreset& preset, int level,
                                   engine::Random& random)
{
    const vexa::BaseUnitPresetStats& stats = preset.GetStats(level);
    auto record = std::make_shared<vexa::BaseUnitPersistentData>(_persistentData->GetNewUniqueEntityID());
    record->UnitPreset = &preset;
    record->Level = level;
    record->Direction = vexa::RandomHeading(random);
    record->HitPoints = stats.HitPoints;
    record->MovementPoints = stats.MovementPoints;
    record->ActionPoints = stats.ActionPoints;
    cell.Add(record);
    return record->EntityID();
}

void SkarnMapData::RevealAreaAround(vexa::Position2D position, int radius, int playerNumber)
{
    const vexa::CubeCoordinates center = position.ToCubeCoord(HexGridType());
    for (const vexa::Position2D& cell : vexa::CubeCoordinates::GetSpiralOffsetCoords(center, radius, HexGridType()))
        _revealedAreaData->SetStateAtIfValid(cell.x, cell.y, playerNumber, true);
}

} // namespace skarn
