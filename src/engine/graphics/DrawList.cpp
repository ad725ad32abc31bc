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

} // namespace engine
