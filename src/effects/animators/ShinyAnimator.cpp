/*
 * Sweeps a light over a picture by feeding a texture, a colour and a position into the material of
 * a DynamicMaterial. UpdateProgress switches the shiny state, reapplies all settings when the
 * renderer's state has changed, and otherwise writes just the two values that move. ShinyShared
 * holds the built-in textures, against which ChooseTexture tells a designer's own.
 */
#include "effects/animators/ShinyAnimator.h"

#include "engine/base/Context.h"
#include "engine/content/Content.h"
#include "engine/describe/TypeDescription.h"

namespace pellmore
{

ShinyShared::ShinyShared()
{
    const auto load = [](const char* name)
    {
        engine::Ref<engine::Texture> texture = engine::Content::Get().Find<engine::Texture>(name);
        if (texture)
            texture->SetWrap(engine::TextureWrap::Repeat);
        return texture;
    };
    CLASSIC = load("ShinyClassic");
    LEFT = load("ShinyLeft");
    TOP = load("ShinyTop");
    CENTER = load("ShinyCenter");
}

ShinyShared& ShinyShared::Instance()
{
    return engine::Context::Get<ShinyShared>();
}

bool ShinyShared::IsInDatabase(const engine::Ref<engine::Texture>& texture) const
{
    // An empty reference counts as unknown; without the first test it would match a built-in
    // texture that was not found.
    return texture && (texture == CLASSIC || texture == LEFT || texture == TOP || texture == CENTER);
}

const engine::Ref<engine::Texture>& ShinyShared::GetTexture(ShinyType type) const
{
    switch (type)
    {
    case ShinyType::CLASSIC:
        return CLASSIC;
    case ShinyType::LEFT:
        return LEFT;
    case ShinyType::TOP:
        return TOP;
    // CUSTOM has no texture here and ends at CENTER. ChooseTexture handles that type itself and
    // does not ask for it.
    case ShinyType::CENTER:
    case ShinyType::CUSTOM:
        break;
    }
    return CENTER;
}

void ShinyAnimator::OnEnabled()
{
    // Tried again at each enabling until one is found, so a DynamicMaterial added later still
    // counts.
    if (!_material)
        _material = GetSceneObject().GetComponent<DynamicMaterial>();
    TimeAnimatorEngine::OnEnabled();
}

void ShinyAnimator::SetAllValues()
{
    ChooseTexture();
    if (!_material)
        return;
    // Comes before SetTexture, because it gives the wrapper the material that the other setters
    // write to.
    _shiny.SetSettings(_material->GetOwnMaterial(), Settings, ShinyColor.At(ProgressValue()),
                       _material->GetRendererWrapper().GetTextureCoords());
    _shiny.SetTexture(ShinyTexture);
}

/// A texture of the designer's own switches to CUSTOM; one of the other types puts its own texture back.
void ShinyAnimator::ChooseTexture()
{
    const ShinyShared& shared = ShinyShared::Instance();
    const bool isKnown = shared.IsInDatabase(ShinyTexture);
    // On a fresh component the type is CLASSIC while ShinyTexture and `_customTexture` are both
    // empty. They compare equal, so the built-in texture is put in.
    if (ShinyType == pellmore::ShinyType::CUSTOM)
    {
        if (!isKnown && ShinyTexture)
            _customTexture = ShinyTexture;
        // Coming from a built-in type, this brings back the texture that was remembered before.
        ShinyTexture = _customTexture;
    }
    else if (isKnown || ShinyTexture == _customTexture)
        ShinyTexture = shared.GetTexture(ShinyType);
    else
    {
        ShinyType = pellmore::ShinyType::CUSTOM;
        _customTexture = ShinyTexture;
    }
}

void ShinyAnimator::UpdateProgress(float progressValue, bool turnOff)
{
    if (!_material || !_material->IsActiveAndEnabled())
        return;
    // Equality means the material is in the wrong state: not shiny while it should be, or shiny
    // while turning off. The refresh thus runs only on a change.
    if (_material->Shiny() == turnOff)
    {
        _material->SetShiny(!turnOff);
        // The new material gets its values before anybody sees it.
        _material->Refresh();
    }
    if (turnOff)
        return;
    // Another picture lies elsewhere in its texture, and other colours may need another material.
    const RendererState state = _material->GetRendererWrapper().GetHasCodeWraper();
    if (state != _lastState)
    {
        _lastState = state;
        SetAllValues();
    }
    _shiny.SetColorShiny(ShinyColor.At(progressValue));
    // With ShinyMove (1.18, 0), progress 0.5 puts the light at 0.59. Nothing is clamped, so
    // progress beyond 0 to 1 carries it past the ends.
    _shiny.SetDistortion(glm::mix(ShinyMove.x, ShinyMove.y, progressValue));
}

void ShinyAnimator::Describe(engine::TypeDescription<ShinyAnimator>& type)
{
    type.Extends<TimeAnimatorEngine>();
    type.Field("ShinyType", &ShinyAnimator::ShinyType);
    type.Field("ShinyTexture", &ShinyAnimator::ShinyTexture);
    type.Field("ShinyMove", &ShinyAnimator::ShinyMove);
    type.Field("ShinyColor", &ShinyAnimator::ShinyColor);
    type.Field("Settings", &ShinyAnimator::Settings);
}

} // namespace pellmore
