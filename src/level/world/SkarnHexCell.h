#pragma once

#include "level/world/LevelRecords.h"
#include "level/world/SkarnWorldLooks.h"

namespace skarn
{

/// Something on a cell that acts once the cell is won.
class ISpecialMapObject
{
public:
    virtual ~ISpecialMapObject() = default;
    /// All cells of the level are there and know their neighbours.
    virtual void OnLevelBuilt(SkarnGameWorld& world) {}
    /// Called in the middle of a search: queue what it does, and search nothing.
    virtual void OnCellOwnedAction(SkarnGameWorld& world) = 0;
};

/// A cell of a level: who owns it, its biome and height live in its record.
class SkarnHexCell : public vexa::HexCell
{
public:
    engine::Event<SkarnHexCell&> OnOwnedChangeEvent;

    /// Only level records: an error else.
    void InitializeData(std::shared_ptr<vexa::BaseCellPersistentData> data) override;
    SkarnCellPersistentData& LevelData() const { return *_levelData; }

    bool IsOwned() const { return _levelData->IsOwned; }
    void SetIsOwned(bool owned);
    void SetOwnedState(bool owned, bool notify);
    /// Land, not water.
    bool IsConvertible() const { return _isConvertible; }
    SkarnBiomePreset* Biome() const;
    void SetBiome(SkarnBiomePreset* biome) { _levelData->SetBiomeTilePreset(biome); }
    int HeightLevel() const { return _levelData->HeightLevel; }
    void SetHeightLevel(int level) { _levelData->HeightLevel = level; }
    /// That of its ground, whoever owns it.
    int TerrainHeightLevel() const;

    /// What stands here follows the cell's new height or biome.
    void OnHeightChange() { UpdateGraphicsOfEntities(); }
    void OnBiomeChange() { UpdateGraphicsOfEntities(); }
    /// Does it touch owned land?
    bool IsNeighbouringCell() const;

    /// All cells of a level are of this class.
    SkarnHexCell* Neighbor(vexa::Direction direction) const
    {
        return static_cast<SkarnHexCell*>(Neighbors()[direction]);
    }
    ASkarnCellGraphics& Looks() const { return static_cast<ASkarnCellGraphics&>(*Graphics); }

protected:
    void OnDestroyed() override;

private:
    void UpdateGraphicsOfEntities();

    std::shared_ptr<SkarnCellPersistentData> _levelData;
    bool _isConvertible = true;
};

using SkarnCells = std::vector<SkarnHexCell*>;

} // namespace skarn
