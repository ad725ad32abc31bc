#include "hexmap/coordinates/HeadingExtensions.h"

#include "engine/base/Random.h"
#include "engine/object/Transform.h"

namespace vexa
{

glm::quat ToQuaternion(Direction direction)
{
    return ToQuaternion(direction, glm::vec3(0));
}

glm::quat ToQuaternion(Direction direction, const glm::vec3& eulerAngles)
{
    const float turn = 60.0f * static_cast<float>(direction);
    return engine::Transform::FromEulerAngles({eulerAngles.x, eulerAngles.y + turn, eulerAngles.z});
}

glm::quat ToQuaternion(Direction direction, const glm::quat& rotation)
{
    return direction == Direction::N ? rotation : rotation * ToQuaternion(direction);
}

Direction RandomHeading(engine::Random& random)
{
    return static_cast<Direction>(random.Next(DirectionCount));
}

} // namespace vexa
