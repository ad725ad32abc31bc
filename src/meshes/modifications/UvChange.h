#pragma once

#include <glm/vec2.hpp>
#include <optional>

namespace vexa
{

/// What happens to texture coordinates when a mesh is merged: its own are scaled and moved, the other two channels get
/// one value for all its vertices or are left out.
struct UvChange
{
    glm::vec2 Scale{1};
    glm::vec2 Offset{0};
    std::optional<glm::vec2> Uv2;
    std::optional<glm::vec2> Uv3;
};

} // namespace vexa
