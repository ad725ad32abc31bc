#include "engine/graphics/DrawList.h"

#include <algorithm>
#include <tuple>

namespace engine
{

void DrawList::Add(const DrawCall& call)
{
    if (call.Mesh && call.Material && call.Material->GetShader() && !call.Mesh->Indices().empty())
        _calls.push_back(call);
}

void DrawList::Sort()
{
    const auto key = [](const DrawCall& call)
    {
        const int queue = call.Material->Queue();
        const float distance = queue < RenderQueue::Transparent ? call.Distance : -call.Distance;
        return std::tuple(queue, call.Order, distance);
    };
    std::ranges::stable_sort(_calls, {}, key);
}

namespace
{

bool LookAlike(const DrawCall& a, const DrawCall& b)
{
    return a.Joins && b.Joins && a.Material == b.Material && a.Texture == b.Texture && a.Pass == b.Pass &&
           !a.Overrides && !b.Overrides && a.Scissor == b.Scissor && a.Mask == b.Mask && a.MaskDepth == b.MaskDepth;
}

void Append(const DrawCall& call, std::vector<glm::vec3>& vertices, std::vector<Color32>& colors,
            std::vector<glm::vec2>& uv, std::vector<std::uint32_t>& indices)
{
    const Mesh& mesh = *call.Mesh;
    const auto first = static_cast<std::uint32_t>(vertices.size());
    for (const glm::vec3& vertex : mesh.Vertices())
        vertices.emplace_back(call.LocalToWorld * glm::vec4(vertex, 1));
    colors.insert(colors.end(), mesh.Colors().begin(), mesh.Colors().end());
    colors.resize(vertices.size());
    uv.insert(uv.end(), mesh.Uv().begin(), mesh.Uv().end());
    uv.resize(vertices.size());
    for (const std::uint32_t index : mesh.Indices())
        indices.push_back(first + index);
}

} // namespace

void DrawList::Join()
{
    std::vector<DrawCall> calls;
    calls.reserve(_calls.size());
    for (std::size_t start = 0, end = 0; start < _calls.size(); start = end)
    {
        for (end = start + 1; end < _calls.size() && LookAlike(_calls[start], _calls[end]);)
            ++end;
        calls.push_back(_calls[start]);
        if (end - start < 2)
            continue;
        std::vector<glm::vec3> vertices;
        std::vector<Color32> colors;
        std::vector<glm::vec2> uv;
        std::vector<std::uint32_t> indices;
        for (std::size_t i = start; i < end; ++i)
            Append(_calls[i], vertices, colors, uv, indices);
        Mesh& joined = *_joined.emplace_back(std::make_unique<Mesh>("Joined"));
        joined.MarkDynamic();
        joined.SetVertices(std::move(vertices));
        joined.SetColors(std::move(colors));
        joined.SetUv(0, std::move(uv));
        joined.SetIndices(std::move(indices));
        calls.back().Mesh = &joined;
        calls.back().LocalToWorld = glm::mat4(1);
    }
    _calls = std::move(calls);
}

} // namespace engine
