#pragma once

#include "level/world/SkarnHexCell.h"

namespace skarn
{

/// Draws nothing. Cells stand where they would in a drawn level, so the rules play the same: for tests, and to play
/// levels by the thousand.
class HeadlessWorldGraphics : public ASkarnWorldGraphics
{
public:
    vexa::AMapUI* GetMapUI() const override { return nullptr; }
    engine::SceneObject* GetParentTransform(const vexa::IVisualMapEntity&) const override { return &GetSceneObject(); }
    engine::SceneObject* CreateBorder(engine::SceneObject&, const engine::Color&, vexa::Direction) override
    {
        return nullptr;
    }
    void RecycleBoarderObject(engine::SceneObject&) override {}

    void SetCellCapacity(int capacity) override { _cells.reserve(static_cast<std::size_t>(capacity)); }
    void SetColorVariantLoweredOffset(bool) override {}
    void SetBiomeSettings(const vexa::BiomeTextureSettings*) override {}
    SkarnHexCell& CreateHexCell(vexa::Position2D position, int heightLevel) override;
    void SetObserver(int playerNumber, bool apply) override;

    std::unique_ptr<vexa::IMapEntityGraphic> CreateBiomeObjectGraphic() override;
    std::unique_ptr<vexa::IMapEntityGraphic> CreateForestGraphic() override { return CreateBiomeObjectGraphic(); }
    std::unique_ptr<vexa::IMapEntityGraphic> CreateObjectGraphic() override { return CreateBiomeObjectGraphic(); }
    std::unique_ptr<vexa::IMapEntityGraphic> CreateMapObjectGraphic() override { return CreateBiomeObjectGraphic(); }

    void SetCurrentBiome(const vexa::BiomeTilePreset*) override {}
    void SetCurrentHeightLevel(int) override {}
    void SetTargetBiome(const vexa::BiomeTilePreset*) override {}
    void SetAnimationParams(const glm::vec2&, float) override {}
    void SetAnimationRadius(float) override {}
    void SetAnimationRadius(const WaveRadii&) override {}
    void SetWaveSize(float) override {}
    void SetRevealSpread(float) override {}
    void SetShadowRevealSpread(float) override {}
    void SetWaveColor(const engine::Color&) override {}
    void SetConvertColor(const engine::Color&) override {}
    void SetRevealConvertColor(const engine::Color&) override {}
    void SetTerrainAnimationHeightOffset(int) override {}
    float GetTerrainAnimationHeight(const glm::vec2&) const override { return 0; }
    void ToggleAdvancedConvert(bool) override {}
    void SetChangeBiomeMaterial() override {}
    void SetChangeHeightMaterial() override {}
    void DisableChangeMaterial() override {}

    static void Describe(engine::TypeDescription<HeadlessWorldGraphics>&) {}

protected:
    engine::SceneObject* PlayersParent() const override { return &GetSceneObject(); }
    engine::SceneObject* UnitsParent() const override { return &GetSceneObject(); }

private:
    SkarnCells _cells;
};

} // namespace skarn
