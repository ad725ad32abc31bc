#pragma once

#include "engine/base/Described.h"
#include "engine/graphics/LayerMask.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Ray.h"
#include "engine/object/Component.h"

#include <limits>
#include <optional>

namespace engine
{

class MeshCollider;

struct RayHit
{
    glm::vec3 Point{0};
    /// Of the surface, towards where the ray came from.
    glm::vec3 Normal{0, 1, 0};
    float Distance = 0;
    Ref<MeshCollider> Collider;
    Ref<SceneObject> Object;
};

/// The nearest collider that a ray meets on these layers.
std::optional<RayHit> RayCast(const Ray& ray, float maxDistance = std::numeric_limits<float>::infinity(),
                              LayerMask layers = {});

/// Lets rays hit the triangles of a mesh, seen or not.
class MeshCollider : public Component
{
public:
    /// None is the mesh of the MeshFilter beside it.
    Ref<Mesh> CollisionMesh;
    /// How much higher than the object rays meet it.
    float Lift = 0;

    /// The box around it in the world.
    Bounds WorldBounds() const;

    /// Does the ray meet it nearer than `maxDistance`?
    std::optional<RayHit> Cast(const Ray& ray, float maxDistance) const;

    static void Describe(TypeDescription<MeshCollider>& type);

private:
    void OnEnabled() override;
    void OnDisabled() override;
    const Mesh* FindMesh() const;

    mutable Bounds _worldBounds;
    mutable std::uint32_t _placedVersion = 0;
    mutable std::uint32_t _meshVersion = 0;
    mutable const Mesh* _boundsOf = nullptr;
};

} // namespace engine
