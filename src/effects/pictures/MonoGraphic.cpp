/*
 * Passes colour, sprite and tweens on to one RendererWrapper, reached through SetupWraper each
 * time.
 */
#include "effects/pictures/MonoGraphic.h"

#include "engine/describe/TypeDescription.h"

namespace pellmore
{

RendererWrapper& MonoGraphic::SetupWraper()
{
    // The search is repeated at each access while the wrapper is empty, and skipped once a
    // renderer is held.
    if (_wrapper.IsEmpty())
        _wrapper.SetSceneObject(GetSceneObject());
    return _wrapper;
}

engine::Color MonoGraphic::Color()
{
    return SetupWraper().GetColor();
}

void MonoGraphic::SetColor(const engine::Color& color)
{
    SetupWraper().SetColor(color);
}

engine::Ref<engine::Sprite> MonoGraphic::Sprite()
{
    return SetupWraper().GetSprite();
}

void MonoGraphic::SetSprite(const engine::Ref<engine::Sprite>& sprite)
{
    SetupWraper().SetSprite(sprite);
}

engine::TweenHandle MonoGraphic::DOColor(const engine::Color& color, float animationTime)
{
    // Both lambdas go through this component, so it must still exist when they run. The whole
    // colour is written, alpha included.
    return engine::TweenValue<engine::Color>([this] { return Color(); },
                                             [this](const engine::Color& now) { SetColor(now); }, color, animationTime)
        ->SetOwner(this);
}

engine::TweenHandle MonoGraphic::DOFade(float value, float animationTime)
{
    // Only alpha moves: SetAlpha reads the current colour back at each step, so red, green and
    // blue set meanwhile stay.
    return engine::TweenValue<float>([this] { return SetupWraper().GetAlpha(); },
                                     [this](const float& alpha) { SetupWraper().SetAlpha(alpha); }, value,
                                     animationTime)
        ->SetOwner(this);
}

void MonoGraphic::Describe(engine::TypeDescription<MonoGraphic>& type)
{
    type.Method("SetColor", &MonoGraphic::SetColor);
    type.Method("SetSprite", &MonoGraphic::SetSprite);
}

} // namespace pellmore
