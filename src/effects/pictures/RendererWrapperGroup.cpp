/*
 * Keeps a flat list of the texts, images, raw images and sprite renderers on and below one object,
 * and passes writes on to its entries. Reads of colour and material are answered by the first
 * entry, which is why Inicialize moves the object's own renderer to the front. The list is a
 * snapshot: setters and getters do not search again. Each entry remembers its colour from the time
 * it was collected, for SetMaterialDefault to give back.
 */
#include "effects/pictures/RendererWrapperGroup.h"

#include "core/ColorExtensions.h"
#include "effects/materials/SharedMaterial.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <algorithm>

namespace pellmore
{

const engine::Component* RendererWrapperGroup::RendererPair::Renderer() const
{
    if (Graphic)
        return Graphic.Get();
    return SpriteRenderer.Get();
}

void RendererWrapperGroup::RendererPair::SetColor(const engine::Color& color) const
{
    if (Graphic)
        Graphic->SetColor(color);
    else if (SpriteRenderer)
        SpriteRenderer->Color = color;
}

engine::Color RendererWrapperGroup::RendererPair::GetColor() const
{
    if (Graphic)
        return Graphic->GetColor();
    return SpriteRenderer ? SpriteRenderer->Color : engine::Color::White();
}

void RendererWrapperGroup::RendererPair::SetMaterial(const engine::Ref<engine::Material>& material) const
{
    // A text fails the first test and has no SpriteRenderer for the second, so its material stays
    // untouched.
    if (Graphic && !IsText)
        Graphic->SetMaterial(material);
    else if (SpriteRenderer)
        SpriteRenderer->SetSharedMaterial(material);
}

engine::Ref<engine::Material> RendererWrapperGroup::RendererPair::GetMaterial() const
{
    if (Graphic)
        return Graphic->GetMaterial();
    return SpriteRenderer ? SpriteRenderer->SharedMaterial() : nullptr;
}

void RendererWrapperGroup::RendererPair::SetMaterialDefault() const
{
    if (Graphic)
        Graphic->SetMaterial(nullptr);
    else if (SpriteRenderer)
        SpriteRenderer->SetSharedMaterial(SharedMaterial::Instance().ALPHA);
}

void RendererWrapperGroup::SetSceneObject(engine::SceneObject& sceneObject)
{
    _sceneObject = &sceneObject;
    Inicialize();
}

template <class T>
void RendererWrapperGroup::Collect(bool isText)
{
    for (T* found : _sceneObject->GetComponentsInChildren<T>())
    {
        RendererPair pair;
        pair.IsText = isText;
        // Chosen at compile time, so each entry has exactly one of the two references filled.
        if constexpr (std::derived_from<T, engine::Graphic>)
            pair.Graphic = found;
        else
            pair.SpriteRenderer = found;
        // Must follow the assignment above, because GetColor asks the stored renderer and would
        // give white without one.
        pair.DefaultColor = pair.GetColor();
        _renderers.push_back(pair);
    }
}

void RendererWrapperGroup::Inicialize()
{
    // Starting from an empty list keeps a repeated call from adding the same renderers twice.
    _renderers.clear();
    if (!_sceneObject)
        return;
    // This order decides who answers reads when the object draws nothing itself: the first label,
    // else the first image, raw image or sprite renderer.
    Collect<engine::Label>(true);
    Collect<engine::Image>(false);
    Collect<engine::RawImage>(false);
    Collect<engine::SpriteRenderer>(false);

    const auto own = std::ranges::find_if(_renderers, [&](const RendererPair& pair)
                                          { return &pair.Renderer()->GetSceneObject() == _sceneObject.Get(); });
    // Only two entries change places: [a, b, own] becomes [own, b, a]. An empty list gives end(),
    // so front() is not reached then.
    if (own != _renderers.end())
        std::swap(*own, _renderers.front());
    // Ignored renderers are collected first and dropped here, so that they lose a material the
    // group gave them earlier.
    std::erase_if(_renderers,
                  [&](const RendererPair& pair)
                  {
                      if (!IsIgnored(pair))
                          return false;
                      pair.SetMaterialDefault();
                      pair.SetColor(pair.DefaultColor);
                      return true;
                  });
}

bool RendererWrapperGroup::IsIgnored(const RendererPair& pair) const
{
    // Compares the renderer's own object and not its ancestors, so children of an ignored object
    // stay in the group.
    return std::ranges::any_of(IgnoringSceneObjects, [&](const engine::Ref<engine::SceneObject>& object)
                               { return object == &pair.Renderer()->GetSceneObject(); });
}

RendererState RendererWrapperGroup::GetHasCodeWraper() const
{
    // Describes the first entry, but Count also makes two states differ when the number of
    // renderers has changed.
    return {GetMaterial(), GetColor(), _renderers.empty() ? nullptr : _renderers.front().Renderer(), nullptr,
            _renderers.size()};
}

void RendererWrapperGroup::SetColor(const engine::Color& color)
{
    for (const RendererPair& pair : _renderers)
        pair.SetColor(color);
}

void RendererWrapperGroup::SetAlpha(float alpha)
{
    // Alpha is replaced, not multiplied: entries at 0.5 and 1 both end at 0.3 when 0.3 is set.
    // Each keeps its own red, green and blue.
    for (const RendererPair& pair : _renderers)
        pair.SetColor(vexa::WithA(pair.GetColor(), alpha));
}

engine::Color RendererWrapperGroup::GetColor() const
{
    return _renderers.empty() ? engine::Color::White() : _renderers.front().GetColor();
}

void RendererWrapperGroup::SetMaterial(const engine::Ref<engine::Material>& material)
{
    for (const RendererPair& pair : _renderers)
        pair.SetMaterial(material);
}

engine::Ref<engine::Material> RendererWrapperGroup::GetMaterial() const
{
    return _renderers.empty() ? nullptr : _renderers.front().GetMaterial();
}

void RendererWrapperGroup::SetMaterialDefault()
{
    for (const RendererPair& pair : _renderers)
        pair.SetMaterialDefault();
    // DefaultColor holds alpha as well, so this undoes both SetColor and SetAlpha.
    for (const RendererPair& pair : _renderers)
        pair.SetColor(pair.DefaultColor);
}

} // namespace pellmore
