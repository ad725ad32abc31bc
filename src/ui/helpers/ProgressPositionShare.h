#pragma once

#include "engine/graphics/Camera.h"
#include "engine/ui/Image.h"
#include "foundation/variables/Variables.h"
#include "view/controls/ProgressBars.h"

namespace skarn
{

/// Tells others where on the screen a bar's filling ends: what counts for the bar flies there. Stands beside the camera
/// that shows the bar.
class ProgressPositionShare : public engine::Component
{
public:
    engine::Ref<vexa::Vector3Variable> ScreenPosition;
    engine::Ref<vexa::AProgressBarController> ProgressBarController;
    engine::Ref<engine::Image> FillImage;

    void ForceUpdate() { Share(*ProgressBarController); }

    static void Describe(engine::TypeDescription<ProgressPositionShare>& type);

private:
    void OnCreated() override;
    void Share(vexa::AProgressBarController& bar);

    engine::Ref<engine::Camera> _camera;
};

} // namespace skarn
