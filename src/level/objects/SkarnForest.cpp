#include "level/objects/SkarnForest.h"

#include "engine/describe/TypeDescription.h"
#include "level/world/SkarnWorldLooks.h"

namespace skarn
{

vexa::IMapEntityGraphic* SkarnForest::CreateGraphic(vexa::AWorldGraphics* worldGraphics)
{
    SetGraphic(dynamic_cast<ASkarnWorldGraphics&>(*worldGraphics).CreateForestGraphic());
    return Graphic();
}

std::shared_ptr<vexa::IBuildableMapObject>
SkarnForestPreset::LoadMapObject(vexa::ABaseCell& cell, std::shared_ptr<vexa::IMapEntityData> record) const
{
    auto own = std::dynamic_pointer_cast<vexa::ForestPersistentData>(record);
    if (!own)
        return nullptr;
    auto forest = std::make_shared<SkarnForest>();
    forest->Initialize(&cell, std::move(own));
    return forest;
}

std::shared_ptr<vexa::ForestPersistentData> SkarnForestPreset::GetPersistentData(vexa::Direction direction) const
{
    auto record = ForestPreset::GetPersistentData(direction);
    record->Count = TreeCount;
    return record;
}

void SkarnForestPreset::Describe(engine::TypeDescription<SkarnForestPreset>& type)
{
    type.Extends<ForestPreset>();
    type.Field("TreeCount", &SkarnForestPreset::TreeCount);
}

} // namespace skarn
