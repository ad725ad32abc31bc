#pragma once

#include "engine/base/FunctionRef.h"
#include "mapgen/data/MapLayers.h"

#include <algorithm>

namespace vexa
{

/// Knows presets that can end up on a map.
class IMapObjectRegister
{
public:
    virtual ~IMapObjectRegister() = default;

    virtual void VisitMapObjectPresets(engine::FunctionRef<void(AMapObjectPreset&)> visit) const = 0;

    /// Adds those of the kind T that are not in the list yet. Gives how many.
    template <class T>
    int GetMapObjectPresets(std::vector<engine::Ref<T>>& presets) const
    {
        const std::size_t before = presets.size();
        VisitMapObjectPresets(
            [&](AMapObjectPreset& preset)
            {
                T* typed = dynamic_cast<T*>(&preset);
                if (typed && std::ranges::find(presets, typed, &engine::Ref<T>::Get) == presets.end())
                    presets.emplace_back(typed);
            });
        return static_cast<int>(presets.size() - before);
    }
};

} // namespace vexa
