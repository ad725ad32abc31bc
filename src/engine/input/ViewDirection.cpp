#include "engine/input/ViewDirection.h"

#include "engine/base/Clock.h"
#include "engine/base/Screen.h"
#include "engine/input/Input.h"

#include <algorithm>
#include <glm/common.hpp>

namespace engine
{
namespace
{

/// The sine of the angle at which a tilted device has reached the side.
constexpr float Reach = 0.35f;

/// Share of a new posture that the player has got used to after a second.
constexpr float UsedToPerSecond = 0.25f;

} // namespace

std::optional<glm::vec2> ViewDirection::Update()
{
    const Input& input = Input::Get();
    const float used = std::min(UsedToPerSecond * Clock::Get().UnscaledDeltaTime(), 1.0f);
    glm::vec2 direction(0);
    if (UsesSensors && input.Attitude())
    {
        const glm::quat attitude = *input.Attitude();
        const glm::quat ahead = _attitudeAhead.value_or(attitude);
        direction = glm::vec2(glm::inverse(ahead) * attitude * glm::vec3(0, 0, 1)) / Reach;
        _attitudeAhead = glm::slerp(ahead, attitude, used);
    }
    else if (UsesSensors && input.Gravity())
    {
        const glm::vec3 ahead = _gravityAhead.value_or(*input.Gravity());
        direction = glm::vec2(*input.Gravity() - ahead) / Reach;
        _gravityAhead = glm::mix(ahead, *input.Gravity(), used);
    }
    else if (UsesMouse && input.MousePosition())
        direction = *input.MousePosition() / Screen::Get().Size() * 2.0f - 1.0f;
    else
        return std::nullopt;
    return glm::clamp(direction, -1.0f, 1.0f);
}

void ViewDirection::Recenter()
{
    _attitudeAhead.reset();
    _gravityAhead.reset();
}

} // namespace engine
