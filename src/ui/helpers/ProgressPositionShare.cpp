/*
 * Turns the end of a bar's filling into a screen position and writes it to a shared variable
 * whenever the bar reports a change, or when ForceUpdate asks for it.
 */
#include "ui/helpers/ProgressPositionShare.h"

#include "core/TransformExtensions.h"
#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/RectTransform.h"

namespace skarn
{

void ProgressPositionShare::OnCreated()
{
    _camera = GetSceneObject().GetComponent<engine::Camera>();
    ProgressBarController->OnChangeEvent.Add(this, &ProgressPositionShare::Share);
}

void ProgressPositionShare::Share(vexa::AProgressBarController& bar)
{
    const auto& filling = engine::RectTransform::On(FillImage->GetSceneObject());
    // The point is given in shares of the image's rect: progress 0.25 means x 0.25 at half the
    // height. The rect must therefore keep its full width while the bar fills.
    const glm::vec3 end = vexa::PointRelativeLocalToWorldSpace(filling, {bar.Progress(), 0.5f, 0});
    // Without a camera the bar lies on the screen itself.
    ScreenPosition->SetValue(_camera ? _camera->WorldToScreen(end) : end);
}

void ProgressPositionShare::Describe(engine::TypeDescription<ProgressPositionShare>& type)
{
    type.Field("ScreenPosition", &ProgressPositionShare::ScreenPosition);
    type.Field("ProgressBarController", &ProgressPositionShare::ProgressBarController);
    type.Field("FillImage", &ProgressPositionShare::FillImage);
}

} // namespace skarn
