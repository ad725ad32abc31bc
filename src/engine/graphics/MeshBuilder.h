#pragma once

#include "engine/base/Rect.h"
#include "engine/graphics/Mesh.h"

namespace engine
{

/// Puts many meshes into one, each where its matrix says. Channels that a mesh lacks are filled: white, up, (0, 0).
class MeshBuilder
{
public:
    /// `uvScale` and `uvOffset` move its texture coordinates into their part of an atlas.
    void Add(const Mesh& mesh, const glm::mat4& place, const glm::vec2& uvScale = glm::vec2(1),
             const glm::vec2& uvOffset = glm::vec2(0));
    /// Four corners in the order of the clock, lit by nothing but their colours.
    void AddQuad(const glm::vec3 (&corners)[4], const Color32 (&colors)[4], const Rect& uv = {0, 0, 1, 1});

    bool IsEmpty() const { return _indices.empty(); }
    /// Moves everything into the mesh and starts anew.
    void MoveTo(Mesh& mesh);

private:
    std::vector<glm::vec3> _vertices;
    std::vector<glm::vec3> _normals;
    std::vector<glm::vec2> _uv;
    std::vector<Color32> _colors;
    std::vector<std::uint32_t> _indices;
};

} // namespace engine
