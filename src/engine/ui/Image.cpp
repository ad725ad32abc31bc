#include "engine/ui/Image.h"

#include "engine/graphics/Sprite.h"

#include <algorithm>
#include <cmath>
#include <glm/vector_relational.hpp>

namespace engine
{

LayoutSizes Image::SizesAlong(int axis) const
{
    if (!_sprite)
        return {};
    if (_kind == ImageKind::Sliced)
    {
        const Borders& border = _sprite->Border();
        const Borders& pad = _sprite->Pad();
        return {-1, axis == 0 ? border.Left + border.Right - pad.Left - pad.Right
                              : border.Top + border.Bottom - pad.Top - pad.Bottom};
    }
    return {-1, _sprite->BoxSize()[axis]};
}

void Image::Fill(GraphicMesh& mesh)
{
    const Color32 tint = ShownColor();
    Rect area = Area().GetRect();
    const float amount = _kind == ImageKind::Filled ? std::clamp(_fillAmount, 0.0f, 1.0f) : 1.0f;
    if (amount <= 0)
        return;
    if (!Shown() || !Shown()->GetTexture())
    {
        // A sprite whose picture is missing shows nothing.
        if (!Shown())
            FillPart(mesh, {area, {0, 0, 1, 1}}, amount, tint);
        return;
    }

    const glm::vec2 box = glm::max(Shown()->BoxSize(), glm::vec2(1e-3f));
    const Borders& pad = Shown()->Pad();
    const bool sliced =
        Shown()->Border() != Borders{} &&
        (_kind == ImageKind::Sliced || (_kind == ImageKind::Filled && _fillMethod != FillMethod::Circle));
    if (_keepsAspect && !sliced)
    {
        const glm::vec2 size = box * std::min(area.width / box.x, area.height / box.y);
        area = Rect::FromCorners(area.Center() - size * 0.5f, area.Center() + size * 0.5f);
    }
    if (_kind == ImageKind::Filled && _fillMethod == FillMethod::Growing)
    {
        // A bar is never shorter than it is high: its ends stay round.
        const float width = std::max(area.width * amount, std::min(area.height, area.width));
        if (_fillOrigin == FillOrigin::Right)
            area.x += area.width - width;
        area.width = width;
    }
    // The picture reaches beyond the box that was laid out.
    const glm::vec2 scale = sliced ? glm::vec2(1) : area.Size() / box;
    const Rect drawn = Rect::FromCorners(area.Min() - glm::vec2(pad.Left, pad.Bottom) * scale,
                                         area.Max() + glm::vec2(pad.Right, pad.Top) * scale);
    if (_kind == ImageKind::Tiled)
    {
        FillTiles(mesh, area, tint);
        return;
    }
    std::vector<Piece> pieces;
    if (sliced)
        Slice(pieces, drawn);
    else
        pieces.push_back({drawn, Shown()->UvRect()});
    if (_kind != ImageKind::Filled || _fillMethod == FillMethod::Growing)
        for (const Piece& piece : pieces)
            mesh.AddPicture(Shown()->GetTexture(), piece.Area, piece.Uv, tint);
    else
        for (const Piece& piece : pieces)
            FillPart(mesh, piece, amount, tint);
}

/// Cuts the sprite into nine, of which the corners keep their size.
void Image::Slice(std::vector<Piece>& pieces, const Rect& area) const
{
    const Borders& border = Shown()->Border();
    const Rect uv = Shown()->UvRect();
    const glm::vec2 size = glm::max(Shown()->Size(), glm::vec2(1e-3f));
    // Where the borders do not fit, all of them shrink: the middle must not go missing, and round corners stay round.
    float shrink = 1;
    for (const int axis : {0, 1})
        if (area.Size()[axis] < (axis == 0 ? border.Left + border.Right : border.Bottom + border.Top))
            shrink = std::min(shrink, area.Size()[axis] / size[axis]);
    const float x[] = {area.x, area.x + border.Left * shrink, area.x + area.width - border.Right * shrink,
                       area.x + area.width};
    const float y[] = {area.y, area.y + border.Bottom * shrink, area.y + area.height - border.Top * shrink,
                       area.y + area.height};
    const float u[] = {uv.x, uv.x + uv.width * border.Left / size.x, uv.x + uv.width * (1 - border.Right / size.x),
                       uv.x + uv.width};
    const float v[] = {uv.y, uv.y + uv.height * border.Bottom / size.y, uv.y + uv.height * (1 - border.Top / size.y),
                       uv.y + uv.height};
    // A middle with less room than it has in the sprite is cut: squeezed, the GPU would read it from a smaller copy,
    // whose blurred edge shows as a notch.
    const glm::vec2 cut = glm::max(size - area.Size() / shrink, glm::vec2(0)) / size * uv.Size() * 0.5f;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            if (x[column + 1] > x[column] && y[row + 1] > y[row])
            {
                const glm::vec2 inset = cut * glm::vec2(column == 1, row == 1);
                pieces.push_back({Rect::FromCorners({x[column], y[row]}, {x[column + 1], y[row + 1]}),
                                  Rect::FromCorners(glm::vec2(u[column], v[row]) + inset,
                                                    glm::vec2(u[column + 1], v[row + 1]) - inset)});
            }
}

void Image::FillTiles(GraphicMesh& mesh, const Rect& area, Color32 tint) const
{
    const glm::vec2 size = glm::max(Shown()->Size(), glm::vec2(1));
    const Rect uv = Shown()->UvRect();
    if (uv == Rect{0, 0, 1, 1} && Shown()->GetTexture()->Wrap() == TextureWrap::Repeat)
    {
        mesh.AddPicture(Shown()->GetTexture(), area, {0, 0, area.width / size.x, area.height / size.y}, tint);
        return;
    }
    for (float y = 0; y < area.height; y += size.y)
        for (float x = 0; x < area.width; x += size.x)
        {
            const glm::vec2 shown = glm::min(size, area.Size() - glm::vec2(x, y));
            mesh.AddPicture(Shown()->GetTexture(), {area.x + x, area.y + y, shown.x, shown.y},
                            {uv.x, uv.y, uv.width * shown.x / size.x, uv.height * shown.y / size.y}, tint);
        }
}

/// Draws as much of a piece as the filling of the whole image reaches.
void Image::FillPart(GraphicMesh& mesh, const Piece& piece, float amount, Color32 tint) const
{
    const Rect whole = Area().GetRect();
    const glm::vec2 scale = piece.Uv.Size() / piece.Area.Size();
    const auto add = [&](const Rect& shown)
    {
        if (shown.width <= 0 || shown.height <= 0)
            return;
        const glm::vec2 uv = piece.Uv.Min() + (shown.Min() - piece.Area.Min()) * scale;
        mesh.AddPicture(Shown() ? Shown()->GetTexture() : Ref<Texture>(), shown,
                        Rect::FromCorners(uv, uv + shown.Size() * scale), tint);
    };
    if (amount >= 1 || _fillMethod == FillMethod::Growing)
    {
        add(piece.Area);
        return;
    }
    if (_fillMethod != FillMethod::Circle)
    {
        // Beyond the ends of the image the shadow and the lip come along with the end that they belong to.
        constexpr float Far = 1e6f;
        Rect reached{-Far, -Far, 2 * Far, 2 * Far};
        const bool fromEnd = _fillOrigin == FillOrigin::Right || _fillOrigin == FillOrigin::Top;
        if (_fillMethod == FillMethod::Horizontal)
            reached = fromEnd ? Rect{whole.x + whole.width * (1 - amount), -Far, Far, 2 * Far}
                              : Rect{-Far, -Far, Far + whole.x + whole.width * amount, 2 * Far};
        else
            reached = fromEnd ? Rect{-Far, whole.y + whole.height * (1 - amount), 2 * Far, Far}
                              : Rect{-Far, -Far, 2 * Far, Far + whole.y + whole.height * amount};
        add(Rect::Common(piece.Area, reached));
        return;
    }

    // A fan around the middle, with a corner wherever the edge turns.
    const glm::vec2 middle = whole.Center();
    constexpr float Quarter = 0.25f;
    const float start = _fillOrigin == FillOrigin::Top      ? 0
                        : _fillOrigin == FillOrigin::Right  ? Quarter
                        : _fillOrigin == FillOrigin::Bottom ? 2 * Quarter
                                                            : 3 * Quarter;
    const auto edgeAt = [&](float turn)
    {
        const float angle = turn * 2 * 3.14159265f;
        const glm::vec2 direction(std::sin(angle), std::cos(angle));
        const glm::vec2 reach =
            (glm::mix(piece.Area.Min(), piece.Area.Max(), glm::vec2(glm::greaterThan(direction, glm::vec2(0)))) -
             middle);
        const float x = std::abs(direction.x) > 1e-6f ? reach.x / direction.x : INFINITY;
        const float y = std::abs(direction.y) > 1e-6f ? reach.y / direction.y : INFINITY;
        return middle + direction * std::min(x, y);
    };
    std::vector<float> turns{0, amount};
    for (const glm::vec2 corner : {piece.Area.Min(), piece.Area.Max(), glm::vec2(piece.Area.x, piece.Area.Max().y),
                                   glm::vec2(piece.Area.Max().x, piece.Area.y)})
    {
        const glm::vec2 away = corner - middle;
        float turn = std::atan2(away.x, away.y) / (2 * 3.14159265f) - start;
        turn = _clockwise ? turn : -turn;
        turn -= std::floor(turn);
        if (turn < amount)
            turns.push_back(turn);
    }
    std::ranges::sort(turns);
    std::vector<GraphicVertex> fan;
    const auto corner = [&](const glm::vec2& at) {
        fan.push_back({at, piece.Uv.Min() + (at - piece.Area.Min()) * scale, tint});
    };
    corner(middle);
    for (const float turn : turns)
        corner(edgeAt(start + (_clockwise ? turn : -turn)));
    mesh.AddShape(Shown() ? Shown()->GetTexture() : Ref<Texture>(), fan.data(), fan.size());
}

void RawImage::Fill(GraphicMesh& mesh)
{
    if (_texture)
        mesh.AddPicture(_texture, Area().GetRect(), _uvRect, ShownColor());
}

} // namespace engine
