#include "mapgen/preview/HexMapImage.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace vexa
{

namespace
{

using engine::Color;
using engine::Color32;
using engine::Rect;

// In widths of a column: room for trees, how much lower a ground that covers everything would lie, and how low it gets
// at most.
constexpr float Above = 0.3f;
constexpr float Depth = 2.2f;
constexpr float LowestDepth = 0.55f;
/// Small maps don't fill the room: their columns would be blurred.
constexpr float WidestColumn = 72;
/// Room for the shafts, and for the clouds before them.
constexpr float Below = 50;

} // namespace

void HexMapImage::Fill(engine::GraphicMesh& mesh)
{
    if (!GetTexture() || Columns.empty() || Columns.front().Sprites.empty())
        return;
    const engine::Bitmap& cells = GetTexture()->Pixels();
    const engine::Texture* ground = Ground ? Ground->GetTexture().Get() : nullptr;
    const bool hasGround = ground && ground->Size() == GetTexture()->Size();

    // Columns overlap by a quarter of their width, and odd ones stand half a row higher.
    const glm::vec2 top = Columns.front().Sprites.front()->BoxSize();
    const glm::vec2 land(0.75f * static_cast<float>(cells.Width) + 0.25f,
                         (static_cast<float>(cells.Height) + 0.5f) * top.y / top.x);
    const Rect room = Area().GetRect();
    const float width = std::min({room.width / land.x, (room.height - Below) / (land.y + Above), WidestColumn});
    const glm::vec2 step = width * glm::vec2(0.75f, top.y / top.x);
    const glm::vec2 first(room.Center().x - 0.5f * width * (land.x - 1), room.y + Below + 0.5f * step.y);
    const glm::vec2 centre = room.Center(), squeezed(GetTransform().LocalScale());
    // From the back, so that each column hides the shafts of those behind it.
    for (int halfRow = 2 * cells.Height; halfRow-- > 0;)
        for (int x = halfRow % 2; x < cells.Width; x += 2)
        {
            const int y = halfRow / 2;
            const HexMapColumn* column = ColumnOf(cells.At(x, y));
            if (!column)
                continue;
            // Looks like chance, and is the same each time.
            const auto pick = static_cast<std::size_t>((x * x * 13 + y * y * 7 + x * y * 3 + x) / 4);
            const engine::Sprite& sprite = *column->Sprites[pick % column->Sprites.size()];
            const Color cover = hasGround ? Color(ground->Pixels().At(x, y)) : Color::Clear();
            const Color tint = Mix(Color::White(), Color{cover.r, cover.g, cover.b, 1}, cover.a) * ShownColor();

            const glm::vec2 middle = first + step * glm::vec2(x, 0.5f * static_cast<float>(halfRow)) -
                                     glm::vec2(0, width * std::min(Depth * cover.a, LowestDepth));
            const engine::Borders& pad = sprite.Pad();
            const float scale = width / sprite.BoxSize().x;
            const glm::vec2 from = middle - scale * (0.5f * sprite.BoxSize() + glm::vec2(pad.Left, pad.Bottom));
            const glm::vec2 to = from + scale * sprite.Size();
            const Rect place =
                Rect::FromCorners(centre + (from - centre) / squeezed, centre + (to - centre) / squeezed);
            mesh.AddPicture(sprite.GetTexture(), place, sprite.UvRect(), tint);
        }
}

const HexMapColumn* HexMapImage::ColumnOf(Color32 color) const
{
    const auto column =
        std::ranges::find_if(Columns, [&](const HexMapColumn& each)
                             { return each.Preset && !each.Sprites.empty() && Color32(each.Preset->Color) == color; });
    return column == Columns.end() ? nullptr : &*column;
}

void HexMapColumn::Describe(engine::TypeDescription<HexMapColumn>& type)
{
    type.Field("Preset", &HexMapColumn::Preset);
    type.Field("Sprites", &HexMapColumn::Sprites);
}

void HexMapImage::Describe(engine::TypeDescription<HexMapImage>& type)
{
    type.Extends<RawImage>();
    type.Field("Columns", &HexMapImage::Columns);
    type.Field("Ground", &HexMapImage::Ground);
}

} // namespace vexa
