#pragma once

#include "campaign/SkarnLevelManager.h"
#include "core/AGame.h"
#include "engine/base/Screen.h"
#include "engine/ui/widgets/Button.h"
#include "support/SaveFolder.h"
#include "support/StartGame.h"
#include "support/Thumb.h"
#include "view/screens/ScreenManager.h"

#include <gtest/gtest.h>

namespace skarn
{

/// The whole game on a phone of its own, in the menu.
class PlayedGame : public testing::Test, protected Thumb
{
protected:
    PlayedGame() : Folder(false)
    {
        engine::Screen::Get().SetSize({360, 780});
        StartGame(220);
    }

    template <class T>
    static T& Service()
    {
        return *vexa::AGame::Service<T>();
    }
    static vexa::WindowManager& Windows() { return Service<vexa::WindowManager>(); }
    template <class T>
    static T& Open(const char* window)
    {
        auto detail = Windows().OpenWindowOnRoot(engine::Content::Get().Find<vexa::WindowDefinition>(window));
        Frames(40);
        return dynamic_cast<T&>(*detail->WindowController());
    }
    /// A level with this map, however those of the campaign are chosen.
    static void StartLevel(vexa::Size size, int seed, int biomes, int heights, int turns)
    {
        constexpr int Level = 4;
        auto& levels = Service<SkarnLevelManager>();
        auto& page = dynamic_cast<BaseLevelDefinition&>(*levels.WorldPresets.front()->LevelDefinitions.front());
        page.BaseLevels[Level] = {.MapTypeSettings = {size, vexa::HexGridType::even_q},
                                  .Seed = seed,
                                  .NumberOfBiomes = biomes,
                                  .NumberOfHeights = heights,
                                  .OverrideCompletionTurns = true,
                                  .CompletionTurns = turns};
        levels.GenerateLevel(0, Level, true);
    }
    /// As a finger would: only where buttons react.
    static void Press(const engine::Ref<engine::Button>& button)
    {
        button->Press();
        Frames(50);
    }
    /// The scene that the player sees.
    template <class T>
    static T& OnScreen()
    {
        return *engine::Scenes::Get().FindAll<T>().front();
    }

    SaveFolder Folder;
};

} // namespace skarn
