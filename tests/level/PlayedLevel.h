#pragma once

#include "level/heroes/SkarnPlayerMana.h"
#include "level/TestLevel.h"
#include "mapgen/nodes/GameInputNodes.h"

#include <fmt/format.h>

namespace skarn
{

/// A level from a drawing, played by taps as a player does. It has begun when it is made.
class PlayedLevel : public TestLevel
{
public:
    explicit PlayedLevel(const std::string& drawing, Options options = {}) : TestLevel(drawing, std::move(options))
    {
        vexa::AGame::RegisterService<IWorldSaves>(&_worlds);
        Generator.AddNode<BiomeSettingsNode>("land").SkarnSettings.HeightPresets = {&Low, &High};
        const auto note = [this]<class E>(std::string (*text)(const E&))
        {
            Bus.Register<E>(
                vexa::EventHandler<E>(vexa::AGame::Instance(), [this, text](const E& event) { Log += text(event); }));
        };
        note(+[](const OutOfTurnsEvent& e)
             { return fmt::format("out of moves, {} offered; ", e.PossibleExtraTurns ? e.BonusMoves : 0); });
        note(+[](const LevelEndedEvent& e) { return std::string(e.Won ? "won; " : "lost; "); });
        note(+[](const ShowAfterLevelWindowEvent& e) {
            return fmt::format("window: {} stars, {} points{}; ", e.Stars, e.Score, e.FirstTry ? ", first try" : "");
        });
        Bus.Register<ToggleControlButtonsEvent>(vexa::EventHandler<ToggleControlButtonsEvent>(
            vexa::AGame::Instance(),
            [this](const auto& event)
            {
                HasControls = event.IsActive;
                Hint = ShowPlayHintEvent(ShowPlayHintEvent::Type::None); // As the buttons do.
            }));
        Bus.Register<ShowPlayHintEvent>(vexa::EventHandler<ShowPlayHintEvent>(
            vexa::AGame::Instance(), [this](const auto& event) { Hint = event; }));

        BeginTurns();
    }
    ~PlayedLevel() { End(); }

    bool HasControls = false;
    ShowPlayHintEvent Hint{ShowPlayHintEvent::Type::None};
    /// How the level ends.
    std::string Log;

    /// Columns from the west, rows from the south.
    void Tap(int column, int row) { Bus.Trigger(vexa::CellClickedEvent(&At(column, row), {})); }
    /// By the buttons.
    void Choose(char biome) { Bus.Trigger(PlayerChangedBiomeEvent(World->CurrentPlayer(), &Biome(biome))); }
    void Climb(int delta) { Bus.Trigger(PlayerChangedHeightEvent(World->CurrentPlayer(), delta)); }
    std::string TakeLog() { return std::exchange(Log, {}); }

private:
    struct Worlds : engine::Object, IWorldSaves
    {
        std::vector<SaveFile> GetWorldSaves() const override { return {{"world0", ""}, {"world1", ""}}; }
    };
    Worlds _worlds;
};

} // namespace skarn
