#include "graphics/LevelGround.h"

#include "engine/graphics/Shader.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

namespace skarn
{

LevelGround::LevelGround(float cellRadius) : _cellRadius(cellRadius)
{
    _heights.SetIsColor(false);
    _heights.SetFilter(engine::TextureFilter::Point);
}

void LevelGround::Set(const glm::ivec2& cell, float height, Kind kind, bool followsWave)
{
    const glm::ivec2 size = _heights.Size();
    const glm::ivec2 place = cell - _first;
    if (place.x < 0 || place.y < 0 || place.x >= size.x || place.y >= size.y)
    {
        // Grows with some room to spare, so that this stays rare.
        constexpr int step = 16;
        const glm::ivec2 low = size.x ? glm::min(_first, cell - step / 2) : cell - step / 2;
        const glm::ivec2 high = size.x ? glm::max(_first + size, cell + step / 2) : cell + step / 2;
        engine::Bitmap larger(high.x - low.x, high.y - low.y);
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x)
                larger.At(x + _first.x - low.x, y + _first.y - low.y) = _heights.Pixels().At(x, y);
        _first = low;
        _heights.SetPixels(std::move(larger));
        if (_inUse)
            Use();
    }
    if (height > _top)
    {
        _top = height;
        if (_inUse)
            Use();
    }
    // Sixteen bits for heights from -32 to 32 radii, as the shaders read them.
    const float share = std::clamp((height / _cellRadius + 32) * 1024, 0.0f, 65535.0f);
    const int steps = static_cast<int>(std::nearbyint(share));
    _heights.SetPixel(cell.x - _first.x, cell.y - _first.y,
                      {static_cast<std::uint8_t>(steps / 256), static_cast<std::uint8_t>(steps % 256),
                       static_cast<std::uint8_t>(followsWave ? 255 : 0), static_cast<std::uint8_t>(kind)});
}

void LevelGround::Remove(const glm::ivec2& cell)
{
    _heights.SetPixel(cell.x - _first.x, cell.y - _first.y, {0, 0, 0, 0});
}

void LevelGround::SetWave(const glm::vec2& center, float radius, float spread, float height)
{
    engine::PropertyBlock& globals = engine::Shader::Globals();
    globals.SetFloat("_CenterX", center.x);
    globals.SetFloat("_CenterY", center.y);
    globals.SetFloat("_CRadius", radius);
    globals.SetFloat("_CSpread", spread);
    globals.SetFloat("_WaveHeight", height);
}

void LevelGround::Use()
{
    _inUse = true;
    engine::PropertyBlock& globals = engine::Shader::Globals();
    globals.SetTexture("_Ground", &_heights);
    globals.SetVector("_GroundArea", glm::vec4(_first, _heights.Size()));
    globals.SetFloat("_GroundTop", _top / _cellRadius);
    globals.SetFloat("_CellRadius", _cellRadius);
}

} // namespace skarn
