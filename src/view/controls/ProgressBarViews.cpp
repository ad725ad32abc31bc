#include "view/controls/ProgressBarViews.h"

#include "engine/describe/TypeDescription.h"
#include "engine/ui/Image.h"

namespace vexa
{
namespace
{

void Fill(const engine::Ref<engine::Image>& image, float amount)
{
    if (image)
        image->SetFillAmount(amount);
}

void Tint(const engine::Ref<engine::Image>& image, const engine::Color& color)
{
    if (image)
        image->SetColor(color);
}

} // namespace

void BasicProgressBarView::SetFill(float fill)
{
    Fill(FillImage, fill);
}

void BasicProgressBarView::SetFillColor(const engine::Color& color)
{
    Tint(FillImage, color);
}

void BasicProgressBarView::Describe(engine::TypeDescription<BasicProgressBarView>& type)
{
    type.Field("FillImage", &BasicProgressBarView::FillImage);
}

void DeltaProgressBarView::Setup(float targetFill, float currentFill)
{
    _currentMode = targetFill < currentFill ? BarMode::Decreasing : BarMode::Increasing;
    SetMainFill(targetFill);
    SetDeltaFill(targetFill);
    SetDeltaProgress(currentFill);
}

void DeltaProgressBarView::SetDeltaProgress(float currentFill)
{
    if (_currentMode == BarMode::Decreasing)
        SetDeltaFill(currentFill);
    else
        SetMainFill(currentFill);
}

void DeltaProgressBarView::SetMainFill(float fill)
{
    Fill(MainFillImage, fill);
}

void DeltaProgressBarView::SetDeltaFill(float fill)
{
    Fill(DeltaFillImage, fill);
}

void DeltaProgressBarView::SetMainFillColor(const engine::Color& color)
{
    Tint(MainFillImage, color);
}

void DeltaProgressBarView::SetDeltaFillColor(const engine::Color& color)
{
    Tint(DeltaFillImage, color);
}

void DeltaProgressBarView::Describe(engine::TypeDescription<DeltaProgressBarView>& type)
{
    type.Field("MainFillImage", &DeltaProgressBarView::MainFillImage);
    type.Field("DeltaFillImage", &DeltaProgressBarView::DeltaFillImage);
}

} // namespace vexa
