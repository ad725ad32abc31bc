#include "foundation/tweens/TweenExtensions.h"

#include "foundation/helpers/MathHelper.h"

#include <glm/geometric.hpp>

namespace vexa
{

namespace
{

struct Flight
{
    engine::Transform& Moved;
    engine::Transform& Target;
    glm::vec3 TargetLocalOffset;
    glm::vec3 ForwardVector;
    float Amplitude;
    /// Where it would be if it flew straight.
    glm::vec3 PurePosition;
    float CurrentPos = 0;

    void SetCurrentPos(float value)
    {
        const glm::vec3 goal = Target.TransformPoint(TargetLocalOffset);
        const glm::vec3 sideways = glm::cross(goal - PurePosition, ForwardVector);
        const float length = glm::length(sideways);
        const glm::vec3 normal = length > 1e-5f ? sideways / length : glm::vec3(0);
        // The same share of the way that is left as of the time that is left: so it arrives, however the goal moves.
        const float rest = 1 - CurrentPos;
        const float share = rest == 0 ? 1 : MathHelper::Saturate((value - CurrentPos) / rest);
        PurePosition += (goal - PurePosition) * share;
        const float u = 2 * value - 1;
        Moved.SetPosition(PurePosition + (1 - u * u) * Amplitude * normal);
        CurrentPos = value;
    }
};

} // namespace

engine::TweenHandle DOMoveParabola(engine::Transform& t, engine::Transform& to, const glm::vec3& targetPosLocalOffset,
                                   const glm::vec3& forwardVector, float amplitude, float duration)
{
    const auto flight =
        std::make_shared<Flight>(Flight{t, to, targetPosLocalOffset, forwardVector, amplitude, t.Position()});
    return engine::TweenValue<float>([flight] { return flight->CurrentPos; },
                                     [flight](const float& value) { flight->SetCurrentPos(value); }, 1, duration)
        ->SetTarget(&t)
        ->SetOwner(&to);
}

} // namespace vexa
