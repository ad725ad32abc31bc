#pragma once

#include "level/HeadlessLevel.h"
#include "mapgen/nodes/InputNodes.h"
#include "mapgen/SkarnMapObstaclePreset.h"
#include "mapgen/SkarnNodeMapGenerator.h"
#include "progress/GlobalData.h"
#include "support/SaveFolder.h"

#include <functional>
#include <iterator>
#include <sstream>

namespace skarn
{

/// A level from a drawing, with all its rules and no picture:
///
///     TestLevel level("a a B | o@ ~ b");
///     level.Play<ChangeBiomeSAction>(level.Biome('a'));
///     EXPECT_EQ(level.Draw(), "# # B | # ~ .");
///
/// Rows run from north to south; the second column, the fourth and so on lie half a cell further north. A letter is a
/// biome, a large one higher ground, `o` the region's own one, `~` water, `@` the hero. Other signs behind it stand for
/// things. In what `Draw` gives, `#` is won land and `.` not seen.
class TestLevel : private SaveFolder, public HeadlessLevel
{
public:
    struct Options
    {
        std::map<char, vexa::AMapObjectPreset*> Things;
        int WorldIndex = 1;
        int LevelNumber = 0;
        int CompletionTurns = 10;
        VisionType Vision = VisionType::radiusOne;
        /// Runs first: it may open the game's content and give the level its `Looks`, biomes, terrains and `Things`.
        std::function<void(TestLevel&)> Dress;
    };

    /// In the drawing blanks part the cells and `|` the rows.
    explicit TestLevel(const std::string& drawing) : TestLevel(drawing, Options()) {}
    TestLevel(const std::string& drawing, Options options)
        : SaveFolder(!options.Dress), Things(std::move(options.Things))
    {
        if (options.Dress)
            options.Dress(*this);
        GlobalData::ApplicationData().SelectedVisionType = options.Vision;
        Hex.UniqueID = "Hex";
        Mana.UniqueID = "SkarnMana";
        Low.HeightLevel = 0;
        High.HeightLevel = 1;
        Water.HeightLevel = -1;
        Generator.Currencies = {&Hex, &Mana};
        auto& settings = Generator.AddNode<vexa::MapSettingsNode>("settings");
        settings.HexSize = {2.598076f, 3};
        settings.TerrainHeightOffset = 2;

        Things.emplace('@', &Hero);
        const vexa::MapGenerationResult map = Read(drawing);
        Data = std::make_shared<SkarnMapData>(options.WorldIndex, options.LevelNumber, 1.0f, options.CompletionTurns,
                                              &Biome('o'), BiomesOf(drawing), &Generator, map);
        Start(Data);
    }
    ~TestLevel() { End(); }

    SkarnBiomePreset& Biome(char letter) { return _biomes[letter]; }
    /// Columns from the west, rows from the south.
    SkarnHexCell& At(int column, int row) const { return *World->GetCell({column, row}); }

    std::string Draw() const
    {
        std::string drawing;
        const vexa::Size size = Data->GetMapSize();
        for (int row = size.Height; row-- > 0; drawing += row ? " | " : "")
            for (int column = 0; column < size.Width; ++column)
                drawing += (column ? " " : "") + std::string(1, SignOf(At(column, row)));
        return drawing;
    }

private:
    std::map<char, SkarnBiomePreset> _biomes;

public:
    /// By their signs.
    std::map<char, vexa::AMapObjectPreset*> Things;
    SkarnNodeMapGenerator Generator;
    vexa::CurrencyDefinitionInt Hex, Mana;
    vexa::TerrainTilePreset Low, High;
    SkarnMapObstaclePreset Water;
    SkarnPlayerHeroPreset Hero;
    std::shared_ptr<SkarnMapData> Data;

private:
    /// Those that grow wild.
    std::vector<engine::Ref<SkarnBiomePreset>> BiomesOf(const std::string& drawing)
    {
        std::vector<engine::Ref<SkarnBiomePreset>> biomes;
        for (char letter = 'a'; letter < 'o'; ++letter)
            if (drawing.find(letter) != std::string::npos ||
                drawing.find(static_cast<char>(letter - 'a' + 'A')) != std::string::npos)
                biomes.emplace_back(&Biome(letter));
        return biomes;
    }

    vexa::MapGenerationResult Read(const std::string& drawing)
    {
        std::vector<std::vector<std::string>> rows;
        std::istringstream lines(drawing);
        for (std::string line; std::getline(lines, line, '|');)
        {
            std::istringstream cells(line);
            rows.emplace_back(std::istream_iterator<std::string>(cells), std::istream_iterator<std::string>());
        }

        const vexa::Size size{static_cast<int>(rows[0].size()), static_cast<int>(rows.size())};
        const auto layout = vexa::HexGridType::even_q;
        vexa::PresetMap terrain(size, layout);
        vexa::BiomeMap biomes(size, layout);
        vexa::ObjectMap objects(size, layout);
        for (int i = 0; i < terrain.Length(); ++i)
        {
            const std::string& cell = rows.at(size.Height - 1 - i / size.Width).at(i % size.Width);
            const bool isHigh = cell[0] >= 'A' && cell[0] <= 'Z';
            terrain[i] = cell[0] == '~' ? &Water : isHigh ? &High : &Low;
            biomes[i] = &Biome(isHigh ? static_cast<char>(cell[0] - 'A' + 'a') : cell[0]);
            for (const char thing : cell.substr(1))
                objects[i].emplace_back(Things.at(thing));
        }
        vexa::MapGenerationResult map;
        map.TerrainObjectMap = std::make_shared<vexa::PresetMap>(std::move(terrain));
        map.BiomeObjectMap = std::make_shared<vexa::BiomeMap>(std::move(biomes));
        map.ObjectMaps.emplace_back(std::move(objects), "objects");
        map.Players.emplace_back().PlayerNumber = 1;
        return map;
    }

    char SignOf(const SkarnHexCell& cell) const
    {
        if (cell.IsOwned())
            return '#';
        if (!cell.IsRevealed())
            return '.';
        if (!cell.IsConvertible())
            return '~';
        for (const auto& [letter, biome] : _biomes)
            if (&biome == cell.Biome())
                return static_cast<char>(cell.TerrainHeightLevel() > 0 ? letter - 'a' + 'A' : letter);
        return '?';
    }
};

} // namespace skarn
