#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/RectTransform.h"

namespace skarn
{

/// Slides something into a row and out of it again; its neighbours make room. It is out at first.
class AnimatedLayout : public engine::Component
{
public:
    engine::Ref<engine::CanvasGroup> FadeGroup;
    engine::Ref<engine::RectTransform> AnimatedTransform;
    /// The room that it takes in the row.
    glm::vec2 PreferredSize{0};
    float AnimateInDuration = 0.5f;
    float AnimateOutDuration = 0.5f;
    float SizeAnimationDelay = 0.2f;
    /// The share of the time that it takes to appear.
    float FadeAnimationRatio = 0.5f;
    /// How much higher it is when it is out.
    float MoveDeltaY = 100;

    // `onDone` is dropped when another slide begins before it is there.

    void AnimateIn(engine::Delegate<> onDone);
    void AnimateOut(engine::Delegate<> onDone);
    /// Without a slide.
    void SetOut();

    static void Describe(engine::TypeDescription<AnimatedLayout>& type);

private:
    void OnCreated() override;
    void Play(std::shared_ptr<engine::TweenSequence> sequence, engine::Delegate<> onDone);

    engine::Ref<engine::LayoutElement> _sizeElement;
    engine::TweenHandle _currentSequence;
};

} // namespace skarn
