#pragma once

#include "engine/base/Rect.h"
#include "engine/base/Signal.h"

namespace engine
{

enum class ScreenOrientation
{
    Portrait,
    PortraitUpsideDown,
    LandscapeLeft,
    LandscapeRight
};

/// The picture that the player looks at. Whoever opens the window, or draws without one, keeps these values; all
/// others read them. Pixels, y upwards.
class Screen
{
public:
    static Screen& Get();

    glm::vec2 Size() const { return _size; }
    float Width() const { return _size.x; }
    float Height() const { return _size.y; }
    void SetSize(glm::vec2 pixels);

    /// Pixels per inch. On a desktop it is what a phone with this many pixels would have.
    float Density() const;
    /// As the device tells it; 0 when it does not know.
    void SetDensity(float pixelsPerInch);

    /// The part that no notch, rounded corner or system bar covers.
    Rect SafeArea() const;
    /// What is covered at each side.
    void SetInsets(float left, float top, float right, float bottom);

    /// Portrait is taken from the size unless the device says more.
    ScreenOrientation Orientation() const;
    void SetOrientation(ScreenOrientation orientation);

    /// Any of it changed.
    Signal<> Changed;

private:
    glm::vec2 _size{540, 960};
    float _density = 0;
    float _left = 0, _top = 0, _right = 0, _bottom = 0;
    ScreenOrientation _orientation = ScreenOrientation::Portrait;
};

} // namespace engine
