#include "graphics/ground/LevelGround.h"

#include "engine/graphics/Shader.h"
#include "graphics/ground/Hexagons.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace skarn
{
namespace
{

constexpr int NearBit = static_cast<int>(GroundMotion::NearChange);

} // namespace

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
    const engine::Color32 before = TexelAt(cell);
    if (before == texel)
        return;
    if (before.r != texel.r || before.g != texel.g || before.a != texel.a)
        _changed.push_back(cell);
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

bool LevelGround::IsLightChanging(const glm::ivec2& cell) const
{
    return (TexelAt(cell).b & NearBit) != 0;
}

void LevelGround::FindChangingLight(bool regionRises)
{
    if (_lightFoundFor == std::pair(_version, regionRises))
        return;
    const int changing = static_cast<int>(GroundMotion::Rises | GroundMotion::RisesWon | GroundMotion::ToRegion) |
                         (regionRises ? static_cast<int>(GroundMotion::WithRegion) : 0);
    const glm::ivec2 size = _heights.Size();
    std::vector<bool> isNear(static_cast<std::size_t>(size.x * size.y));
    const auto place = [&](int x, int y) { return static_cast<std::size_t>(y * size.x + x); };
    const auto mark = [&](const glm::ivec2& cell)
    {
        // Shadows reach across two cells.
        const glm::ivec2 low = glm::max(cell - _first - 2, 0), high = glm::min(cell - _first + 3, size);
        for (int y = low.y; y < high.y; ++y)
            for (int x = low.x; x < high.x; ++x)
                if (glm::distance(hexagons::MiddleOf(cell), hexagons::MiddleOf(glm::ivec2(x, y) + _first)) < 3.6f)
                    isNear[place(x, y)] = true;
    };
    for (const glm::ivec2& cell : _changed)
        mark(cell);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x)
            if (_heights.Pixels().At(x, y).b & changing)
                mark(glm::ivec2(x, y) + _first);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x)
        {
            engine::Color32 texel = _heights.Pixels().At(x, y);
            if (texel.a == 0)
                continue;
            texel.b = static_cast<std::uint8_t>(isNear[place(x, y)] ? texel.b | NearBit : texel.b & ~NearBit);
            Put(glm::ivec2(x, y) + _first, texel);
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
    globals.SetVector("_Region", {wave.RegionHeight, wave.RegionRise, wave.Step, 0});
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
