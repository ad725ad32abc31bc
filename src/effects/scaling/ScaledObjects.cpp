/*
 * Fits objects to a canvas that is stretched by different factors across and upwards. One
 * component undoes the uneven part of the stretch in its frames, one multiplies its scale by the
 * stretch once at its start. The third works out an image's size and place from the current
 * CanvasScalerCustom, at its start, on request and, with AutoUpdate, in its frames.
 */
#include "effects/scaling/ScaledObjects.h"

#include "effects/scaling/CanvasScalerCustom.h"
#include "engine/describe/TypeDescription.h"

namespace pellmore
{

void ScaleConstantRatio::OnFrame()
{
    const glm::vec2 scale(ScreenSizeHelper::GetCanvasScale());
    // The axis that is stretched more shrinks to match the other: a canvas scale of (2, 1) gives
    // own (0.5, 1), so both axes end at 1.
    glm::vec2 own(1);
    if (KeepsRatio && scale.y < scale.x)
        own.x = scale.y / scale.x;
    else if (KeepsRatio)
        own.y = scale.x / scale.y;
    GetTransform().SetLocalScale({own, 0});
}

void ScaleConstantRatio::Describe(engine::TypeDescription<ScaleConstantRatio>& type)
{
    type.Field("KeepsRatio", &ScaleConstantRatio::KeepsRatio);
}

void ScaleCustomByCanvas::OnStarted()
{
    GetTransform().SetLocalScale(GetTransform().LocalScale() * ScreenSizeHelper::GetCanvasScale());
}

void ScaleImageFullscreen::OnFrame()
{
    if (AutoUpdate)
        Refresh();
}

void ScaleImageFullscreen::Refresh()
{
    auto* image = GetSceneObject().GetComponent<engine::Image>();
    const CanvasScalerCustom* scaler = CanvasScalerCustom::Instance();
    // The image keeps its old size until a later call finds all three.
    if (!image || !scaler || !scaler->Settings)
        return;
    const CanvasScalerSettings& settings = *scaler->Settings;
    const glm::vec2 scale(scaler->CanvasScaleX(), scaler->CanvasScaleY());
    glm::vec2 covered(scaler->ScreenWidth(), scaler->ScreenHeight());
    float y = -scaler->ShiftY();
    if (EnabledCanvasShift)
    {
        // With strips of 100 at the bottom and 40 at the top, the height loses 140 and the middle
        // moves up by 30.
        covered.y -= settings.ShiftYBottom + settings.ShiftYTop;
        y += 0.5f * (settings.ShiftYBottom - settings.ShiftYTop);
    }
    engine::RectTransform& area = image->Area();
    area.SetSize(covered / scale);
    area.SetLocalScale(glm::vec3(1));
    area.SetLocalPosition({0, y / scale.y, 0});
}

void ScaleImageFullscreen::Describe(engine::TypeDescription<ScaleImageFullscreen>& type)
{
    type.Field("EnabledCanvasShift", &ScaleImageFullscreen::EnabledCanvasShift);
    type.Field("AutoUpdate", &ScaleImageFullscreen::AutoUpdate);
    type.Method("Refresh", &ScaleImageFullscreen::Refresh);
}

} // namespace pellmore
