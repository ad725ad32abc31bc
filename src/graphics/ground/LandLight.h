#pragma once

#include "graphics/ground/LevelGround.h"

#include <glm/vec3.hpp>

namespace engine
{
class Mesh;
}

namespace skarn
{

/// Which part of a column a mesh is made of.
enum class LandPart
{
    Top,
    /// On a top.
    Growth,
    Wall
};

/// Works out how much sky and sun reaches land at rest and writes it into the second texture coordinates, so that the
/// shaders need not do it in every picture. They do the same sums for land that moves: include/Ground.glsl and this
/// must agree, or land blinks when a wave begins.
class LandLight
{
public:
    LandLight(const LevelGround& ground, const glm::vec3& toSun) : _ground(ground), _toSun(toSun) {}

    /// Works out what has changed, until `work` has counted down to nothing: one for each vertex that it looks at, more
    /// for one that gets new light. `light` keeps what is ready. False when the mesh needs another call. `lift` is how
    /// far the mesh's object has been raised.
    bool Write(engine::Mesh& mesh, LandPart part, float lift, std::vector<glm::vec2>& light, int& work) const;

private:
    glm::vec2 OfTop(const glm::vec3& at, const glm::vec3& normal, bool grows) const;
    glm::vec2 OfWall(const glm::vec3& at, const glm::vec3& normal) const;
    float SkyLight(const glm::ivec2& cell, const glm::vec3& at) const;
    float SunLight(const glm::vec3& at) const;

    const LevelGround& _ground;
    glm::vec3 _toSun;
};

} // namespace skarn
