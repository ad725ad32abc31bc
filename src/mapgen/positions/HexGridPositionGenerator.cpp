/*
 * Works out the spacing of the cells once, when it is built, and then places a cell by multiplying
 * its column and row. The scaling mode sets the spacing, the map scale stretches it, and the grid
 * type sets a shift for odd columns that is derived from the stretched spacing.
 */
#include "mapgen/positions/HexGridPositionGenerator.h"

#include <algorithm>
#include <stdexcept>

namespace vexa
{

HexGridPositionGenerator::HexGridPositionGenerator(const MapTypeSettings& settings, ScalingMode mode, float radius,
                                                   const glm::vec2& mapScale, const glm::vec2& offset)
    : APositionGenerator(settings, mapScale, offset), _mapScalingMode(mode)
{
    const Size size = settings.GetSize();
    switch (mode)
    {
    case ScalingMode::FitIn1x1Resolution:
        // A map of 20 by 10 cells gets a step of 0.05 here, and of 0.1 in the next mode. Both
        // leave the two radii at 0.
        _deltaX = _deltaY = 1.0f / static_cast<float>(std::max(size.Width, size.Height));
        break;
    case ScalingMode::ClampSmallerSizeAt1:
        _deltaX = _deltaY = 1.0f / static_cast<float>(std::min(size.Width, size.Height));
        break;
    case ScalingMode::CustomInnerRadius:
    case ScalingMode::CustomOuterRadius:
    {
        const bool isInner = mode == ScalingMode::CustomInnerRadius;
        _innerRadius = isInner ? radius : OuterToInnerRadius(radius);
        _outerRadius = isInner ? InnerToOuterRadius(radius) : radius;
        // Neighbouring columns of hexagons interlock, so they lie closer than a full width. An
        // inner radius of 1 gives columns about 1.73 apart and rows 2 apart.
        _deltaX = _outerRadius * 1.5f;
        _deltaY = _innerRadius * 2;
        break;
    }
    default:
        throw std::out_of_range("A map is scaled in an unknown way");
    }
    // Must come before the shift is derived, or the shift would miss the map scale.
    _deltaX *= mapScale.x;
    _deltaY *= mapScale.y;

    switch (settings.HexGridType)
    {
    case HexGridType::even_q:
        // Half a row forward for odd columns; odd_q goes half a row back instead.
        _variantOffset = _deltaY * 0.5f;
        break;
    case HexGridType::odd_q:
        _variantOffset = _deltaY * -0.5f;
        break;
    case HexGridType::even_r:
        _variantOffset = _deltaX * -0.5f;
        break;
    case HexGridType::odd_r:
        _variantOffset = _deltaX * 0.5f;
        break;
    default:
        throw std::out_of_range("A map has an unknown grid");
    }
}

glm::vec3 HexGridPositionGenerator::GetPosition2D(int x, int y) const
{
    // The lowest bit also marks negative odd columns, where a remainder would give -1.
    const float shift = _variantOffset * static_cast<float>(x & 1);
    return {Offset().x + _deltaX * static_cast<float>(x), 0, Offset().y + _deltaY * static_cast<float>(y) + shift};
}

} // namespace vexa
