#pragma once

#include "engine/base/Signal.h"
#include "engine/object/SceneObject.h"

#include <glm/vec2.hpp>
#include <vector>

namespace engine
{

class Graphic;

/// A finger, or the mouse with one of its buttons.
enum class PointerButton
{
    Primary,
    Secondary,
    Middle
};

/// What a handler learns about the pointer. Points are pixels of the screen, y upwards.
struct PointerEvent
{
    int Id = 0;
    PointerButton Button = PointerButton::Primary;
    glm::vec2 Position{0};
    glm::vec2 PressPosition{0};
    /// Since the last step.
    glm::vec2 Delta{0};
    /// Turns of the wheel, up and to the right positive.
    glm::vec2 Wheel{0};
    /// What the pointer was pressed on.
    Ref<SceneObject> Pressed;
};

// Implement these on a component. A press, a click and a drag go to the nearest object, from what was met upwards, that
// has a handler for it.

class IPointerPressHandler
{
public:
    virtual ~IPointerPressHandler() = default;
    virtual void OnPointerDown(const PointerEvent& pointer) = 0;
    /// Also when the pointer was taken away; `inside` tells whether it was still over what it had pressed.
    virtual void OnPointerUp(const PointerEvent& pointer, bool inside) = 0;
    /// It left what it had pressed, or came back.
    virtual void OnPointerOver(const PointerEvent& pointer, bool inside) {}
};

/// Pressed and lifted on the same object without dragging anything.
class IPointerClickHandler
{
public:
    virtual ~IPointerClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent& pointer) = 0;
};

class IDragHandler
{
public:
    virtual ~IDragHandler() = default;
    /// Pressed: it may become a drag. Time to stop what still moves. True when the press was meant for that: it presses
    /// and clicks nothing then.
    virtual bool OnMayStartDrag(const PointerEvent& pointer) { return false; }
    virtual void OnStartDrag(const PointerEvent& pointer) {}
    virtual void OnDrag(const PointerEvent& pointer) = 0;
    virtual void OnEndDrag(const PointerEvent& pointer) {}
    /// Whether a drag in this direction is meant for it; if not, the next one above is asked. Where nobody wants the
    /// direction in which the finger mostly goes, they are asked for the other one.
    virtual bool WantsDrag(const glm::vec2& direction) const { return true; }
};

class IWheelHandler
{
public:
    virtual ~IWheelHandler() = default;
    virtual void OnWheel(const PointerEvent& pointer) = 0;
};

/// Brings touches to the user interface. Whoever reads the device calls these; a pointer that was taken when it went
/// down belongs to the interface until it is lifted, all others reach the map.
class Pointers
{
public:
    static Pointers& Get();

    /// True when the interface takes it.
    bool Down(int id, const glm::vec2& point, PointerButton button = PointerButton::Primary);
    bool Move(int id, const glm::vec2& point);
    bool Up(int id, const glm::vec2& point);
    /// The system took the touch away: nothing is clicked.
    bool Cancel(int id);
    bool Wheel(const glm::vec2& point, const glm::vec2& turns);

    /// The graphic that a tap at this point would meet, or null.
    Graphic* GraphicAt(const glm::vec2& point) const;
    bool IsTaken(int id) const;

    /// Something went down: on this object, or with null beside the interface.
    Signal<SceneObject*> Pressed;

private:
    struct Held
    {
        PointerEvent Event;
        Ref<SceneObject> Presser;
        Ref<SceneObject> Clicker;
        Ref<SceneObject> Dragger;
        bool Taken = false;
        bool Dragging = false;
        bool Inside = true;
    };

    Held* Find(int id);
    bool Release(int id, bool cancelled);

    std::vector<Held> _held;
};

} // namespace engine
