#pragma once

#include "engine/graphics/Camera.h"
#include "foundation/variables/AVariable.h"

namespace skarn
{

/// The camera that shows the world, for those that live in other scenes.
class MainCameraSharedRef : public vexa::AVariableOf<engine::Ref<engine::Camera>>
{
public:
    std::string ToString(std::string_view formatString = {}) const override;
};

/// Makes the camera beside it the main one for as long as it exists.
class MainCameraRegistration : public engine::Component
{
public:
    engine::Ref<skarn::MainCameraSharedRef> MainCameraSharedRef;

    static void Describe(engine::TypeDescription<MainCameraRegistration>& type);

private:
    void OnStarted() override;
    void OnDestroyed() override;

    engine::Ref<engine::Camera> _camera;
};

} // namespace skarn
