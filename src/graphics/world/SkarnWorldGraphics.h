#pragma once

#include "engine/graphics/ShaderVariants.h"
#include "foundation/pools/SceneObjectPools.h"
#include "graphics/ground/LandLight.h"
#include "graphics/world/DesignerMaterials.h"
#include "graphics/world/GrowthSettings.h"
#include "graphics/world/WaveMaterials.h"
#include "hexmap/presets/TerrainTilePreset.h"
#include "level/world/SkarnHexCell.h"
#include "meshes/merging/MeshMerger.h"

namespace skarn
{

class CellShadowAction;
class Rehearsal;
class SkarnCellGraphics;

/// Draws a level. Tops, walls and shadows of all cells lie merged in a few meshes, one merger for each state that a
/// cell can be in; a cell that changes its state changes the merger. Waves are values of the materials.
class SkarnWorldGraphics : public ASkarnWorldGraphics, public vexa::IMapObjectsPool
{
public:
    SkarnWorldGraphics();
    ~SkarnWorldGraphics() override;

    // --- For a designer ---

    engine::Ref<vexa::AMapUI> MapUI;
    engine::Ref<engine::Transform> CellsParentTransform;
    engine::Ref<engine::Transform> TerrainParentTransform;
    engine::Ref<engine::Transform> TreesParentTransform;
    engine::Ref<engine::Transform> ObjectsParentTransform;
    engine::Ref<engine::Transform> PlayersParentTransform;
    engine::Ref<engine::Transform> UnitsParentTransform;
    engine::Ref<engine::Transform> HighlightParentTransform;
    engine::Ref<engine::Transform> BordersTransform;
    engine::Ref<engine::Transform> CellShadowTransform;

    /// Keeps its vertices in the world's space: the player's land lies in it at height 0, and the merger is lifted.
    engine::Ref<vexa::MeshMerger> OwnedTerrainMeshMerger;
    engine::Ref<vexa::MeshMerger> TerrainMeshMerger;
    engine::Ref<vexa::MeshMerger> RevealingMeshMerger;
    engine::Ref<vexa::MeshMerger> ConvertingMeshMerger;
    engine::Ref<vexa::MeshMerger> RevealConvertingMeshMerger;
    engine::Ref<vexa::MeshMerger> ShadowMeshMerger;

    /// A cell as taps find it. A collider without a mesh gets one of the cell's size.
    engine::Ref<engine::SceneObject> HexagonTemplate;
    /// The lower part of a column's wall, made for N.
    engine::Ref<engine::SceneObject> ColumnSide;
    engine::Ref<engine::ShaderVariants> ShaderVariantsToWarmUp;
    /// What grows on wild land.
    engine::Ref<GrowthSettings> Growth;
    /// Between two cells of a column.
    float HexHeight = 0;
    /// Of the dark shapes where land is not known yet: their colour at the top, and how far they reach down.
    engine::Color TopColor{0, 0, 0, 0.5f};
    float Depth = -7;

    /// From the middle of a cell to its trees: nearest and farthest.
    glm::vec2 TreeRing{1.2f, 2.4f};
    /// Length and width of the soft shadow under a thing.
    glm::vec2 ThingShadowSize{5, 3.5f};

    // Parts of a wave run before or behind its radius.

    float ShadowHideOffset = 0;
    float ShadowRevealOffset = -60;
    float CellRevealConvertOffset = -17;
    float ObjectRevealWaveOffset = -53;
    /// How high the crest lifts land.
    float ConvertWaveHeight = 1;
    /// Added to the width that a wave asks for.
    float ExtraWaveWidth = 0;

    /// The materials as a designer made them; the level draws with copies.
    skarn::DesignerMaterials DesignerMaterials;

    // --- What the rules ask for ---

    vexa::AMapUI* GetMapUI() const override { return MapUI.Get(); }
    engine::SceneObject* GetParentTransform(const vexa::IVisualMapEntity& entity) const override;
    engine::SceneObject* CreateBorder(engine::SceneObject& parent, const engine::Color& color,
                                      vexa::Direction direction) override;
    void RecycleBoarderObject(engine::SceneObject& border) override { RecycleSceneObject(BorderPool, border); }

