#pragma once

#include <glm/vec2.hpp>

namespace engine
{

enum class TouchPhase
{
    Down,
    Moved,
    Still,
    Lifted,
    /// The system took the touch away; nothing that it had begun may count.
    Cancelled
};

/// A finger on the screen, or the mouse with its main button down. Pixels, y upwards.
struct Touch
{
    int Id = 0;
    TouchPhase Phase = TouchPhase::Down;
    glm::vec2 Start{0};
    glm::vec2 Position{0};
};

} // namespace engine
