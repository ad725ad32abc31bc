#include "offers/TimedOutVideoReward.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "money/exchange/ClaimReward.h"

namespace skarn
{

void TimedOutVideoReward::Describe(engine::TypeDescription<TimedOutVideoReward>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("VideoButton", &TimedOutVideoReward::VideoButton);
    type.Field("TimerController", &TimedOutVideoReward::TimerController);
    type.Field("TimerDuration", &TimedOutVideoReward::TimerDuration);
    type.Field("RewardDefinition", &TimedOutVideoReward::_rewardDefinition);
    type.Field("RewardsDisplay", &TimedOutVideoReward::RewardsDisplay);
    type.Field("ClaimWindow", &TimedOutVideoReward::ClaimWindow);
}

void TimedOutVideoReward::OnCreated()
{
    ParentViewBehaviour::OnCreated();
    if (VideoButton)
        VideoButton->SignalVideoWatchResult.Add(this, &TimedOutVideoReward::OnVideoWatchResult);
    if (VideoButton && TimerController)
        TimerController->SignalOnTimerStateChange().Add(this, &TimedOutVideoReward::OnTimerStateChange);
    PrepareReward();
}

void TimedOutVideoReward::SetRewardPreset(const vexa::CurrencyMultiRewardDefinition& reward)
{
    _rewardDefinition = reward;
    PrepareReward();
}

void TimedOutVideoReward::PrepareReward()
{
    const vexa::RewardHandle reward = _rewardDefinition.CreateReward();
    const auto startTimer = [id = TimerController ? TimerController->TimerID() : "", seconds = TimerDuration]
    {
        if (auto* timers = vexa::AGame::Service<vexa::ITimerManager>(); timers && !id.empty())
            timers->CreateTimer(id, static_cast<float>(seconds));
    };
    if (VideoButton)
        VideoButton->SetReward(reward, startTimer);
    if (RewardsDisplay)
        RewardsDisplay->SetReward(reward);
}

void TimedOutVideoReward::OnVideoWatchResult(bool watched)
{
    if (!watched)
        return;
    ClaimReward(VideoButton->Reward(), ClaimWindow.Get(),
                RewardsDisplay ? RewardsDisplay.Get() : static_cast<Component*>(this));
    PrepareReward();
}

} // namespace skarn
