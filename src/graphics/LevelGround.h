#pragma once

#include "engine/graphics/Texture.h"

#include <glm/vec2.hpp>

namespace skarn
{

/// Tells the level's shaders how high every cell of the map stands. From that they work out who shades whom, where the
/// shore is, and what the crest of a wave lifts: no mesh has to be lit or made again when a neighbour changes. Cells
/// are named by column and row, odd columns lie half a row further.
class LevelGround
{
public:
    enum class Kind
    {
        Water = 1,
        Land = 255
    };

    /// `cellRadius` is the outer radius of a cell in the world.
    explicit LevelGround(float cellRadius);

    float CellRadius() const { return _cellRadius; }

    /// `height` in the world. What belongs to the player rises and falls with the wave.
    void Set(const glm::ivec2& cell, float height, Kind kind = Kind::Land, bool followsWave = false);
    /// Nothing stands there any more.
    void Remove(const glm::ivec2& cell);

    /// Where the wave is, in the world, and how high it lifts. Materials that have values of their own keep them.
    static void SetWave(const glm::vec2& center, float radius, float spread, float height);

    /// Every shader reads this ground from now on.
    void Use();

private:
    float _cellRadius;
    bool _inUse = false;
    glm::ivec2 _first{0};
    float _top = 0;
    engine::Texture _heights;
};

} // namespace skarn
