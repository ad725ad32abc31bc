#pragma once

#include "engine/content/Asset.h"
#include "engine/graphics/Bitmap.h"
#include "engine/graphics/DeviceSlot.h"

#include <cstdint>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <string>
#include <vector>

namespace engine
{

struct Bounds
{
    glm::vec3 Min{0};
    glm::vec3 Max{0};
    glm::vec3 Center() const { return (Min + Max) * 0.5f; }
};

/// Up to four bones that a vertex belongs to. Nothing here draws with them; merged meshes keep them for tools.
struct BoneWeight
{
    int Bones[4] = {0, 0, 0, 0};
    float Weights[4] = {0, 0, 0, 0};
    bool operator==(const BoneWeight&) const = default;
};

/// What a mesh is drawn from, to be worked on without a copy.
struct MeshLists
{
    std::vector<glm::vec3> Vertices;
    std::vector<glm::vec3> Normals;
    std::vector<Color32> Colors;
    std::vector<glm::vec2> Uv[3];
    std::vector<std::uint32_t> Indices;
    std::vector<glm::vec4> Extra;
};

/// Triangles as plain data. Every channel can be read and written at any time; one that is missing is empty. A channel
/// that does not have an entry for every vertex is left out when drawing. It is sent to the GPU when it is next drawn
/// after a change. Front faces run clockwise as seen.
class Mesh : public Asset
{
public:
    Mesh() = default;
    explicit Mesh(std::string name) : Asset(std::move(name)) {}

    const std::vector<glm::vec3>& Vertices() const { return _lists.Vertices; }
    const std::vector<glm::vec3>& Normals() const { return _lists.Normals; }
    const std::vector<Color32>& Colors() const { return _lists.Colors; }
    /// `channel` is 0, 1 or 2.
    const std::vector<glm::vec2>& Uv(int channel = 0) const { return _lists.Uv[channel]; }
    const std::vector<std::uint32_t>& Indices() const { return _lists.Indices; }
    /// Four more numbers per vertex, for shaders that need them.
    const std::vector<glm::vec4>& Extra() const { return _lists.Extra; }
    const std::vector<BoneWeight>& BoneWeights() const { return _boneWeights; }
    const std::vector<glm::mat4>& BindPoses() const { return _bindPoses; }

    void SetVertices(std::vector<glm::vec3> vertices);
    void SetNormals(std::vector<glm::vec3> normals);
    void SetColors(std::vector<Color32> colors);
    void SetUv(int channel, std::vector<glm::vec2> uv);
    void SetIndices(std::vector<std::uint32_t> indices);
    void SetExtra(std::vector<glm::vec4> extra);
    void SetBoneWeights(std::vector<BoneWeight> weights) { _boneWeights = std::move(weights); }
    void SetBindPoses(std::vector<glm::mat4> poses) { _bindPoses = std::move(poses); }

    /// Empties every channel.
    void Clear();
    /// Hands out what it is drawn from, and is empty until it gets it back.
    MeshLists TakeLists();
    void SetLists(MeshLists lists);
    /// Everything but the identity.
    std::unique_ptr<Mesh> Copy() const;

    /// The box around all vertices.
    const Bounds& GetBounds() const;

    static void Describe(TypeDescription<Mesh>& type);

    /// Says that it will be written often.
    void MarkDynamic() { _dynamic = true; }
    bool IsDynamic() const { return _dynamic; }
    /// True for meshes that came from a file of the content.
    bool IsFromContent() const { return _fromContent; }
    void SetFromContent() { _fromContent = true; }

    /// Grows with every change of what is drawn.
    std::uint32_t Version() const { return _version; }
    DeviceSlot& Slot() const { return _slot; }

private:
    void Changed();

    MeshLists _lists;
    std::vector<BoneWeight> _boneWeights;
    std::vector<glm::mat4> _bindPoses;
    mutable Bounds _bounds;
    mutable bool _boundsAreRight = true;
    bool _dynamic = false;
    bool _fromContent = false;
    std::uint32_t _version = 1;
    mutable DeviceSlot _slot;
};

} // namespace engine
