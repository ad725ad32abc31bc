#pragma once

#include "engine/object/SceneObject.h"

namespace pellmore
{

/// Moves and shrinks items on a canvas with a CanvasScaler, so that a strip at the bottom of the screen stays free.
class CanvasScalerAdvanced : public engine::Component
{
public:
    /// Height of the strip in pixels.
    float ShiftYBottom = 0;
    std::vector<engine::Ref<engine::SceneObject>> ScrollItems;

    void Refresh();

    static void Describe(engine::TypeDescription<CanvasScalerAdvanced>& type);

protected:
    /// What an item is moved up by, in parts of half the strip.
    virtual float ShiftFactor(float height, float scale) const { return height > 800 ? scale : 1; }

private:
    void OnStarted() override { Refresh(); }
};

/// The same for canvases of which 480 pixels are one screen.
class CanvasScalerShiftY : public CanvasScalerAdvanced
{
    float ShiftFactor(float height, float) const override { return height > 480 ? 480 / height : 1; }
};

} // namespace pellmore
