#include "campaign/achievements/DailyRewards.h"

#include "economy/rewards/CurrencyRewards.h"
#include "engine/describe/TypeDescription.h"
#include "services/timers/TimerPreset.h"

using vexa::TimerState;

namespace skarn
{

void ADailyRewardsManager::Describe(engine::TypeDescription<ADailyRewardsManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("Timer", &ADailyRewardsManager::Timer);
    type.Field("ResetMode", &ADailyRewardsManager::ResetMode);
    type.Field("InitialTimerDuration", &ADailyRewardsManager::InitialTimerDuration);
    type.Field("TimerDuration", &ADailyRewardsManager::TimerDuration);
    type.Field("ResetHour", &ADailyRewardsManager::ResetHour);
    type.Field("DailyRewards", &ADailyRewardsManager::DailyRewards);
}

bool ADailyRewardsManager::ValidateIndex()
{
    if (!DailyRewards.empty() && static_cast<std::uint32_t>(RewardIndex()) >= DailyRewards.size())
    {
        SetRewardIndex(0);
        Save();
    }
    return !DailyRewards.empty();
}

vexa::RewardHandle ADailyRewardsManager::CurrentReward()
{
    return ValidateIndex() ? DailyRewards[static_cast<std::size_t>(RewardIndex())]->CreateReward() : nullptr;
}

bool ADailyRewardsManager::ClaimReward(vexa::UpdatedCurrencies& updated, float multiplier)
{
    const vexa::RewardHandle reward = _claimable ? CurrentReward() : nullptr;
    auto* claimer = vexa::AGame::Service<vexa::IGlobalCurrencyClaimer>();
    if (!reward || !claimer)
        return false;
    if (multiplier != 1)
        vexa::MultiplyCurrencies(reward, multiplier, true);
    if (!claimer->TryClaimSilently(*reward, true, updated))
        return false;
    SetRewardIndex(RewardIndex() + 1);
    ValidateIndex();
    OnRewardClaimed(updated, multiplier);
    return true;
}

void ADailyRewardsManager::OnRewardClaimed(const vexa::UpdatedCurrencies&, float)
{
    RestartTimer();
    if (const auto* timers = vexa::AGame::Service<vexa::ITimerManager>())
        SetRewardOpenedTicks(timers->GetCurrentLocalTicks());
    Save();
}

void ADailyRewardsManager::OnEnabled()
{
    _listening.Add(Timer->SignalOnTimerStateChange(), this, &ADailyRewardsManager::OnTimerState);
    OnTimerState(Timer->State());
}

void ADailyRewardsManager::OnDisabled()
{
    _listening.Clear();
}

void ADailyRewardsManager::OnTimerState(TimerState state)
{
    // There has been no reward yet.
    const bool isNew = state == TimerState::NotRunning;
    SetClaimable(state == TimerState::Expired || (isNew && InitialTimerDuration <= 0));
    if (isNew && InitialTimerDuration > 0)
        Timer->StartTimer(InitialTimerDuration);
}

void ADailyRewardsManager::RestartTimer()
{
    const auto* timers = vexa::AGame::Service<vexa::ITimerManager>();
    if (ResetMode == ResetModes::Timeout || !timers)
        return Timer->StartTimer(TimerDuration);
    const engine::DateTime now = ResetMode == ResetModes::SpecificLocalTime ? timers->GetCurrentLocalDateTime()
                                                                            : timers->GetCurrentUtcDateTime();
    Timer->StartTimer(vexa::TimerUtils::GetExpirationDurationForHour(now, ResetHour).TotalSeconds());
}

void ADailyRewardsManager::SetClaimable(bool claimable)
{
    if (claimable != std::exchange(_claimable, claimable))
        OnClaimStateChangeSignal.Dispatch(claimable);
}

// --- DailyRewardNotificationButton ---

void DailyRewardNotificationButton::Describe(engine::TypeDescription<DailyRewardNotificationButton>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("Button", &DailyRewardNotificationButton::Button);
    type.Field("TimerView", &DailyRewardNotificationButton::TimerView);
    type.Field("ClaimableToggle", &DailyRewardNotificationButton::ClaimableToggle);
    type.Field("DailyRewardsWindow", &DailyRewardNotificationButton::DailyRewardsWindow);
}

void DailyRewardNotificationButton::OnShow()
{
    ParentViewBehaviour::OnShow();
    _listening.Add(Button->OnClick, this, &DailyRewardNotificationButton::OnClick);
    auto* rewards = vexa::AGame::Service<IDailyRewardsManager>();
    if (!rewards)
        return;
    TimerView->SetBaseTimerController(rewards->DailyTimer());
    _listening.Add(rewards->OnClaimStateChangeSignal, ClaimableToggle.Get(), &vexa::AToggleableBehaviour::SetState);
    ClaimableToggle->SetState(rewards->Claimable());
}

void DailyRewardNotificationButton::OnHide()
{
    _listening.Clear();
    ParentViewBehaviour::OnHide();
}

void DailyRewardNotificationButton::OnClick()
{
    if (auto* windows = vexa::AGame::Service<vexa::WindowManager>())
        windows->OpenWindowOnRoot(DailyRewardsWindow.Get());
}

} // namespace skarn
