#include "graphics/parallax/MainCamera.h"

#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"

namespace skarn
{

std::string MainCameraSharedRef::ToString(std::string_view) const
{
    return Value() ? Value()->Name() : "";
}

void MainCameraRegistration::OnStarted()
{
    _camera = GetSceneObject().GetComponent<engine::Camera>();
    if (_camera && MainCameraSharedRef)
        MainCameraSharedRef->SetValue(_camera);
}

void MainCameraRegistration::OnDestroyed()
{
    if (_camera && MainCameraSharedRef && MainCameraSharedRef->Value() == _camera)
        MainCameraSharedRef->SetValue(engine::Ref<engine::Camera>());
}

void MainCameraRegistration::Describe(engine::TypeDescription<MainCameraRegistration>& type)
{
    type.Field("MainCameraSharedRef", &MainCameraRegistration::MainCameraSharedRef);
}

} // namespace skarn