    void SetCellCapacity(int capacity) override;
    void SetColorVariantLoweredOffset(bool on) override;
    void SetHexSize(const vexa::HexSize& size) override;
    void SetBiomeSettings(const vexa::BiomeTextureSettings* settings) override;
    SkarnHexCell& CreateHexCell(vexa::Position2D position, int heightLevel) override;
    void SetObserver(int playerNumber, bool apply) override;
    /// An error for a cell that has no look.
    void UpdateHexCellGraphics(vexa::ABaseCell& cell);
    void UpdateOwnedHexCellGraphics(vexa::ABaseCell& cell);
    bool CellShadowOnEntireMap() const { return _cellShadowOnEntireMap; }
    void SetCellShadowOnEntireMap(bool on);

    std::unique_ptr<vexa::IMapEntityGraphic> CreateBiomeObjectGraphic() override;
    std::unique_ptr<vexa::IMapEntityGraphic> CreateForestGraphic() override;
    std::unique_ptr<vexa::IMapEntityGraphic> CreateObjectGraphic() override;
    std::unique_ptr<vexa::IMapEntityGraphic> CreateMapObjectGraphic() override;

    void SetCurrentBiome(const vexa::BiomeTilePreset* biome) override;
    void SetCurrentHeightLevel(int level) override;

    void SetTargetBiome(const vexa::BiomeTilePreset* biome) override;
    void SetAnimationParams(const glm::vec2& center, float highlightWidth) override;
    void SetAnimationRadius(float radius) override;
    void SetAnimationRadius(const WaveRadii& radii) override;
    void SetWaveSize(float size) override;
    void SetRevealSpread(float spread) override;
    void SetShadowRevealSpread(float spread) override;
    void SetWaveColor(const engine::Color& color) override;
    void SetConvertColor(const engine::Color& color) override;
    void SetRevealConvertColor(const engine::Color& color) override;
    void SetTerrainAnimationHeightOffset(int levels) override;
    float GetTerrainAnimationHeight(const glm::vec2& place) const override;
    void ToggleAdvancedConvert(bool on) override;
    void SetChangeBiomeMaterial() override;
    void SetChangeHeightMaterial() override;
    void DisableChangeMaterial() override;

    // --- The wave as it is now ---

    const glm::vec2& CurrentAnimationCenter() const { return _wave.Center; }
    float CurrentWaveSpread() const { return _wave.Spread; }
    float CurrentRevealSpread() const { return _wave.RevealSpread; }
    float CurrentRadius() const { return _wave.Radius; }
    float CurrentCrest() const { return _wave.Crest; }
    /// Where its crest is seen.
    float ShownRadius() const { return _shownRadius; }
    int CurrentHeightLevel() const { return _currentHeightLevel; }
    float CurrentHeight() const { return _wave.RegionHeight; }
    engine::Event<> OnConvertWaveChange;
    engine::Event<> OnRevealWaveChange;

    // --- For the looks of cells and things ---

    const WaveMaterials& Materials() const { return _materials; }
    LevelGround& Ground() { return _ground; }
    const glm::vec2& HexOffsets() const { return _hexOffsets; }
    const engine::Mesh* ColumnMesh() const { return _columnMesh.Get(); }
    const engine::Mesh& ShadowMesh() const { return _shadowMesh; }
    const std::vector<SkarnCellGraphics*>& HexCellGraphics() const { return _hexCellGraphics; }
    /// A wave runs, or cells have not come to rest after one.
    bool IsLandMoving() const;

