#include "mapgen/preview/HexMapImage.h"

#include "engine/describe/TypeDescription.h"

#include <array>
#include <cmath>
#include <glm/gtc/constants.hpp>

namespace vexa
{

namespace
{

using engine::Color;
using engine::Color32;

/// How much of a tile's side is seen, in parts of a row.
constexpr float SideHeight = 0.19f;

constexpr std::size_t PointsPerCorner = 3;
using Outline = std::array<glm::vec2, 6 * PointsPerCorner>;

/// A hexagon of radius 1 with round corners, clockwise.
Outline MakeOutline()
{
    constexpr float rounding = 0.17f;
    Outline outline;
    for (std::size_t i = 0; i < outline.size(); ++i)
    {
        const float corner = glm::radians(-60.0f * static_cast<float>(i / PointsPerCorner));
        const float turn = corner - glm::radians(30.0f * (static_cast<float>(i % PointsPerCorner) - 1));
        const glm::vec2 middle =
            (1 - rounding / std::cos(glm::radians(30.0f))) * glm::vec2(std::cos(corner), std::sin(corner));
        outline[i] = middle + rounding * glm::vec2(std::cos(turn), std::sin(turn));
    }
    return outline;
}

void AddTile(engine::GraphicMesh& mesh, const glm::vec2& centre, const glm::vec2& radius, Color32 color)
{
    static const Outline outline = MakeOutline();
    // Nobody sees the corners of tiles on a large map, and there are many of them.
    const bool isSmall = std::min(radius.x, radius.y) < 5;
    const std::size_t stride = isSmall ? PointsPerCorner : 1;
    std::array<engine::GraphicVertex, std::tuple_size_v<Outline>> corners;
    std::size_t count = 0;
    const glm::vec2 inner = isSmall ? radius : radius - 0.4f;
    for (std::size_t i = stride / 2; i < outline.size(); i += stride)
        corners[count++] = {.Position = centre + outline[i] * inner, .Tint = color};
    mesh.AddShape(nullptr, corners.data(), count);
    if (isSmall)
        return;
    // The edge fades over a point, so that it is smooth on every screen.
    const glm::vec2 outer = radius + 0.4f;
    const Color32 clear(color.r, color.g, color.b, 0);
    for (std::size_t i = 0; i < count; ++i)
    {
        const std::size_t next = (i + 1) % count;
        const engine::GraphicVertex edge[] = {corners[i],
                                              {.Position = centre + outline[i] * outer, .Tint = clear},
                                              {.Position = centre + outline[next] * outer, .Tint = clear},
                                              corners[next]};
        mesh.AddShape(nullptr, edge, std::size(edge));
    }
}

} // namespace

void HexMapImage::Fill(engine::GraphicMesh& mesh)
{
    if (!GetTexture())
        return;
    const engine::Bitmap& cells = GetTexture()->Pixels();
    const engine::Rect area = Area().GetRect();
    // Columns overlap by a quarter of their width, and odd ones stand half a row higher.
    const glm::vec2 step = area.Size() / glm::vec2(1.5f * static_cast<float>(cells.Width) + 0.5f,
                                                   static_cast<float>(cells.Height) + 0.5f + SideHeight);
    const glm::vec2 radius(step.x, step.y / std::sqrt(3.0f));
    const float side = SideHeight * step.y;
    const glm::vec2 first = area.Min() + glm::vec2(step.x, 0.5f * step.y + side);
    // From the back, so that each tile hides the side of the one behind it.
    for (int halfRow = 2 * cells.Height; halfRow-- > 0;)
        for (int x = halfRow % 2; x < cells.Width; x += 2)
        {
            const int y = halfRow / 2;
            if (cells.At(x, y).a == 0)
                continue;
            const Color color = Color(cells.At(x, y)) * ShownColor();
            const glm::vec2 centre =
                first + step * glm::vec2(1.5f * static_cast<float>(x), 0.5f * static_cast<float>(halfRow));
            if (HasSides)
                AddTile(mesh, centre - glm::vec2(0, side), radius, Mix(color, Color{0.1f, 0.05f, 0.3f, color.a}, 0.4f));
            AddTile(mesh, centre, radius * 0.95f, color);
        }
}

void HexMapImage::Describe(engine::TypeDescription<HexMapImage>& type)
{
    type.Extends<RawImage>();
    type.Field("HasSides", &HexMapImage::HasSides);
}

} // namespace vexa
