#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <optional>

namespace engine
{

/// From where the player looks at the screen, for pictures with depth: a device that is tilted shows its layers from
/// the side, and on a desktop the mouse does the same.
class ViewDirection
{
public:
    bool UsesSensors = true;
    bool UsesMouse = true;

    /// From (-1, -1) to (1, 1), and (0, 0) straight ahead; none without sensors and mouse. Call it once a frame.
    std::optional<glm::vec2> Update();
    /// How the device is held now is straight ahead. On its own it gets used to a new posture slowly.
    void Recenter();

private:
    std::optional<glm::quat> _attitudeAhead;
    std::optional<glm::vec3> _gravityAhead;
};

} // namespace engine
