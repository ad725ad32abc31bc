#include "graphics/ground/LandLight.h"

#include "engine/graphics/Mesh.h"
#include "graphics/ground/Hexagons.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

namespace skarn
{

using namespace hexagons;

float LandLight::SkyLight(const glm::ivec2& cell, const glm::vec3& at) const
{
    const glm::vec2 from = glm::vec2(at.x, at.z) - MiddleOf(cell);
    float hidden = 0;
    for (int k = 0; k < 6; ++k)
    {
        const float rise = _ground.HeightAt(Neighbour(cell, k)) - at.y;
        if (rise <= 0)
            continue;
        const glm::vec2 side = SideDirection(k), along(side.y, -side.x);
        const float away = std::max(Inner - glm::dot(from, side), 0.06f), t = glm::dot(from, along);
        const float width = std::atan((0.5f - t) / away) + std::atan((0.5f + t) / away);
        hidden += width / 6.2831853f * rise / std::hypot(rise, away * 1.2f);
    }
    return 1 - hidden;
}

float LandLight::SunLight(const glm::vec3& at) const
{
    const float level = std::max(std::hypot(_toSun.x, _toSun.z), 0.001f), climb = _toSun.y / level;
    const glm::vec2 way = glm::vec2(_toSun.x, _toSun.z) / level;
    const float far = std::min(2.6f, (_ground.Top() - at.y) / std::max(climb, 0.001f) + 0.4f);
    float light = 1;
    for (float d = 0.08f; d < far; d += 0.18f)
    {
        const float over = _ground.HeightAt(CellAt(glm::vec2(at.x, at.z) + way * d)) - at.y - climb * d;
        light = std::min(light, std::clamp(0.5f - over / (0.1f + 0.16f * d), 0.0f, 1.0f));
    }
    return light;
}

glm::vec2 LandLight::OfTop(const glm::vec3& at, const glm::vec3& normal, bool grows) const
{
    const glm::vec2 beside(normal.x, normal.z), place(at.x, at.z);
    const glm::ivec2 cell = CellAt(place - beside * 0.02f);
    const glm::vec3 p(at.x, std::max(at.y, _ground.HeightAt(cell) - 0.09f) + 0.01f, at.z);
    float sky = SkyLight(cell, p);
    if (grows)
        sky *= 0.7f + 0.3f * Smoothstep(0, 0.35f, at.y - _ground.HeightAt(cell));
    else if (normal.y < 0.5f)
        sky *= 0.46f + 0.54f * Smoothstep(-0.02f, 0.7f, at.y - _ground.HeightAt(CellAt(place + beside * 0.12f)));
    return {sky, SunLight(p)};
}

glm::vec2 LandLight::OfWall(const glm::vec3& at, const glm::vec3& normal) const
{
    const glm::vec2 beside(normal.x, normal.z), place(at.x, at.z);
    const float front = std::max(_ground.HeightAt(CellAt(place + beside * 0.3f)), -2.4f);
    const float own = _ground.HeightAt(CellAt(place - beside * 0.02f));
    const glm::vec2 before = place + beside * 0.02f;
    return {front, SunLight({before.x, std::max(front, own - 0.5f), before.y})};
}

bool LandLight::Write(engine::Mesh& mesh, LandPart part, float lift, std::vector<glm::vec2>& light, int& work) const
{
    // New light for one vertex takes as long as looking at so many whose light is still right.
    constexpr int sums = 16;
    const std::size_t count = mesh.Vertices().size();
    const std::vector<glm::vec2>& before = mesh.Uv(1);
    // With the mesh's own room for more, or its next change would copy it.
    light.reserve(mesh.Vertices().capacity());
    while (light.size() < count)
    {
        if (work <= 0)
            return false;
        const std::size_t i = light.size();
        const glm::vec3 at = (mesh.Vertices()[i] + glm::vec3(0, lift, 0)) / _ground.CellRadius();
        const glm::vec3& normal = mesh.Normals()[i];
        // What has just been merged has none.
        const glm::vec2 own = i < before.size() ? before[i] : glm::vec2(0);
        const bool isRight =
            own != glm::vec2(0) &&
            !_ground.IsLightChanging(CellAt(glm::vec2(at.x - normal.x * 0.02f, at.z - normal.z * 0.02f)));
        work -= isRight ? 1 : sums;
        light.push_back(isRight                  ? own
                        : part == LandPart::Wall ? OfWall(at, normal)
                                                 : OfTop(at, normal, mesh.Colors()[i].a > 247));
    }
    if (light != before)
        mesh.SetUv(1, std::move(light));
    light.clear();
    return true;
}

} // namespace skarn
