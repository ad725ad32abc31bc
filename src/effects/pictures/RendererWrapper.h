#pragma once

#include "effects/pictures/IRendererWrapper.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Image.h"

namespace pellmore
{

/// What draws this one object: an image of the interface, a sprite of the world or a raw image, the first one found.
/// Without any, reading gives neutral values and writing does nothing.
class RendererWrapper : public IRendererWrapper
{
public:
    void SetSceneObject(engine::SceneObject& sceneObject) override;
    RendererState GetHasCodeWraper() const override;
    glm::vec4 GetTextureCoords() const override;
    void SetColor(const engine::Color& color) override;
    engine::Color GetColor() const override;
    void SetMaterial(const engine::Ref<engine::Material>& material) override;
    engine::Ref<engine::Material> GetMaterial() const override;
    void SetMaterialDefault() override;

    /// Looks for a renderer when there is none, or no more. False when there is none.
    bool Inicialize();
    engine::Ref<engine::Sprite> GetSprite() const;
    void SetSprite(const engine::Ref<engine::Sprite>& sprite);
    /// 0 without a renderer.
    float GetAlpha() const;
    void SetAlpha(float alpha);

    bool IsEmpty() const { return !_image && !_spriteRenderer && !_rawImage; }
    bool IsImage() const { return static_cast<bool>(_image); }
    bool IsSpriteRenderer() const { return static_cast<bool>(_spriteRenderer); }
    bool IsRawImage() const { return static_cast<bool>(_rawImage); }

private:
    engine::Graphic* Graphic() const;

    engine::Ref<engine::SceneObject> _sceneObject;
    engine::Ref<engine::Image> _image;
    engine::Ref<engine::SpriteRenderer> _spriteRenderer;
    engine::Ref<engine::RawImage> _rawImage;
};

} // namespace pellmore
