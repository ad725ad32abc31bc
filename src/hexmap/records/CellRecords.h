#pragma once

#include "foundation/saving/ASaveObject.h"
#include "foundation/values/ValueTypes.h"
#include "hexmap/coordinates/CubeCoordinates.h"
#include "hexmap/presets/BiomeTilePreset.h"
#include "hexmap/presets/TerrainTilePreset.h"
#include "hexmap/records/MapObjectRecords.h"

namespace vexa
{

/// The records of everything on a cell, or in a transport.
class MapEntityDataContainer
{
public:
    virtual ~MapEntityDataContainer() = default;

    /// A record that is here already changes nothing.
    void Add(std::shared_ptr<IMapEntityData> record);
    bool Remove(const IMapEntityData* record);
    bool Has(const IMapEntityData* record) const;
    const std::vector<std::shared_ptr<IMapEntityData>>& CellEntityData() const { return _cellEntityData; }
    std::size_t Count() const { return _cellEntityData.size(); }

    static void Describe(engine::TypeDescription<MapEntityDataContainer>& type);

private:
    std::vector<std::shared_ptr<IMapEntityData>> _cellEntityData;
};

/// Which players see which cells: a bit for each player, in the order of the cells.
class RevealedAreaPersistentData : public AJsonSaveObjectDirty
{
public:
    /// Players with higher numbers see nothing.
    static constexpr int MostPlayers = 16;

    const std::string& Version() const { return _version; }
    void SetVersion(std::string version);
    const Size& GetSize() const { return _size; }
    /// Forgets everything that was revealed.
    void SetSize(const Size& size);

    /// Throws std::out_of_range for a cell outside the map.
    bool GetStateAt(int column, int row, int player) const;
    void SetStateAt(int column, int row, int player, bool revealed);
    /// False for a cell outside the map.
    bool SetStateAtIfValid(int column, int row, int player, bool revealed);

    static constexpr bool GetBit(std::uint16_t bits, int player) { return (bits & Mask(player)) != 0; }
    static constexpr std::uint16_t SetBit(std::uint16_t bits, int player) { return bits | Mask(player); }
    static constexpr std::uint16_t ClearBit(std::uint16_t bits, int player) { return bits & ~Mask(player); }

    void WriteDefaults() override;
    static void Describe(engine::TypeDescription<RevealedAreaPersistentData>& type);

private:
    static constexpr std::uint16_t Mask(int player) { return player >= 0 && player < MostPlayers ? 1 << player : 0; }
    std::size_t IndexOf(int column, int row) const;
    void CheckLength();

    std::string _version;
    Size _size;
    std::vector<std::uint16_t> _discoveredBitArray;
};

/// What a cell is made of.
struct TerrainPersistentData
{
    engine::Ref<vexa::TerrainTilePreset> TerrainTilePreset;
    engine::Ref<vexa::BiomeTilePreset> BiomeTilePreset;
    ModularObjectPersistentData MainTile;
    ModularObjectPersistentData AdditionalTile;
    static void Describe(engine::TypeDescription<TerrainPersistentData>& type);
};

class BaseCellPersistentData : public MapEntityDataContainer
{
public:
    Position2D OffsetPosition;
    TerrainPersistentData Terrain;
    /// The map's one record, which every cell points at.
    engine::Ref<vexa::RevealedAreaPersistentData> RevealedAreaPersistentData;

    const engine::Ref<vexa::TerrainTilePreset>& GetTerrainTilePreset() const { return Terrain.TerrainTilePreset; }
    const engine::Ref<vexa::BiomeTilePreset>& GetBiomeTilePreset() const { return Terrain.BiomeTilePreset; }
    void SetBiomeTilePreset(vexa::BiomeTilePreset* biome) { Terrain.BiomeTilePreset = biome; }
    const ModularObjectPersistentData& MainTile() const { return Terrain.MainTile; }

    bool IsRevealedForPlayer(int player) const;
    void SetRevealedForPlayer(int player, bool revealed);

    static void Describe(engine::TypeDescription<BaseCellPersistentData>& type);
};

} // namespace vexa
