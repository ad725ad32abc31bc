#include "graphics/effects/LightAnimation.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/object/Transform.h"

#include <cmath>

namespace skarn
{

void LightAnimation::Describe(engine::TypeDescription<LightAnimation>& type)
{
    type.Field("LightTransform", &LightAnimation::LightTransform);
    type.Field("MinMaxAngle", &LightAnimation::MinMaxAngle);
    type.Field("YSpeed", &LightAnimation::YSpeed);
    type.Field("RiseSpeed", &LightAnimation::RiseSpeed);
    type.Field("Rotation", &LightAnimation::Rotation);
    type.Field("Animating", &LightAnimation::_animating);
    type.Method("ToggleAnimation", &LightAnimation::ToggleAnimation);
}

void LightAnimation::SetAnimating(bool animating)
{
    _animating = animating;
    if (!animating)
    {
        GetTransform().SetLocalPosition(glm::vec3(0));
        GetTransform().SetLocalEulerAngles(glm::vec3(0));
    }
    if (LightTransform)
        LightTransform->SetLocalEulerAngles(animating ? glm::vec3(0, -90, 0) : Rotation);
}

void LightAnimation::OnFrame()
{
    if (!_animating)
        return;
    _currentTime += static_cast<float>(engine::Clock::Get().DeltaTime());
    const float swing = (std::sin(_currentTime * RiseSpeed) + 1) / 2;
    GetTransform().SetLocalEulerAngles(
        {0, _currentTime * YSpeed, MinMaxAngle.x + swing * (MinMaxAngle.y - MinMaxAngle.x)});
}

} // namespace skarn
