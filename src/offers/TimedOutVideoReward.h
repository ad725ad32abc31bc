#pragma once

#include "economy/rewards/ARewardDisplay.h"
#include "economy/rewards/CurrencyRewards.h"
#include "services/adverts/VideoButton.h"
#include "services/timers/BaseTimerController.h"
#include "view/windows/WindowDefinition.h"

namespace skarn
{

/// A reward for a video, once until its timer has run out.
class TimedOutVideoReward : public vexa::ParentViewBehaviour
{
public:
    engine::Ref<skarn::VideoButton> VideoButton;
    engine::Ref<vexa::BaseTimerController> TimerController;
    /// Seconds.
    std::int32_t TimerDuration = 0;
    engine::Ref<vexa::ARewardDisplay> RewardsDisplay;
    engine::Ref<vexa::WindowDefinition> ClaimWindow;

    const vexa::CurrencyMultiRewardDefinition& RewardDefinition() const { return _rewardDefinition; }
    void SetRewardPreset(const vexa::CurrencyMultiRewardDefinition& reward);

    static void Describe(engine::TypeDescription<TimedOutVideoReward>& type);

protected:
    void OnCreated() override;

private:
    void OnVideoWatchResult(bool watched);
    void OnTimerStateChange(vexa::TimerState) { VideoButton->SetIsRewardReady(!TimerController->IsActive()); }
    /// A new one for the next video.
    void PrepareReward();

    vexa::CurrencyMultiRewardDefinition _rewardDefinition;
};

} // namespace skarn
