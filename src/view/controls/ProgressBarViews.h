#pragma once

#include "engine/base/Color.h"
#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace engine
{
class Image;
} // namespace engine

namespace vexa
{

/// A bar with one fill.
class BasicProgressBarView : public engine::Component
{
public:
    engine::Ref<engine::Image> FillImage;

    void SetFill(float fill);
    void SetFillColor(const engine::Color& color);

    static void Describe(engine::TypeDescription<BasicProgressBarView>& type);
};

enum class BarMode
{
    Increasing,
    Decreasing
};

/// A bar with two fills: one shows the number, the other what is won or lost. The scene puts the main fill in front.
class DeltaProgressBarView : public engine::Component
{
public:
    engine::Ref<engine::Image> MainFillImage;
    engine::Ref<engine::Image> DeltaFillImage;

    /// Shows the whole change from the current number to its target.
    void Setup(float targetFill, float currentFill);
    /// How far the current number has come: a gain is grown into, a loss shrinks away.
    void SetDeltaProgress(float currentFill);

    void SetMainFill(float fill);
    void SetDeltaFill(float fill);
    void SetMainFillColor(const engine::Color& color);
    void SetDeltaFillColor(const engine::Color& color);

    static void Describe(engine::TypeDescription<DeltaProgressBarView>& type);

private:
    BarMode _currentMode = BarMode::Increasing;
};

} // namespace vexa
