#pragma once

#include "meshes/modifications/IMeshModification.h"
#include "meshes/modifications/UvChange.h"

namespace vexa
{

/// Modifications that keep the triangles and only write texture coordinates: derived ones say which.
class AMeshUVModification : public IMeshModification
{
public:
    std::size_t GetFinalVertexCount(const engine::Mesh& mesh) const override { return mesh.Vertices().size(); }
    std::size_t GetFinalIndexCount(const engine::Mesh& mesh) const override { return mesh.Indices().size(); }

    void Apply(engine::Mesh& mesh, const glm::mat4* meshLocalToWorld = nullptr) const override
    {
        Apply(mesh, mesh, meshLocalToWorld);
    }
    /// Reads one mesh and writes the texture coordinates of another.
    virtual void Apply(const engine::Mesh& srcMesh, engine::Mesh& destMesh, const glm::mat4* meshLocalToWorld) const;
    void Apply(engine::MeshFilter& meshFilter) const override;
    void Apply(const engine::Mesh& mesh, SubMeshDetail& subMeshDetail, MeshArrays& meshArrays,
               const glm::mat4& meshLocalToWorld, const glm::mat4& containerWorldToLocal) const override
    {
        Apply(mesh, subMeshDetail, meshArrays, containerWorldToLocal * meshLocalToWorld);
    }
    void Apply(const engine::Mesh& mesh, SubMeshDetail& subMeshDetail, MeshArrays& meshArrays,
               const glm::mat4& meshTransform) const override;

protected:
    virtual UvChange ChangeFor(const glm::mat4& place) const = 0;
    /// For a mesh that is not merged.
    virtual UvChange ChangeAlone(const glm::mat4& place) const { return ChangeFor(place); }
    /// x and z of a mesh's own origin.
    static glm::vec2 OriginOf(const glm::mat4& place) { return {place[3].x, place[3].z}; }
};

/// Moves the colours into their part of the texture.
class MeshUVModification : public AMeshUVModification
{
public:
    MeshUVModification(const glm::vec2& uvScale, const glm::vec2& uvOffset, int offsetIndex)
        : UVScale(uvScale), UVOffset(uvOffset), OffsetIndex(offsetIndex)
    {
    }

    const glm::vec2 UVScale;
    const glm::vec2 UVOffset;
    /// Tells presets apart; nothing here reads it.
    const int OffsetIndex;

protected:
    UvChange ChangeFor(const glm::mat4&) const override { return {UVScale, UVOffset, {}, {}}; }
};

/// Scales them only; where the part begins is in the third channel, and may be the material's choice.
class MeshUVScaleModification : public AMeshUVModification
{
public:
    MeshUVScaleModification(const glm::vec2& uvScale, const glm::vec2& uvOffset, int offsetIndex)
        : UVScale(uvScale), UVOffset(uvOffset), OffsetIndex(offsetIndex)
    {
    }

    const glm::vec2 UVScale;
    const glm::vec2 UVOffset;
    const int OffsetIndex;

protected:
    UvChange ChangeFor(const glm::mat4&) const override { return {UVScale, glm::vec2(0), {}, UVOffset}; }
};

/// Moves them into their part, and writes where the mesh stands.
class MeshUV1AndUV2Modification : public AMeshUVModification
{
public:
    MeshUV1AndUV2Modification(const glm::vec2& uvScale, const glm::vec2& uvOffset)
        : UVScale(uvScale), UVOffset(uvOffset)
    {
    }

    const glm::vec2 UVScale;
    const glm::vec2 UVOffset;
    /// Off: a mesh that is not merged keeps its coordinates at the start of the texture.
    bool ApplyOffset = true;

protected:
    UvChange ChangeFor(const glm::mat4& place) const override { return {UVScale, UVOffset, OriginOf(place), {}}; }
    UvChange ChangeAlone(const glm::mat4& place) const override
    {
        return {UVScale, ApplyOffset ? UVOffset : glm::vec2(0), OriginOf(place), {}};
    }
};

/// Only writes where the mesh stands, and only into merged meshes.
class MeshUV2Modification : public AMeshUVModification
{
public:
    using AMeshUVModification::Apply;
    void Apply(const engine::Mesh& srcMesh, engine::Mesh& destMesh, const glm::mat4* meshLocalToWorld) const override;

protected:
    UvChange ChangeFor(const glm::mat4& place) const override { return {{1, 1}, {0, 0}, OriginOf(place), {}}; }
};

/// Writes all that a wave needs to take a piece over: where it stands, where its colours begin and how high it lies.
class MeshUV123Modification : public AMeshUVModification
{
public:
    MeshUV123Modification(const glm::vec2& uvScale, const glm::vec2& uvOffset, float yOffset)
        : UVScale(uvScale), UVOffset(uvOffset), YOffset(yOffset)
    {
    }

    const glm::vec2 UVScale;
    const glm::vec2 UVOffset;
    const float YOffset;

    std::shared_ptr<const MeshUV123Modification> CopyWithYOffset(float yOffset) const
    {
        return std::make_shared<MeshUV123Modification>(UVScale, UVOffset, yOffset);
    }

protected:
    UvChange ChangeFor(const glm::mat4& place) const override
    {
        return {UVScale, glm::vec2(0), OriginOf(place), glm::vec2(UVOffset.x, YOffset)};
    }
};

} // namespace vexa
