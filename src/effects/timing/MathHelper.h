#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <span>

namespace pellmore
{

/// Progress along shapes. `t` is a share of the way round.
class MathHelper
{
public:
    /// The remainder of a / b, but b for whole multiples: the end of a loop is its end, not its start. 0 when either
    /// is 0.
    static float Modulo(float a, float b);

    /// How a progress is shared out between equal steps and the rests after them.
    struct Spliting
    {
        float ProgressDistribution = 1;
        float DelayDistribution = 0;
    };
    static Spliting GetDistribution(unsigned count, float percentDelay);

    static bool EqualsInTolerance(float a, float b, float tolerance);

    /// From the top with the clock.
    static glm::vec2 GetCirclePosition(float xRange, float yRange, float t);
    /// From the upper left corner, which is (0, 0), with the clock and always at the same speed.
    static glm::vec2 GetRectPosition(float width, float height, float t);
    /// The same with a quarter of the time for each side.
    static glm::vec2 GetRectPositionUniform(float width, float height, float t);

    static float GetLineLength(std::span<const glm::vec3> points);
    /// With `goToStart` a `t` above 1 begins anew. `length` spares working it out.
    static glm::vec3 GetLinePosition(std::span<const glm::vec3> points, float t, bool goToStart, float length = -1);

    /// In degrees, against the clock, 0 to the right.
    static float AngleDirectionFromPosition(const glm::vec2& a, const glm::vec2& b);
    /// About the view axis, in that direction and `offset` degrees further.
    static glm::quat RotationFromVectors(const glm::vec2& a, const glm::vec2& b, float offset);
};

} // namespace pellmore
