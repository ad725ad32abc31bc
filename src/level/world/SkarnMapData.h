#pragma once

#include "foundation/values/TrackedValue.h"
#include "hexmap/world/IGameWorld.h"
#include "level/heroes/SkarnPlayerHeroPreset.h"
#include "level/world/LevelRecords.h"

#include <functional>
#include <optional>

namespace vexa
{
class BaseUnitPreset;
struct MapGeneratedPlayer;
struct MapGenerationResult;
} // namespace vexa

namespace skarn
{

class SkarnNodeMapGenerator;

/// Everything that a level needs to start, made from a generated map. Screens hand it on as an argument.
class SkarnMapData : public engine::Object, public vexa::IMapData
{
public:
    /// Throws when the map has no player, or ground that is no terrain.
    SkarnMapData(int worldIndex, int levelNumber, float difficultyMod, int completionTurns,
                 SkarnBiomePreset* ownedBiome, std::vector<engine::Ref<SkarnBiomePreset>> availableBiomes,
                 engine::Ref<SkarnNodeMapGenerator> mapGenerator, const vexa::MapGenerationResult& map);

    engine::Ref<SkarnNodeMapGenerator> MapGenerator;
    /// Are there spells? Else the number of the level says it.
    std::optional<bool> HasSpells;
    engine::Ref<SkarnPlayerHeroPreset> PlayerCharecterPreset;
    vexa::Position2D PlayerCharacterPosition;
    /// In the order of their buttons.
    std::vector<engine::Ref<SkarnBiomePreset>> BiomesInGame;
    engine::Ref<SkarnBiomePreset> OwnedBiome;
    /// The player has never started this level before.
    bool IsFirstTry = true;
    /// The same map as new, for one that is in no world: its number says how to make it elsewhere.
    std::function<std::shared_ptr<SkarnMapData>()> MakeAgain;
    /// Where the player goes from here. Empty for the levels of a world, which lead back among them.
    std::string ScreenBehind;

    const std::vector<engine::Ref<vexa::ABaseCurrencyDefinition>>& MapCurrencies() const override
    {
        return _mapCurrencies;
    }
    vexa::RevealedAreaPersistentData* GetRevealedAreaPersistentData() const override { return _revealedAreaData.get(); }
    SkarnMapPersistentData& PersistentData() const { return *_persistentData; }

    int LevelNumber() const { return _persistentData->LevelNumber; }
    int WorldIndex() const { return _persistentData->WorldIndex; }
    vexa::HexGridType HexGridType() const { return _persistentData->GridType; }
    const vexa::Size& GetMapSize() const { return _persistentData->Size; }
    const std::vector<std::shared_ptr<SkarnCellPersistentData>>& GetCellData() const
    {
        return _persistentData->CellDataList;
    }
    const std::shared_ptr<SkarnPlayerPersistentData>& GetPlayer() const { return _persistentData->Player; }
    vexa::ITrackedValue<int>& TurnNumber() { return _turnNumber; }
    int NumberOfHeights() const;

    /// As far as the map goes.
    void RevealAreaAround(vexa::Position2D position, int radius, int playerNumber);
    /// A level is not kept.
    void Save() {}

private:
    void CreateNewMap(const vexa::MapGenerationResult& map);
    void CreatePlayer(const vexa::MapGeneratedPlayer& player);
    void AddObject(SkarnCellPersistentData& cell, vexa::AMapObjectPreset* object, engine::Random& random);
    /// Its number.
    std::int32_t AddUnit(SkarnCellPersistentData& cell, const vexa::BaseUnitPreset& preset, int level,
                         engine::Random& random);

    std::vector<engine::Ref<vexa::ABaseCurrencyDefinition>> _mapCurrencies;
    std::unique_ptr<SkarnMapPersistentData> _persistentData;
    std::unique_ptr<vexa::RevealedAreaPersistentData> _revealedAreaData;
    vexa::ReferencedTrackedValue<int> _turnNumber;
};

} // namespace skarn
