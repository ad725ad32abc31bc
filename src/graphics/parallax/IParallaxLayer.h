#pragma once

#include <glm/vec2.hpp>

namespace skarn
{

/// Something that shifts when the player looks at the screen from another side.
class IParallaxLayer
{
public:
    virtual ~IParallaxLayer() = default;
    /// From (-1, -1) to (1, 1); (0, 0) is straight ahead.
    virtual void UpdateLayer(const glm::vec2& viewDirection) = 0;
};

} // namespace skarn
