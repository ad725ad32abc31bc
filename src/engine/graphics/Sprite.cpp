#include "engine/graphics/Sprite.h"

namespace engine
{

Sprite::Sprite(const Ref<Texture>& texture, const Rect& part, const glm::vec2& pivot, const glm::vec2& size)
    : _texture(texture), _part(part), _size(size == glm::vec2(0) ? part.Size() : size), _pivot(pivot)
{
}

Rect Sprite::UvRect() const
{
    if (!_texture)
        return {0, 0, 1, 1};
    const glm::vec2 whole = glm::max(glm::vec2(_texture->Size()), glm::vec2(1));
    return Rect::FromCorners(_part.Min() / whole, _part.Max() / whole);
}

void Sprite::Move(const Ref<Texture>& texture, const Rect& part)
{
    _texture = texture;
    _part = part;
}

} // namespace engine
