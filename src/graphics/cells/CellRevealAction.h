#pragma once

#include "foundation/sequencing/TweenSequenceAction.h"

namespace skarn
{

class SkarnCellGraphics;

/// Lifts one cell into its place, and then what stands on it, one after another.
class CellRevealAction : public vexa::TweenSequenceAction
{
public:
    /// How far below their places they start.
    static constexpr float TerrainYOffset = -10;
    static constexpr float MapObjectsYOffset = -8;

    CellRevealAction(SkarnCellGraphics& graphics, float duration, float delay);

protected:
    void HandleTweenCompleted() override;

private:
    void ShowModels();

    engine::Ref<SkarnCellGraphics> _targetCellGraphics;
};

} // namespace skarn
