/*
 * Gathers the calls of one picture, orders them and merges neighbours that look the same. Sort
 * comes before Join, which compares only calls that stand side by side. The list owns the joined
 * meshes, so it must live until its calls are drawn.
 */
#include "engine/graphics/DrawList.h"

#include "engine/graphics/MeshBuilder.h"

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
        // The minus sign turns the order round: distances 2 and 5 sort as -5, -2, so that near
        // things blend over far ones.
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
           !a.Overrides && !b.Overrides && a.Scissor == b.Scissor;
}

} // namespace

void DrawList::Join()
{
    std::vector<DrawCall> calls;
    calls.reserve(_calls.size());
    for (std::size_t start = 0, end = 0; start < _calls.size(); start = end)
    {
        // Looks A, A, B, A give runs of 2, 1 and 1.
        for (end = start + 1; end < _calls.size() && LookAlike(_calls[start], _calls[end]);)
            ++end;
        calls.push_back(_calls[start]);
        if (end - start < 2)
            continue;
        MeshBuilder builder;
        for (std::size_t i = start; i < end; ++i)
            builder.Add(*_calls[i].Mesh, _calls[i].LocalToWorld);
        Mesh& joined = *_joined.emplace_back(std::make_unique<Mesh>("Joined"));
        joined.MarkDynamic();
        builder.MoveTo(joined);
        calls.back().Mesh = &joined;
        // The builder was given each call's matrix already; applying one again would move the
        // vertices twice.
        calls.back().LocalToWorld = glm::mat4(1);
    }
    _calls = std::move(calls);
}

} // namespace engine
