#pragma once

#include "engine/base/Rect.h"
#include "engine/base/Ref.h"
#include "engine/content/Asset.h"
#include "engine/graphics/Texture.h"

namespace engine
{

/// Lengths at the four sides of a picture.
struct Borders
{
    float Left = 0, Top = 0, Right = 0, Bottom = 0;
    bool operator==(const Borders&) const = default;
};

/// A picture, or a part of a larger one, with what is needed to place it. The interface and sprite renderers draw it.
class Sprite : public Asset
{
public:
    Sprite() = default;
    /// `part` in pixels of the texture, `pivot` in fractions of the part; `size` in units, by default a pixel each.
    Sprite(const Ref<Texture>& texture, const Rect& part, const glm::vec2& pivot = glm::vec2(0.5f),
           const glm::vec2& size = glm::vec2(0));

    const Ref<Texture>& GetTexture() const { return _texture; }
    /// Where it lies in the texture, in pixels.
    const Rect& Part() const { return _part; }
    /// The same in texture coordinates.
    Rect UvRect() const;
    /// In units: points for the interface.
    const glm::vec2& Size() const { return _size; }
    const glm::vec2& Pivot() const { return _pivot; }

    /// In units: how much at each side keeps its size when the sprite is sliced.
    const Borders& Border() const { return _border; }
    void SetBorder(const Borders& border) { _border = border; }
    /// In units: how far the picture reaches beyond the box that is laid out, for shadows and glows. Negative where
    /// empty space was cut off.
    const Borders& Pad() const { return _pad; }
    void SetPad(const Borders& pad) { _pad = pad; }

    /// Moves it to another texture, into which its pixels were copied.
    void Move(const Ref<Texture>& texture, const Rect& part);

private:
    Ref<Texture> _texture;
    Rect _part;
    glm::vec2 _size{0};
    glm::vec2 _pivot{0.5f};
    Borders _border;
    Borders _pad;
};

} // namespace engine
