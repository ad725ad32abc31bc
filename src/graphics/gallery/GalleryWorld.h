#pragma once

#include "graphics/world/SkarnWorldGraphics.h"
#include "hexmap/entities/Buildables.h"
#include "hexmap/presets/BiomeTextureSettings.h"
#include "mapgen/SkarnBiomePreset.h"

#include <map>

namespace skarn
{

/// Shows the looks of a level without its rules: a map from a few lines of text, with a wave that stands half way
/// through it, or one that starts where somebody taps.
class GalleryWorld : public engine::Component
{
public:
    /// One text a row, one word a cell: ".." nothing, "~~" water, else a biome (O for the player's land), a height,
    /// what stands there ("-" for nothing, h for the hero), and "+" when the wave wins it or "?" when it uncovers it.
    std::vector<std::string> Map;
    /// By the letters in the map.
    std::map<std::string, engine::Ref<SkarnBiomePreset>> Biomes;
    std::map<std::string, engine::Ref<engine::SceneObject>> Things;
    std::vector<vexa::ForestPreset::BiomeTemplate> Trees;
    std::int32_t TreeCount = 4;
    engine::Ref<engine::SceneObject> Hero;

    engine::Ref<SkarnWorldGraphics> World;
    engine::Ref<vexa::BiomeTextureSettings> Atlas;
    engine::Ref<vexa::TerrainTilePreset> Land;
    engine::Ref<vexa::TerrainTilePreset> Water;
    engine::Ref<SkarnBiomePreset> OwnedBiome;
    /// What the player asked for.
    engine::Ref<SkarnBiomePreset> TargetBiome;
    float HeightStep = 1.86f;

    /// In world units. With a speed it starts there, where the map was tapped, and runs over it.
    float WaveRadius = 9.75f;
    float WaveSpeed = 0;
    /// Levels by which the wave moves the player's land.
    std::int32_t HeightChange = 0;

    /// What a move does in its first frame, in each frame of its wave, and in its last.
    void BeginWave();
    void ShowWave(float radius);
    void EndWave();

    static void Describe(engine::TypeDescription<GalleryWorld>& type);

private:
    struct Word
    {
        char Biome = 0;
        int Height = 0;
        char Thing = '-';
        char Fate = 0;
    };

    void OnCreated() override;
    void OnFrame() override;
    void OnCellClicked(const vexa::CellClickedEvent& event);
    void AddCell(const glm::ivec2& place, const Word& word);
    void PutThing(SkarnHexCell& cell, char thing);
    engine::Ref<vexa::TerrainTilePreset> TerrainOf(const Word& word);

    vexa::MapEventAggregator _bus;
    glm::vec3 _center{0};
    SkarnCells _cells;
    SkarnCells _won;
    SkarnCells _seen;
    std::vector<std::unique_ptr<vexa::TerrainTilePreset>> _terrains;
    std::vector<std::unique_ptr<vexa::ForestPreset>> _presets;
    std::vector<std::shared_ptr<vexa::Forest>> _things;
    vexa::RevealedAreaPersistentData _revealed;
    float _radius = 0;
    bool _runs = false;
};

} // namespace skarn
