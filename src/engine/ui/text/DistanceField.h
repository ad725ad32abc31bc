#pragma once

#include <cstdint>
#include <vector>

namespace engine
{

/// How far each pixel is from the edge of a shape, as the shader of the interface reads it: one half at the edge, more
/// inside. Half of the values lie within two pixels of the edge, where they decide how smooth a large letter is; the
/// rest reaches as far as `FieldSpread`. The field is so much larger than the picture at every side. `coverage` holds
/// rows of `pitch` bytes.
std::vector<std::uint8_t> MakeDistanceField(const std::uint8_t* coverage, int width, int height, int pitch);
constexpr int FieldSpread = 12;

} // namespace engine
