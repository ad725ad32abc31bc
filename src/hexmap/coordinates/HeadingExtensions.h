#pragma once

#include "hexmap/coordinates/Direction.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace engine
{
class Random;
}

namespace vexa
{

// Turning a direction, and how a thing stands that looks that way.

constexpr Direction TurnClockwiseXTimes(Direction direction, int times)
{
    const int turned = (static_cast<int>(direction) + times % DirectionCount) % DirectionCount;
    return static_cast<Direction>(turned < 0 ? turned + DirectionCount : turned);
}
constexpr Direction TurnAntiClockwiseXTimes(Direction direction, int times)
{
    return TurnClockwiseXTimes(direction, -(times % DirectionCount));
}
constexpr Direction TurnClockwise(Direction direction)
{
    return TurnClockwiseXTimes(direction, 1);
}
constexpr Direction TurnAntiClockwise(Direction direction)
{
    return TurnClockwiseXTimes(direction, -1);
}
constexpr Direction Opposite(Direction direction)
{
    return TurnClockwiseXTimes(direction, 3);
}

/// How a thing stands that looks that way: 60 degrees about the vertical axis for each step from N.
glm::quat ToQuaternion(Direction direction);
/// The same turn added to Euler angles in degrees.
glm::quat ToQuaternion(Direction direction, const glm::vec3& eulerAngles);
/// The same turn applied to a thing that already stands at `rotation`.
glm::quat ToQuaternion(Direction direction, const glm::quat& rotation);

/// One of the six directions, for one draw.
Direction RandomHeading(engine::Random& random);

} // namespace vexa
