#pragma once

#include <cmath>

namespace skarn
{

/// How many turns a level may take for its stars.
struct StarTurns
{
    int Three = 0;

    int Two() const { return Times(1.25f); }
    int One() const { return Times(1.5f); }
    int StarsFor(int turns) const { return (turns <= Three) + (turns <= Two()) + (turns <= One()); }

private:
    int Times(float factor) const { return static_cast<int>(std::ceil(static_cast<float>(Three) * factor)); }
};

} // namespace skarn
