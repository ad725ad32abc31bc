#pragma once

#include "graphics/parallax/AParallaxLayer.h"
#include "graphics/parallax/MainCamera.h"

namespace skarn
{

/// Moves and turns the only child of its object, as if the player's eye had moved.
class Parallax3DObject : public AParallaxLayer
{
public:
    engine::Ref<skarn::MainCameraSharedRef> MainCameraSharedRef;
    engine::Ref<engine::Transform> ObjectTransform;

    void UpdateLayer(const glm::vec2& viewDirection) override;

    static void Describe(engine::TypeDescription<Parallax3DObject>& type);

private:
    void OnEnabled() override;
};

} // namespace skarn
