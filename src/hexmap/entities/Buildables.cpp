#include "hexmap/entities/Buildables.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Sprite.h"
#include "hexmap/actions/MapActions.h"
#include "hexmap/world/IGameWorld.h"

#include <algorithm>

namespace vexa
{

void ABuildablePreset::Describe(engine::TypeDescription<ABuildablePreset>& type)
{
    type.Extends<AMapObjectPreset>();
    type.Field("TitleTerm", &ABuildablePreset::TitleTerm);
    type.Field("DescriptionTerm", &ABuildablePreset::DescriptionTerm);
    type.Field("Icon", &ABuildablePreset::Icon);
}

const ABuildablePreset* IBuildableMapObject::BuildablePreset() const
{
    const auto* data = dynamic_cast<const IBuildableMapObjectData*>(PersistentData());
    return data ? data->BuildablePreset() : nullptr;
}

void ShowNewlyBuilt(IBuildableMapObject& mapObject, IGameWorldState& world)
{
    IMapSequencer* sequencer = world.GetMapSequencer();
    if (!sequencer || !mapObject.Graphic() || !mapObject.Graphic()->IsGraphicVisible())
        return;
    // The second goes in front of the first.
    sequencer->PrependMapEvent(std::make_shared<ObjectBuiltGameSAction>(mapObject, 0.5f), true);
    sequencer->PrependMapEvent(MoveCameraSAction::To(mapObject), true);
}

// --- Plain buildables ---

IMapEntityGraphic* BaseBuildableMapObject::CreateGraphic(AWorldGraphics* worldGraphics)
{
    SetGraphic(std::make_unique<MapObjectSingleTemplateGraphic>(worldGraphics));
    return Graphic();
}

std::shared_ptr<BaseBuildableMOPersistentData>
BaseBuildableMapObjectPreset::GetPersistentData(Direction direction) const
{
    auto record = std::make_shared<BaseBuildableMOPersistentData>();
    record->Preset = this;
    record->Direction = direction;
    return record;
}

void BaseBuildableMapObjectPreset::Describe(engine::TypeDescription<BaseBuildableMapObjectPreset>& type)
{
    type.Extends<ABuildablePreset>();
    type.Field("Template", &BaseBuildableMapObjectPreset::Template);
}

IMapEntityGraphic* Forest::CreateGraphic(AWorldGraphics* worldGraphics)
{
    SetGraphic(std::make_unique<MapObjectSingleTemplateBiomeGraphic>(worldGraphics));
    return Graphic();
}

engine::SceneObject* ForestPreset::GetTemplate(const BiomeTilePreset* biome) const
{
    const auto at = std::ranges::find_if(BiomeTemplates, [&](const BiomeTemplate& each)
                                         { return each.BiomePreset && each.BiomePreset == biome; });
    return at == BiomeTemplates.end() ? DefaultTemplate.Get() : at->Template.Get();
}

std::shared_ptr<ForestPersistentData> ForestPreset::GetPersistentData(Direction direction) const
{
    auto record = std::make_shared<ForestPersistentData>();
    record->Preset = this;
    record->Direction = direction;
    return record;
}

void ForestPreset::BiomeTemplate::Describe(engine::TypeDescription<BiomeTemplate>& type)
{
    type.Field("BiomePreset", &BiomeTemplate::BiomePreset);
    type.Field("Template", &BiomeTemplate::Template);
}

void ForestPreset::Describe(engine::TypeDescription<ForestPreset>& type)
{
    type.Extends<ABuildablePreset>();
    type.Field("DefaultTemplate", &ForestPreset::DefaultTemplate);
    type.Field("BiomeTemplates", &ForestPreset::BiomeTemplates);
}

// --- Unique buildables ---

void AUniqueBuildableMapObject::LeaveMap()
{
    _onMapEntityRemoveFromMap.Dispatch(*this);
    _onMapEntityRemoveFromMap.Clear();
    UnregisterFromOwner(true);
    if (const auto graphic = std::move(_graphic))
        graphic->Destroy();
}

void AUniqueBuildableMapObject::RemoveFromGameWorld()
{
    LeaveMap();
    Destroy();
}

void AUniqueBuildableMapObject::Destroy()
{
    engine::DestroyNow(this);
}

void AUniqueBuildableMapObject::OnDestroyed()
{
    _onMapEntityDestroy.Dispatch(*this);
    _onMapEntityDestroy.Clear();
    UnregisterFromOwnerSilently(false);
    if (const auto graphic = std::move(_graphic))
        graphic->Destroy();
    _baseCell = nullptr;
}

void GiveToLandOwner(AUniqueBuildableMapObject& building, const ABaseCell& cell)
{
    // Land is what is owned on a cell and is itself no map object.
    for (auto* land : cell.MapEntities()->GetCellEntitiesOfType<IOwnedEntity>())
        if (!dynamic_cast<IMapObject*>(land) && land->Owner())
            return land->Owner()->RegisterOwnedEntity(building, true);
}

} // namespace vexa
