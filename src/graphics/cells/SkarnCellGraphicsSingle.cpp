// Cells that come and go by themselves, without a wave, with their pieces as objects of their own. The game's levels
// show all their land merged; this is for maps on which single cells move.

#include "engine/content/Instantiate.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/MeshRenderer.h"
#include "graphics/cells/CellRevealAction.h"
#include "graphics/cells/CellShadowAction.h"
#include "graphics/cells/SkarnCellGraphics.h"
#include "graphics/world/SkarnWorldGraphics.h"
#include "hexmap/coordinates/HeadingExtensions.h"
#include "mapgen/SkarnBiomePreset.h"

namespace skarn
{
namespace
{

void SetMaterial(const engine::SceneObject& piece, const engine::Ref<engine::Material>& material)
{
    if (auto* renderer = piece.GetComponentInChildren<engine::MeshRenderer>())
        renderer->SetSharedMaterial(material);
}

} // namespace

void SkarnCellGraphics::AnimateCellReveal(vexa::IMapSequencer& sequencer, float duration, float delay)
{
    _cellRevealAction = std::make_shared<CellRevealAction>(*this, duration, delay);
    sequencer.AppendCellReveal(_cellRevealAction);
}

void SkarnCellGraphics::CompleteCellRevealAction()
{
    if (const auto action = std::exchange(_cellRevealAction, nullptr))
        action->Complete(true);
}

engine::SceneObject* SkarnCellGraphics::Instantiate(const engine::SceneObject* piece, vexa::Direction direction,
                                                    const engine::Ref<engine::Material>& material)
{
    const auto* filter = piece ? piece->GetComponent<engine::MeshFilter>() : nullptr;
    if (!filter || !filter->SharedMesh)
        return nullptr;
    engine::SceneObject& object = engine::Instantiate(*piece, &GetSceneObject());
    const engine::Transform& own = piece->GetTransform();
    object.GetTransform().SetLocalPosition(own.LocalPosition());
    object.GetTransform().SetLocalRotation(vexa::ToQuaternion(direction, own.LocalRotation()));
    if (const SkarnBiomePreset* biome = _targetCell->Biome(); biome && biome->UVModificationEnabled)
        biome->GetMeshUVModification()->Apply(*object.GetComponent<engine::MeshFilter>());
    SetMaterial(object, material);
    return &object;
}

void SkarnCellGraphics::InstantiateTop()
{
    const vexa::TerrainPersistentData& terrain = _targetCell->Data->Terrain;
    const int index = terrain.MainTile.ObjectIndex;
    if (Top || index < 0 || !terrain.TerrainTilePreset)
        return;
    Top = Instantiate(terrain.TerrainTilePreset->Tiles.at(static_cast<std::size_t>(index)).Get(),
                      terrain.MainTile.Direction,
                      Water() ? Water()->MergedMaterial : _worldGraphics->DesignerMaterials.CellMaterial);
}

void SkarnCellGraphics::InstantiateSides()
{
    UpdateSideVisibility();
    for (std::size_t i = 0; i < Sides.size(); ++i)
        if (_sideVisibility[i])
            InstantiateSide(static_cast<vexa::Direction>(i));
}

void SkarnCellGraphics::InstantiateSide(vexa::Direction direction)
{
    const vexa::TerrainTilePreset* terrain = _targetCell->Data->Terrain.TerrainTilePreset.Get();
    if (!terrain)
        return;
    const auto place = static_cast<std::size_t>(direction);
    const auto& material = _worldGraphics->DesignerMaterials.CellFogMaterial;
    if (!Sides[place])
        Sides[place] = Instantiate(terrain->Side.Get(), direction, Water() ? Water()->MergedFogMaterial : material);
    if (!Columns[place])
        Columns[place] =
            Instantiate(terrain->CustomColumn ? terrain->CustomColumn.Get() : _worldGraphics->ColumnSide.Get(),
                        direction, material);
}

void SkarnCellGraphics::DestroyTop()
{
    if (Top)
        engine::Destroy(Top.Get());
    Top = nullptr;
}

void SkarnCellGraphics::DestroySides()
{
    for (int i = 0; i < vexa::DirectionCount; ++i)
        DestroySide(static_cast<vexa::Direction>(i));
}

void SkarnCellGraphics::DestroySide(vexa::Direction direction)
{
    for (auto* pieces : {&Sides, &Columns})
    {
        auto& piece = (*pieces)[static_cast<std::size_t>(direction)];
        if (piece)
            engine::Destroy(piece.Get());
        piece = nullptr;
    }
}

void SkarnCellGraphics::SetTopMaterial(const engine::Ref<engine::Material>& material)
{
    if (Top)
        SetMaterial(*Top, material);
    for (const auto& side : Sides)
        if (side)
            SetMaterial(*side, material);
}

void SkarnCellGraphics::SetColumnMaterial(const engine::Ref<engine::Material>& material)
{
    for (const auto& column : Columns)
        if (column)
            SetMaterial(*column, material);
}

void SkarnCellGraphics::InstantiateShadow()
{
    if (CellShadow)
        return;
    engine::Transform* parent = _worldGraphics->CellShadowTransform.Get();
    CellShadow = &engine::SceneObject::Create("Shadow", parent ? &parent->GetSceneObject() : nullptr);
    const glm::vec3& at = GetTransform().LocalPosition();
    CellShadow->GetTransform().SetPosition({at.x, 0, at.z});
    CellShadow->AddComponent<engine::MeshFilter>().SharedMesh =
        const_cast<engine::Mesh*>(&_worldGraphics->ShadowMesh());
    CellShadow->AddComponent<engine::MeshRenderer>().SetSharedMaterial(
        _worldGraphics->DesignerMaterials.ShadowMaterial);
}

std::shared_ptr<CellShadowAction> SkarnCellGraphics::TakeShadowAction()
{
    if (_cellShadowAction)
    {
        _cellShadowAction->OnDisposed().Remove(this, &SkarnCellGraphics::OnShadowShown);
        _cellShadowAction->OnDisposed().Remove(this, &SkarnCellGraphics::OnShadowHidden);
    }
    return std::exchange(_cellShadowAction, nullptr);
}

void SkarnCellGraphics::AnimateShowCellShadow(vexa::IMapSequencer& sequencer, float duration, float delay)
{
    if (!CellShadow)
        return;
    _cellShadowAction = _worldGraphics->GetCellShadowAction();
    _cellShadowAction->OnDisposed().Add(this, &SkarnCellGraphics::OnShadowShown);
    _cellShadowAction->StartShowAnimation(CellShadow->GetTransform(), duration, delay, true);
    sequencer.AppendCellReveal(_cellShadowAction);
}

void SkarnCellGraphics::AnimateHideCellShadow(vexa::IMapSequencer& sequencer, float duration, float delay)
{
    if (!CellShadow)
        return;
    // One that is still coming up turns round where it is.
    const bool turnsRound = _cellShadowAction != nullptr;
    _cellShadowAction = turnsRound ? TakeShadowAction() : _worldGraphics->GetCellShadowAction();
    _cellShadowAction->OnDisposed().Add(this, &SkarnCellGraphics::OnShadowHidden);
    _cellShadowAction->StartHideAnimation(CellShadow->GetTransform(), duration, delay, !turnsRound);
    if (!turnsRound)
        sequencer.AppendCellReveal(_cellShadowAction);
}

void SkarnCellGraphics::OnShadowShown(vexa::ISequenceAction&)
{
    _worldGraphics->ReleaseCellShadowAction(TakeShadowAction());
    SetIsStatic(true);
}

void SkarnCellGraphics::OnShadowHidden(vexa::ISequenceAction&)
{
    _worldGraphics->ReleaseCellShadowAction(TakeShadowAction());
    if (CellShadow)
        engine::Destroy(CellShadow.Get());
}

void SkarnCellGraphics::CompleteCellShadowAction()
{
    if (const auto action = _cellShadowAction)
        action->Complete(true);
}

void SkarnCellGraphics::HideCellShadow()
{
    CompleteCellRevealAction();
    if (auto action = TakeShadowAction())
    {
        action->Complete(true);
        _worldGraphics->ReleaseCellShadowAction(std::move(action));
    }
    if (CellShadow)
        engine::Destroy(CellShadow.Get());
}

} // namespace skarn
