#pragma once

#include "hexmap/entities/Buildables.h"
#include "hexmap/players/ABasePlayer.h"
#include "hexmap/records/CellRecords.h"
#include "mapgen/SkarnBiomePreset.h"

#include <memory>
#include <vector>

namespace skarn
{

// What a level is made of. A level always begins anew, so nobody writes these; their members are described like those
// of other records.

class SkarnCellPersistentData : public vexa::BaseCellPersistentData
{
public:
    bool IsOwned = false;
    /// The terrain's, and the region's once the cell is owned.
    std::int32_t HeightLevel = 0;

    static void Describe(engine::TypeDescription<SkarnCellPersistentData>& type);
};

class SkarnPlayerPersistentData : public vexa::IPlayerPersistentData
{
public:
    using IPlayerPersistentData::IPlayerPersistentData;

    static void Describe(engine::TypeDescription<SkarnPlayerPersistentData>& type);
};

/// The state of one level.
class SkarnMapPersistentData : public vexa::AJsonSaveObjectDirty, public vexa::IEntityIDProvider
{
public:
    std::string Version;
    vexa::Size Size;
    vexa::HexGridType GridType = vexa::HexGridType::even_q;
    /// The next entity's number.
    std::int32_t IDCounter = 0;
    /// Within its world, from 0.
    std::int32_t LevelNumber = 0;
    /// Negative for levels outside the campaign.
    std::int32_t WorldIndex = 0;
    float DifficultyMod = 0;
    /// So many moves give three stars.
    std::int32_t CompletionTurns = 0;
    std::int32_t TurnNumber = 0;
    engine::Ref<SkarnBiomePreset> CurrentBiomePreset;
    std::int32_t CurrentHeightLevel = 0;
    std::shared_ptr<SkarnPlayerPersistentData> Player;
    /// Row by row.
    std::vector<std::shared_ptr<SkarnCellPersistentData>> CellDataList;

    std::int32_t GetNewUniqueEntityID() override { return IDCounter++; }
    /// Null outside the map.
    SkarnCellPersistentData* GetTileData(int column, int row) const;
    SkarnCellPersistentData* GetTileData(vexa::Position2D position) const
    {
        return GetTileData(position.x, position.y);
    }

    void WriteDefaults() override;
    static void Describe(engine::TypeDescription<SkarnMapPersistentData>& type);
};

} // namespace skarn
