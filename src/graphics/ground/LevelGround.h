#pragma once

#include "engine/graphics/Texture.h"

#include <glm/vec2.hpp>
#include <vector>

namespace skarn
{

/// How a cell moves while a wave runs. Several may be true.
enum class GroundMotion : std::uint8_t
{
    None = 0,
    /// The crest lifts it.
    Lifts = 1,
    /// It comes up out of the clouds, with land that is only seen or with land that is won.
    Rises = 2,
    RisesWon = 4,
    /// It goes to the new height of the player's land, as part of it or from a height of its own.
    WithRegion = 8,
    ToRegion = 16,
    /// It may rest, but something near it changes for good, and with it the light. Until the land has got its new
    /// light.
    NearChange = 32
};

constexpr GroundMotion operator|(GroundMotion a, GroundMotion b)
{
    return static_cast<GroundMotion>(static_cast<std::uint8_t>(a) | static_cast<std::uint8_t>(b));
}

/// Everything about a wave that moves land, in world units.
struct GroundWave
{
    glm::vec2 Center{0};
    float Radius = -1000;
    float Spread = 1;
    float Height = 0;
    /// The share that is left of the crest, its light and its height.
    float Crest = 1;
    float RevealRadius = -1000;
    float RevealWonRadius = -1000;
    float RevealWaterRadius = -1000;
    float RevealSpread = 1;
    /// How far the player's land moves, and the height at which it is now.
    float RegionRise = 0;
    float RegionHeight = 0;
    /// Between two heights of land.
    float Step = 1;
};

/// Tells the level's shaders how high every cell of the map stands and how it moves. From that they work out who shades
/// whom, where the shore is, and what a wave lifts: no mesh has to be made again when a neighbour changes. Cells are
/// named by column and row, odd columns lie half a row further.
class LevelGround
{
public:
    enum class Kind
    {
        None = 0,
        Water = 1,
        Land = 255
    };
    /// In cell radii.
    static constexpr float NoGround = -9;

    /// `cellRadius` is the outer radius of a cell in the world.
    explicit LevelGround(float cellRadius);

    float CellRadius() const { return _cellRadius; }
    void SetCellRadius(float radius);

    /// `height` in the world.
    void Set(const glm::ivec2& cell, float height, Kind kind = Kind::Land, GroundMotion motion = GroundMotion::None);
    /// Nothing stands there any more.
    void Remove(const glm::ivec2& cell);

    // At rest, in cell radii.

    /// Low where nothing stands.
    float HeightAt(const glm::ivec2& cell) const;
    Kind KindAt(const glm::ivec2& cell) const;
    float Top() const { return _top; }
    /// Grows with every change.
    int Version() const { return _version; }

    /// Finds the cells whose light changes while a wave runs, or has changed since `ForgetChanges`. `regionRises`: the
    /// player's land goes to another height.
    void FindChangingLight(bool regionRises);
    bool IsLightChanging(const glm::ivec2& cell) const;
    void ForgetChanges() { _changed.clear(); }

    /// Every shader reads this ground from now on.
    void Use();
    /// And this wave.
    void SetWave(const GroundWave& wave) const;

private:
    engine::Color32 TexelAt(const glm::ivec2& cell) const;
    void Put(const glm::ivec2& cell, engine::Color32 texel);

    float _cellRadius;
    bool _inUse = false;
    glm::ivec2 _first{0};
    float _top = 0;
    int _version = 0;
    /// Cells whose height is not what it was.
    std::vector<glm::ivec2> _changed;
    std::pair<int, bool> _lightFoundFor{-1, false};
    engine::Texture _heights;
};

} // namespace skarn
