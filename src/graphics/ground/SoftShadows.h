#pragma once

#include "engine/graphics/MeshBuilder.h"

#include <memory>

namespace skarn
{

/// Soft dark discs under things, a little away from the sun.
class SoftShadows
{
public:
    SoftShadows();

    /// `foot` is where the thing stands; lengths in world units.
    void Add(const glm::vec3& foot, float length, float width);
    std::shared_ptr<engine::Mesh> Make();

private:
    engine::MeshBuilder _discs;
    glm::vec2 _awayFromSun;
};

} // namespace skarn
