#include "graphics/world/SkarnWorldGraphics.h"

#include "engine/content/Instantiate.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/MeshCollider.h"
#include "engine/graphics/MeshFilter.h"
#include "graphics/cells/CellShadowAction.h"
#include "graphics/cells/SkarnCellGraphics.h"
#include "graphics/objects/SkarnForestBiomeGraphic.h"
#include "graphics/objects/SkarnMapObjectGraphic.h"
#include "graphics/world/Rehearsal.h"
#include "hexmap/coordinates/HeadingExtensions.h"
#include "hexmap/land/OwnedLand.h"
#include "hexmap/presets/BiomeTextureSettings.h"
#include "meshes/modifications/CachedMeshModifications.h"
#include "meshes/modifications/RendererHelper.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace skarn
{
namespace
{

using enum WaveMaterial;

constexpr WaveMaterialSet OwnedLand = CellOwned | CellOwnedFog;
constexpr WaveMaterialSet ConvertLand = CellConvert | CellConvertFog;
constexpr WaveMaterialSet RevealLand = CellReveal | CellRevealFog;
constexpr WaveMaterialSet RevealConvertLand = CellRevealConvert | CellRevealConvertFog;
constexpr WaveMaterialSet RevealObjects = ObjectReveal | ObjectRevealNoJump;
constexpr WaveMaterialSet RevealConvertObjects =
    ObjectRevealConvert | ObjectRevealConvertAdvanced | ObjectRevealConvertNoJump | ObjectRevealConvertAdvancedNoJump;
constexpr WaveMaterialSet Region = OwnedLand | ObjectOwned;
constexpr WaveMaterialSet AllConverting =
    Region | ConvertLand | RevealConvertLand | ObjectConvert | ObjectConvertAdvanced | RevealConvertObjects;
constexpr WaveMaterialSet RisingWater = WaterReveal | WaterGrowthReveal;
constexpr WaveMaterialSet AllRevealing =
    RevealLand | RevealConvertLand | RisingWater | RevealObjects | RevealConvertObjects;
constexpr WaveMaterialSet AllOfWave = AllConverting | AllRevealing;
constexpr WaveMaterialSet AtRest = Cell | CellFog | OwnedLand;

} // namespace

void SkarnWorldGraphics::Describe(engine::TypeDescription<SkarnWorldGraphics>& type)
{
    using W = SkarnWorldGraphics;
    type.Field("MapUI", &W::MapUI);
    type.Field("CellsParentTransform", &W::CellsParentTransform);
    type.Field("TerrainParentTransform", &W::TerrainParentTransform);
    type.Field("TreesParentTransform", &W::TreesParentTransform);
    type.Field("ObjectsParentTransform", &W::ObjectsParentTransform);
    type.Field("PlayersParentTransform", &W::PlayersParentTransform);
    type.Field("UnitsParentTransform", &W::UnitsParentTransform);
    type.Field("HighlightParentTransform", &W::HighlightParentTransform);
    type.Field("BordersTransform", &W::BordersTransform);
    type.Field("CellShadowTransform", &W::CellShadowTransform);
    type.Field("OwnedTerrainMeshMerger", &W::OwnedTerrainMeshMerger);
    type.Field("TerrainMeshMerger", &W::TerrainMeshMerger);
    type.Field("RevealingMeshMerger", &W::RevealingMeshMerger);
    type.Field("ConvertingMeshMerger", &W::ConvertingMeshMerger);
    type.Field("RevealConvertingMeshMerger", &W::RevealConvertingMeshMerger);
    type.Field("ShadowMeshMerger", &W::ShadowMeshMerger);
    type.Field("HexagonTemplate", &W::HexagonTemplate);
    type.Field("ColumnSide", &W::ColumnSide);
    type.Field("ShaderVariantsToWarmUp", &W::ShaderVariantsToWarmUp);
    type.Field("Growth", &W::Growth);
    type.Field("HexHeight", &W::HexHeight);
    type.Field("TopColor", &W::TopColor);
    type.Field("Depth", &W::Depth);
    type.Field("TreeRing", &W::TreeRing);
    type.Field("ThingShadowSize", &W::ThingShadowSize);
    type.Field("ShadowHideOffset", &W::ShadowHideOffset);
    type.Field("ShadowRevealOffset", &W::ShadowRevealOffset);
    type.Field("CellRevealOffset", &W::CellRevealOffset);
    type.Field("CellRevealConvertOffset", &W::CellRevealConvertOffset);
    type.Field("ChangeWaveOffset", &W::ChangeWaveOffset);
    type.Field("ObjectRevealWaveOffset", &W::ObjectRevealWaveOffset);
    type.Field("ConvertWaveHeight", &W::ConvertWaveHeight);
    type.Field("ExtraWaveWidth", &W::ExtraWaveWidth);
    type.Field("DesignerMaterials", &W::DesignerMaterials);
}

SkarnWorldGraphics::SkarnWorldGraphics() = default;
SkarnWorldGraphics::~SkarnWorldGraphics() = default;

engine::SceneObject* SkarnWorldGraphics::ObjectOf(const engine::Ref<engine::Transform>& transform)
{
    return transform ? &transform->GetSceneObject() : nullptr;
}

// --- Setting up ---

void SkarnWorldGraphics::OnCreated()
{
    if (!CellsParentTransform)
        throw std::logic_error("CellsParentTransform");
    _hexOffsets = {static_cast<float>(HexHeight / std::sqrt(3.0)) * 2 * 0.75f, HexHeight};
    if (const auto* filter = ColumnSide ? ColumnSide->GetComponent<engine::MeshFilter>() : nullptr)
        _columnMesh = filter->SharedMesh;
    MakeMaterials();
    if (ShaderVariantsToWarmUp && !ShaderVariantsToWarmUp->IsWarmedUp())
        ShaderVariantsToWarmUp->WarmUp();
    _wave.Height = ConvertWaveHeight;
    ApplyRadii({-1000, -1000, -1000, -1000, -1000, -1000}, -1000);
    _ground.Use();
}

void SkarnWorldGraphics::MakeMaterials()
{
    const struct
    {
        WaveMaterial Which;
        engine::Ref<engine::Material> skarn::DesignerMaterials::*Original;
    } copies[] = {
        {Cell, &skarn::DesignerMaterials::CellMaterial},
        {CellFog, &skarn::DesignerMaterials::CellFogMaterial},
        {CellOwned, &skarn::DesignerMaterials::CellOwnedMaterial},
        {CellOwnedFog, &skarn::DesignerMaterials::CellOwnedFogMaterial},
        {WaterReveal, &skarn::DesignerMaterials::WaterRevealMaterial},
        {WaterGrowthReveal, &skarn::DesignerMaterials::CellRevealMaterial},
        {CellConvert, &skarn::DesignerMaterials::CellConvertMaterial},
        {CellConvertFog, &skarn::DesignerMaterials::CellConvertFogMaterial},
        {CellReveal, &skarn::DesignerMaterials::CellRevealMaterial},
        {CellRevealFog, &skarn::DesignerMaterials::CellRevealFogMaterial},
        {CellRevealConvert, &skarn::DesignerMaterials::CellRevealConvertMaterial},
        {CellRevealConvertFog, &skarn::DesignerMaterials::CellRevealConvertFogMaterial},
        {WaveMaterial::Object, &skarn::DesignerMaterials::ObjectMaterial},
        {ObjectOwned, &skarn::DesignerMaterials::ObjectOwnedMaterial},
        {ObjectConvert, &skarn::DesignerMaterials::ObjectConvertMaterial},
        {ObjectConvertAdvanced, &skarn::DesignerMaterials::ObjectConvertAdvancedMaterial},
        {ObjectReveal, &skarn::DesignerMaterials::ObjectRevealMaterial},
        {ObjectRevealConvert, &skarn::DesignerMaterials::ObjectConvertRevealMaterial},
        {ObjectRevealConvertAdvanced, &skarn::DesignerMaterials::ObjectConvertRevealAdvancedMaterial},
        {ObjectRevealNoJump, &skarn::DesignerMaterials::ObjectRevealMaterial},
        {ObjectRevealConvertNoJump, &skarn::DesignerMaterials::ObjectConvertRevealMaterial},
        {ObjectRevealConvertAdvancedNoJump, &skarn::DesignerMaterials::ObjectConvertRevealAdvancedMaterial},
        {RevealShadow, &skarn::DesignerMaterials::RevealShadowMaterial},
        {HideShadow, &skarn::DesignerMaterials::HideShadowMaterial},
    };
    for (const auto& copy : copies)
        _materials.Make(copy.Which, DesignerMaterials.*copy.Original);
    _materials.SetKeyword(ObjectRevealNoJump | ObjectRevealConvertNoJump | ObjectRevealConvertAdvancedNoJump,
                          "_EASE_OUT_QUAD", true);
    // Leaves come up from right under the water, which nobody can look through.
    _materials.SetFloat(WaterGrowthReveal, "_GrowthDepth", 0.02f);

    for (const MergedStates state : {MergedStates::Revealed, MergedStates::Owned, MergedStates::Revealing,
                                     MergedStates::RevealConverting, MergedStates::Converting})
    {
        const Route route = RouteOf(state);
        route.Merger->InitializeMaterialMergedMesh(_materials[route.Top]);
        route.Merger->InitializeMaterialMergedMesh(_materials[route.Wall]);
    }
}

void SkarnWorldGraphics::OnDestroyed()
{
    _sceneObjectPools.DestroyAllPools();
    vexa::CachedMeshModifications::ClearCacheAdvanced();
    MapEventAggregator = nullptr;
    MapSequencer = nullptr;
}

void SkarnWorldGraphics::SetCellCapacity(int capacity)
{
    _hexCellGraphics.reserve(static_cast<std::size_t>(std::max(capacity, 0)));
}

void SkarnWorldGraphics::SetColorVariantLoweredOffset(bool on)
{
    // A value, not a keyword: every shader would have to be compiled twice.
    engine::Shader::Globals().SetFloat("_LowerIsDarker", on ? 1.0f : 0.0f);
}

void SkarnWorldGraphics::SetHexSize(const vexa::HexSize& size)
{
    ASkarnWorldGraphics::SetHexSize(size);
    _ground.SetCellRadius(size.OuterRadius);
    MakeShadowMesh();
}

void SkarnWorldGraphics::MakeShadowMesh()
{
    // A lid and a skirt that fades downwards.
    const float inner = HexSize().InnerRadius, outer = HexSize().OuterRadius;
    const glm::vec3 corners[] = {{outer / 2, 0, inner},   {outer, 0, 0},  {outer / 2, 0, -inner},
                                 {-outer / 2, 0, -inner}, {-outer, 0, 0}, {-outer / 2, 0, inner}};
    std::vector<glm::vec3> vertices, normals;
    std::vector<glm::vec2> toMiddle;
    std::vector<engine::Color32> colors;
    for (const float height : {0.0f, Depth})
        for (const glm::vec3& corner : corners)
        {
            vertices.push_back(corner + glm::vec3(0, height, 0));
            normals.push_back(outer > 0 ? glm::normalize(corner) : corner);
            toMiddle.emplace_back(-corner.x, -corner.z);
            colors.push_back(height == 0 ? engine::Color32(TopColor) : engine::Color32(0, 0, 0, 0));
        }
    std::vector<std::uint32_t> indices{0, 1, 2, 2, 3, 0, 3, 5, 0, 3, 4, 5};
    for (std::uint32_t k = 0; k < 6; ++k)
    {
        const std::uint32_t next = (k + 1) % 6;
        indices.insert(indices.end(), {k, k + 6, next + 6, next + 6, next, k});
    }
    _shadowMesh.SetVertices(std::move(vertices));
    _shadowMesh.SetNormals(std::move(normals));
    _shadowMesh.SetUv(0, std::move(toMiddle));
    _shadowMesh.SetColors(std::move(colors));
    _shadowMesh.SetIndices(std::move(indices));
}

void SkarnWorldGraphics::SetBiomeSettings(const vexa::BiomeTextureSettings* settings)
{
    if (settings)
        settings->ApplySettingsToTilePresets();
}

SkarnHexCell& SkarnWorldGraphics::CreateHexCell(vexa::Position2D position, int heightLevel)
{
    const glm::vec3 place(_hexOffsets.x * static_cast<float>(position.x),
                          HeightLevelIncrement() * static_cast<float>(heightLevel),
                          _hexOffsets.y * (static_cast<float>(position.y) + (position.x & 1 ? 0.5f : 0.0f)));
    engine::SceneObject* cells = ObjectOf(CellsParentTransform);
    engine::SceneObject& object = HexagonTemplate ? engine::Instantiate(*HexagonTemplate, cells, {.Position = place})
                                                  : engine::SceneObject::Create("Cell", cells);
    object.GetTransform().SetPosition(place);
    auto& cell = object.GetOrAddComponent<SkarnHexCell>();
    if (auto* collider = object.GetComponent<engine::MeshCollider>(); collider && !collider->CollisionMesh)
        collider->CollisionMesh = &_shadowMesh;

    engine::SceneObject& look = engine::SceneObject::Create("Look", ObjectOf(TerrainParentTransform));
    look.GetTransform().SetLocalPosition(place);
    auto& graphics = look.AddComponent<SkarnCellGraphics>();
    graphics.Initialize(cell, *this);
    cell.OnRevealedChangeEvent.Add(this, &SkarnWorldGraphics::UpdateHexCellGraphics);
    cell.Graphics = &graphics;
    _hexCellGraphics.push_back(&graphics);
    return cell;
}

// --- Who sees what ---

void SkarnWorldGraphics::UpdateHexCellGraphics(vexa::ABaseCell& cell)
{
    dynamic_cast<vexa::HexCell&>(cell).Graphics->UpdateState(false);
}

void SkarnWorldGraphics::UpdateOwnedHexCellGraphics(vexa::ABaseCell& cell)
{
    dynamic_cast<vexa::HexCell&>(cell).Graphics->UpdateState(true);
}

bool SkarnWorldGraphics::IsCellRevealed(const SkarnHexCell& cell, int observer) const
{
    return observer == -1 || cell.IsRevealedForPlayer(observer);
}

void SkarnWorldGraphics::UpdateRevealedCellNeighbors(SkarnHexCell& cell, int observer)
{
    for (const auto& neighbor : cell.Neighbors())
    {
        auto* beside = static_cast<SkarnHexCell*>(neighbor.Get());
        if (!beside || beside->IsRevealed() || beside->IsShadow())
            continue;
        if (IsCellRevealed(*beside, observer))
            beside->SetRevealedState(true, false);
        else
            beside->SetShadowState(true, false);
        beside->Graphics->SetStaticState(true, false);
    }
}

void SkarnWorldGraphics::SetObserver(int playerNumber, bool apply)
{
    Observer = playerNumber;
    for (SkarnCellGraphics* graphics : _hexCellGraphics)
    {
        graphics->TargetCell()->ClearRevealedAndShadowState();
        graphics->CompleteCellRevealAction();
        graphics->CompleteCellShadowAction();
    }
    for (SkarnCellGraphics* graphics : _hexCellGraphics)
    {
        SkarnHexCell& cell = *graphics->TargetCell();
        if (IsCellRevealed(cell, playerNumber))
        {
            cell.SetRevealedState(true, false);
            graphics->SetStaticState(true, false);
            if (!_cellShadowOnEntireMap)
                UpdateRevealedCellNeighbors(cell, playerNumber);
        }
        else if (_cellShadowOnEntireMap)
        {
            cell.SetShadowState(true, false);
            graphics->SetStaticState(true, false);
        }
    }
    if (apply)
        for (SkarnCellGraphics* graphics : _hexCellGraphics)
            graphics->TargetCell()->SetRevealedState(graphics->TargetCell()->IsRevealed(), true);
}

void SkarnWorldGraphics::SetCellShadowOnEntireMap(bool on)
{
    _cellShadowOnEntireMap = on;
    SetObserver(Observer, true);
}

// --- Pieces of cells ---

SkarnWorldGraphics::Route SkarnWorldGraphics::RouteOf(MergedStates state) const
{
    switch (state)
    {
    case MergedStates::Revealed:
        return {TerrainMeshMerger.Get(), Cell, CellFog};
    case MergedStates::Revealing:
        return {RevealingMeshMerger.Get(), CellReveal, CellRevealFog};
    case MergedStates::Converting:
    case MergedStates::ConvertingAdvanced:
        return {ConvertingMeshMerger.Get(), CellConvert, CellConvertFog};
    case MergedStates::RevealConverting:
    case MergedStates::RevealConvertingAdvanced:
        return {RevealConvertingMeshMerger.Get(), CellRevealConvert, CellRevealConvertFog};
    case MergedStates::Owned:
        return {OwnedTerrainMeshMerger.Get(), CellOwned, CellOwnedFog};
    case MergedStates::Undefined:
        break;
    }
    throw std::out_of_range("A cell is not drawn in this state");
}

vexa::MergedMeshID SkarnWorldGraphics::EnqueueMesh(MergedStates state, LandPart part,
                                                   const vexa::TerrainTilePreset* waterOrNull, const engine::Mesh& mesh,
                                                   const glm::mat4& localToWorld,
                                                   std::shared_ptr<const vexa::IMeshModification> modification)
{
    const Route route = RouteOf(state);
    engine::Ref<engine::Material> material = _materials[part == LandPart::Wall ? route.Wall : route.Top];
    if (waterOrNull && state == MergedStates::Revealed && part != LandPart::Growth)
        material = part == LandPart::Top ? waterOrNull->MergedMaterial : waterOrNull->MergedFogMaterial;
    else if (waterOrNull && state == MergedStates::Revealing)
        material = _materials[part == LandPart::Growth ? WaterGrowthReveal : WaterReveal];
    return route.Merger->EnqueueMesh(material, mesh, localToWorld, std::move(modification));
}

void SkarnWorldGraphics::EnqueueMeshDeletion(MergedStates state, const vexa::MergedMeshID& id)
{
    if (state != MergedStates::Undefined)
        RouteOf(state).Merger->EnqueueMeshRemoval(id);
}

vexa::MergedMeshID SkarnWorldGraphics::EnqueueShadow(ShadowMergedStates state, const glm::mat4& localToWorld)
{
    const engine::Ref<engine::Material>& material = state == ShadowMergedStates::Revealing ? _materials[RevealShadow]
                                                    : state == ShadowMergedStates::Hiding
                                                        ? _materials[HideShadow]
                                                        : DesignerMaterials.ShadowMaterial;
    return ShadowMeshMerger->EnqueueMesh(material, _shadowMesh, localToWorld);
}

vexa::MergedMeshID SkarnWorldGraphics::EnqueueSoftShadow(const engine::Mesh& discs, const glm::mat4& localToWorld)
{
    static const auto withPlace = std::make_shared<vexa::MeshUV2Modification>();
    return ShadowMeshMerger->EnqueueMesh(DesignerMaterials.ThingShadowMaterial, discs, localToWorld, withPlace);
}

// --- Things ---

engine::SceneObject* SkarnWorldGraphics::GetParentTransform(const vexa::IVisualMapEntity& entity) const
{
    if (dynamic_cast<const vexa::OwnedLand*>(&entity))
        return ObjectOf(BordersTransform);
    const auto* object = dynamic_cast<const vexa::IMapObject*>(&entity);
    const bool isTree = object && std::ranges::count(object->Tags(), "_Trees") > 0;
    return ObjectOf(isTree ? TreesParentTransform : ObjectsParentTransform);
}

std::unique_ptr<vexa::IMapEntityGraphic> SkarnWorldGraphics::CreateBiomeObjectGraphic()
{
    return std::make_unique<SkarnMapObjectBiomeGraphic>(this);
}

std::unique_ptr<vexa::IMapEntityGraphic> SkarnWorldGraphics::CreateForestGraphic()
{
    return std::make_unique<SkarnForestBiomeGraphic>(this);
}

std::unique_ptr<vexa::IMapEntityGraphic> SkarnWorldGraphics::CreateObjectGraphic()
{
    return std::make_unique<SkarnMapObjectGraphic>(this);
}

std::unique_ptr<vexa::IMapEntityGraphic> SkarnWorldGraphics::CreateMapObjectGraphic()
{
    return std::make_unique<vexa::MapObjectGraphic>(this);
}

// --- Marks ---

engine::SceneObject* SkarnWorldGraphics::GetSelectorObject(const char* pool, const glm::vec3& position,
                                                           const engine::Color* color)
{
    const auto objects = _sceneObjectPools.GetPool(pool);
    if (!objects)
        return nullptr;
    engine::SceneObject& object = objects->TakeOut(ObjectOf(HighlightParentTransform), position, glm::quat(1, 0, 0, 0));
    if (auto* renderer = color ? object.GetComponentInChildren<engine::ARenderer>() : nullptr)
        vexa::RendererHelper::SetPerRendererColor(*renderer, *color);
    return &object;
}

engine::SceneObject* SkarnWorldGraphics::CreateBorder(engine::SceneObject& parent, const engine::Color& color,
                                                      vexa::Direction direction)
{
    const auto objects = _sceneObjectPools.GetPool(BorderPool);
    if (!objects)
        return nullptr;
    engine::SceneObject& border = objects->TakeOut(&parent, vexa::ToQuaternion(direction, glm::vec3(0, 180, 0)));
    if (auto* renderer = border.GetComponentInChildren<engine::ARenderer>())
        vexa::RendererHelper::SetPerRendererColor(*renderer, color);
    return &border;
}

void SkarnWorldGraphics::RecycleSceneObject(const char* pool, engine::SceneObject& object)
{
    if (const auto objects = _sceneObjectPools.GetPool(pool))
        objects->Recycle(object);
}

// --- Single shadows ---

std::shared_ptr<CellShadowAction> SkarnWorldGraphics::GetCellShadowAction()
{
    if (_pooledShadowActions.empty())
        return std::make_shared<CellShadowAction>();
    std::shared_ptr<CellShadowAction> action = std::move(_pooledShadowActions.back());
    _pooledShadowActions.pop_back();
    action->Reset(0, false, false);
    return action;
}

void SkarnWorldGraphics::ReleaseCellShadowAction(std::shared_ptr<CellShadowAction> action)
{
    _pooledShadowActions.push_back(std::move(action));
}

void SkarnWorldGraphics::AnimateCellShadow(const SkarnCells& cells, float initialDelay, bool immediate)
{
    float delay = initialDelay;
    for (SkarnHexCell* cell : cells)
    {
        static_cast<SkarnCellGraphics&>(*cell->Graphics).AnimateShowCellShadow(*MapSequencer, 1, delay);
        if (!immediate)
            delay += 0.1f;
    }
    // There is none when no cell has a shadow of its own.
    if (const auto track = MapSequencer ? MapSequencer->GetCellRevealTrack() : nullptr)
        track->RunActionsInParallel = true;
}

// --- The player's land ---

void SkarnWorldGraphics::SetCurrentBiome(const vexa::BiomeTilePreset* biome)
{
    if (!biome)
        return;
    _materials.SetFloat(Region, "_TextureOffset", biome->TextureOffset().x);
    _materials.SetFloat(Region, "_TextureOffset2", biome->TextureOffset().x);
}

void SkarnWorldGraphics::SetCurrentHeightLevel(int level)
{
    _currentHeightLevel = level;
    const float height = HeightLevelIncrement() * static_cast<float>(level);
    _wave.RegionHeight = height;
    engine::Transform& land = OwnedTerrainMeshMerger->GetTransform();
    land.SetLocalPosition({land.LocalPosition().x, height, land.LocalPosition().z});
    _materials.SetFloat(ConvertLand | RevealConvertLand | ObjectRevealConvertAdvanced |
                            ObjectRevealConvertAdvancedNoJump | ObjectConvertAdvanced,
                        "_CTargetY", height);
    for (SkarnCellGraphics* graphics : _hexCellGraphics)
        graphics->UpdateGround();
}

// --- A wave ---

void SkarnWorldGraphics::SetTargetBiome(const vexa::BiomeTilePreset* biome)
{
    if (!biome)
        return;
    _materials.SetFloat(Region | ConvertLand | RevealConvertLand | ObjectConvert | ObjectConvertAdvanced |
                            RevealConvertObjects,
                        "_TextureOffset2", biome->TextureOffset().x);
}

void SkarnWorldGraphics::SetAnimationParams(const glm::vec2& center, float highlightWidth)
{
    _wave.Center = center;
    _materials.SetFloat(AllOfWave, "_CenterX", center.x);
    _materials.SetFloat(AllOfWave, "_CenterY", center.y);
    SetWaveSize(highlightWidth);
    for (const WaveMaterial shadow : {RevealShadow, HideShadow})
    {
        const glm::vec4 before = _materials[shadow]->Vector("_Params");
        _materials[shadow]->SetVector("_Params", {center, before.z, before.w});
    }
}

void SkarnWorldGraphics::SetWaveSize(float size)
{
    _wave.Spread = size + ExtraWaveWidth;
    _materials.SetFloat(AllOfWave, "_CSpread", _wave.Spread);
}

void SkarnWorldGraphics::SetRevealSpread(float spread)
{
    _wave.RevealSpread = spread;
    _materials.SetFloat(AllRevealing, "_RSpread", spread);
}

void SkarnWorldGraphics::SetShadowRevealSpread(float spread)
{
    _materials.SetFloat(RevealShadow, "_Spread", spread);
}

void SkarnWorldGraphics::SetAnimationRadius(float radius)
{
    ApplyRadii({.ShadowHide = ShadowHideOffset + radius,
                .Wave = ChangeWaveOffset + radius,
                .RevealConvert = CellRevealConvertOffset + radius,
                .Reveal = CellRevealOffset + radius,
                .ObjectReveal = ObjectRevealWaveOffset + radius,
                .ShadowReveal = ShadowRevealOffset + radius},
               CellRevealOffset + radius);
    _wave.Radius = radius;
    _wave.Crest = 1;
}

void SkarnWorldGraphics::SetAnimationRadius(const WaveRadii& radii)
{
    ApplyRadii(radii, radii.ObjectReveal);
    _wave.Radius = radii.Wave;
    _wave.Crest = radii.Crest;
    OnConvertWaveChange.Dispatch();
    OnRevealWaveChange.Dispatch();
}

void SkarnWorldGraphics::ApplyRadii(const WaveRadii& radii, float waterReveal)
{
    _materials.SetFloat(AllConverting, "_CRadius", radii.Wave);
    _materials.SetFloat(RevealConvertLand | RevealConvertObjects, "_RRadius", radii.RevealConvert);
    _materials.SetFloat(RevealLand, "_RRadius", radii.Reveal);
    _materials.SetFloat(RevealObjects, "_RRadius", radii.ObjectReveal);
    _materials.SetFloat(RisingWater, "_RRadius", waterReveal);
    _materials.SetFloat(RevealShadow, "_Radius", radii.ShadowReveal);
    _materials.SetFloat(HideShadow, "_Radius", radii.ShadowHide);
    _shownRadius = radii.Wave;
    _wave.RevealRadius = radii.Reveal;
    _wave.RevealWonRadius = radii.RevealConvert;
    _wave.RevealWaterRadius = waterReveal;
}

void SkarnWorldGraphics::SetWaveColor(const engine::Color& color)
{
    _materials.SetColor(Region | ConvertLand | RevealConvertLand | RevealConvertObjects, "_CColor", color);
}

void SkarnWorldGraphics::SetConvertColor(const engine::Color& color)
{
    _materials.SetColor(ConvertLand | RevealConvertLand | RevealConvertObjects, "_CColor", color);
}

void SkarnWorldGraphics::SetRevealConvertColor(const engine::Color& color)
{
    _materials.SetColor(RevealConvertLand | RevealConvertObjects, "_RColor", color);
    _materials.SetColor(ObjectConvert | ObjectConvertAdvanced, "_CColor", color);
}

void SkarnWorldGraphics::SetTerrainAnimationHeightOffset(int levels)
{
    _wave.RegionRise = HeightLevelIncrement() * static_cast<float>(levels);
    _materials.SetFloat(Region, "_CTargetY", _wave.RegionRise);
}

float SkarnWorldGraphics::GetTerrainAnimationHeight(const glm::vec2& place) const
{
    // As the land's shader has it.
    const float passed = (_shownRadius - glm::distance(place, _wave.Center)) / std::max(_wave.Spread, 0.001f);
    return _wave.RegionRise * (std::clamp(passed, -1.0f, 1.0f) + 1) / 2;
}

void SkarnWorldGraphics::ToggleAdvancedConvert(bool on)
{
    _materials.SetFloat(ConvertLand | RevealConvertLand, "_Advanced", on ? 1.0f : 0.0f);
}

// What kind of wave it is, is in the values of the materials: shaders of their own would only take time to compile.

void SkarnWorldGraphics::SetChangeBiomeMaterial()
{
    SetTerrainAnimationHeightOffset(0);
    _regionMoves = true;
}

void SkarnWorldGraphics::SetChangeHeightMaterial()
{
    _regionMoves = true;
}

void SkarnWorldGraphics::DisableChangeMaterial()
{
    SetTerrainAnimationHeightOffset(0);
    _regionMoves = false;
    _wave.Crest = 0;
}

// --- Every frame ---

bool SkarnWorldGraphics::IsLandMoving() const
{
    return _rehearsal || _regionMoves || std::ranges::any_of(_hexCellGraphics, &SkarnCellGraphics::IsMoving);
}

void SkarnWorldGraphics::OnLateFrame()
{
    constexpr int rehearsed = 2;
    if (!_hexCellGraphics.empty() && _frames <= rehearsed && ++_frames == 1)
        _rehearsal = std::make_unique<Rehearsal>(*this);
    else if (_frames > rehearsed && _rehearsal)
    {
        _rehearsal->End();
        _rehearsal = nullptr;
    }

    for (const auto* merger : {&OwnedTerrainMeshMerger, &TerrainMeshMerger, &RevealingMeshMerger, &ConvertingMeshMerger,
                               &RevealConvertingMeshMerger, &ShadowMeshMerger})
        if ((*merger)->AutoApply)
            (*merger)->Apply();

    GroundWave shown = _wave;
    shown.Radius = _shownRadius;
    shown.Step = HeightLevelIncrement();
    _ground.SetWave(shown);
    LightLand();
}

void SkarnWorldGraphics::LightLand()
{
    _ground.FindChangingLight(_wave.RegionRise != 0);
    // Cells that come to rest have just changed their meshes: enough for one frame.
    const bool hasMoved = IsLandMoving() || _litGround != _ground.Version();
    if (hasMoved)
    {
        _litGround = _ground.Version();
        _litMeshes.clear();
        _lightFor = {};
    }
    _materials.SetKeyword(AtRest, "_LIT", !hasMoved && LightSomeLand());
}

bool SkarnWorldGraphics::LightSomeLand()
{
    // The shaders work it out until all is done: better that than one frame that comes late.
    int work = 24000;
    const LandLight light(_ground, glm::vec3(engine::Shader::Globals().Vector("_SunDirection")));
    for (const MergedStates state : {MergedStates::Revealed, MergedStates::Owned})
    {
        const Route route = RouteOf(state);
        for (const LandPart part : {LandPart::Top, LandPart::Wall})
        {
            const auto& material = _materials[part == LandPart::Top ? route.Top : route.Wall];
            for (const engine::MeshFilter* filter : route.Merger->GetMergedMeshForMaterial(material.Get()))
            {
                engine::Mesh& mesh = *filter->SharedMesh;
                const auto known = std::ranges::find(_litMeshes, &mesh, [](const auto& lit) { return lit.first; });
                if (known != _litMeshes.end() && known->second == mesh.Version())
                    continue;
                if (_lightFor != std::pair<const engine::Mesh*, std::uint32_t>(&mesh, mesh.Version()))
                    _light.clear();
                _lightFor = {&mesh, mesh.Version()};
                if (!light.Write(mesh, part, route.Merger->GetTransform().Position().y, _light, work))
                    return false;
                if (known != _litMeshes.end())
                    known->second = mesh.Version();
                else
                    _litMeshes.emplace_back(&mesh, mesh.Version());
            }
        }
    }
    _ground.ForgetChanges();
    return true;
}

} // namespace skarn
