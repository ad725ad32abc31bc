#pragma once

#include <array>
#include <cstdint>
#include <glm/vec3.hpp>

namespace vexa
{

/// Smooth random hills in three dimensions (simplex noise). The same seed gives the same hills on every device.
/// There are 256 different ones: seeds 1 to 255 and 0 all differ, larger seeds repeat them.
class Noise
{
public:
    explicit Noise(std::int32_t seed) { Randomize(seed); }

    void Randomize(std::int32_t seed);

    /// About -1 to 1, and close to the same at close points.
    float Evaluate(double x, double y, double z) const;
    float Evaluate(const glm::vec3& point) const { return Evaluate(point.x, point.y, point.z); }

private:
    double Corner(int i, int j, int k, double x, double y, double z) const;

    /// A permutation of 0 to 255, twice over, so that sums of two entries need no wrapping.
    std::array<std::uint8_t, 512> _random;
};

} // namespace vexa
