#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace skarn
{

/// Lets the sun, or whatever else lies below it, wander around the scene.
class LightAnimation : public engine::Component
{
public:
    engine::Ref<engine::Transform> LightTransform;
    /// In degrees.
    glm::vec2 MinMaxAngle{10, 90};
    /// Degrees a second around the vertical axis, and how fast it swings between the two angles.
    float YSpeed = 1;
    float RiseSpeed = 1;
    /// Of the light while it does not wander.
    glm::vec3 Rotation{50, 30, 0};

    bool Animating() const { return _animating; }
    void SetAnimating(bool animating);
    void ToggleAnimation() { SetAnimating(!_animating); }

    static void Describe(engine::TypeDescription<LightAnimation>& type);

private:
    void OnFrame() override;

    bool _animating = false;
    float _currentTime = 0;
};

} // namespace skarn
