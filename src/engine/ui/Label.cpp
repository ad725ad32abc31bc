#include "engine/ui/Label.h"

#include "engine/graphics/Sprite.h"
#include "engine/ui/text/DistanceField.h"
#include "engine/ui/text/GlyphAtlas.h"

#include <algorithm>

namespace engine
{

TextLayout& Label::Shaped() const
{
    if (!_isShaped)
    {
        _isShaped = true;
        // Rims reach into the space between words.
        constexpr float RoomForRims = 0.12f;
        _layout.SetText(ReadMarkup(_text, _usesMarkup), _font.Get(), _letterSpacing,
                        _outlineWidth > 0 ? RoomForRims : 0);
    }
    return _layout;
}

TextFrame Label::Frame() const
{
    TextFrame frame;
    frame.Size = _fontSize;
    frame.Wraps = _wraps;
    frame.Alignment = _horizontal;
    frame.LineSpacing = _lineSpacing;
    return frame;
}

float Label::ShownSize() const
{
    return _autoSize ? Shaped().SizeThatFits(Frame(), Area().Size(), std::min(_minimumSize, _maximumSize), _maximumSize)
                     : _fontSize;
}

const TextLayout& Label::Layout() const
{
    TextFrame frame = Frame();
    frame.Size = ShownSize();
    frame.Width = std::max(Area().Size().x, 0.01f);
    TextLayout& layout = Shaped();
    layout.Arrange(frame);
    return layout;
}

glm::vec2 Label::PreferredSize(float width) const
{
    TextFrame frame = Frame();
    frame.Size = _autoSize ? _maximumSize : _fontSize;
    frame.Width = width;
    frame.Wraps = width > 0 && _wraps;
    return Shaped().Measure(frame);
}

LayoutSizes Label::SizesAlong(int axis) const
{
    return {-1, axis == 0 ? PreferredSize().x : PreferredSize(Area().Size().x).y};
}

void Label::Fill(GraphicMesh& mesh)
{
    const Rect area = Area().GetRect();
    const TextLayout& layout = Layout();
    const float free = area.height - layout.Extent().y;
    const float down = _vertical == VerticalAlignment::Top      ? 0
                       : _vertical == VerticalAlignment::Middle ? free * 0.5f
                                                                : free;
    const glm::vec2 origin(area.x, area.y + area.height - down);

    // All shadows, then all rims, then all letters: none of them covers its neighbour's face.
    const Color own = ShownColor();
    const auto faded = [&](Color color)
    {
        color.a *= own.a;
        return color;
    };
    if (_shadowColor.a > 0)
        for (const PlacedGlyph& glyph : layout.Glyphs())
            AddGlyph(mesh, glyph, origin + _shadowOffset, faded(_shadowColor), _outlineWidth, _shadowSoftness);
    if (_outlineWidth > 0 && _outlineColor.a > 0)
        for (const PlacedGlyph& glyph : layout.Glyphs())
            AddGlyph(mesh, glyph, origin, faded(_outlineColor), _outlineWidth, 0);
    for (const PlacedGlyph& glyph : layout.Glyphs())
    {
        const std::optional<Color>& tint = layout.Text().Styles[glyph.Style].Tint;
        AddGlyph(mesh, glyph, origin, tint ? faded(*tint) : own, 0, 0);
    }
    for (const PlacedSprite& placed : layout.Sprites())
        if (const Sprite* sprite = placed.Picture.Get())
        {
            const glm::vec2 scale = placed.Area.Size() / glm::max(sprite->BoxSize(), glm::vec2(1e-3f));
            const Borders& pad = sprite->Pad();
            const Rect drawn = Rect::FromCorners(origin + placed.Area.Min() - glm::vec2(pad.Left, pad.Bottom) * scale,
                                                 origin + placed.Area.Max() + glm::vec2(pad.Right, pad.Top) * scale);
            mesh.AddPicture(sprite->GetTexture(), drawn, sprite->UvRect(), faded(placed.Tint.value_or(Color::White())));
        }
}

/// `growth` and `softness` in units of the canvas.
void Label::AddGlyph(GraphicMesh& mesh, const PlacedGlyph& glyph, const glm::vec2& origin, const Color& color,
                     float growth, float softness) const
{
    const GlyphPicture& picture = glyph.Face->PictureOf(glyph.Glyph);
    if (!picture.Page)
        return;
    const TextStyle& style = _layout.Text().Styles[glyph.Style];
    const float toPixels = GlyphField::EmPixels / glyph.Size;
    // A font without a bold file gets its bold letters from the same field, a little further out.
    constexpr float Boldness = 0.022f * GlyphField::EmPixels;
    constexpr float Slant = 0.2f;
    const bool makesBold = style.Bold && (!_font || _font->BoldFiles.empty());
    // At the border of the field its neighbours begin to show, as grey boxes.
    const float reach = FieldSpread - 2.0f;
    const float edge = std::min(growth * toPixels + (makesBold ? Boldness : 0), reach);
    const glm::vec2 at = origin + glyph.Position;
    mesh.AddLetter(picture.Page, picture.Channel,
                   {at.x + picture.Box.x * glyph.Size, at.y + picture.Box.y * glyph.Size,
                    picture.Box.width * glyph.Size, picture.Box.height * glyph.Size},
                   picture.Uv, color, edge, std::min(softness * toPixels, reach - edge), style.Italic ? Slant : 0,
                   at.y);
}

} // namespace engine
