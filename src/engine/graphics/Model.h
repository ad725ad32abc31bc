#pragma once

#include "engine/content/Asset.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"

#include <filesystem>
#include <glm/gtc/quaternion.hpp>
#include <span>

namespace engine
{

class SceneObject;

/// A part of a model: a place below its parent, and perhaps a mesh.
struct ModelNode
{
    std::string Name;
    int Parent = -1;
    glm::vec3 Position{0};
    glm::quat Rotation{1, 0, 0, 0};
    glm::vec3 Scale{1};
    Ref<engine::Mesh> Mesh;
};

/// How a clip moves one part.
struct ModelTrack
{
    enum class Target
    {
        Position,
        Rotation,
        Scale
    };

    int Node = 0;
    Target What = Target::Position;
    /// Jumps from key to key.
    bool Steps = false;
    std::vector<float> Times;
    /// Rotations as x, y, z, w.
    std::vector<glm::vec4> Values;

    glm::vec4 At(float time) const;
};

struct ModelClip
{
    std::string Name;
    float Length = 0;
    std::vector<ModelTrack> Tracks;
};

/// What a .glb file holds: meshes, the parts that they belong to, and clips that move the parts. Vertex colours are
/// kept as the numbers that they are.
class Model : public Asset
{
public:
    /// Throws std::runtime_error when the bytes are no such file.
    explicit Model(std::span<const std::byte> bytes);

    /// Parents come before their children.
    const std::vector<ModelNode>& Nodes() const { return _nodes; }
    const std::vector<ModelClip>& Clips() const { return _clips; }
    /// Null when there is none.
    const ModelClip* FindClip(std::string_view name) const;
    const std::vector<std::unique_ptr<Mesh>>& Meshes() const { return _meshes; }
    /// Also those that no part shows, such as "Mountain_after"; null when there is none.
    Mesh* FindMesh(std::string_view name) const;

    /// Makes an object with one below it for each part, drawn with `material`. A model of one part that nothing moves
    /// is a single object.
    SceneObject& Build(const Ref<Material>& material, SceneObject* parent = nullptr) const;

    static void Describe(TypeDescription<Model>& type);

    /// Throws std::runtime_error when the file cannot be read.
    static std::unique_ptr<Model> Load(const std::filesystem::path& file);

private:
    std::vector<ModelNode> _nodes;
    std::vector<ModelClip> _clips;
    std::vector<std::unique_ptr<Mesh>> _meshes;
};

/// A mesh of a model as an asset of its own, such as the one that a volcano shows after it has erupted.
class ModelMesh : public Mesh
{
public:
    Ref<engine::Model> Model;
    /// Empty for the model's first one.
    std::string Part;

    static void Describe(TypeDescription<ModelMesh>& type);

private:
    void Take();
};

} // namespace engine
