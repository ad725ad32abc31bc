#include "tutorial/TutorialPreset.h"

#include "engine/describe/TypeDescription.h"
#include "mapgen/SkarnNodeMapGenerator.h"

#include <sstream>
#include <stdexcept>

namespace skarn
{
namespace
{

std::vector<std::string> SplitWords(const std::string& line)
{
    std::istringstream words(line);
    std::vector<std::string> split;
    for (std::string word; words >> word;)
        split.push_back(word);
    return split;
}

} // namespace

std::shared_ptr<SkarnMapData> TutorialPreset::GetMapData(const vexa::MapGeneratedPlayer& player) const
{
    const auto height = static_cast<int>(Map.size());
    const auto width = static_cast<int>(Map.empty() ? 0 : SplitWords(Map.front()).size());
    const vexa::Size size{width, height};
    constexpr auto Grid = vexa::HexGridType::even_q;
    auto terrain = std::make_shared<vexa::PresetMap>(size, Grid);
    auto biomes = std::make_shared<vexa::BiomeMap>(size, Grid);
    vexa::NamedObjectMap objects(size, Grid);
    for (int y = 0; y < height; ++y)
    {
        const auto words = SplitWords(Map[static_cast<std::size_t>(y)]);
        if (static_cast<int>(words.size()) != width)
            throw std::invalid_argument("The rows of a lesson's map are not equally long");
        for (int x = 0; x < width; ++x)
        {
            const std::string& word = words[static_cast<std::size_t>(x)];
            const char mark = word.size() > 1 ? word[1] : ' ';
            const vexa::Position2D place{x, y};
            biomes->SetValueAt(place, TutorialBiomes.at(static_cast<std::size_t>(word[0] - '0')));
            terrain->SetValueAt(place, mark == '^' ? HigherLand : mark == '~' ? WaterPreset : TutorialHeight);
            if (mark == 'H')
                objects.SetValueAt(place, vexa::PresetList(1, TutorialUnit));
            else if (mark == 'O')
                objects.SetValueAt(place, vexa::PresetList(1, TutorialObjectPreset));
        }
    }

    vexa::MapGenerationResult map;
    map.Players = {player};
    map.TerrainObjectMap = terrain;
    map.BiomeObjectMap = biomes;
    map.ObjectMaps = {objects};
    SkarnNodeMapGenerator::Heights heights;
    for (const auto& height : {TutorialHeight, HigherLand})
        if (height)
            heights.push_back(height);
    Generator->SetHeights(heights);
    // Nobody counts moves in a lesson.
    constexpr int CompletionTurns = 100;
    auto data =
        std::make_shared<SkarnMapData>(-1, -1, 1.0f, CompletionTurns, OwnedBiome.Get(), TutorialBiomes, Generator, map);
    data->HasSpells = TeachesMana;
    return data;
}

void TutorialPreset::Describe(engine::TypeDescription<TutorialPreset>& type)
{
    type.Field("Steps", &TutorialPreset::Steps);
    type.Field("Map", &TutorialPreset::Map);
    type.Field("Generator", &TutorialPreset::Generator);
    type.Field("OwnedBiome", &TutorialPreset::OwnedBiome);
    type.Field("TutorialBiomes", &TutorialPreset::TutorialBiomes);
    type.Field("TutorialHeight", &TutorialPreset::TutorialHeight);
    type.Field("HigherLand", &TutorialPreset::HigherLand);
    type.Field("WaterPreset", &TutorialPreset::WaterPreset);
    type.Field("TutorialUnit", &TutorialPreset::TutorialUnit);
    type.Field("TutorialObjectPreset", &TutorialPreset::TutorialObjectPreset);
    type.Field("TeachesMana", &TutorialPreset::TeachesMana);
}

} // namespace skarn
