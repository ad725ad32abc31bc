#include "hexmap/graphics/MapGraphics.h"

#include "engine/content/Instantiate.h"
#include "engine/graphics/MeshFilter.h"
#include "hexmap/cells/ABaseCell.h"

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
    return cell && cell->IsAlive() && cell->IsRevealed() && !_forceHidden;
}

void AMapObjectGraphic::UpdateState(IVisualMapEntity& entity)
{
    const auto* mapObject = dynamic_cast<const IMapObject*>(&entity);
    if (!mapObject)
        return;
    if (!IsVisible(*mapObject))
    {
        if (_modelTransform)
            _modelTransform->GetSceneObject().SetActive(false);
        return;
    }
    if (!_modelTransform)
        _modelTransform = CreateModel(*mapObject);
    else
    {
        _modelTransform->SetLocalPosition(mapObject->GetPosition());
        _modelTransform->GetSceneObject().SetActive(true);
    }
    UpdateOnVisible(*mapObject);
}

void AMapObjectGraphic::Destroy()
{
    if (_modelTransform)
        engine::Destroy(&_modelTransform->GetSceneObject());
    WorldGraphics = nullptr;
}

bool AMapObjectGraphic::IsGraphicVisible() const
{
    return _modelTransform && _modelTransform->GetSceneObject().ActiveInHierarchy();
}

engine::Transform* AMapObjectGraphic::Place(const engine::SceneObject* original, const IMapObject& mapObject) const
{
    if (!original || !WorldGraphics)
        return nullptr;
    const auto& visual = dynamic_cast<const IVisualMapEntity&>(mapObject);
    return &engine::Instantiate(*original, WorldGraphics->GetParentTransform(visual),
                                {.Position = mapObject.GetPosition(),
                                 .Rotation = ToQuaternion(mapObject.MapObjectData()->GetDirection())})
                .GetTransform();
}

engine::Transform* MapObjectGraphic::CreateModel(const IMapObject& mapObject)
{
    const IMapObjectData* data = mapObject.MapObjectData();
    const auto* preset = dynamic_cast<const MapObjectPreset*>(data->GetMapObjectPreset());
    if (!preset || !preset->GetTemplate() || !WorldGraphics)
        return nullptr;
    const auto& visual = dynamic_cast<const IVisualMapEntity&>(mapObject);
    return &preset->Instantiate(WorldGraphics->GetParentTransform(visual), mapObject.GetPosition(),
                                data->GetDirection());
}

engine::Transform* MapObjectSingleTemplateGraphic::CreateModel(const IMapObject& mapObject)
{
    const auto* preset = dynamic_cast<const ISingleTemplateGraphic*>(mapObject.MapObjectData()->GetMapObjectPreset());
    return preset ? Place(preset->GetTemplate(), mapObject) : nullptr;
}

const BiomeTilePreset* MapObjectSingleTemplateBiomeGraphic::GetBiome(const IMapObject& mapObject)
{
    const ABaseCell* cell = CastToBaseCell(mapObject.EntityLocation());
    return cell && cell->Data ? cell->Data->Terrain.BiomeTilePreset.Get() : nullptr;
}

engine::Transform* MapObjectSingleTemplateBiomeGraphic::CreateModel(const IMapObject& mapObject)
{
    const auto* preset =
        dynamic_cast<const ISingleTemplateBiomeGraphic*>(mapObject.MapObjectData()->GetMapObjectPreset());
    const BiomeTilePreset* biome = GetBiome(mapObject);
    engine::Transform* model = preset ? Place(preset->GetTemplate(biome), mapObject) : nullptr;
    if (model && biome)
        ApplyMeshModification(*model, *biome);
    return model;
}

void MapObjectSingleTemplateBiomeGraphic::ApplyMeshModification(engine::Transform& model, const BiomeTilePreset& biome)
{
    for (auto* filter : model.GetSceneObject().GetComponentsInChildren<engine::MeshFilter>(true))
    {
        if (!filter->SharedMesh)
            continue;
        engine::Mesh& mesh = filter->OwnMesh();
        std::vector<glm::vec2> uvs = mesh.Uv();
        for (glm::vec2& uv : uvs)
            uv = biome.TextureOffset() + biome.TextureScale() * uv;
        mesh.SetUv(0, std::move(uvs));
    }
}

} // namespace vexa
