#pragma once

#include "engine/app/FrameLoop.h"
#include "engine/audio/Audio.h"
#include "level/events/LevelEvents.h"
#include "level/SkarnGame.h"
#include "level/world/HeadlessWorldGraphics.h"
#include "level/world/SkarnGameWorld.h"
#include "mapgen/nodes/InputNodes.h"
#include "mapgen/SkarnMapObstaclePreset.h"
#include "support/SaveFolder.h"

#include <iterator>
#include <sstream>
#include <stdexcept>

namespace skarn
{

/// A level from a drawing, with all its rules and no picture:
///
///     TestLevel level("a a B | o@ ~ b");
///     level.Play<ChangeBiomeSAction>(level.Biome('a'));
///     EXPECT_EQ(level.Draw(), "# # B | # ~ b");
///
/// Rows run from north to south; the second column, the fourth and so on lie half a cell further north. A letter is a
/// biome, a large one higher ground, `o` the region's own one, `~` water, `@` the hero. Other signs behind it stand for
/// things. In what `Draw` gives, `#` is won land and `.` not seen.
class TestLevel
{
public:
    using Things = std::map<char, vexa::AMapObjectPreset*>;

    /// In the drawing blanks part the cells and `|` the rows.
    explicit TestLevel(const std::string& drawing, Things things = {}, int worldIndex = 1)
    {
        engine::Audio::Get().Load("content/sounds");
        Hex.UniqueID = "Hex";
        Mana.UniqueID = "SkarnMana";
        Low.HeightLevel = 0;
        High.HeightLevel = 1;
        Water.HeightLevel = -1;
        Generator.Currencies = {&Hex, &Mana};
        auto& settings = Generator.AddNode<vexa::MapSettingsNode>("settings");
        settings.HexSize = {2.598076f, 3};
        settings.TerrainHeightOffset = 2;

        auto& root = engine::SceneObject::Create("Game").AddComponent<SkarnGame>();
        vexa::AGame::RegisterService<vexa::IMapEventAggregator>(&Bus);
        vexa::AGame::RegisterService<vexa::IMapSequencer>(&Sequencer);
        Bus.Register<vexa::AddCurrencyToPlayerEvent>(vexa::EventHandler<vexa::AddCurrencyToPlayerEvent>(
            &root, [this](const auto& event) { Paid += event.CurrencyAmountsInt.at(0).Value; }));

        things.emplace('@', &Hero);
        const vexa::MapGenerationResult map = Read(drawing, things);
        engine::SceneObject& object = engine::SceneObject::Create("World");
        World = &object.AddComponent<SkarnGameWorld>();
        World->WorldGraphics = &object.AddComponent<HeadlessWorldGraphics>();
        vexa::AGame::RegisterService<vexa::IGameWorldState>(World);
        Data = std::make_shared<SkarnMapData>(worldIndex, 0, 1.0f, 10, &Biome('o'),
                                              std::vector<engine::Ref<SkarnBiomePreset>>(), &Generator, map);
        World->LoadWorld({Data, &Bus, &Sequencer});
        World->SetObserver(1);
    }
    /// The scene first: it refers to everything here.
    ~TestLevel() { engine::Context::Reset(); }

    SkarnBiomePreset& Biome(char letter) { return _biomes[letter]; }
    /// Columns from the west, rows from the south.
    SkarnHexCell& At(int column, int row) const { return *World->GetCell({column, row}); }

    /// Queues it as a move is queued, and lets everything play to its end.
    template <class Action, class... Arguments>
    void Play(Arguments&&... arguments)
    {
        Sequencer.AppendMapEvent(std::make_shared<Action>(*World, std::forward<Arguments>(arguments)...));
        PlayOut();
    }
    /// Throws when something never ends.
    void PlayOut(double frameSeconds = 0.1)
    {
        for (int frames = 0; Sequencer.IsPlaying(); ++frames)
        {
            if (frames == 10'000)
                throw std::logic_error("An action never ends");
            engine::FrameLoop::Get().Run(frameSeconds);
        }
    }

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
    SaveFolder _folder;
    std::map<char, SkarnBiomePreset> _biomes;

public:
    vexa::MapEventAggregator Bus;
    vexa::MapSequencer Sequencer;
    SkarnNodeMapGenerator Generator;
    vexa::CurrencyDefinitionInt Hex, Mana;
    vexa::TerrainTilePreset Low, High;
    SkarnMapObstaclePreset Water;
    SkarnPlayerHeroPreset Hero;
    std::shared_ptr<SkarnMapData> Data;
    SkarnGameWorld* World = nullptr;
    /// What waves have paid, which is a Hex for every cell.
    int Paid = 0;

private:
    vexa::MapGenerationResult Read(const std::string& drawing, const Things& things)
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
                objects[i].emplace_back(things.at(thing));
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
