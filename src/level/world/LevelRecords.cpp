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

} // namespace skarn
