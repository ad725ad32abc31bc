#pragma once

#include "engine/base/Signal.h"
#include "engine/input/Touch.h"

#include <cstdint>
#include <functional>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <optional>
#include <string>
#include <vector>

namespace engine
{

enum class Key
{
    Back, ///< Escape on a desktop.
    Enter,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Home,
    End
};

/// A key or what it typed, in UTF-8.
struct Keystroke
{
    std::optional<Key> Pressed;
    std::string Text;
};

/// Fingers, keys and sensors. Whoever reads them, a window, a script or a test, reports with the operations of the
/// second half; the game sees them from the next frame on. Touches go to the user interface first, and those that it
/// leaves to the map go to the gestures.
class Input : public Object
{
public:
    Input();
    ~Input() override;
    static Input& Get();

    /// Fingers on the screen. One that was lifted in this frame still counts.
    const std::vector<Touch>& Touches() const { return _touches; }
    int TouchCount() const { return static_cast<int>(_touches.size()); }

    /// In this frame.
    bool IsPressed(Key key) const;
    bool IsReleased(Key key) const;
    /// All input of this frame is in and nobody has looked for keys yet: the time to `Take` some.
    Signal<> Arrived;
    /// Whoever uses this key for itself keeps it from the others: they don't hear of it until it is pressed again.
    void Take(Key key);
    /// All that was typed in this frame, in its order; a key that is held comes again.
    const std::vector<Keystroke>& Typed() const { return _typed; }

    /// Where the mouse is, also without a button; none on a phone.
    std::optional<glm::vec2> MousePosition() const { return _mouse; }
    /// How the device is held; none without a gyroscope.
    std::optional<glm::quat> Attitude() const { return _attitude; }
    /// Where down is, in units of gravity, seen from the device: x right, y up along the screen, z towards the player.
    /// None without a sensor.
    std::optional<glm::vec3> Gravity() const { return _gravity; }

    // Reports. Positions in pixels, y upwards.

    void TouchDown(int id, glm::vec2 position);
    void TouchMoved(int id, glm::vec2 position);
    void TouchLifted(int id, glm::vec2 position);
    /// The system took all fingers away: a call comes in, the game leaves the screen.
    void CancelTouches();
    void Wheel(glm::vec2 position, float steps);
    /// The second button of the mouse: dragging with it turns and tilts the map.
    void SecondaryDown(glm::vec2 position);
    void SecondaryMoved(glm::vec2 position);
    void SecondaryLifted(glm::vec2 position);
    void KeyDown(Key key);
    void KeyUp(Key key);
    void Type(std::string text);
    void SetMousePosition(std::optional<glm::vec2> position) { _mouse = position; }
    void SetAttitude(std::optional<glm::quat> attitude) { _attitude = attitude; }
    void SetGravity(std::optional<glm::vec3> gravity) { _gravity = gravity; }

private:
    struct KeyChange
    {
        Key Which;
        bool Down;
    };

    /// Everything that is reported waits here, so that its order is kept.
    void Report(std::function<void()> report);
    void RunFrame();
    void HearDown(int id, glm::vec2 position);
    void HearMove(int id, glm::vec2 position);
    void HearLift(int id, glm::vec2 position, TouchPhase phase);
    void HearCancel();
    void HearKey(KeyChange change);
    void HearWheel(glm::vec2 position, float steps);
    void HearSecondary(glm::vec2 position, bool first, bool last);
    void ForgetLifted();
    void Zoom();

    std::vector<std::function<void()>> _reports;
    std::vector<Touch> _touches;
    std::vector<KeyChange> _keys;
    std::vector<Keystroke> _typed;
    std::vector<Key> _taken;
    std::optional<glm::vec2> _mouse;
    std::optional<glm::quat> _attitude;
    std::optional<glm::vec3> _gravity;
    /// Where the second button drags the map.
    std::optional<glm::vec2> _secondary;
    glm::vec2 _wheelPosition{0};
    float _wheelLeft = 0;
};

} // namespace engine
