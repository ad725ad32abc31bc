#pragma once

#include "engine/base/Color.h"
#include "graphics/ground/LevelGround.h"
#include "hexmap/coordinates/Direction.h"
#include "level/world/SkarnWorldLooks.h"
#include "meshes/merging/SubMesh.h"

#include <array>

namespace skarn
{

class CellRevealAction;
class CellShadowAction;
class SkarnWorldGraphics;

/// Puts the pieces of one cell into the world's merged meshes and takes them out again: its top with what grows there,
/// six walls and its shadow. Which ones, and where they belong, follows from the state that the rules asked for.
class SkarnCellGraphics : public ASkarnCellGraphics
{
public:
    enum class DisplayState
    {
        Undefined,
        Hidden,
        Visible,
        VisibleMerged
    };

    void Initialize(SkarnHexCell& cell, SkarnWorldGraphics& world);
    SkarnHexCell* TargetCell() const { return _targetCell.Get(); }

    DisplayState State = DisplayState::Undefined;
    /// The states that are shown; those of the base are asked for.
    MergedStates MergedState = MergedStates::Undefined;
    ShadowMergedStates ShadowMergedState = ShadowMergedStates::Undefined;
    bool IsMoving() const { return MergedState > MergedStates::Revealed && MergedState < MergedStates::Owned; }

    /// The crest of a wave lifts it.
    bool IsLifted() const { return MergedState > MergedStates::Revealing; }

    void UpdateState(bool forceUpdate) override;
    /// Tells the shaders where the cell stands now.
    void UpdateGround();
    /// Where its top lies in the world, while nothing moves.
    float SurfaceHeight() const;

    // Both lie around the middle of the cell.

    /// Trees come up like everything else that grows, stay when the land is won, and have shadows under them.
    void SetTrees(std::shared_ptr<const engine::Mesh> trees, std::shared_ptr<const engine::Mesh> shadows);
    void ClearTrees(float seconds) override;
    /// Of a thing that stays.
    void SetThingShadow(std::shared_ptr<const engine::Mesh> shadow);

    // Marks; nothing as long as the level has no pools of them.

    void MarkAsReachable() override;
    void MarkAsPath() override;
    void MarkAsHighlighted() override {}
    void MarkAsSelected() override {}
    void UnMark() override;

    // --- Single cells that come and go by themselves, without a wave (SkarnCellGraphicsSingle.cpp) ---

    void AnimateCellReveal(vexa::IMapSequencer& sequencer, float duration, float delay);
    void CompleteCellRevealAction();

    // Such a cell can have its pieces as objects below it, which move with it; merged ones stay where they are.

    engine::Ref<engine::SceneObject> Top;
    std::array<engine::Ref<engine::SceneObject>, vexa::DirectionCount> Sides;
    std::array<engine::Ref<engine::SceneObject>, vexa::DirectionCount> Columns;
    void InstantiateTop();
    /// Those that are seen.
    void InstantiateSides();
    void InstantiateSide(vexa::Direction direction);
    void DestroyTop();
    void DestroySides();
    void DestroySide(vexa::Direction direction);
    /// Of the top and the walls below it; the lower walls have their own.
    void SetTopMaterial(const engine::Ref<engine::Material>& material);
    void SetColumnMaterial(const engine::Ref<engine::Material>& material);

    // Only for a cell with a shadow object of its own.

    engine::Ref<engine::SceneObject> CellShadow;
    void InstantiateShadow();
    void AnimateShowCellShadow(vexa::IMapSequencer& sequencer, float duration, float delay);
    void AnimateHideCellShadow(vexa::IMapSequencer& sequencer, float duration, float delay);
    void CompleteCellShadowAction();
    /// At once.
    void HideCellShadow();

protected:
    void OnDestroyed() override;

private:
    using Pieces = std::array<vexa::MergedMeshID, vexa::DirectionCount>;

    void ShowCell();
    void UpdateSideVisibility();
    void ApplySideVisibility();
    void CreateMergedTop();
    void CreateMergedGrowth();
    void UpdateSoftShadows();
    void CreateMergedSides();
    void CreateWalls(Pieces& pieces, const engine::SceneObject* piece, const vexa::TerrainTilePreset* waterOrNull);
    void CreateMergedShadow();
    void DestroyMergedTop();
    void KeepWaterAbove();
    void DestroyWaterAbove();
    void DestroyMergedSides();
    void DestroyMergedShadow();
    void Remove(vexa::MergedMeshID& piece);

    /// What gives pieces the colours of their biome in this state.
    std::shared_ptr<const vexa::IMeshModification> Modification() const;
    engine::SceneObject* Instantiate(const engine::SceneObject* piece, vexa::Direction direction,
                                     const engine::Ref<engine::Material>& material);

    /// Where a piece made for N goes when it looks that way.
    glm::mat4 PlaceOf(const engine::SceneObject* piece, vexa::Direction direction) const;
    const vexa::TerrainTilePreset* Water() const;

    void Mark(const engine::Color& color, float up);
    void OnShadowShown(vexa::ISequenceAction&);
    void OnShadowHidden(vexa::ISequenceAction&);
    std::shared_ptr<CellShadowAction> TakeShadowAction();

    engine::Ref<SkarnHexCell> _targetCell;
    engine::Ref<SkarnWorldGraphics> _worldGraphics;
    /// Its pieces lie in the merger of its state.
    bool _isShown = false;
    bool _isShownAsWater = false;
    vexa::MergedMeshID _mergedTopID;
    std::vector<vexa::MergedMeshID> _mergedGrowthIDs;
    Pieces _mergedSideIDs;
    Pieces _mergedColumnIDs;
    /// The surface of a lake, with its leaves, through which won land comes up; and the state that it was in.
    std::vector<vexa::MergedMeshID> _waterAboveIDs;
    MergedStates _waterAboveState = MergedStates::Undefined;
    vexa::MergedMeshID _mergedCellShadowID;
    std::array<bool, vexa::DirectionCount> _sideVisibility{};
    std::shared_ptr<const engine::Mesh> _trees;
    std::shared_ptr<const engine::Mesh> _treeShadows;
    std::shared_ptr<const engine::Mesh> _thingShadow;
    vexa::MergedMeshID _treeShadowsID;
    vexa::MergedMeshID _thingShadowID;

    engine::Ref<engine::SceneObject> _reachableSelector;
    std::shared_ptr<CellRevealAction> _cellRevealAction;
    std::shared_ptr<CellShadowAction> _cellShadowAction;
};

} // namespace skarn
