#include "graphics/objects/SkarnMapObjectBiomeGraphic.h"

#include "engine/graphics/MeshRenderer.h"
#include "graphics/cells/SkarnCellGraphics.h"
#include "graphics/ground/SoftShadows.h"
#include "graphics/objects/StandsOnLand.h"
#include "graphics/world/SkarnWorldGraphics.h"
#include "meshes/modifications/CachedMeshModifications.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <glm/geometric.hpp>

namespace skarn
{
namespace
{

bool IsRevealing(MergedStates state)
{
    return state == MergedStates::Revealing || state == MergedStates::RevealConverting ||
           state == MergedStates::RevealConvertingAdvanced;
}

WaveMaterial MaterialOf(MergedStates state, bool withoutJump)
{
    switch (state)
    {
    case MergedStates::Revealing:
        return withoutJump ? WaveMaterial::ObjectRevealNoJump : WaveMaterial::ObjectReveal;
    case MergedStates::Converting:
        return WaveMaterial::ObjectConvert;
    case MergedStates::RevealConverting:
        return withoutJump ? WaveMaterial::ObjectRevealConvertNoJump : WaveMaterial::ObjectRevealConvert;
    case MergedStates::ConvertingAdvanced:
        return WaveMaterial::ObjectConvertAdvanced;
    case MergedStates::RevealConvertingAdvanced:
        return withoutJump ? WaveMaterial::ObjectRevealConvertAdvancedNoJump
                           : WaveMaterial::ObjectRevealConvertAdvanced;
    case MergedStates::Owned:
        return WaveMaterial::ObjectOwned;
    default:
        return WaveMaterial::Object;
    }
}

/// Says what was done to a mesh: two biomes never share one, whatever the atlas looks like.
std::size_t KeyOf(bool scaleOnly, const vexa::BiomeTilePreset& biome)
{
    std::size_t key = scaleOnly;
    for (const float value :
         {biome.TextureScale().x, biome.TextureScale().y, biome.TextureOffset().x, biome.TextureOffset().y})
        key = key * 1000003 ^ std::hash<float>()(value);
    return key;
}

void Modify(vexa::MeshModificationWrapper& wrapper, const vexa::IMeshModification& modification, const glm::mat4* place,
            std::optional<std::size_t> key)
{
    const engine::Mesh* original = wrapper.OriginalMesh();
    if (!original || (key && vexa::CachedMeshModifications::TrySetCachedModifiedMeshAdvanced(wrapper, *key)))
        return;
    std::shared_ptr<engine::Mesh> changed = original->Copy();
    modification.Apply(*changed, place);
    if (key)
        vexa::CachedMeshModifications::CacheModifiedMeshAdvanced(*original, changed, *key);
    wrapper.SetModifiedMesh(std::move(changed));
}

} // namespace

SkarnWorldGraphics& SkarnMapObjectBiomeGraphic::World() const
{
    return dynamic_cast<SkarnWorldGraphics&>(*WorldGraphics);
}

SkarnCellGraphics* SkarnMapObjectBiomeGraphic::CellGraphicsOf(const vexa::IMapObject& mapObject)
{
    const auto* cell = dynamic_cast<const SkarnHexCell*>(mapObject.EntityLocation());
    return cell ? &dynamic_cast<SkarnCellGraphics&>(*cell->Graphics) : nullptr;
}

void SkarnMapObjectBiomeGraphic::CreateNewGraphic(const vexa::IMapObject& mapObject)
{
    MapObjectSingleTemplateBiomeGraphic::CreateNewGraphic(mapObject);
    SkarnCellGraphics* cell = CellGraphicsOf(mapObject);
    if (!cell || !ModelTransform())
        return;
    SoftShadows shadow;
    shadow.Add(glm::vec3(0), World().ThingShadowSize.x, World().ThingShadowSize.y);
    cell->SetThingShadow(shadow.Make());
}

void SkarnMapObjectBiomeGraphic::UpdateOnVisible(const vexa::IMapObject& mapObject)
{
    const SkarnCellGraphics* cell = CellGraphicsOf(mapObject);
    if (!ModelTransform() || !cell)
        return;
    if (const vexa::BiomeTilePreset* biome = GetBiome(mapObject))
        ApplyMeshModification(mapObject, *biome);

    const MergedStates state = cell->NewMergedState;
    bool withoutJump = false, needsCallback = false;
    _graphicWrappers.clear();
    for (auto* renderer : ModelTransform()->GetSceneObject().GetComponentsInChildren<engine::MeshRenderer>(true))
    {
        if (auto* wrapper = renderer->GetSceneObject().GetComponent<SkarnObjectGraphicWrapper>())
        {
            _graphicWrappers.emplace_back(wrapper);
            if (state == MergedStates::Revealed || state == MergedStates::Owned)
                wrapper->OnRevealAnimationEnded();
            else if (IsRevealing(state))
            {
                withoutJump |= wrapper->UseOutQuadEaseOnReveal;
                wrapper->OnRevealAnimationStarted();
            }
            needsCallback |=
                wrapper->NeedsAnimationCallback && state > MergedStates::Revealed && state < MergedStates::Owned;
        }
        StandsOnLand::SetFoot(*renderer, mapObject.GetPosition());
        renderer->SetSharedMaterial(World().Materials()[MaterialOf(state, withoutJump)]);
    }
    FollowWave(needsCallback ? cell : nullptr);
}

void SkarnMapObjectBiomeGraphic::FollowWave(const SkarnCellGraphics* cell)
{
    if (cell)
    {
        const SkarnWorldGraphics& world = World();
        const glm::vec3 place = cell->GetTransform().Position();
        _currentPosition2D = {place.x, place.z};
        // Land that is won in a move of the height lies at the new height already.
        _currentHeightOffset =
            cell->NewMergedState == MergedStates::ConvertingAdvanced
                ? world.HeightLevelIncrement() *
                      static_cast<float>(world.CurrentHeightLevel() - cell->TargetCell()->HeightLevel())
                : 0;
    }
    const bool follows = cell && !IsRevealing(cell->NewMergedState);
    if (follows == _callbackRegistered)
        return;
    _callbackRegistered = follows;
    if (follows)
        World().OnConvertWaveChange.Add(this, &SkarnMapObjectBiomeGraphic::OnWaveChange);
    else
    {
        World().OnConvertWaveChange.Remove(this, &SkarnMapObjectBiomeGraphic::OnWaveChange);
        for (const auto& wrapper : _graphicWrappers)
            wrapper->ApplyHeightOffset(0);
    }
}

void SkarnMapObjectBiomeGraphic::OnWaveChange()
{
    const float offset = GetConvertWaveOffset();
    for (const auto& wrapper : _graphicWrappers)
        if (wrapper)
            wrapper->ApplyHeightOffset(offset);
}

float SkarnMapObjectBiomeGraphic::GetConvertWaveOffset() const
{
    const SkarnWorldGraphics& world = World();
    const float away = glm::distance(_currentPosition2D, world.CurrentAnimationCenter());
    const float t = (world.CurrentRadius() - away) / std::max(world.CurrentWaveSpread(), 0.001f);
    return _currentHeightOffset * (std::clamp(t, -1.0f, 1.0f) + 1) / 2 +
           world.ConvertWaveHeight * (1 - std::min(std::abs(t), 1.0f));
}

void SkarnMapObjectBiomeGraphic::ApplyMeshModification(const vexa::IMapObject& mapObject,
                                                       const vexa::BiomeTilePreset& biome)
{
    const SkarnCellGraphics* cell = CellGraphicsOf(mapObject);
    if (!cell)
        return;
    const auto& colors = dynamic_cast<const SkarnBiomePreset&>(biome);
    const MergedStates state = cell->NewMergedState;
    const auto advanced = colors.GetMeshUV123Modification(World().HeightLevelIncrement() *
                                                          static_cast<float>(cell->TargetCell()->HeightLevel()));
    for (auto* filter : ModelTransform()->GetSceneObject().GetComponentsInChildren<engine::MeshFilter>(true))
    {
        // A part that asks for nothing still needs its colours.
        auto* wrapper = filter->GetSceneObject().GetComponent<vexa::MeshModificationWrapper>();
        if (!wrapper)
            wrapper = &filter->GetSceneObject().AddComponent<vexa::MeshModificationWrapper>();
        const glm::mat4& place = filter->GetTransform().LocalToWorld();
        switch (state)
        {
        case MergedStates::Undefined:
            wrapper->RestoreOriginalMesh();
            break;
        case MergedStates::Revealed:
            Modify(*wrapper, *colors.GetMeshUVModification(), nullptr, KeyOf(false, biome));
            break;
        case MergedStates::Converting:
        case MergedStates::Owned:
            Modify(*wrapper, *colors.GetMeshUVScaleModification(), nullptr, KeyOf(true, biome));
            break;
        case MergedStates::ConvertingAdvanced:
            Modify(*wrapper, *advanced, nullptr, {});
            break;
        case MergedStates::RevealConvertingAdvanced:
            Modify(*wrapper, *advanced, &place, {});
            break;
        case MergedStates::Revealing:
        case MergedStates::RevealConverting:
            Modify(*wrapper, *colors.GetMeshUV1UV2Modification(), &place, {});
            break;
        }
    }
}

void SkarnMapObjectBiomeGraphic::Destroy()
{
    if (_callbackRegistered && WorldGraphics)
        World().OnConvertWaveChange.Remove(this, &SkarnMapObjectBiomeGraphic::OnWaveChange);
    _callbackRegistered = false;
    MapObjectSingleTemplateBiomeGraphic::Destroy();
}

} // namespace skarn
