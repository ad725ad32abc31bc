#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/graphics/MeshFilter.h"

#include <cstdint>
#include <memory>
#include <string>

namespace vexa
{

class IMeshModification;

/// Names one mesh within a merger, to take it out again.
class MergedMeshID
{
public:
    constexpr MergedMeshID() = default;
    constexpr MergedMeshID(std::uint16_t groupId, std::uint32_t id) : _groupId(groupId), _id(id) {}

    constexpr std::uint32_t GroupID() const { return _groupId; }
    constexpr std::uint32_t ID() const { return _id; }
    static constexpr MergedMeshID GetInvalid() { return {}; }
    constexpr bool IsValid() const { return _groupId != 0 && _id != 0; }

    std::string ToString() const;
    constexpr std::int32_t GetHashCode() const
    {
        return static_cast<std::int32_t>(_id ^ static_cast<std::uint32_t>(_groupId) << 24);
    }
    bool operator==(const MergedMeshID&) const = default;

private:
    std::uint16_t _groupId = 0;
    std::uint32_t _id = 0;
};

/// Where a mesh lies in the merged one.
struct SubMeshDetail
{
    vexa::MergedMeshID MergedMeshID;
    std::size_t VertexStart = 0;
    std::size_t VertexCount = 0;
    std::size_t IndexStart = 0;
    std::size_t IndexCount = 0;
    /// Its place among the meshes of its container.
    std::size_t MeshIndex = 0;
    bool IsMerged = false;
    /// Its container has forgotten it.
    bool IsReleased = false;
    bool IsMarkedForDeletion = false;
};

/// A mesh that waits to be merged.
struct EnqueuedMesh
{
    EnqueuedMesh(const engine::Mesh& mesh, const glm::mat4& localToWorld, const vexa::MergedMeshID& id,
                 std::shared_ptr<const IMeshModification> modification);
    EnqueuedMesh(engine::MeshFilter& filter, const vexa::MergedMeshID& id,
                 std::shared_ptr<const IMeshModification> modification);

    /// What it came from, if that is a filter.
    engine::Ref<engine::MeshFilter> Filter;
    engine::Ref<const engine::Mesh> Mesh;
    glm::mat4 LocalToWorldMatrix;
    std::shared_ptr<vexa::SubMeshDetail> SubMeshDetail;
    std::shared_ptr<const IMeshModification> MeshModification;
};

} // namespace vexa
