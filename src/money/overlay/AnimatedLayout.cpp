/*
 * Moves an element of a row between an out pose (no size, transparent, at height MoveDeltaY) and
 * an in pose (PreferredSize, opaque, at height 0). A slide is one sequence of three tweens, on
 * position, alpha and the size of a LayoutElement, which OnCreated gets or adds before it sets the
 * out pose. Both directions hand their sequence to Play.
 */
#include "money/overlay/AnimatedLayout.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"
#include "engine/object/SceneObject.h"

using engine::Ease;

namespace skarn
{

void AnimatedLayout::Describe(engine::TypeDescription<AnimatedLayout>& type)
{
    type.Field("FadeGroup", &AnimatedLayout::FadeGroup);
    type.Field("AnimatedTransform", &AnimatedLayout::AnimatedTransform);
    type.Field("PreferredSize", &AnimatedLayout::PreferredSize);
    type.Field("AnimateInDuration", &AnimatedLayout::AnimateInDuration);
    type.Field("AnimateOutDuration", &AnimatedLayout::AnimateOutDuration);
    type.Field("SizeAnimationDelay", &AnimatedLayout::SizeAnimationDelay);
    type.Field("FadeAnimationRatio", &AnimatedLayout::FadeAnimationRatio);
    type.Field("MoveDeltaY", &AnimatedLayout::MoveDeltaY);
}

void AnimatedLayout::OnCreated()
{
    _sizeElement = &GetSceneObject().GetOrAddComponent<engine::LayoutElement>();
    SetOut();
}

// A running slide is killed first, or its tweens would write over the pose that is set here.
void AnimatedLayout::SetOut()
{
    if (_currentSequence)
        _currentSequence->Kill();
    _sizeElement->SetPreferredSize({0, 0});
    FadeGroup->SetAlpha(0);
    AnimatedTransform->SetAnchoredPosition({AnimatedTransform->AnchoredPosition().x, MoveDeltaY});
}

void AnimatedLayout::AnimateIn(engine::Delegate<> onDone)
{
    auto sequence = engine::TweenSequence::Make();
    const float x = AnimatedTransform->AnchoredPosition().x;
    const float fade = AnimateOutDuration * FadeAnimationRatio;
    sequence->Append(
        engine::TweenAnchoredPosition(*AnimatedTransform, {x, 0}, AnimateInDuration)->SetEase(Ease::OutQuad));
    sequence->Insert(AnimateOutDuration - fade, engine::TweenAlpha(*FadeGroup, 1, fade));
    // The row opens faster than the element slides: with the defaults in 0.5 - 0.2 = 0.3 seconds.
    // SizeAnimationDelay has to stay below both durations, or no time is left for the size.
    sequence->Insert(0, engine::TweenPreferredSize(*_sizeElement, PreferredSize, AnimateInDuration - SizeAnimationDelay)
                            ->SetEase(Ease::InOutQuad));
    Play(std::move(sequence), std::move(onDone));
}

void AnimatedLayout::AnimateOut(engine::Delegate<> onDone)
{
    auto sequence = engine::TweenSequence::Make();
    const float x = AnimatedTransform->AnchoredPosition().x;
    sequence->Append(
        engine::TweenAnchoredPosition(*AnimatedTransform, {x, MoveDeltaY}, AnimateOutDuration)->SetEase(Ease::InQuad));
    sequence->Insert(0, engine::TweenAlpha(*FadeGroup, 0, AnimateOutDuration * FadeAnimationRatio));
    // With the defaults the element is transparent after 0.25 seconds, while the row closes from
    // 0.2 to 0.5 and so ends together with the slide.
    sequence->Insert(SizeAnimationDelay,
                     engine::TweenPreferredSize(*_sizeElement, {0, 0}, AnimateOutDuration - SizeAnimationDelay)
                         ->SetEase(Ease::InOutQuad));
    Play(std::move(sequence), std::move(onDone));
}

void AnimatedLayout::Play(std::shared_ptr<engine::TweenSequence> sequence, engine::Delegate<> onDone)
{
    // Two sequences at once would both write position, alpha and size.
    if (_currentSequence)
        _currentSequence->Kill();
    // Money is shown above a game that stands still, too.
    _currentSequence = sequence->SetUnscaledTime()->SetOwner(this);
    _currentSequence->OnComplete.Add(std::move(onDone));
}

} // namespace skarn
