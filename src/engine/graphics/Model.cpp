#include "engine/graphics/Model.h"

#include "engine/base/Files.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/object/SceneObject.h"

#include <algorithm>
#include <cstring>
#include <glm/ext/vector_float1.hpp>
#include <stdexcept>

#define TINYGLTF_IMPLEMENTATION
#define TINYGLTF_NO_STB_IMAGE
#define TINYGLTF_NO_STB_IMAGE_WRITE
#define TINYGLTF_NO_EXTERNAL_IMAGE
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wall"
#pragma GCC diagnostic ignored "-Wextra"
#include <tiny_gltf.h>
#pragma GCC diagnostic pop

namespace engine
{
namespace
{

// The file's world is right-handed, ours is left-handed: x changes its sign, and with it two parts of a rotation.

glm::vec3 MirrorPoint(const glm::vec3& point)
{
    return {-point.x, point.y, point.z};
}

glm::vec4 MirrorRotation(const glm::vec4& rotation)
{
    return {rotation.x, -rotation.y, -rotation.z, rotation.w};
}

class ModelReader
{
public:
    ModelReader(std::span<const std::byte> bytes)
    {
        tinygltf::TinyGLTF loader;
        std::string error, warning;
        const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
        if (!loader.LoadBinaryFromMemory(&_file, &error, &warning, data, static_cast<unsigned int>(bytes.size())))
            throw std::runtime_error(error.empty() ? "it is no binary glTF file" : error.substr(0, error.find('\n')));
    }

    const tinygltf::Model& File() const { return _file; }

    /// The numbers of an accessor, in rows of `N`; whole numbers that stand for fractions are turned into these.
    template <int N>
    std::vector<glm::vec<N, float>> Read(int index) const
    {
        const tinygltf::Accessor& accessor = At(_file.accessors, index);
        const tinygltf::BufferView& view = At(_file.bufferViews, accessor.bufferView);
        const tinygltf::Buffer& buffer = At(_file.buffers, view.buffer);
        const int size = tinygltf::GetComponentSizeInBytes(static_cast<std::uint32_t>(accessor.componentType));
        const int components = tinygltf::GetNumComponentsInType(static_cast<std::uint32_t>(accessor.type));
        const int stride = accessor.ByteStride(view);
        const std::size_t start = view.byteOffset + accessor.byteOffset;
        if (size <= 0 || stride <= 0 ||
            (accessor.count > 0 && start + (accessor.count - 1) * static_cast<std::size_t>(stride) +
                                           static_cast<std::size_t>(size * components) >
                                       buffer.data.size()))
            throw std::runtime_error("its data is cut off");

        std::vector<glm::vec<N, float>> rows(accessor.count, glm::vec<N, float>(0));
        for (std::size_t row = 0; row < accessor.count; ++row)
            for (int i = 0; i < std::min(N, components); ++i)
                rows[row][i] = Number(
                    &buffer.data[start + row * static_cast<std::size_t>(stride) + static_cast<std::size_t>(i * size)],
                    accessor.componentType, accessor.normalized);
        return rows;
    }

    template <class T>
    static const T& At(const std::vector<T>& all, int index)
    {
        if (index < 0 || static_cast<std::size_t>(index) >= all.size())
            throw std::runtime_error("it refers to something that it does not hold");
        return all[static_cast<std::size_t>(index)];
    }

private:
    template <class T>
    static float As(const unsigned char* data, float whole)
    {
        T value;
        std::memcpy(&value, data, sizeof value);
        return static_cast<float>(value) / whole;
    }
    static float Number(const unsigned char* data, int type, bool normalized)
    {
        switch (type)
        {
        case TINYGLTF_COMPONENT_TYPE_FLOAT:
            return As<float>(data, 1);
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE:
            return As<std::uint8_t>(data, normalized ? 255 : 1);
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT:
            return As<std::uint16_t>(data, normalized ? 65535 : 1);
        case TINYGLTF_COMPONENT_TYPE_BYTE:
            return As<std::int8_t>(data, normalized ? 127 : 1);
        case TINYGLTF_COMPONENT_TYPE_SHORT:
            return As<std::int16_t>(data, normalized ? 32767 : 1);
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT:
            return As<std::uint32_t>(data, 1);
        default:
            throw std::runtime_error("it holds numbers of an unknown kind");
        }
    }

