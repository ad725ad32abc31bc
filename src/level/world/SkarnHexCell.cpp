#include "level/world/SkarnHexCell.h"

#include "mapgen/SkarnMapObstaclePreset.h"

#include <algorithm>
#include <stdexcept>

namespace skarn
{

void SkarnHexCell::InitializeData(std::shared_ptr<vexa::BaseCellPersistentData> data)
{
    _levelData = std::dynamic_pointer_cast<SkarnCellPersistentData>(data);
    if (!_levelData)
        throw std::invalid_argument("A cell of a level needs a level's record");
    HexCell::InitializeData(std::move(data));
    _isConvertible = !dynamic_cast<const SkarnMapObstaclePreset*>(_levelData->Terrain.TerrainTilePreset.Get());
}

void SkarnHexCell::SetIsOwned(bool owned)
{
    if (IsOwned() != owned)
        SetOwnedState(owned, true);
}

void SkarnHexCell::SetOwnedState(bool owned, bool notify)
{
    _levelData->IsOwned = owned;
    if (notify)
        OnOwnedChangeEvent.Dispatch(*this);
}

SkarnBiomePreset* SkarnHexCell::Biome() const
{
    return static_cast<SkarnBiomePreset*>(_levelData->Terrain.BiomeTilePreset.Get());
}

int SkarnHexCell::TerrainHeightLevel() const
{
    const auto& terrain = _levelData->Terrain.TerrainTilePreset;
    return terrain ? terrain->HeightLevel : 0;
}

void SkarnHexCell::UpdateGraphicsOfEntities()
{
    for (auto* entity : GetCellEntitiesOfType<vexa::IVisualMapEntity>())
        if (entity->Graphic())
            entity->Graphic()->UpdateState(*entity);
}

bool SkarnHexCell::IsNeighbouringCell() const
{
    return std::ranges::any_of(Neighbors(), [](const engine::Ref<vexa::AHexagonCell>& neighbor)
                               { return neighbor && static_cast<const SkarnHexCell&>(*neighbor).IsOwned(); });
}

void SkarnHexCell::OnDestroyed()
{
    OnOwnedChangeEvent.Clear();
    HexCell::OnDestroyed();
}

} // namespace skarn
