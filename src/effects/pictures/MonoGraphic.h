#pragma once

#include "effects/pictures/RendererWrapper.h"
#include "engine/motion/Tween.h"

namespace pellmore
{

/// Lets buttons, events and clips change what draws its object, whatever that is.
class MonoGraphic : public engine::Component
{
public:
    engine::Color Color();
    void SetColor(const engine::Color& color);
    engine::Ref<engine::Sprite> Sprite();
    void SetSprite(const engine::Ref<engine::Sprite>& sprite);

    engine::TweenHandle DOColor(const engine::Color& color, float animationTime);
    engine::TweenHandle DOFade(float value, float animationTime);

    static void Describe(engine::TypeDescription<MonoGraphic>& type);

private:
    /// Also finds a renderer that was added later.
    RendererWrapper& SetupWraper();
    void OnCreated() override { SetupWraper(); }

    RendererWrapper _wrapper;
};

} // namespace pellmore
