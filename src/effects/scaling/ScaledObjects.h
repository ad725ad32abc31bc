#pragma once

#include "engine/object/Component.h"
#include "engine/ui/Image.h"

namespace pellmore
{

// Objects on a canvas that a CanvasScalerCustom stretches.

/// Keeps the proportions of its object.
class ScaleConstantRatio : public engine::Component
{
public:
    /// Off, the object is stretched along.
    bool KeepsRatio = true;
    static void Describe(engine::TypeDescription<ScaleConstantRatio>& type);

private:
    void OnFrame() override;
};

/// Grows its object, once, as the canvas was.
class ScaleCustomByCanvas : public engine::Component
{
    void OnStarted() override;
};

/// Lets the image of its object cover the whole screen.
class ScaleImageFullscreen : public engine::Component
{
public:
    /// Leaves the strips at the top and at the bottom free.
    bool EnabledCanvasShift = false;
    /// Looks in every frame.
    bool AutoUpdate = true;

    void Refresh();
    static void Describe(engine::TypeDescription<ScaleImageFullscreen>& type);

private:
    void OnStarted() override { Refresh(); }
    void OnFrame() override;
};

} // namespace pellmore
