#include "engine/ui/text/DistanceField.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/vec2.hpp>
#include <utility>

namespace engine
{
namespace
{

constexpr float Far = 1e10f;

/// How far the middle of a pixel lies outside of a straight edge that covers so much of it. The slope tells in which
/// direction the cover grows.
float OffsetFromEdge(float cover, float slopeX, float slopeY)
{
    float along = std::abs(slopeX), across = std::abs(slopeY);
    const float length = std::sqrt(along * along + across * across);
    if (length == 0)
        return 0.5f - cover;
    along /= length;
    across /= length;
    if (along < across)
        std::swap(along, across);
    // The edge cuts off a corner, a strip with a slanted end, or all but a corner.
    const float corner = 0.5f * across / along;
    if (cover < corner)
        return 0.5f * (along + across) - std::sqrt(2 * along * across * cover);
    if (cover > 1 - corner)
        return std::sqrt(2 * along * across * (1 - cover)) - 0.5f * (along + across);
    return (0.5f - cover) * along;
}

/// The edge within one pixel: a piece of a straight line, about as long as the pixel.
struct Piece
{
    glm::vec2 Middle{Far};
    glm::vec2 Inwards{0};

    bool Exists() const { return Middle.x < Far; }
    float DistanceTo(const glm::vec2& point) const
    {
        const glm::vec2 way = point - Middle;
        const float across = glm::dot(way, Inwards);
        const float beyond = std::max(std::abs(way.x * Inwards.y - way.y * Inwards.x) - 0.5f, 0.0f);
        return std::sqrt(across * across + beyond * beyond);
    }
};

/// From pixels to -0.5 to 0.5: see MakeDistanceField.
float Encoded(float distance)
{
    constexpr float Fine = 2, Half = 0.25f;
    const float way = std::abs(distance);
    const float value = way < Fine ? way * Half / Fine : Half + (way - Fine) * Half / (FieldSpread - Fine);
    return std::copysign(value, distance);
}

/// For every place on a line the one with the lowest sum of its height and the squared way there. Below a row of
/// parabolas, one standing on each height, the lowest is found in one walk.
class NearestOnLine
{
public:
    explicit NearestOnLine(int longest) : Nearest(longest), _feet(longest), _borders(longest + 1) {}

    void Find(const std::vector<float>& heights, int count)
    {
        int last = -1;
        for (int i = 0; i < count; ++i)
        {
            if (heights[i] >= Far)
                continue;
            float border = -Far;
            for (; last >= 0; --last)
            {
                const int foot = _feet[last];
                border = (heights[i] - heights[foot] + static_cast<float>(i * i - foot * foot)) /
                         static_cast<float>(2 * (i - foot));
                if (border > _borders[last])
                    break;
            }
            _feet[++last] = i;
            _borders[last] = last == 0 ? -Far : border;
        }
        _borders[last + 1] = Far;
        for (int i = 0, at = 0; i < count; ++i)
        {
            while (last >= 0 && _borders[at + 1] < static_cast<float>(i))
                ++at;
            Nearest[i] = last >= 0 ? _feet[at] : -1;
        }
    }

    /// -1 when there is none.
    std::vector<int> Nearest;

private:
    std::vector<int> _feet;
    std::vector<float> _borders;
};

} // namespace

std::vector<std::uint8_t> MakeDistanceField(const std::uint8_t* coverage, int width, int height, int pitch)
{
    constexpr int spread = FieldSpread;
    const int wide = width + 2 * spread, high = height + 2 * spread;
    const auto cover = [&](int x, int y)
    {
        x -= spread;
        y -= spread;
        const bool isInside = x >= 0 && y >= 0 && x < width && y < height;
        return isInside ? static_cast<float>(coverage[static_cast<std::ptrdiff_t>(y) * pitch + x]) / 255 : 0.0f;
    };
    const auto isOnEdge = [&](int x, int y)
    {
        const float own = cover(x, y);
        return (own > 0 && own < 1) || (own >= 1 && (cover(x - 1, y) <= 0 || cover(x + 1, y) <= 0 ||
                                                     cover(x, y - 1) <= 0 || cover(x, y + 1) <= 0));
    };

    // Where the edge runs through each pixel that it touches.
    const auto at = [&](int x, int y) { return static_cast<std::size_t>(y) * wide + x; };
    std::vector<Piece> edges(static_cast<std::size_t>(wide) * high);
    for (int y = 1; y + 1 < high; ++y)
        for (int x = 1; x + 1 < wide; ++x)
            if (isOnEdge(x, y))
            {
                const glm::vec2 slope(cover(x + 1, y) - cover(x - 1, y), cover(x, y + 1) - cover(x, y - 1));
                const float length = glm::length(slope);
                const glm::vec2 inwards = length > 0 ? slope / length : glm::vec2(1, 0);
                edges[at(x, y)] = {glm::vec2(x, y) + inwards * OffsetFromEdge(cover(x, y), slope.x, slope.y), inwards};
            }

    // The nearest such pixel: first within each column, then along the rows.
    NearestOnLine line(std::max(wide, high));
    std::vector<float> heights(static_cast<std::size_t>(std::max(wide, high)));
    std::vector<int> rows(edges.size());
    for (int x = 0; x < wide; ++x)
    {
        for (int y = 0; y < high; ++y)
            heights[y] = edges[at(x, y)].Exists() ? 0 : Far;
        line.Find(heights, high);
        for (int y = 0; y < high; ++y)
            rows[at(x, y)] = line.Nearest[y];
    }
    std::vector<std::uint8_t> field(edges.size());
    for (int y = 0; y < high; ++y)
    {
        for (int x = 0; x < wide; ++x)
            heights[x] = rows[at(x, y)] < 0 ? Far : static_cast<float>((rows[at(x, y)] - y) * (rows[at(x, y)] - y));
        line.Find(heights, wide);
        for (int x = 0; x < wide; ++x)
        {
            const int edgeX = line.Nearest[x];
            if (edgeX < 0)
                continue;
            const int edgeY = rows[at(edgeX, y)];
            const glm::vec2 here(x, y);
            float distance = edges[at(edgeX, edgeY)].DistanceTo(here);
            // Close by, the nearest pixel need not be the one with the nearest piece of the edge.
            if (std::max(std::abs(edgeX - x), std::abs(edgeY - y)) <= 1)
                for (int nearY = std::max(y - 1, 0); nearY <= std::min(y + 1, high - 1); ++nearY)
                    for (int nearX = std::max(x - 1, 0); nearX <= std::min(x + 1, wide - 1); ++nearX)
                        if (edges[at(nearX, nearY)].Exists())
                            distance = std::min(distance, edges[at(nearX, nearY)].DistanceTo(here));
            const float value = Encoded(cover(x, y) < 0.5f ? distance : -distance);
            field[at(x, y)] = static_cast<std::uint8_t>(std::clamp(0.5f - value, 0.0f, 1.0f) * 255 + 0.5f);
        }
    }
    return field;
}

} // namespace engine
