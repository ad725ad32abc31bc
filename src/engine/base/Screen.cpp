/*
 * Keeps the picture's size, density, insets and orientation as they are told, and derives the rest
 * when read. Setters store first and then dispatch Changed, so listeners see the new value.
 */
#include "engine/base/Screen.h"

#include "engine/base/Context.h"

namespace engine
{
namespace
{

/// A usual phone, in inches. It is hardly ever less high than that.
constexpr glm::vec2 PhoneSize{2.7f, 4.8f};

} // namespace

Screen& Screen::Get()
{
    return Context::Get<Screen>();
}

void Screen::SetSize(glm::vec2 pixels)
{
    // At least one pixel each way, so a minimised window of 0 x 0 yields no zero density.
    pixels = glm::max(pixels, glm::vec2(1));
    if (pixels == _size)
        return;
    _size = pixels;
    Changed.Dispatch();
}

float Screen::Density() const
{
    // Without a told density, 1920 x 1080 gives min(711, 225) = 225.
    return _density > 0 ? _density : std::min(_size.x / PhoneSize.x, _size.y / PhoneSize.y);
}

void Screen::SetDensity(float pixelsPerInch)
{
    _density = pixelsPerInch;
    Changed.Dispatch();
}

Rect Screen::SafeArea() const
{
    // Insets wider than the picture give an area of no size, not a negative one.
    return Rect::FromCorners({_left, _bottom}, glm::max(glm::vec2(_left, _bottom), _size - glm::vec2(_right, _top)));
}

void Screen::SetInsets(float left, float top, float right, float bottom)
{
    _left = left;
    _top = top;
    _right = right;
    _bottom = bottom;
    Changed.Dispatch();
}

ScreenOrientation Screen::Orientation() const
{
    const bool tellsLandscape =
        _orientation == ScreenOrientation::LandscapeLeft || _orientation == ScreenOrientation::LandscapeRight;
    // The size wins over the device: LandscapeLeft at 540 x 960 reads as Portrait. A square counts
    // as upright.
    if ((_size.x > _size.y) == tellsLandscape)
        return _orientation;
    return tellsLandscape ? ScreenOrientation::Portrait : ScreenOrientation::LandscapeLeft;
}

void Screen::SetOrientation(ScreenOrientation orientation)
{
    _orientation = orientation;
    Changed.Dispatch();
}

} // namespace engine
