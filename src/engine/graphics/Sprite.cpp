/*
 * Finds sprites by name and gives their texture and place in it, reading the picture only when it
 * is first needed.
 */
#include "engine/graphics/Sprite.h"

#include "engine/graphics/Sprites.h"

namespace engine
{

Sprite::Sprite(const Ref<Texture>& texture, const Rect& part, const glm::vec2& pivot, const glm::vec2& size)
    : _texture(texture), _part(part), _size(size == glm::vec2(0) ? part.Size() : size), _pivot(pivot)
{
}

Sprite* Sprite::Find(std::string_view name)
{
    return Sprites::Get().Find(name);
}

const Ref<Texture>& Sprite::GetTexture() const
{
    // Read empties _file, so this happens once, even if the picture cannot be read and the texture
    // stays null.
    if (!_file.empty())
        Sprites::Get().Read(*this);
    return _texture;
}

Rect Sprite::UvRect() const
{
    // GetTexture has to come before _part is used, since reading the picture fills that in.
    if (!GetTexture())
        return {0, 0, 1, 1};
    // At least 1, so that an empty texture does not divide by zero. Pixels 256 to 512 of 1024
    // become 0.25 to 0.5.
    const glm::vec2 whole = glm::max(glm::vec2(_texture->Size()), glm::vec2(1));
    return Rect::FromCorners(_part.Min() / whole, _part.Max() / whole);
}

} // namespace engine
