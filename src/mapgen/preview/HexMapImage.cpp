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

// In parts of a row: what is seen of the lowest columns, and how far down a ground that covers everything would lie.
constexpr float SideHeight = 0.19f;
constexpr float Depth = 2.2f;
/// Water covers everything, but lies hardly lower than low land.
constexpr float DeepestCover = 0.25f;

/// An even number, so that the corners in the east and west have a northern and a southern half.
constexpr std::size_t PointsPerCorner = 4;
using Outline = std::array<glm::vec2, 6 * PointsPerCorner>;

/// A hexagon of radius 1 with round corners, clockwise.
Outline MakeOutline()
{
    constexpr float rounding = 0.17f;
    Outline outline;
    for (std::size_t i = 0; i < outline.size(); ++i)
    {
        const float corner = glm::radians(-60.0f * static_cast<float>(i / PointsPerCorner));
        const float turn = corner - glm::radians(20.0f * (static_cast<float>(i % PointsPerCorner) - 1.5f));
        const glm::vec2 middle =
            (1 - rounding / std::cos(glm::radians(30.0f))) * glm::vec2(std::cos(corner), std::sin(corner));
        outline[i] = middle + rounding * glm::vec2(std::cos(turn), std::sin(turn));
    }
    return outline;
}

/// A hexagon whose southern half is drawn down by `side`.
void AddColumn(engine::GraphicMesh& mesh, const glm::vec2& centre, const glm::vec2& radius, float side, Color32 color)
{
    static const Outline outline = MakeOutline();
    // Nobody sees the corners of tiles on a large map, and there are many of them.
    const bool isSmall = std::min(radius.x, radius.y) < 5;
    const std::size_t stride = isSmall ? PointsPerCorner : 1;
    std::array<engine::GraphicVertex, std::tuple_size_v<Outline>> corners;
    std::array<engine::GraphicVertex, std::tuple_size_v<Outline>> faded;
    std::size_t count = 0;
    for (std::size_t i = stride / 2; i < outline.size(); i += stride, ++count)
    {
        const glm::vec2 middle = centre - glm::vec2(0, outline[i].y < 0 ? side : 0);
        corners[count] = {.Position = middle + outline[i] * (isSmall ? radius : radius - 0.4f), .Tint = color};
        faded[count] = {.Position = middle + outline[i] * (radius + 0.4f), .Tint = {color.r, color.g, color.b, 0}};
    }
    mesh.AddShape(nullptr, corners.data(), count);
    // The edge fades over a point, so that it is smooth on every screen.
    for (std::size_t i = 0; i < count && !isSmall; ++i)
    {
        const std::size_t next = (i + 1) % count;
        const engine::GraphicVertex edge[] = {corners[i], faded[i], faded[next], corners[next]};
        mesh.AddShape(nullptr, edge, std::size(edge));
    }
}

} // namespace

void HexMapImage::Fill(engine::GraphicMesh& mesh)
{
    if (!GetTexture())
        return;
    const engine::Bitmap& cells = GetTexture()->Pixels();
    const engine::Texture* ground = Ground ? Ground->GetTexture().Get() : nullptr;
    const bool hasGround = ground && ground->Size() == GetTexture()->Size();
    constexpr float lowest = SideHeight + Depth * DeepestCover;

    const engine::Rect area = Area().GetRect();
    // Columns overlap by a quarter of their width, and odd ones stand half a row higher.
    const glm::vec2 step = area.Size() / glm::vec2(1.5f * static_cast<float>(cells.Width) + 0.5f,
                                                   static_cast<float>(cells.Height) + 0.5f + lowest);
    const glm::vec2 radius(step.x, step.y / std::sqrt(3.0f));
    const glm::vec2 first = area.Min() + step * glm::vec2(1, 0.5f + lowest);
    // From the back, so that each column hides the sides of those behind it.
    for (int halfRow = 2 * cells.Height; halfRow-- > 0;)
        for (int x = halfRow % 2; x < cells.Width; x += 2)
        {
            const int y = halfRow / 2;
            const Color cover = hasGround ? Color(ground->Pixels().At(x, y)) : Color::Clear();
            const float depth = Depth * std::min(cover.a, DeepestCover);
            const Color own(cells.At(x, y));
            const Color color = Mix(own, Color{cover.r, cover.g, cover.b, own.a}, cover.a) * ShownColor();
            const glm::vec2 top =
                first + step * glm::vec2(1.5f * static_cast<float>(x), 0.5f * static_cast<float>(halfRow) - depth);
            AddColumn(mesh, top, radius, (lowest - depth) * step.y,
                      Mix(color, Color{0.1f, 0.05f, 0.3f, color.a}, 0.4f));
            AddColumn(mesh, top, radius * 0.95f, 0, color);
        }
}

void HexMapImage::Describe(engine::TypeDescription<HexMapImage>& type)
{
    type.Extends<RawImage>();
    type.Field("Ground", &HexMapImage::Ground);
}

} // namespace vexa
