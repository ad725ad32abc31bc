/*
 * Turns calls about the look of one object into calls on the renderer that Inicialize found there.
 * Image and RawImage share the path through Graphic() for colour and material, while sprites need
 * a branch for each kind. SetSceneObject has to come first, because the search does nothing
 * without an object.
 */
#include "effects/pictures/RendererWrapper.h"

#include "core/ColorExtensions.h"
#include "effects/materials/SharedMaterial.h"

namespace pellmore
{

void RendererWrapper::SetSceneObject(engine::SceneObject& sceneObject)
{
    _sceneObject = &sceneObject;
    Inicialize();
}

bool RendererWrapper::Inicialize()
{
    if (!_sceneObject)
        return false;
    if (!_image)
        _image = _sceneObject->GetComponent<engine::Image>();
    // Looked for only without an image, so an object that has both is coloured as an image.
    if (!_image && !_spriteRenderer)
        _spriteRenderer = _sceneObject->GetComponent<engine::SpriteRenderer>();
    if (!_image && !_spriteRenderer && !_rawImage)
        _rawImage = _sceneObject->GetComponent<engine::RawImage>();
    return !IsEmpty();
}

engine::Graphic* RendererWrapper::Graphic() const
{
    if (_image)
        return _image.Get();
    return _rawImage.Get();
}

RendererState RendererWrapper::GetHasCodeWraper() const
{
    // Without a renderer this gives a null Renderer, white, no material and no sprite, while Count
    // stays 1.
    const engine::Object* renderer = _spriteRenderer.Get();
    return {GetMaterial(), GetColor(), renderer ? renderer : Graphic(), GetSprite()};
}

glm::vec4 RendererWrapper::GetTextureCoords() const
{
    const engine::Ref<engine::Sprite> sprite = GetSprite();
    // The whole texture also stands for raw images, since GetSprite gives null for them.
    if (!sprite || !sprite->GetTexture())
        return {0, 0, 1, 1};
    const engine::Rect part = sprite->UvRect();
    return {part.x, part.y, part.width, part.height};
}

void RendererWrapper::SetColor(const engine::Color& color)
{
    if (engine::Graphic* graphic = Graphic())
        graphic->SetColor(color);
    else if (_spriteRenderer)
        _spriteRenderer->Color = color;
}

engine::Color RendererWrapper::GetColor() const
{
    if (const engine::Graphic* graphic = Graphic())
        return graphic->GetColor();
    return _spriteRenderer ? _spriteRenderer->Color : engine::Color::White();
}

float RendererWrapper::GetAlpha() const
{
    // GetColor falls back to white when empty, so that case is caught first.
    return IsEmpty() ? 0 : GetColor().a;
}

void RendererWrapper::SetAlpha(float alpha)
{
    // The other channels are read back and kept: (1, 0.5, 0, 1) with alpha 0.25 becomes (1, 0.5,
    // 0, 0.25).
    SetColor(vexa::WithA(GetColor(), alpha));
}

void RendererWrapper::SetMaterial(const engine::Ref<engine::Material>& material)
{
    if (engine::Graphic* graphic = Graphic())
        graphic->SetMaterial(material);
    else if (_spriteRenderer)
        _spriteRenderer->SetSharedMaterial(material);
}

engine::Ref<engine::Material> RendererWrapper::GetMaterial() const
{
    if (const engine::Graphic* graphic = Graphic())
        return graphic->GetMaterial();
    return _spriteRenderer ? _spriteRenderer->SharedMaterial() : nullptr;
}

void RendererWrapper::SetMaterialDefault()
{
    // Only a sprite renderer gets the shared ALPHA material; a graphic gets null.
    SetMaterial(_spriteRenderer ? SharedMaterial::Instance().ALPHA : nullptr);
}

engine::Ref<engine::Sprite> RendererWrapper::GetSprite() const
{
    if (_image)
        return _image->GetSprite();
    return _spriteRenderer ? _spriteRenderer->Sprite : nullptr;
}

void RendererWrapper::SetSprite(const engine::Ref<engine::Sprite>& sprite)
{
    // A raw image takes just the texture: the sprite's UvRect is not passed on, and GetSprite
    // still gives null afterwards.
    if (_image)
        _image->SetSprite(sprite);
    else if (_spriteRenderer)
        _spriteRenderer->Sprite = sprite;
    else if (_rawImage)
        _rawImage->SetTexture(sprite ? sprite->GetTexture() : nullptr);
}

} // namespace pellmore
