#include "level/world/LevelRecords.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

void SkarnCellPersistentData::Describe(engine::TypeDescription<SkarnCellPersistentData>& type)
{
    type.Extends<BaseCellPersistentData>();
    type.Field("O", &SkarnCellPersistentData::IsOwned);
    type.Field("HL", &SkarnCellPersistentData::HeightLevel);
}

void SkarnPlayerPersistentData::Describe(engine::TypeDescription<SkarnPlayerPersistentData>& type)
{
    type.Tag("_SPlr");
    type.Extends<AUniqueEntityPersistentData>();
    type.Field("PN", &SkarnPlayerPersistentData::PlayerNumber);
    type.Field("PSet", &SkarnPlayerPersistentData::PlayerPreset);
    type.Field("Def", &SkarnPlayerPersistentData::IsDefeated);
    type.Field("Col", &SkarnPlayerPersistentData::Color);
    type.Field("Brn", &SkarnPlayerPersistentData::Brain);
    type.Field("Wlt", &SkarnPlayerPersistentData::PlayerWalletData);
    type.Field("Own", &SkarnPlayerPersistentData::_ownedEntities).OmittedAtDefault();
}

SkarnCellPersistentData* SkarnMapPersistentData::GetTileData(int column, int row) const
{
    const std::size_t index = static_cast<std::size_t>(column) + static_cast<std::size_t>(row) * Size.Width;
    return Size.Contains(column, row) ? CellDataList[index].get() : nullptr;
}

void SkarnMapPersistentData::WriteDefaults()
{
    Version.clear();
    Size = {};
    GridType = {};
    IDCounter = 1;
    TurnNumber = 0;
    CellDataList.clear();
}

void SkarnMapPersistentData::Describe(engine::TypeDescription<SkarnMapPersistentData>& type)
{
    type.Field("Ver", &SkarnMapPersistentData::Version);
    type.Field("Size", &SkarnMapPersistentData::Size);
    type.Field("GrT", &SkarnMapPersistentData::GridType);
    type.Field("IDC", &SkarnMapPersistentData::IDCounter);
    type.Field("LvlN", &SkarnMapPersistentData::LevelNumber);
    type.Field("WorldN", &SkarnMapPersistentData::WorldIndex);
    type.Field("DifMod", &SkarnMapPersistentData::DifficultyMod);
    type.Field("MTrnN", &SkarnMapPersistentData::CompletionTurns);
    type.Field("TrnN", &SkarnMapPersistentData::TurnNumber);
    type.Field("CB", &SkarnMapPersistentData::CurrentBiomePreset);
    type.Field("CHL", &SkarnMapPersistentData::CurrentHeightLevel);
    type.Field("Pl", &SkarnMapPersistentData::Player);
    type.Field("CellData", &SkarnMapPersistentData::CellDataList);
}

} // namespace skarn
