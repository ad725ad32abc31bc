#include "hexmap/graphics/MapGraphics.h"

#include "engine/content/Instantiate.h"
#include "engine/graphics/MeshFilter.h"
#include "hexmap/cells/ABaseCell.h"
#include "hexmap/coordinates/HeadingExtensions.h"

namespace vexa
{

void AMapObjectUIController::OnShow()
{
    GetSceneObject().SetActive(true);
}

void AMapObjectUIController::OnHide()
{
    GetSceneObject().SetActive(false);
}

void AMapObjectUIController::Destroy()
{
    engine::Destroy(&GetSceneObject());
}

// --- Map objects ---

bool AMapObjectGraphic::IsVisible(const IMapObject& mapObject) const
{
    const ABaseCell* cell = CastToBaseCell(mapObject.EntityLocation());
    return cell && cell->IsAlive() && cell->IsRevealed() && !ForceHidden();
}

void AMapObjectGraphic::UpdateState(IMapObject& mapObject)
{
    engine::Transform* model = ModelTransform();
    if (!IsVisible(mapObject))
    {
        if (model)
            model->GetSceneObject().SetActive(false);
        return;
    }
    if (!model)
        CreateNewGraphic(mapObject);
    else
    {
        model->SetLocalPosition(mapObject.GetPosition());
        model->GetSceneObject().SetActive(true);
    }
    UpdateOnVisible(mapObject);
}

void AMapObjectGraphic::Destroy()
{
    if (engine::Transform* model = ModelTransform())
        engine::Destroy(&model->GetSceneObject());
    WorldGraphics = nullptr;
}

engine::Transform* AMapObjectGraphic::Place(const engine::SceneObject* original, const IMapObject& mapObject) const
{
    if (!original || !WorldGraphics)
        return nullptr;
    const auto& visual = dynamic_cast<const IVisualMapEntity&>(mapObject);
    return &engine::Instantiate(*original, WorldGraphics->GetParentTransform(visual),
                                {.Position = mapObject.GetPosition(),
                                 .Rotation = ToQuaternion(mapObject.PersistentData()->GetDirection())})
                .GetTransform();
}

void MapObjectGraphic::CreateNewGraphic(const IMapObject& mapObject)
{
    const auto* preset = dynamic_cast<const MapObjectPreset*>(mapObject.Preset());
    if (!preset || !preset->GetTemplate() || !WorldGraphics)
        return;
    const auto& visual = dynamic_cast<const IVisualMapEntity&>(mapObject);
    SetModelTransform(&preset->Instantiate(WorldGraphics->GetParentTransform(visual), mapObject.GetPosition(),
                                           mapObject.PersistentData()->GetDirection()));
}

void MapObjectSingleTemplateGraphic::CreateNewGraphic(const IMapObject& mapObject)
{
    const auto* preset = dynamic_cast<const ISingleTemplateGraphic*>(mapObject.Preset());
    if (preset)
        SetModelTransform(Place(preset->GetTemplate(), mapObject));
}

const BiomeTilePreset* MapObjectSingleTemplateBiomeGraphic::GetBiome(const IMapObject& mapObject)
{
    const ABaseCell* cell = CastToBaseCell(mapObject.EntityLocation());
    return cell && cell->Data ? cell->Data->Terrain.BiomeTilePreset.Get() : nullptr;
}

void MapObjectSingleTemplateBiomeGraphic::CreateNewGraphic(const IMapObject& mapObject)
{
    const auto* preset = dynamic_cast<const ISingleTemplateBiomeGraphic*>(mapObject.Preset());
    const BiomeTilePreset* biome = GetBiome(mapObject);
    if (preset)
        SetModelTransform(Place(preset->GetTemplate(biome), mapObject));
    if (ModelTransform() && biome)
        ApplyMeshModification(mapObject, *biome);
}

void MapObjectSingleTemplateBiomeGraphic::ApplyMeshModification(const IMapObject&, const BiomeTilePreset& biome)
{
    for (auto* filter : ModelTransform()->GetSceneObject().GetComponentsInChildren<engine::MeshFilter>(true))
        if (filter->SharedMesh)
            biome.GetMeshUVModification()->Apply(*filter);
}

} // namespace vexa
