#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

#include <glm/vec3.hpp>

namespace engine
{
class Camera;
}

namespace vexa
{

/// Says where things lie as seen by a camera. It is a service under its own class: derive one for each purpose. z is
/// always the distance from the camera, viewport positions run from 0 to 1, screen positions are pixels.
class CameraPositionTranslator : public engine::Component
{
public:
    /// The one on the same object when none is set.
    engine::Ref<engine::Camera> Camera;

    virtual glm::vec3 WorldToViewport(const glm::vec3& position) const;
    virtual glm::vec3 ViewportToWorld(const glm::vec3& position) const;
    virtual glm::vec3 WorldToScreen(const glm::vec3& position) const;
    virtual glm::vec3 ScreenToWorld(const glm::vec3& position) const;

    static void Describe(engine::TypeDescription<CameraPositionTranslator>& type);

protected:
    // Call the base when you extend these.
    void OnCreated() override;
    void OnDestroyed() override;
};

} // namespace vexa
