#pragma once

#include "mapgen/positions/MapTypeSettings.h"

#include <glm/vec3.hpp>

namespace vexa
{

/// Gives the point of each cell on the map's plane, where the noise is read. The plane is x and z; y is always 0.
class APositionGenerator
{
public:
    virtual ~APositionGenerator() = default;

    virtual glm::vec3 GetPosition2D(int x, int y) const = 0;
    glm::vec3 GetPosition2D(Position2D cell) const { return GetPosition2D(cell.x, cell.y); }

    const MapTypeSettings& Settings() const { return _settings; }
    const glm::vec2& Offset() const { return _offset; }
    const glm::vec2& MapScale() const { return _mapScale; }

protected:
    APositionGenerator(const MapTypeSettings& settings, const glm::vec2& mapScale, const glm::vec2& offset)
        : _settings(settings), _offset(offset), _mapScale(mapScale)
    {
    }

private:
    MapTypeSettings _settings;
    glm::vec2 _offset;
    glm::vec2 _mapScale;
};

enum class ScalingMode : std::int32_t
{
    FitIn1x1Resolution = 0,  ///< the longer side of the map is about 1
    ClampSmallerSizeAt1 = 1, ///< the shorter side is about 1
    CustomInnerRadius = 2,   ///< cells of this size, with the proportions of true hexagons
    CustomOuterRadius = 3
};

class HexGridPositionGenerator : public APositionGenerator
{
public:
    /// `radius` is that of a cell in the two custom modes; the others do not read it.
    HexGridPositionGenerator(const MapTypeSettings& settings, ScalingMode mode, float radius, const glm::vec2& mapScale,
                             const glm::vec2& offset);

    using APositionGenerator::GetPosition2D;
    glm::vec3 GetPosition2D(int x, int y) const override;

    ScalingMode MapScalingMode() const { return _mapScalingMode; }
    float InnerRadius() const { return _innerRadius; }
    float OuterRadius() const { return _outerRadius; }

    static float InnerToOuterRadius(float inner) { return inner * 1.1547005f; }
    static float OuterToInnerRadius(float outer) { return outer * 0.8660254f; }

private:
    ScalingMode _mapScalingMode;
    float _innerRadius = 0;
    float _outerRadius = 0;
    /// From one column to the next, and from one row to the next.
    float _deltaX = 0;
    float _deltaY = 0;
    /// How far odd columns are shifted along the rows.
    float _variantOffset = 0;
};

} // namespace vexa
