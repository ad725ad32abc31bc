#pragma once

#include "engine/base/Described.h"

#include <cstdint>
#include <vector>

namespace engine
{

/// Some of the 32 render layers.
struct LayerMask
{
    std::uint32_t Bits = ~0u;

    bool operator==(const LayerMask&) const = default;

    bool Has(int layer) const { return (Bits >> layer & 1) != 0; }
    LayerMask With(int layer) const { return {Bits | 1u << layer}; }
    LayerMask Without(int layer) const { return {Bits & ~(1u << layer)}; }
    LayerMask operator&(LayerMask other) const { return {Bits & other.Bits}; }
    LayerMask operator~() const { return {~Bits}; }

    static constexpr LayerMask All() { return {}; }
    static constexpr LayerMask None() { return {0}; }
};

/// The numbers of the layers.
template <>
struct StoredAs<LayerMask>
{
    using Type = std::vector<int>;
    static Type Get(LayerMask mask)
    {
        Type layers;
        for (int layer = 0; layer < 32; ++layer)
            if (mask.Has(layer))
                layers.push_back(layer);
        return layers;
    }
    static void Set(LayerMask& mask, const Type& layers)
    {
        mask = LayerMask::None();
        for (const int layer : layers)
            if (layer >= 0 && layer < 32)
                mask = mask.With(layer);
    }
};

} // namespace engine
