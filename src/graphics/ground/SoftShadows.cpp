#include "graphics/ground/SoftShadows.h"

#include "engine/graphics/Shader.h"

#include <glm/geometric.hpp>

namespace skarn
{

SoftShadows::SoftShadows()
{
    const glm::vec4 toSun = engine::Shader::Globals().Vector("_SunDirection");
    const glm::vec2 away(-toSun.x, -toSun.z);
    _awayFromSun = glm::length(away) > 0 ? glm::normalize(away) : glm::vec2(1, 0);
}

void SoftShadows::Add(const glm::vec3& foot, float length, float width)
{
    const glm::vec2 along = _awayFromSun, across(-along.y, along.x);
    const glm::vec2 middle = glm::vec2(foot.x, foot.z) + along * (length * 0.32f);
    const glm::vec2 x = along * (length * 0.625f), z = across * (width * 0.625f);
    const auto corner = [&](const glm::vec2& offset) { return glm::vec3(middle.x + offset.x, 0, middle.y + offset.y); };
    constexpr engine::Color32 white(255, 255, 255, 255);
    _discs.AddQuad({corner(-x - z), corner(-x + z), corner(x + z), corner(x - z)}, {white, white, white, white});
}

std::shared_ptr<engine::Mesh> SoftShadows::Make()
{
    auto mesh = std::make_shared<engine::Mesh>("Soft shadows");
    _discs.MoveTo(*mesh);
    return mesh;
}

} // namespace skarn
