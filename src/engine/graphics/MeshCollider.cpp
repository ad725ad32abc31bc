#include "engine/graphics/MeshCollider.h"

#include "engine/base/Context.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/object/SceneObject.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace engine
{
namespace
{

struct Colliders
{
    std::vector<MeshCollider*> All;
};

bool MeetsBox(const Ray& ray, const Bounds& box, float maxDistance)
{
    float from = 0, to = maxDistance;
    for (int axis = 0; axis < 3; ++axis)
    {
        if (std::abs(ray.Direction[axis]) < 1e-12f)
        {
            if (ray.Origin[axis] < box.Min[axis] || ray.Origin[axis] > box.Max[axis])
                return false;
            continue;
        }
        const float a = (box.Min[axis] - ray.Origin[axis]) / ray.Direction[axis];
        const float b = (box.Max[axis] - ray.Origin[axis]) / ray.Direction[axis];
        from = std::max(from, std::min(a, b));
        to = std::min(to, std::max(a, b));
    }
    return from <= to;
}

/// Where the ray meets a triangle, from either side; negative when it does not.
float MeetTriangle(const Ray& ray, const glm::vec3& a, const glm::vec3& b, const glm::vec3& c)
{
    const glm::vec3 ab = b - a, ac = c - a;
    const glm::vec3 p = glm::cross(ray.Direction, ac);
    const float determinant = glm::dot(ab, p);
    if (determinant == 0)
        return -1;
    const glm::vec3 toOrigin = ray.Origin - a;
    const float u = glm::dot(toOrigin, p) / determinant;
    const glm::vec3 q = glm::cross(toOrigin, ab);
    const float v = glm::dot(ray.Direction, q) / determinant;
    return u < 0 || v < 0 || u + v > 1 ? -1 : glm::dot(ac, q) / determinant;
}

} // namespace

void MeshCollider::OnEnabled()
{
    Context::Get<Colliders>().All.push_back(this);
}

void MeshCollider::OnDisabled()
{
    std::erase(Context::Get<Colliders>().All, this);
}

const Mesh* MeshCollider::FindMesh() const
{
    if (CollisionMesh)
        return CollisionMesh.Get();
    const MeshFilter* filter = GetSceneObject().GetComponent<MeshFilter>();
    return filter ? filter->SharedMesh.Get() : nullptr;
}

Bounds MeshCollider::WorldBounds() const
{
    const Mesh* mesh = FindMesh();
    const Transform& transform = GetTransform();
    if (!mesh)
        return {transform.Position(), transform.Position()};
    const glm::mat4& toWorld = transform.LocalToWorld();
    if (_boundsOf == mesh && _placedVersion == transform.Version() && _meshVersion == mesh->Version())
        return _worldBounds;
    _boundsOf = mesh;
    _placedVersion = transform.Version();
    _meshVersion = mesh->Version();

    // The corners of the own box, placed in the world.
    const Bounds& own = mesh->GetBounds();
    for (int corner = 0; corner < 8; ++corner)
    {
        const glm::vec3 local(corner & 1 ? own.Max.x : own.Min.x, corner & 2 ? own.Max.y : own.Min.y,
                              corner & 4 ? own.Max.z : own.Min.z);
        const glm::vec3 world(toWorld * glm::vec4(local, 1));
        _worldBounds.Min = corner ? glm::min(_worldBounds.Min, world) : world;
        _worldBounds.Max = corner ? glm::max(_worldBounds.Max, world) : world;
    }
    return _worldBounds;
}

std::optional<RayHit> MeshCollider::Cast(const Ray& ray, float maxDistance) const
{
    const Mesh* mesh = FindMesh();
    const Ray lowered{ray.Origin - glm::vec3(0, Lift, 0), ray.Direction};
    if (!mesh || !MeetsBox(lowered, WorldBounds(), maxDistance))
        return std::nullopt;
    const glm::mat4& toWorld = GetTransform().LocalToWorld();
    std::vector<glm::vec3> vertices;
    vertices.reserve(mesh->Vertices().size());
    for (const glm::vec3& vertex : mesh->Vertices())
        vertices.emplace_back(toWorld * glm::vec4(vertex, 1));

    std::optional<RayHit> nearest;
    const std::vector<std::uint32_t>& indices = mesh->Indices();
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
    {
        if (std::max({indices[i], indices[i + 1], indices[i + 2]}) >= vertices.size())
            continue;
        const glm::vec3 &a = vertices[indices[i]], &b = vertices[indices[i + 1]], &c = vertices[indices[i + 2]];
        const float distance = MeetTriangle(lowered, a, b, c);
        if (distance < 0 || distance > maxDistance)
            continue;
        maxDistance = distance;
        const glm::vec3 normal = glm::normalize(glm::cross(b - a, c - a));
        nearest = RayHit{ray.At(distance), glm::dot(normal, ray.Direction) > 0 ? -normal : normal, distance,
                         const_cast<MeshCollider*>(this), &GetSceneObject()};
    }
    return nearest;
}

std::optional<RayHit> RayCast(const Ray& ray, float maxDistance, LayerMask layers)
{
    std::optional<RayHit> nearest;
    for (const MeshCollider* collider : Context::Get<Colliders>().All)
        if (layers.Has(collider->GetSceneObject().Layer()))
            if (std::optional<RayHit> hit = collider->Cast(ray, nearest ? nearest->Distance : maxDistance))
                nearest = std::move(hit);
    return nearest;
}

} // namespace engine
