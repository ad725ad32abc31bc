#include "foundation/helpers/MathHelper.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace vexa
{

RandomIndexEnumerator::RandomIndexEnumerator(std::int32_t length, engine::Random& random)
    : _random(&random), _indices(static_cast<std::size_t>(std::max(length, 0)))
{
    Reset();
}

void RandomIndexEnumerator::Reset()
{
    std::iota(_indices.begin(), _indices.end(), 0);
    _restLength = static_cast<std::int32_t>(_indices.size());
    _current = 0;
}

bool RandomIndexEnumerator::MoveNext()
{
    if (_restLength < 1)
        return false;
    std::int32_t& drawn = _indices[static_cast<std::size_t>(_random->Next(_restLength))];
    _current = drawn;
    drawn = _indices[static_cast<std::size_t>(--_restLength)];
    return true;
}

float MathHelper::NextGaussian(engine::Random& random, float mu, float sigma)
{
    // The logarithm of 0 would be no number.
    float u1 = 0;
    while (u1 <= 0)
        u1 = static_cast<float>(random.NextDouble());
    const auto u2 = static_cast<float>(random.NextDouble());
    return mu + std::sqrt(-2 * std::log(u1)) * std::sin(u2 * 6.2831855f) * sigma;
}

glm::vec3 MathHelper::NextSphericalRandom(engine::Random& random)
{
    glm::vec3 direction(0);
    while (direction == glm::vec3(0))
    {
        direction.x = NextGaussian(random, 0, 1);
        direction.y = NextGaussian(random, 0, 1);
        direction.z = NextGaussian(random, 0, 1);
    }
    const float square = direction.x * direction.x + direction.y * direction.y + direction.z * direction.z;
    return direction * (1 / std::sqrt(square));
}

} // namespace vexa
