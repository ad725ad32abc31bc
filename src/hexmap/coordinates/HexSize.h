#pragma once

#include "engine/base/Described.h"

namespace vexa
{

/// How large a cell is, in world units. The spacing of the cells follows from it.
struct HexSize
{
    float InnerRadius = 0; ///< from the centre to the middle of a side
    float OuterRadius = 0; ///< from the centre to a corner

    bool operator==(const HexSize&) const = default;

    static void Describe(engine::TypeDescription<HexSize>& type);
};

} // namespace vexa
