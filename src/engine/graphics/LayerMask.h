#pragma once

#include <cstdint>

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

} // namespace engine
