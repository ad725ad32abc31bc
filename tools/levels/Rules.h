#pragma once

#include "Map.h"

namespace simulator
{

struct Random
{
    std::uint64_t State;
    explicit Random(std::uint64_t seed) : State(seed * 0x9E3779B97F4A7C15ull + 0x1234567) {}
    std::uint64_t Draw()
    {
        std::uint64_t z = (State += 0x9E3779B97F4A7C15ull);
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ull;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EBull;
        return z ^ (z >> 31);
    }
    int Below(int n) { return static_cast<int>((Draw() >> 33) % static_cast<std::uint64_t>(n)); }
    double Part() { return static_cast<double>(Draw() >> 11) * 0x1.0p-53; }
};

enum class Spell : std::uint8_t
{
    None,
    Fireball,
    Shot,
    /// Puts things on the map.
    Thing
};

/// The hero's spell at the hero's level.
struct Cast
{
    Spell What = Spell::Fireball;
    int Cost = 21;
    /// Fireballs, shots or spawned things.
    int Count = 1;
    /// Of the area around a fireball, the length of a shot, or what a spawned thing gets on top.
    int Reach = 0;
    int MoreProjectiles = 0;
    simulator::Thing Spawns = simulator::Thing::None;
    /// Spawned things act at once.
    bool AtOnce = false;
    int StartMana = 1;
};

/// In which order a runestone looks around: of equally good directions it takes the first.
using LookOrder = std::array<std::uint8_t, 6>;

struct ThingNumbers
{
    int GeyserProjectiles = 4, GeyserRange = 2, OracleTargets = 3, RunestoneLength = 4;
    /// Of those that a hero calls.
    LookOrder RunestoneLooks{0, 1, 2, 3, 4, 5};
};

/// The rules that do not change while a level is played.
struct Game
{
    const Map& M;
    Cast Hero;
    ThingNumbers Numbers;
    bool Mana = true;
    /// The biome of the player's own land when it also grows wild on the map.
    int OwnBiome = 255;
};

struct State
{
    Cells Owned;
    /// Seen away from the region, thanks to an oracle.
    Cells Far;
    /// Things that the hero put on the map.
    Cells Spawned;
    /// Where the hero stands.
    std::uint8_t Hero = 0;
    int OwnedLand = 0;
    int Height = 0;
    int Mana = 0;
    int Turns = 0;
    int Casts = 0;
    /// Turns that only changed the height.
    int Steps = 0;
    /// Turns for the last twentieth of the land.
    int Sweeping = 0;
    /// Cells won by spells and by things, for the statistics.
    int BySpells = 0, ByThings = 0;
};

/// Moves: a biome's number, or one of these.
inline int Up(const Game& game)
{
    return game.M.Biomes;
}
inline int Down(const Game& game)
{
    return game.M.Biomes + 1;
}
inline int Moves(const Game& game)
{
    return game.M.Heights > 1 ? game.M.Biomes + 2 : game.M.Biomes;
}

inline bool IsWon(const Game& game, const State& state)
{
    return state.OwnedLand == game.M.Land;
}

State Start(const Game& game, Random& random);

/// What the player has before the first move.
struct Beginning
{
    Cells Own;
    int Land = 0;
    /// That can be won at once.
    int Colours = 0;
    /// In sight.
    bool HasThing = false;

    explicit Beginning(const Map& map);
};

/// False when the move would change nothing, and costs nothing.
bool Play(const Game& game, State& state, int move, Random& random);

/// The direction in which a runestone meets most cells of other biomes, water as well as land.
int BestDirection(const Map& map, const Cells& owned, int stone, int length, const LookOrder& order);
/// Land that the region touches.
inline Cells Border(const Map& map, const State& state)
{
    return (map.Beside(state.Owned) & map.Dry) - state.Owned;
}

} // namespace simulator
