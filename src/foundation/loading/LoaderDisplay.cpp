/*
 * Passes one progress value on to a text, a filled image and a spark, and leaves out those that
 * are not set.
 */
#include "foundation/loading/LoaderDisplay.h"

#include "engine/describe/TypeDescription.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

namespace vexa
{

void LoaderDisplay::SetPercentage(float percentage)
{
    // The cast cuts off the fraction, so 0.999 reads 99% and 100% appears only at the very end.
    if (LoadPercentageText)
        LoadPercentageText->SetText(fmt::format("{}%", static_cast<int>(std::clamp(percentage, 0.0f, 1.0f) * 100)));
    if (ImageLoading)
        ImageLoading->SetFillAmount(percentage);
    SetSparkPosition(percentage);
}

void LoaderDisplay::SetSparkPosition(float t)
{
    if (!RectTransfromLoadingBar || !RectTransformSpark)
        return;
    const engine::Rect bar = RectTransfromLoadingBar->GetRect();
    glm::vec3 position = RectTransformSpark->LocalPosition();
    // Only x moves, between the bar's edges: from -200 to 200, a `t` of 0.25 gives -100. The clamp
    // keeps the spark on the bar.
    position.x = std::lerp(bar.Min().x, bar.Max().x, std::clamp(t, 0.0f, 1.0f));
    RectTransformSpark->SetLocalPosition(position);
}

void LoaderDisplay::Describe(engine::TypeDescription<LoaderDisplay>& type)
{
    type.Field("LoadPercentageText", &LoaderDisplay::LoadPercentageText);
    type.Field("ImageLoading", &LoaderDisplay::ImageLoading);
    type.Field("RectTransfromLoadingBar", &LoaderDisplay::RectTransfromLoadingBar);
    type.Field("RectTransformSpark", &LoaderDisplay::RectTransformSpark);
}

} // namespace vexa
