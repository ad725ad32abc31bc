/*
 * Scales items by the share of the height that the strip leaves and moves them up; without a
 * CanvasScaler on the same object nothing happens.
 */
#include "effects/scaling/CanvasScalerAdvanced.h"

#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"
#include "engine/ui/Canvas.h"

namespace pellmore
{

void CanvasScalerAdvanced::Refresh()
{
    if (!GetSceneObject().GetComponent<engine::CanvasScaler>())
        return;
    const float height = engine::Screen::Get().Height();
    // A height of 1000 with a strip of 100 gives 0.9.
    const float scale = (height - ShiftYBottom) / height;
    for (const engine::Ref<engine::SceneObject>& item : ScrollItems)
    {
        if (!item)
            continue;
        engine::Transform& transform = item->GetTransform();
        // With those numbers the base class moves items up by 0.9 * 100 * 0.5 = 45. Values are
        // set, not added, so repeated calls do not pile up.
        transform.SetLocalPosition({0, ShiftFactor(height, scale) * ShiftYBottom * 0.5f, transform.LocalPosition().z});
        transform.SetLocalScale({scale, scale, transform.LocalScale().z});
    }
}

void CanvasScalerAdvanced::Describe(engine::TypeDescription<CanvasScalerAdvanced>& type)
{
    type.Field("ShiftYBottom", &CanvasScalerAdvanced::ShiftYBottom);
    type.Field("ScrollItems", &CanvasScalerAdvanced::ScrollItems);
    type.Method("Refresh", &CanvasScalerAdvanced::Refresh);
}

} // namespace pellmore
