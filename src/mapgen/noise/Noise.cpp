#include "mapgen/noise/Noise.h"

namespace vexa
{

namespace
{

/// The customary permutation of this kind of noise (Ken Perlin's).
constexpr std::array<std::uint8_t, 256> Source{
    151, 160, 137, 91,  90,  15,  131, 13,  201, 95,  96,  53,  194, 233, 7,   225, 140, 36,  103, 30,  69,  142,
    8,   99,  37,  240, 21,  10,  23,  190, 6,   148, 247, 120, 234, 75,  0,   26,  197, 62,  94,  252, 219, 203,
    117, 35,  11,  32,  57,  177, 33,  88,  237, 149, 56,  87,  174, 20,  125, 136, 171, 168, 68,  175, 74,  165,
    71,  134, 139, 48,  27,  166, 77,  146, 158, 231, 83,  111, 229, 122, 60,  211, 133, 230, 220, 105, 92,  41,
    55,  46,  245, 40,  244, 102, 143, 54,  65,  25,  63,  161, 1,   216, 80,  73,  209, 76,  132, 187, 208, 89,
    18,  169, 200, 196, 135, 130, 116, 188, 159, 86,  164, 100, 109, 198, 173, 186, 3,   64,  52,  217, 226, 250,
    124, 123, 5,   202, 38,  147, 118, 126, 255, 82,  85,  212, 207, 206, 59,  227, 47,  16,  58,  17,  182, 189,
    28,  42,  223, 183, 170, 213, 119, 248, 152, 2,   44,  154, 163, 70,  221, 153, 101, 155, 167, 43,  172, 9,
    129, 22,  39,  253, 19,  98,  108, 110, 79,  113, 224, 232, 178, 185, 112, 104, 218, 246, 97,  228, 251, 34,
    242, 193, 238, 210, 144, 12,  191, 179, 162, 241, 81,  51,  145, 235, 249, 14,  239, 107, 49,  192, 214, 31,
    181, 199, 106, 157, 184, 84,  204, 176, 115, 121, 50,  45,  127, 4,   150, 254, 138, 236, 205, 93,  222, 114,
    67,  29,  24,  72,  243, 141, 128, 195, 78,  66,  215, 61,  156, 180};

/// The middles of a cube's edges.
constexpr int Grad3[12][3] = {{1, 1, 0},  {-1, 1, 0},  {1, -1, 0}, {-1, -1, 0}, {1, 0, 1},  {-1, 0, 1},
                              {1, 0, -1}, {-1, 0, -1}, {0, 1, 1},  {0, -1, 1},  {0, 1, -1}, {0, -1, -1}};

/// Whole negative numbers fall into the cell below; every kept level depends on it.
int FastFloor(double value)
{
    const int whole = static_cast<int>(value);
    return value < 0 ? whole - 1 : whole;
}

} // namespace

void Noise::Randomize(std::int32_t seed)
{
    const auto bits = static_cast<std::uint32_t>(seed);
    const auto mix = static_cast<std::uint8_t>(bits ^ (bits >> 8) ^ (bits >> 16) ^ (bits >> 24));
    for (std::size_t i = 0; i < Source.size(); ++i)
        _random[i] = _random[i + Source.size()] = Source[i] ^ mix;
}

float Noise::Evaluate(double x, double y, double z) const
{
    // Space is cut into cubes that are squeezed along their diagonal, and each cube into six tetrahedra.
    const double skew = (x + y + z) * (1.0 / 3.0);
    const int i = FastFloor(x + skew);
    const int j = FastFloor(y + skew);
    const int k = FastFloor(z + skew);
    const double unskew = (static_cast<double>(i) + j + k) * (1.0 / 6.0);
    const double x0 = x - (i - unskew);
    const double y0 = y - (j - unskew);
    const double z0 = z - (k - unskew);

    // The order of the three offsets says in which tetrahedron the point lies: its second and third corner.
    int i1, j1, k1, i2, j2, k2;
    if (x0 >= y0)
    {
        const bool xFirst = x0 >= z0;
        i1 = xFirst, j1 = 0, k1 = !xFirst;
        i2 = 1, j2 = y0 >= z0, k2 = !j2;
    }
    else
    {
        const bool zFirst = z0 > y0;
        i1 = 0, j1 = !zFirst, k1 = zFirst;
        j2 = 1, i2 = !zFirst && x0 >= z0, k2 = !i2;
    }

    const int ii = i & 255;
    const int jj = j & 255;
    const int kk = k & 255;
    constexpr double step = 1.0 / 6.0;
    double sum = Corner(ii, jj, kk, x0, y0, z0);
    sum += Corner(ii + i1, jj + j1, kk + k1, x0 - i1 + step, y0 - j1 + step, z0 - k1 + step);
    sum += Corner(ii + i2, jj + j2, kk + k2, x0 - i2 + 2 * step, y0 - j2 + 2 * step, z0 - k2 + 2 * step);
    sum += Corner(ii + 1, jj + 1, kk + 1, x0 - 0.5, y0 - 0.5, z0 - 0.5);
    return static_cast<float>(32.0 * sum);
}

/// What one corner of the tetrahedron adds at the offset (x, y, z) from it.
double Noise::Corner(int i, int j, int k, double x, double y, double z) const
{
    double reach = 0.6 - x * x - y * y - z * z;
    if (reach <= 0)
        return 0;
    reach *= reach;
    const auto at = [this](int index) { return static_cast<int>(_random[static_cast<std::size_t>(index)]); };
    const int* gradient = Grad3[at(i + at(j + at(k))) % 12];
    return reach * reach * (gradient[0] * x + gradient[1] * y + gradient[2] * z);
}

} // namespace vexa
