#include "level/objects/SkarnBaseBuildable.h"

#include "engine/describe/TypeDescription.h"
#include "level/world/SkarnWorldLooks.h"

namespace skarn
{

const vexa::ABuildablePreset* SkarnBaseBuildableMOPersistentData::BuildablePreset() const
{
    return Preset.Get();
}

void SkarnBaseBuildableMOPersistentData::Describe(engine::TypeDescription<SkarnBaseBuildableMOPersistentData>& type)
{
    type.Tag("_SBBld");
    type.Extends<AMapObjectPersistentData>();
    type.Field("Pr", &SkarnBaseBuildableMOPersistentData::Preset);
}

vexa::IMapEntityGraphic* SkarnBaseBuildableMapObject::CreateGraphic(vexa::AWorldGraphics* worldGraphics)
{
    SetGraphic(dynamic_cast<ASkarnWorldGraphics&>(*worldGraphics).CreateMapObjectGraphic());
    return Graphic();
}

std::shared_ptr<SkarnBaseBuildableMOPersistentData>
SkarnBaseBuildableMapObjectPreset::GetPersistentData(vexa::Direction) const
{
    auto record = std::make_shared<SkarnBaseBuildableMOPersistentData>();
    record->Preset = this;
    return record;
}

void SkarnBaseBuildableMapObjectPreset::Describe(engine::TypeDescription<SkarnBaseBuildableMapObjectPreset>& type)
{
    type.Extends<ABuildablePreset>();
    type.Field("Template", &SkarnBaseBuildableMapObjectPreset::Template);
}

} // namespace skarn
