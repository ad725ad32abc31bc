#pragma once

#include "engine/base/Rect.h"
#include "engine/base/Ref.h"
#include "engine/content/Asset.h"
#include "engine/graphics/Texture.h"

#include <string_view>

namespace engine
{

/// A picture, or a part of a larger one, with what is needed to place it. The interface and sprite renderers draw it.
class Sprite : public Asset
{
public:
    Sprite() = default;
    /// `part` in pixels of the texture, `pivot` in fractions of the part; `size` in units, by default a pixel each.
    Sprite(const Ref<Texture>& texture, const Rect& part, const glm::vec2& pivot = glm::vec2(0.5f),
           const glm::vec2& size = glm::vec2(0));

    /// One of content/ui/sprites.json, by name; null when there is none.
    static Sprite* Find(std::string_view name);

    /// Its picture is read when this is first called.
    const Ref<Texture>& GetTexture() const;
    /// Where it lies in the texture, in pixels.
    const Rect& Part() const { return GetTexture(), _part; }
    /// The same in texture coordinates.
    Rect UvRect() const;
    /// In units: points for the interface.
    const glm::vec2& Size() const { return _size; }
    /// Without the pad.
    glm::vec2 BoxSize() const { return _size - glm::vec2(_pad.Left + _pad.Right, _pad.Top + _pad.Bottom); }
    const glm::vec2& Pivot() const { return _pivot; }

    /// In units: how much at each side keeps its size when the sprite is sliced.
    const Borders& Border() const { return _border; }
    /// In units: how far the picture reaches beyond the box that is laid out, for shadows and glows. Negative where
    /// empty space was cut off.
    const Borders& Pad() const { return _pad; }

private:
    friend class Sprites;

    mutable Ref<Texture> _texture;
    mutable Rect _part;
    /// Not read yet.
    mutable std::string _file;
    bool _tiles = false;
    glm::vec2 _size{0};
    glm::vec2 _pivot{0.5f};
    Borders _border;
    Borders _pad;
};

} // namespace engine
