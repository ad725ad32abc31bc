#pragma once

#include "hexmap/cells/ABaseCell.h"

#include <optional>

namespace vexa
{

/// A cell of a square grid.
class Square : public ABaseCell
{
public:
    using ABaseCell::GetDistance;
    int GetDistance(const ABaseCell* other) const override;
    /// Right, left, up, down, as far as they are among the cells. Found once: later calls give the same.
    const std::vector<Square*>& FindNeighbours(std::span<Square* const> cells);

private:
    std::optional<std::vector<Square*>> _neighbours;
};

} // namespace vexa
