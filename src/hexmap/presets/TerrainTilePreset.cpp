#include "hexmap/presets/TerrainTilePreset.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void TerrainTilePreset::Describe(engine::TypeDescription<TerrainTilePreset>& type)
{
    type.Extends<AMapObjectPreset>();
    type.Field("TitleTerm", &TerrainTilePreset::TitleTerm);
    type.Field("TerrainTags", &TerrainTilePreset::TerrainTags);
    type.Field("Tiles", &TerrainTilePreset::Tiles);
    type.Field("Side", &TerrainTilePreset::Side);
    type.Field("CustomColumn", &TerrainTilePreset::CustomColumn);
    type.Field("AdditionalTiles", &TerrainTilePreset::AdditionalTiles);
    type.Field("HeightLevel", &TerrainTilePreset::HeightLevel);
    type.Field("MovementCost", &TerrainTilePreset::MovementCost);
    type.Field("UnitModelOffset", &TerrainTilePreset::UnitModelOffset);
    type.Field("MergedMaterial", &TerrainTilePreset::MergedMaterial);
    type.Field("MergedFogMaterial", &TerrainTilePreset::MergedFogMaterial);
}

} // namespace vexa
