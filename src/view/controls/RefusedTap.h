#pragma once

#include "engine/content/WiredEvent.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Pointers.h"
#include "foundation/sounds/SoundPlayer.h"

namespace engine
{
class Button;
class RectTransform;
} // namespace engine

namespace vexa
{

/// Answers a tap on what can't be used now, so that nobody thinks it was not felt: a small shake and a low sound. The
/// button on the same object refuses while it is not interactable; one that knows better calls `Refuse`.
class RefusedTap : public SoundPlayer, public engine::IPointerPressHandler, public engine::IPointerClickHandler
{
public:
    /// What shakes; the whole object when none is set.
    engine::Ref<engine::RectTransform> Shaken;
    /// For who can say why.
    engine::WiredEvent<> OnRefused;

    RefusedTap();

    void Refuse();
    void OnPointerDown(const engine::PointerEvent& pointer) override {}
    void OnPointerUp(const engine::PointerEvent& pointer, bool inside) override;
    void OnPointerClick(const engine::PointerEvent& pointer) override;

    static void Describe(engine::TypeDescription<RefusedTap>& type);

private:
    void MoveTo(float aside);

    /// When the finger left it: what the click then does may turn the button grey.
    bool _isGrey = false;
    engine::TweenHandle _shake;
    float _aside = 0;
};

} // namespace vexa
