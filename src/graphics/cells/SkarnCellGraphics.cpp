#include "graphics/cells/SkarnCellGraphics.h"

#include "engine/content/Instantiate.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/motion/TransformTweens.h"
#include "graphics/world/SkarnWorldGraphics.h"
#include "hexmap/coordinates/HeadingExtensions.h"
#include "mapgen/SkarnBiomePreset.h"
#include "meshes/modifications/RendererHelper.h"

#include <glm/ext/matrix_transform.hpp>
#include <stdexcept>

namespace skarn
{
namespace
{

constexpr engine::Color CellReachableColor{0xba / 255.0f, 1, 0, 0x90 / 255.0f};
constexpr engine::Color CellPathColor{0, 0, 1, 1};

const engine::Mesh* MeshOf(const engine::SceneObject* piece)
{
    const auto* filter = piece ? piece->GetComponent<engine::MeshFilter>() : nullptr;
    return filter ? filter->SharedMesh.Get() : nullptr;
}

} // namespace

void SkarnCellGraphics::Initialize(SkarnHexCell& cell, SkarnWorldGraphics& world)
{
    _targetCell = &cell;
    _worldGraphics = &world;
    _sideVisibility.fill(true);
}

void SkarnCellGraphics::OnDestroyed()
{
    State = DisplayState::Hidden;
    _targetCell = nullptr;
    _worldGraphics = nullptr;
}

// --- States ---

void SkarnCellGraphics::UpdateState(bool forceUpdate)
{
    if (!_targetCell || !_worldGraphics)
        return;
    // Somebody may look through other eyes before the rules have said anything about the cell.
    if (_targetCell->IsRevealed() && NewMergedState == MergedStates::Undefined)
        NewMergedState = MergedStates::Revealed;

    const bool isRevealed = _targetCell->IsRevealed(), isShadow = _targetCell->IsShadow();
    State = isRevealed || isShadow ? DisplayState::VisibleMerged : DisplayState::Hidden;

    if (ShadowMergedState != NewShadowMergedState || !isShadow)
        DestroyMergedShadow();
    ShadowMergedState = NewShadowMergedState;
    if (isShadow)
    {
        if (ShadowMergedState == ShadowMergedStates::Undefined)
            ShadowMergedState = NewShadowMergedState = ShadowMergedStates::Revealed;
        CreateMergedShadow();
    }

    if (_isShown && MergedState == NewMergedState && isRevealed && !forceUpdate)
    {
        UpdateSideVisibility();
        ApplySideVisibility();
    }
    else
    {
        if (_isShown && (MergedState != NewMergedState || !isRevealed))
        {
            if (_isShownAsWater && !Water() && isRevealed)
                KeepWaterAbove();
            DestroyMergedTop();
            DestroyMergedSides();
        }
        MergedState = NewMergedState;
        if (isRevealed)
            ShowCell();
        if (!IsMoving())
            DestroyWaterAbove();
    }
    UpdateSoftShadows();
    UpdateGround();
}

float SkarnCellGraphics::SurfaceHeight() const
{
    if (MergedState == MergedStates::Owned)
        return _worldGraphics->CurrentHeight();
    const float height = GetTransform().LocalPosition().y;
    // Water lies a little higher than land of its level would.
    const auto* terrain = _targetCell->Data->Terrain.TerrainTilePreset.Get();
    return Water() && !terrain->Tiles.empty() ? height + terrain->Tiles.front()->GetTransform().LocalPosition().y
                                              : height;
}

void SkarnCellGraphics::UpdateGround()
{
    if (!_targetCell || !_targetCell->Data)
        return;
    const vexa::Position2D at = _targetCell->OffsetCoord();
    LevelGround& ground = _worldGraphics->Ground();
    if (!_targetCell->IsRevealed())
    {
        ground.Remove({at.x, at.y});
        return;
    }
    using enum GroundMotion;
    static constexpr GroundMotion motions[] = {
        None, None, Rises, Lifts, Lifts | RisesWon, Lifts | ToRegion, Lifts | RisesWon | ToRegion, Lifts | WithRegion};
    ground.Set({at.x, at.y}, SurfaceHeight(), Water() ? LevelGround::Kind::Water : LevelGround::Kind::Land,
               motions[static_cast<std::size_t>(MergedState)]);
}

const vexa::TerrainTilePreset* SkarnCellGraphics::Water() const
{
    const vexa::TerrainTilePreset* terrain = _targetCell->Data->Terrain.TerrainTilePreset.Get();
    return terrain && terrain->HeightLevel < 0 ? terrain : nullptr;
}

// --- Pieces ---

void SkarnCellGraphics::ShowCell()
{
    _isShown = true;
    _isShownAsWater = Water();
    UpdateSideVisibility();
    CreateMergedTop();
    CreateMergedGrowth();
    CreateMergedSides();
}

void SkarnCellGraphics::UpdateSideVisibility()
{
    _sideVisibility.fill(true);
    if (!IsStatic() || IsMoving())
        return;
    // Land that is as high, and rests too, covers the wall between.
    for (int i = 0; i < vexa::DirectionCount; ++i)
    {
        const SkarnHexCell* neighbor = _targetCell->Neighbor(static_cast<vexa::Direction>(i));
        if (neighbor && neighbor->IsRevealed() && neighbor->IsOwned() == _targetCell->IsOwned() &&
            neighbor->Graphics->IsStatic() && neighbor->TerrainHeightLevel() >= _targetCell->TerrainHeightLevel())
            _sideVisibility[static_cast<std::size_t>(i)] = false;
    }
}

void SkarnCellGraphics::ApplySideVisibility()
{
    DestroyMergedSides();
    CreateMergedSides();
}

std::shared_ptr<const vexa::IMeshModification> SkarnCellGraphics::Modification() const
{
    const SkarnBiomePreset* biome = _targetCell->Biome();
    if (!biome || !biome->UVModificationEnabled)
        return nullptr;
    switch (MergedState)
    {
    case MergedStates::Revealed:
        return biome->GetMeshUVModification();
    case MergedStates::ConvertingAdvanced:
    case MergedStates::RevealConvertingAdvanced:
        return biome->GetMeshUV123Modification(_worldGraphics->HeightLevelIncrement() *
                                               static_cast<float>(_targetCell->HeightLevel()));
    case MergedStates::Owned:
        return biome->GetMeshUVScaleModification();
    default:
        return biome->GetMeshUV1UV2Modification();
    }
}

glm::mat4 SkarnCellGraphics::PlaceOf(const engine::SceneObject* piece, vexa::Direction direction) const
{
    glm::mat4 place = GetTransform().LocalToWorld();
    // The player's land lies at height 0 in a merger that is lifted.
    if (MergedState == MergedStates::Owned)
        place = glm::translate(glm::mat4(1), {0, -GetTransform().LocalPosition().y, 0}) * place;
    if (!piece)
        return place;
    const engine::Transform& own = piece->GetTransform();
    return glm::translate(place, own.LocalPosition()) *
           glm::mat4_cast(vexa::ToQuaternion(direction, own.LocalRotation()));
}

void SkarnCellGraphics::CreateMergedTop()
{
    const vexa::TerrainPersistentData& terrain = _targetCell->Data->Terrain;
    const int index = terrain.MainTile.ObjectIndex;
    if (_mergedTopID.IsValid() || index < 0 || !terrain.TerrainTilePreset)
        return;
    const engine::SceneObject* tile = terrain.TerrainTilePreset->Tiles.at(static_cast<std::size_t>(index)).Get();
    if (const engine::Mesh* mesh = MeshOf(tile))
        _mergedTopID = _worldGraphics->EnqueueMesh(MergedState, LandPart::Top, Water(), *mesh,
                                                   PlaceOf(tile, terrain.MainTile.Direction), Modification());
}

void SkarnCellGraphics::CreateMergedGrowth()
{
    if (!_mergedGrowthIDs.empty())
        return;
    glm::mat4 place = PlaceOf(nullptr, vexa::Direction::N);
    const engine::Mesh* growth = nullptr;
    if (MergedState != MergedStates::Owned)
    {
        const vexa::Position2D at = _targetCell->OffsetCoord();
        if (const GrowthSettings* settings = _worldGraphics->Growth.Get())
            growth = settings->MeshFor(Water() ? nullptr : _targetCell->Biome(), at.x * 7 + at.y * 3);
        place[3].y += SurfaceHeight() - GetTransform().LocalPosition().y;
    }
    for (const engine::Mesh* mesh : {growth, _trees.get()})
        if (mesh)
            _mergedGrowthIDs.push_back(
                _worldGraphics->EnqueueMesh(MergedState, LandPart::Growth, Water(), *mesh, place, Modification()));
}

void SkarnCellGraphics::SetTrees(std::shared_ptr<const engine::Mesh> trees, std::shared_ptr<const engine::Mesh> shadows)
{
    for (vexa::MergedMeshID& piece : _mergedGrowthIDs)
        Remove(piece);
    _mergedGrowthIDs.clear();
    _trees = std::move(trees);
    _treeShadows = std::move(shadows);
    if (_isShown)
        CreateMergedGrowth();
    UpdateSoftShadows();
}

void SkarnCellGraphics::ClearTrees(float seconds)
{
    if (!_trees || !_isShown)
        return;
    // They leave the merged land as an object of their own.
    engine::SceneObject& object = engine::SceneObject::Create("Trees", &_worldGraphics->GetSceneObject());
    const glm::vec3 place = GetTransform().Position();
    object.GetTransform().SetPosition({place.x, SurfaceHeight(), place.z});
    auto& filter = object.AddComponent<engine::MeshFilter>();
    filter.SharedMesh = const_cast<engine::Mesh*>(_trees.get()); // Copied in the next line.
    engine::Mesh& own = filter.OwnMesh();
    if (const auto modification = Modification())
        modification->Apply(own, nullptr);
    object.AddComponent<engine::MeshRenderer>().SetSharedMaterial(_worldGraphics->Materials()[WaveMaterial::Object]);
    SetTrees(nullptr, nullptr);
    constexpr float depth = 4;
    engine::TweenPosition(object.GetTransform(), object.GetTransform().Position() - glm::vec3(0, depth, 0), seconds)
        ->SetEase(engine::Ease::InQuad)
        ->OnComplete.Add(&object, [&object] { engine::Destroy(&object); });
}

void SkarnCellGraphics::SetThingShadow(std::shared_ptr<const engine::Mesh> shadow)
{
    _thingShadow = std::move(shadow);
    UpdateSoftShadows();
}

void SkarnCellGraphics::UpdateSoftShadows()
{
    const bool isSeen = _targetCell->IsRevealed();
    const auto update = [&](const std::shared_ptr<const engine::Mesh>& mesh, vexa::MergedMeshID& id)
    {
        if (id.IsValid() && !(isSeen && mesh))
        {
            _worldGraphics->EnqueueShadowDeletion(id);
            id = {};
        }
        else if (!id.IsValid() && isSeen && mesh)
            id = _worldGraphics->EnqueueSoftShadow(*mesh, GetTransform().LocalToWorld());
    };
    update(_treeShadows, _treeShadowsID);
    update(_thingShadow, _thingShadowID);
}

void SkarnCellGraphics::CreateMergedSides()
{
    const vexa::TerrainTilePreset* terrain = _targetCell->Data->Terrain.TerrainTilePreset.Get();
    if (!terrain)
        return;
    CreateWalls(_mergedSideIDs, terrain->Side.Get(), Water());
    if (terrain->CustomColumn)
        CreateWalls(_mergedColumnIDs, terrain->CustomColumn.Get(), Water());
    else
        CreateWalls(_mergedColumnIDs, _worldGraphics->ColumnSide.Get(), nullptr);
}

void SkarnCellGraphics::CreateWalls(Pieces& pieces, const engine::SceneObject* piece,
                                    const vexa::TerrainTilePreset* waterOrNull)
{
    const engine::Mesh* mesh = MeshOf(piece);
    if (!mesh)
        return;
    const auto modification = Modification();
    for (std::size_t i = 0; i < pieces.size(); ++i)
        if (_sideVisibility[i] && !pieces[i].IsValid())
            pieces[i] = _worldGraphics->EnqueueMesh(MergedState, LandPart::Wall, waterOrNull, *mesh,
                                                    PlaceOf(piece, static_cast<vexa::Direction>(i)), modification);
}

void SkarnCellGraphics::Remove(vexa::MergedMeshID& piece)
{
    if (piece.IsValid())
        _worldGraphics->EnqueueMeshDeletion(MergedState, piece);
    piece = {};
}

void SkarnCellGraphics::DestroyMergedTop()
{
    _isShown = false;
    Remove(_mergedTopID);
    for (vexa::MergedMeshID& piece : _mergedGrowthIDs)
        Remove(piece);
    _mergedGrowthIDs.clear();
}

void SkarnCellGraphics::KeepWaterAbove()
{
    _waterAboveState = MergedState;
    _waterAboveIDs = std::exchange(_mergedGrowthIDs, {});
    _waterAboveIDs.push_back(std::exchange(_mergedTopID, {}));
}

void SkarnCellGraphics::DestroyWaterAbove()
{
    for (const vexa::MergedMeshID& piece : _waterAboveIDs)
        _worldGraphics->EnqueueMeshDeletion(_waterAboveState, piece);
    _waterAboveIDs.clear();
}

void SkarnCellGraphics::DestroyMergedSides()
{
    for (std::size_t i = 0; i < _mergedSideIDs.size(); ++i)
    {
        Remove(_mergedSideIDs[i]);
        Remove(_mergedColumnIDs[i]);
    }
}

void SkarnCellGraphics::CreateMergedShadow()
{
    if (_mergedCellShadowID.IsValid())
        return;
    const glm::vec3& at = GetTransform().LocalPosition();
    _mergedCellShadowID =
        _worldGraphics->EnqueueShadow(ShadowMergedState, glm::translate(glm::mat4(1), {at.x, 0, at.z}));
}

void SkarnCellGraphics::DestroyMergedShadow()
{
    if (_mergedCellShadowID.IsValid())
        _worldGraphics->EnqueueShadowDeletion(_mergedCellShadowID);
    _mergedCellShadowID = {};
}

// --- Marks ---

void SkarnCellGraphics::Mark(const engine::Color& color, float up)
{
    if (!_worldGraphics)
        return;
    const glm::vec3 place = _targetCell->GetTransform().Position() + glm::vec3(0, up, 0);
    if (!_reachableSelector)
        _reachableSelector = _worldGraphics->GetSelectorObject(SkarnWorldGraphics::CellSelectorPool, place);
    if (!_reachableSelector)
        return;
    _reachableSelector->GetTransform().SetPosition(place);
    if (auto* renderer = _reachableSelector->GetComponentInChildren<engine::ARenderer>())
        vexa::RendererHelper::SetPerRendererColor(*renderer, color);
}

void SkarnCellGraphics::MarkAsReachable()
{
    Mark(CellReachableColor, 0);
}

void SkarnCellGraphics::MarkAsPath()
{
    Mark(CellPathColor, 0.5f);
}

void SkarnCellGraphics::UnMark()
{
    if (_worldGraphics && _reachableSelector)
        _worldGraphics->RecycleSceneObject(SkarnWorldGraphics::CellSelectorPool, *_reachableSelector);
    _reachableSelector = nullptr;
}

} // namespace skarn