    /// Into the merger of the state. Water at rest has materials of its own; a piece of the lower column never does.
    vexa::MergedMeshID EnqueueMesh(MergedStates state, LandPart part, const vexa::TerrainTilePreset* waterOrNull,
                                   const engine::Mesh& mesh, const glm::mat4& localToWorld,
                                   std::shared_ptr<const vexa::IMeshModification> modification);
    /// Nothing for the state Undefined.
    void EnqueueMeshDeletion(MergedStates state, const vexa::MergedMeshID& id);
    vexa::MergedMeshID EnqueueShadow(ShadowMergedStates state, const glm::mat4& localToWorld);
    vexa::MergedMeshID EnqueueSoftShadow(const engine::Mesh& discs, const glm::mat4& localToWorld);
    void EnqueueShadowDeletion(const vexa::MergedMeshID& id) { ShadowMeshMerger->EnqueueMeshRemoval(id); }

    // --- Marks. Null as long as nobody has given the level a pool of them. ---

    static constexpr const char* CellSelectorPool = "C_HL";
    static constexpr const char* UnitSelectorPool = "U_HL";
    static constexpr const char* BorderPool = "BRDR";
    static constexpr const char* PopulationPool = "POP";

    vexa::SceneObjectPools& Pools() { return _sceneObjectPools; }
    engine::SceneObject* GetSelectorObject(const char* pool, const glm::vec3& position,
                                           const engine::Color* color = nullptr);
    void RecycleSceneObject(const char* pool, engine::SceneObject& object);
    engine::SceneObject* GetUnitSelectorObject(const glm::vec3& position) override
    {
        return GetSelectorObject(UnitSelectorPool, position);
    }
    void RecycleUnitSelectorObject(engine::SceneObject& marker) override
    {
        RecycleSceneObject(UnitSelectorPool, marker);
    }

    // --- Single shadows, one object each ---

    std::shared_ptr<CellShadowAction> GetCellShadowAction();
    void ReleaseCellShadowAction(std::shared_ptr<CellShadowAction> action);
    /// One after another, or all at once.
    void AnimateCellShadow(const SkarnCells& cells, float initialDelay, bool immediate);

    static void Describe(engine::TypeDescription<SkarnWorldGraphics>& type);

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    struct Route
    {
        vexa::MeshMerger* Merger;
        WaveMaterial Top;
        WaveMaterial Wall;
    };

    void OnLateFrame() override;

    engine::SceneObject* PlayersParent() const override { return ObjectOf(PlayersParentTransform); }
    engine::SceneObject* UnitsParent() const override { return ObjectOf(UnitsParentTransform); }
    static engine::SceneObject* ObjectOf(const engine::Ref<engine::Transform>& transform);

    Route RouteOf(MergedStates state) const;
    void MakeMaterials();
    void MakeShadowMesh();
    bool IsCellRevealed(const SkarnHexCell& cell, int observer) const;
    void UpdateRevealedCellNeighbors(SkarnHexCell& cell, int observer);
    void ApplyRadii(const WaveRadii& radii, float waterReveal);

    /// Gives land at rest the light that reaches it.
    void LightLand();
    /// As much as a frame has time for; true when all of it is lit.
    bool LightSomeLand();

    WaveMaterials _materials;
    LevelGround _ground{3};
    GroundWave _wave;
    /// Of the crest; the radius of the whole wave runs before it until the wave begins.
    float _shownRadius = -1000;
    int _currentHeightLevel = 0;
    bool _regionMoves = false;
    bool _cellShadowOnEntireMap = false;

    glm::vec2 _hexOffsets{0};
    engine::Ref<const engine::Mesh> _columnMesh;
    engine::Mesh _shadowMesh;
    std::vector<SkarnCellGraphics*> _hexCellGraphics;
    vexa::SceneObjectPools _sceneObjectPools;
    std::vector<std::shared_ptr<CellShadowAction>> _pooledShadowActions;

    /// In the level's first frames.
    std::unique_ptr<Rehearsal> _rehearsal;
    int _frames = 0;
    /// The meshes as they were when they got their light: while they and the ground stay, it is right.
    std::vector<std::pair<const engine::Mesh*, std::uint32_t>> _litMeshes;
    int _litGround = -1;
    /// Of the mesh that comes next, as far as it is ready, and what that mesh was like then.
    std::vector<glm::vec2> _light;
    std::pair<const engine::Mesh*, std::uint32_t> _lightFor;
};

} // namespace skarn
