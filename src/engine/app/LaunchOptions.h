#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine
{

enum class AdvertBehaviour;

/// A tap that the command line asked for, in pixels from the picture's upper left corner, as a picture viewer shows
/// them.
struct ScriptedTap
{
    glm::vec2 Position{0};
    std::int64_t Frame = 0;
};

/// What the command line asked for.
struct LaunchOptions
{
    bool Help = false;
    /// Runs without a display, a sound device and a real clock: every frame lasts 1/60 s, so runs repeat exactly.
    bool Offscreen = false;
    /// Ends after this many frames; 0 runs until the player quits.
    std::int64_t Frames = 0;
    /// Pixels of the window or the picture; nothing lets the program choose the shape of a phone.
    std::optional<glm::ivec2> Size;
    /// Pixels that a notch and the like cover at the left, top, right and bottom.
    glm::vec4 Insets{0};
    std::string SaveDirectory;
    std::string Screenshot;
    std::string Sound;
    std::vector<ScriptedTap> Taps;
    std::optional<std::int32_t> Seed;
    /// Starts with this scene instead of the game's first one.
    std::string Scene;
    /// What the game is to open at once, in its own words; Application hands it on.
    std::string Open;
    /// What becomes of the adverts that stand in for real ones.
    AdvertBehaviour Adverts{};

    /// Throws std::invalid_argument with one clear line when they don't make sense.
    static LaunchOptions Parse(std::span<const char* const> arguments);
    /// What --help prints.
    static const char* HelpText();
};

} // namespace engine
