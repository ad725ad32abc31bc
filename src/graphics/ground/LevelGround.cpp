#include "graphics/ground/LevelGround.h"

#include "engine/graphics/Shader.h"
#include "graphics/ground/Hexagons.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <vector>

namespace skarn
{

LevelGround::LevelGround(float cellRadius) : _cellRadius(cellRadius)
{
    _heights.SetIsColor(false);
    _heights.SetFilter(engine::TextureFilter::Point);
}

void LevelGround::SetCellRadius(float radius)
{
    _cellRadius = radius;
    if (_inUse)
        Use();
}

void LevelGround::Set(const glm::ivec2& cell, float height, Kind kind, GroundMotion motion)
{
    // Sixteen bits for heights from -32 to 32 radii, as the shaders read them.
    const float share = std::clamp((height / _cellRadius + 32) * 1024, 0.0f, 65535.0f);
    const int steps = static_cast<int>(std::nearbyint(share));
    Put(cell, {static_cast<std::uint8_t>(steps / 256), static_cast<std::uint8_t>(steps % 256),
               static_cast<std::uint8_t>(motion), static_cast<std::uint8_t>(kind)});
    if (height / _cellRadius > _top)
    {
        _top = height / _cellRadius;
        if (_inUse)
            Use();
    }
}

void LevelGround::Remove(const glm::ivec2& cell)
{
    if (KindAt(cell) != Kind::None)
        Put(cell, {0, 0, 0, 0});
}

void LevelGround::Put(const glm::ivec2& cell, engine::Color32 texel)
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
    if (TexelAt(cell) == texel)
        return;
    _heights.SetPixel(cell.x - _first.x, cell.y - _first.y, texel);
    ++_version;
}

engine::Color32 LevelGround::TexelAt(const glm::ivec2& cell) const
{
    const glm::ivec2 place = cell - _first;
    if (place.x < 0 || place.y < 0 || place.x >= _heights.Width() || place.y >= _heights.Height())
        return {0, 0, 0, 0};
    return _heights.Pixels().At(place.x, place.y);
}

float LevelGround::HeightAt(const glm::ivec2& cell) const
{
    const engine::Color32 texel = TexelAt(cell);
    return texel.a ? static_cast<float>(texel.r * 256 + texel.g) / 1024 - 32 : NoGround;
}

LevelGround::Kind LevelGround::KindAt(const glm::ivec2& cell) const
{
    return static_cast<Kind>(TexelAt(cell).a);
}

void LevelGround::FindChangingLight(bool regionRises)
{
    if (_lightFoundFor == std::pair(_version, regionRises))
        return;
    const int nearBit = static_cast<int>(GroundMotion::NearChange);
    const int changing = static_cast<int>(GroundMotion::Rises | GroundMotion::RisesWon | GroundMotion::ToRegion) |
                         (regionRises ? static_cast<int>(GroundMotion::WithRegion) : 0);
    std::vector<glm::ivec2> known, changed;
    for (int y = 0; y < _heights.Height(); ++y)
        for (int x = 0; x < _heights.Width(); ++x)
        {
            const engine::Color32 texel = _heights.Pixels().At(x, y);
            if (texel.a != 0)
                known.push_back(glm::ivec2(x, y) + _first);
            if (texel.b & changing)
                changed.push_back(glm::ivec2(x, y) + _first);
        }
    for (const glm::ivec2& cell : known)
    {
        // Shadows reach across two cells.
        const glm::vec2 middle = hexagons::MiddleOf(cell);
        const bool isNear = std::ranges::any_of(changed, [&](const glm::ivec2& other)
                                                { return glm::distance(middle, hexagons::MiddleOf(other)) < 3.6f; });
        engine::Color32 texel = TexelAt(cell);
        texel.b = static_cast<std::uint8_t>(isNear ? texel.b | nearBit : texel.b & ~nearBit);
        Put(cell, texel);
    }
    _lightFoundFor = {_version, regionRises};
}

void LevelGround::SetWave(const GroundWave& wave) const
{
    engine::PropertyBlock& globals = engine::Shader::Globals();
    globals.SetFloat("_CenterX", wave.Center.x);
    globals.SetFloat("_CenterY", wave.Center.y);
    globals.SetFloat("_CRadius", wave.Radius);
    globals.SetFloat("_CSpread", wave.Spread);
    globals.SetFloat("_WaveHeight", wave.Height * wave.Crest);
    globals.SetFloat("_Crest", wave.Crest);
    globals.SetVector("_RisingWave",
                      {wave.RevealRadius, wave.RevealWonRadius, wave.RevealSpread, wave.RevealWaterRadius});
    globals.SetVector("_Region", {wave.RegionHeight, wave.RegionRise, 0, 0});
    globals.SetFloat("_GroundTop", std::max(_top, (wave.RegionHeight + wave.RegionRise) / _cellRadius));
}

void LevelGround::Use()
{
    _inUse = true;
    engine::PropertyBlock& globals = engine::Shader::Globals();
    globals.SetTexture("_Ground", &_heights);
    globals.SetVector("_GroundArea", glm::vec4(_first, _heights.Size()));
    globals.SetFloat("_GroundTop", _top);
    globals.SetFloat("_CellRadius", _cellRadius);
}

} // namespace skarn
