#pragma once

#include "graphics/objects/SkarnObjectGraphicWrapper.h"
#include "hexmap/graphics/MapGraphics.h"

namespace skarn
{

class SkarnBiomePreset;
class SkarnCellGraphics;
class SkarnWorldGraphics;

/// A thing on a cell: in the colours of its cell's biome, and with the material of its cell's state, so that waves move
/// both together.
class SkarnMapObjectBiomeGraphic : public vexa::MapObjectSingleTemplateBiomeGraphic
{
public:
    using MapObjectSingleTemplateBiomeGraphic::MapObjectSingleTemplateBiomeGraphic;

    /// How far the wave has moved the cell by now.
    float GetConvertWaveOffset() const;
    void Destroy() override;

protected:
    void CreateNewGraphic(const vexa::IMapObject& mapObject) override;
    void UpdateOnVisible(const vexa::IMapObject& mapObject) override;
    void ApplyMeshModification(const vexa::IMapObject& mapObject, const vexa::BiomeTilePreset& biome) override;

    /// An error when somebody else draws the level.
    SkarnWorldGraphics& World() const;
    /// Null for what stands on no cell of a level.
    static SkarnCellGraphics* CellGraphicsOf(const vexa::IMapObject& mapObject);

private:
    void OnWaveChange();
    void FollowWave(const SkarnCellGraphics* cell);

    std::vector<engine::Ref<SkarnObjectGraphicWrapper>> _graphicWrappers;
    glm::vec2 _currentPosition2D{0};
    float _currentHeightOffset = 0;
    bool _callbackRegistered = false;
};

} // namespace skarn
