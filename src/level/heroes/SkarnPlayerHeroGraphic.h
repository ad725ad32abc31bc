#pragma once

#include "engine/motion/Animator.h"
#include "hexmap/graphics/MapGraphics.h"

namespace skarn
{

class SkarnPlayerHeroUnit;

/// The hero's model on the map and what it can play.
class SkarnPlayerHeroGraphic : public vexa::AMapEntityGraphic<SkarnPlayerHeroUnit>
{
public:
    engine::Ref<engine::Animator> CharacterAnimator;

    using AMapEntityGraphic::UpdateState;
    void UpdateState(SkarnPlayerHeroUnit& hero) override;
    void Destroy() override {}

    void Pause(bool paused);
    void SetAnimationScale(float scale);
    void TriggerChangeHeightAnimation() { Trigger("ChangeHeight"); }
    void TriggerChangeBiomeAnimation() { Trigger("ChangeBiome"); }
    void TriggerWinAnimation() { Trigger("Victory"); }
    void TriggerLostAnimation() { Trigger("Lost"); }
    /// All particles on the model play too.
    void TriggerCastSpellAnimation();

private:
    void Trigger(const char* name);
};

} // namespace skarn
