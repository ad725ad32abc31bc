#pragma once

#include "effects/pictures/IRendererWrapper.h"

#include <vector>

namespace engine
{
class Component;
class Graphic;
class SpriteRenderer;
} // namespace engine

namespace pellmore
{

/// Everything that is drawn on an object and below it, texts too. What comes later belongs to it once it is initialised
/// again.
class RendererWrapperGroup : public IRendererWrapper
{
public:
    /// What is drawn by these objects themselves is left out.
    std::vector<engine::Ref<engine::SceneObject>> IgnoringSceneObjects;

    void SetSceneObject(engine::SceneObject& sceneObject) override;
    RendererState GetHasCodeWraper() const override;
    glm::vec4 GetTextureCoords() const override { return {0, 0, 1, 1}; }
    void SetColor(const engine::Color& color) override;
    /// Of the object's own renderer, else of the first text or picture below it.
    engine::Color GetColor() const override;
    /// Texts keep theirs.
    void SetMaterial(const engine::Ref<engine::Material>& material) override;
    engine::Ref<engine::Material> GetMaterial() const override;
    /// Colours come back too.
    void SetMaterialDefault() override;

    void Inicialize();
    void SetAlpha(float alpha);

private:
    /// One renderer with the colour that it had at first.
    struct RendererPair
    {
        engine::Color DefaultColor;
        engine::Ref<engine::Graphic> Graphic;
        engine::Ref<engine::SpriteRenderer> SpriteRenderer;
        bool IsText = false;

        const engine::Component* Renderer() const;
        void SetColor(const engine::Color& color) const;
        engine::Color GetColor() const;
        void SetMaterial(const engine::Ref<engine::Material>& material) const;
        engine::Ref<engine::Material> GetMaterial() const;
        void SetMaterialDefault() const;
    };
    template <class T>
    void Collect(bool isText);
    bool IsIgnored(const RendererPair& pair) const;

    engine::Ref<engine::SceneObject> _sceneObject;
    std::vector<RendererPair> _renderers;
};

} // namespace pellmore
