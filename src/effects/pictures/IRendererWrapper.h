#pragma once

#include "engine/base/Color.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"

namespace engine
{
class SceneObject;
}

namespace pellmore
{

/// What can be told about a renderer: two are equal while nothing about its look has changed.
struct RendererState
{
    engine::Ref<engine::Material> Material;
    engine::Color Color;
    const engine::Object* Renderer = nullptr;
    engine::Ref<engine::Sprite> Sprite;
    std::size_t Count = 1;
    bool operator==(const RendererState&) const = default;
};

/// Whatever draws an object: one thing to effects.
class IRendererWrapper
{
public:
    virtual ~IRendererWrapper() = default;

    virtual void SetSceneObject(engine::SceneObject& sceneObject) = 0;
    virtual RendererState GetHasCodeWraper() const = 0;
    /// Where the picture lies in its texture: corner and size.
    virtual glm::vec4 GetTextureCoords() const = 0;
    virtual void SetColor(const engine::Color& color) = 0;
    virtual engine::Color GetColor() const = 0;
    virtual void SetMaterial(const engine::Ref<engine::Material>& material) = 0;
    virtual engine::Ref<engine::Material> GetMaterial() const = 0;
    virtual void SetMaterialDefault() = 0;
};

} // namespace pellmore
