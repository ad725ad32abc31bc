/*
 * Gives points along a line from a start; the distance is a true length only while Direction has
 * length 1.
 */
#pragma once

#include <glm/vec3.hpp>

namespace engine
{

struct Ray
{
    glm::vec3 Origin{0};
    /// Of length 1.
    glm::vec3 Direction{0, 0, 1};

    glm::vec3 At(float distance) const { return Origin + Direction * distance; }
};

} // namespace engine