    tinygltf::Model _file;
};

std::unique_ptr<Mesh> ReadMesh(const ModelReader& reader, const tinygltf::Mesh& source)
{
    auto mesh = std::make_unique<Mesh>(source.name);
    std::vector<glm::vec3> vertices, normals;
    std::vector<glm::vec2> uv;
    std::vector<Color32> colors;
    std::vector<std::uint32_t> indices;
    for (const tinygltf::Primitive& part : source.primitives)
    {
        const auto channel = [&](const char* name)
        {
            const auto found = part.attributes.find(name);
            return found == part.attributes.end() ? -1 : found->second;
        };
        const auto first = static_cast<std::uint32_t>(vertices.size());
        for (const glm::vec3& vertex : reader.Read<3>(channel("POSITION")))
            vertices.push_back(MirrorPoint(vertex));
        if (channel("NORMAL") >= 0)
            for (const glm::vec3& normal : reader.Read<3>(channel("NORMAL")))
                normals.push_back(MirrorPoint(normal));
        if (channel("TEXCOORD_0") >= 0)
            for (const glm::vec2& point : reader.Read<2>(channel("TEXCOORD_0")))
                uv.emplace_back(point.x, 1 - point.y);
        if (channel("COLOR_0") >= 0)
            for (const glm::vec4& color : reader.Read<4>(channel("COLOR_0")))
                colors.emplace_back(Color{color.r, color.g, color.b, color.a});
        std::vector<std::uint32_t> own;
        if (part.indices >= 0)
            for (const glm::vec1& index : reader.Read<1>(part.indices))
                own.push_back(static_cast<std::uint32_t>(index.x));
        else
            for (std::uint32_t i = first; i < vertices.size(); ++i)
                own.push_back(i - first);
        // Mirrored, the triangles have to run the other way round to face outwards.
        for (std::size_t i = 0; i + 2 < own.size(); i += 3)
            indices.insert(indices.end(), {first + own[i], first + own[i + 2], first + own[i + 1]});
    }
    mesh->SetVertices(std::move(vertices));
    mesh->SetNormals(std::move(normals));
    mesh->SetUv(0, std::move(uv));
    mesh->SetColors(std::move(colors));
    mesh->SetIndices(std::move(indices));
    mesh->SetFromContent();
    return mesh;
}

glm::vec4 ToVector(const std::vector<double>& values, const glm::vec4& otherwise)
{
    glm::vec4 vector = otherwise;
    for (std::size_t i = 0; i < values.size() && i < 4; ++i)
        vector[static_cast<int>(i)] = static_cast<float>(values[i]);
    return vector;
}

} // namespace

glm::vec4 ModelTrack::At(float time) const
{
    if (Times.empty())
        return glm::vec4(0);
    const std::size_t next = static_cast<std::size_t>(std::ranges::upper_bound(Times, time) - Times.begin());
    if (next == 0)
        return Values.front();
    if (next == Times.size() || Steps)
        return Values[next - 1];
    const float share = (time - Times[next - 1]) / (Times[next] - Times[next - 1]);
    const glm::vec4 &from = Values[next - 1], &to = Values[next];
    if (What != Target::Rotation)
        return from + (to - from) * share;
    // Both signs mean the same rotation; the nearer one is the shorter way.
    return glm::normalize(from + (glm::dot(from, to) < 0 ? -to - from : to - from) * share);
}

Model::Model(std::span<const std::byte> bytes)
{
    const ModelReader reader(bytes);
    const tinygltf::Model& file = reader.File();
    for (const tinygltf::Mesh& mesh : file.meshes)
        _meshes.push_back(ReadMesh(reader, mesh));

    // Parents first, so that one walk in order places everything.
    std::vector<int> order, placeOf(file.nodes.size(), -1), parents(file.nodes.size(), -1);
    for (std::size_t i = 0; i < file.nodes.size(); ++i)
        for (const int child : file.nodes[i].children)
            if (child >= 0 && static_cast<std::size_t>(child) < parents.size())
                parents[static_cast<std::size_t>(child)] = static_cast<int>(i);
    for (std::size_t i = 0; i < parents.size(); ++i)
        if (parents[i] < 0)
            order.push_back(static_cast<int>(i));
    for (std::size_t at = 0; at < order.size() && order.size() <= file.nodes.size(); ++at)
    {
        const tinygltf::Node& source = ModelReader::At(file.nodes, order[at]);
        placeOf[static_cast<std::size_t>(order[at])] = static_cast<int>(at);
        ModelNode& node = _nodes.emplace_back();
        node.Name = source.name;
        const int parent = parents[static_cast<std::size_t>(order[at])];
        node.Parent = parent < 0 ? -1 : placeOf[static_cast<std::size_t>(parent)];
        node.Position = MirrorPoint(ToVector(source.translation, glm::vec4(0)));
        const glm::vec4 rotation = MirrorRotation(ToVector(source.rotation, {0, 0, 0, 1}));
        node.Rotation = glm::quat(rotation.w, rotation.x, rotation.y, rotation.z);
        node.Scale = glm::vec3(ToVector(source.scale, glm::vec4(1)));
        if (source.mesh >= 0)
            node.Mesh = ModelReader::At(_meshes, source.mesh).get();
        order.insert(order.end(), source.children.begin(), source.children.end());
    }

    for (const tinygltf::Animation& source : file.animations)
    {
        ModelClip& clip = _clips.emplace_back();
        clip.Name = source.name;
        for (const tinygltf::AnimationChannel& channel : source.channels)
        {
            const std::string& path = channel.target_path;
            if (path != "translation" && path != "rotation" && path != "scale")
                continue;
            const int node = ModelReader::At(placeOf, channel.target_node);
            if (node < 0)
                continue;
            const tinygltf::AnimationSampler& sampler = ModelReader::At(source.samplers, channel.sampler);
            ModelTrack& track = clip.Tracks.emplace_back();
            track.Node = node;
            track.What = path == "translation" ? ModelTrack::Target::Position
                         : path == "rotation"  ? ModelTrack::Target::Rotation
                                               : ModelTrack::Target::Scale;
            track.Steps = sampler.interpolation == "STEP";
            for (const glm::vec1& time : reader.Read<1>(sampler.input))
                track.Times.push_back(time.x);
            track.Values = reader.Read<4>(sampler.output);
            if (track.Values.size() != track.Times.size())
                throw std::runtime_error("its clips have to go straight or in steps from key to key");
            for (glm::vec4& value : track.Values)
                if (track.What == ModelTrack::Target::Position)
                    value.x = -value.x;
                else if (track.What == ModelTrack::Target::Rotation)
                    value = MirrorRotation(value);
            if (!track.Times.empty())
                clip.Length = std::max(clip.Length, track.Times.back());
        }
    }
}

const ModelClip* Model::FindClip(std::string_view name) const
{
    const auto found = std::ranges::find(_clips, name, &ModelClip::Name);
    return found == _clips.end() ? nullptr : &*found;
}

Mesh* Model::FindMesh(std::string_view name) const
{
    for (const auto& mesh : _meshes)
        if (mesh->Name() == name)
            return mesh.get();
    return nullptr;
}

SceneObject& Model::Build(const Ref<Material>& material, SceneObject* parent) const
{
    const BuildScope scope;
    SceneObject& root = SceneObject::Create(Name(), parent);
    const auto show = [&](SceneObject& part, const ModelNode& node)
    {
        part.GetTransform().SetLocalPosition(node.Position);
        part.GetTransform().SetLocalRotation(node.Rotation);
        part.GetTransform().SetLocalScale(node.Scale);
        if (!node.Mesh)
            return;
        part.AddComponent<MeshFilter>().SharedMesh = node.Mesh;
        part.AddComponent<MeshRenderer>().Materials = {material};
    };
    if (_nodes.size() == 1 && _clips.empty())
    {
        show(root, _nodes.front());
        return root;
    }
    std::vector<SceneObject*> parts;
    for (const ModelNode& node : _nodes)
    {
        SceneObject& part =
            SceneObject::Create(node.Name, node.Parent < 0 ? &root : parts[static_cast<std::size_t>(node.Parent)]);
        show(part, node);
        parts.push_back(&part);
    }
    return root;
}

void ModelMesh::Take()
{
    const Mesh* mesh = nullptr;
    if (Model && !Model->Meshes().empty())
        mesh = Part.empty() ? Model->Meshes().front().get() : Model->FindMesh(Part);
    if (!mesh)
        throw std::invalid_argument(Model ? Model->Name() + " has no mesh \"" + Part + "\"" : "it needs a model");
    static_cast<Mesh&>(*this) = *mesh;
}

std::unique_ptr<Model> Model::Load(const std::filesystem::path& file)
{
    const auto bytes = ReadFile(file);
    if (!bytes)
        throw std::runtime_error("there is no such file");
    return std::make_unique<Model>(std::as_bytes(std::span(*bytes)));
}

} // namespace engine
