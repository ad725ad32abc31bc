#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "hexmap/coordinates/HeadingExtensions.h"
#include "hexmap/entities/Buildables.h"
#include "hexmap/records/CellRecords.h"

#include <algorithm>
#include <stdexcept>

namespace vexa
{

// --- Map objects ---

void AMapObjectPersistentData::Describe(engine::TypeDescription<AMapObjectPersistentData>& type)
{
    type.Field("D", &AMapObjectPersistentData::Direction);
}

void MapObjectPersistentData::Describe(engine::TypeDescription<MapObjectPersistentData>& type)
{
    type.Tag("_MObj");
    type.Extends<AMapObjectPersistentData>();
    type.Field("Pr", &MapObjectPersistentData::Preset);
}

void HiddenResourcePersistentData::Describe(engine::TypeDescription<HiddenResourcePersistentData>& type)
{
    type.Tag("_HRes");
    type.Extends<MapObjectPersistentData>();
    type.Field("Disc", &HiddenResourcePersistentData::Discovered);
}

const AMapObjectPreset* ABuildableMOPersistentData::GetMapObjectPreset() const
{
    return BuildablePreset();
}

const ABuildablePreset* BaseBuildableMOPersistentData::BuildablePreset() const
{
    return Preset.Get();
}

void BaseBuildableMOPersistentData::Describe(engine::TypeDescription<BaseBuildableMOPersistentData>& type)
{
    type.Tag("_BBld");
    type.Extends<AMapObjectPersistentData>();
    type.Field("Pr", &BaseBuildableMOPersistentData::Preset);
}

const ABuildablePreset* ForestPersistentData::BuildablePreset() const
{
    return Preset.Get();
}

void ForestPersistentData::Describe(engine::TypeDescription<ForestPersistentData>& type)
{
    type.Tag("_Frst");
    type.Extends<AMapObjectPersistentData>();
    type.Field("Pr", &ForestPersistentData::Preset);
    type.Field("C", &ForestPersistentData::Count);
}

void AUniqueEntityPersistentData::Describe(engine::TypeDescription<AUniqueEntityPersistentData>& type)
{
    type.Field("EID", &AUniqueEntityPersistentData::_entityID);
}

void AUniqueMapObjectPersistentData::Describe(engine::TypeDescription<AUniqueMapObjectPersistentData>& type)
{
    type.Extends<AUniqueEntityPersistentData>();
    type.Field("D", &AUniqueMapObjectPersistentData::Direction);
}

const AMapObjectPreset* AUniqueBuildablePersistentData::GetMapObjectPreset() const
{
    return BuildablePreset();
}

ModularObjectPersistentData::ModularObjectPersistentData(const std::vector<engine::Ref<engine::SceneObject>>& templates,
                                                         engine::Random& random)
{
    if (!templates.empty())
        ObjectIndex = static_cast<std::int8_t>(random.Next(static_cast<std::int32_t>(templates.size())));
    Direction = RandomHeading(random);
}

void ModularObjectPersistentData::Describe(engine::TypeDescription<ModularObjectPersistentData>& type)
{
    type.Field("I", &ModularObjectPersistentData::ObjectIndex);
    type.Field("D", &ModularObjectPersistentData::Direction);
}

// --- Cells ---

void MapEntityDataContainer::Add(std::shared_ptr<IMapEntityData> record)
{
    if (record && !Has(record.get()))
        _cellEntityData.push_back(std::move(record));
}

bool MapEntityDataContainer::Has(const IMapEntityData* record) const
{
    return std::ranges::any_of(_cellEntityData, [&](const auto& each) { return each.get() == record; });
}

bool MapEntityDataContainer::Remove(const IMapEntityData* record)
{
    return std::erase_if(_cellEntityData, [&](const auto& each) { return each.get() == record; }) > 0;
}

void MapEntityDataContainer::Describe(engine::TypeDescription<MapEntityDataContainer>& type)
{
    type.Field("MEC", &MapEntityDataContainer::_cellEntityData).TypeAlways().OmittedAtDefault();
}

void TerrainPersistentData::Describe(engine::TypeDescription<TerrainPersistentData>& type)
{
    type.Field("P", &TerrainPersistentData::TerrainTilePreset);
    type.Field("B", &TerrainPersistentData::BiomeTilePreset);
    type.Field("T", &TerrainPersistentData::MainTile);
    type.Field("A", &TerrainPersistentData::AdditionalTile);
}

bool BaseCellPersistentData::IsRevealedForPlayer(int player) const
{
    return RevealedAreaPersistentData &&
           RevealedAreaPersistentData->GetStateAt(OffsetPosition.x, OffsetPosition.y, player);
}

void BaseCellPersistentData::SetRevealedForPlayer(int player, bool revealed)
{
    RevealedAreaPersistentData->SetStateAt(OffsetPosition.x, OffsetPosition.y, player, revealed);
}

void BaseCellPersistentData::Describe(engine::TypeDescription<BaseCellPersistentData>& type)
{
    type.Field("OP", &BaseCellPersistentData::OffsetPosition);
    type.Field("Ter", &BaseCellPersistentData::Terrain);
    type.Extends<MapEntityDataContainer>();
}

// --- What players see ---

void RevealedAreaPersistentData::SetVersion(std::string version)
{
    _version = std::move(version);
    SetDirty(DirtyFlag::Manual);
}

void RevealedAreaPersistentData::SetSize(const Size& size)
{
    _size = size;
    _discoveredBitArray.assign(static_cast<std::size_t>(size.Length()), 0);
}

std::size_t RevealedAreaPersistentData::IndexOf(int column, int row) const
{
    if (!_size.Contains(column, row))
        throw std::out_of_range("There is no cell at " + Position2D(column, row).ToString());
    return static_cast<std::size_t>(column) + static_cast<std::size_t>(row) * static_cast<std::size_t>(_size.Width);
}

bool RevealedAreaPersistentData::GetStateAt(int column, int row, int player) const
{
    return GetBit(_discoveredBitArray[IndexOf(column, row)], player);
}

void RevealedAreaPersistentData::SetStateAt(int column, int row, int player, bool revealed)
{
    std::uint16_t& bits = _discoveredBitArray[IndexOf(column, row)];
    bits = revealed ? SetBit(bits, player) : ClearBit(bits, player);
    SetDirty(DirtyFlag::Manual);
}

bool RevealedAreaPersistentData::SetStateAtIfValid(int column, int row, int player, bool revealed)
{
    if (!_size.Contains(column, row))
        return false;
    SetStateAt(column, row, player, revealed);
    return true;
}

void RevealedAreaPersistentData::WriteDefaults()
{
    _version.clear();
    SetSize({});
}

/// A damaged save must not say more or fewer cells than it has.
void RevealedAreaPersistentData::CheckLength()
{
    if (_size.Width < 0 || _size.Height < 0 || _discoveredBitArray.size() != static_cast<std::size_t>(_size.Length()))
        throw std::invalid_argument("the number of cells does not fit the size of the map");
}

void RevealedAreaPersistentData::Describe(engine::TypeDescription<RevealedAreaPersistentData>& type)
{
    type.Field("Ver", &RevealedAreaPersistentData::_version);
    type.Field("Size", &RevealedAreaPersistentData::_size);
    type.Field("DBits", &RevealedAreaPersistentData::_discoveredBitArray).ReplacedOnRead();
    type.AfterRead(&RevealedAreaPersistentData::CheckLength);
}

} // namespace vexa
