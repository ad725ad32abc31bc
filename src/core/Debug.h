#pragma once

#include "engine/base/Color.h"

#include <glm/vec3.hpp>

namespace vexa
{

/// Draws for the eyes of developers only.
class Debug
{
public:
    /// Off for players.
    static void SetVisible(bool visible);

    /// A line from `start` to `start + dir`, until the end of the frame.
    static void DrawRay(const glm::vec3& start, const glm::vec3& dir, const engine::Color& color);
};

} // namespace vexa
