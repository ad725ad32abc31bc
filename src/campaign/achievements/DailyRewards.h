#pragma once

#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/ui/widgets/Button.h"
#include "services/timers/TimerView.h"
#include "view/controls/Toggles.h"
#include "view/windows/WindowManager.h"

namespace skarn
{

enum class ResetModes
{
    /// So many seconds after the last one.
    Timeout,
    /// At an hour of the player's day, or of the world's.
    SpecificLocalTime,
    SpecificGlobalTime
};

class IDailyRewardsManager
{
public:
    virtual ~IDailyRewardsManager() = default;
    virtual vexa::BaseTimerController* DailyTimer() const = 0;
    /// A reward waits.
    virtual bool Claimable() const = 0;
    engine::Signal<bool> OnClaimStateChangeSignal;
};

/// Base of a service that hands out one reward after the other, with a wait between two. Who derives it keeps the
/// place in the list and the time of the last claim.
class ADailyRewardsManager : public vexa::AServiceManager<IDailyRewardsManager>, public IDailyRewardsManager
{
public:
    engine::Ref<vexa::BaseTimerController> Timer;
    ResetModes ResetMode = ResetModes::Timeout;
    // In seconds. Without an initial wait the first reward is there at once.
    float InitialTimerDuration = 900;
    float TimerDuration = 79200;
    std::int32_t ResetHour = 0;
    /// In this order, then again from the first.
    std::vector<std::shared_ptr<vexa::IRewardDefinition>> DailyRewards;

    vexa::BaseTimerController* DailyTimer() const override { return Timer.Get(); }
    bool Claimable() const override { return _claimable; }
    /// Null when there are none.
    vexa::RewardHandle CurrentReward();
    /// Pays silently: `updated` is for whoever shows it. False when nothing waits or it cannot be paid.
    bool ClaimReward(vexa::UpdatedCurrencies& updated, float multiplier = 1);

    static void Describe(engine::TypeDescription<ADailyRewardsManager>& type);

protected:
    virtual std::int32_t RewardIndex() const = 0;
    virtual void SetRewardIndex(std::int32_t index) = 0;
    /// Local ticks.
    virtual void SetRewardOpenedTicks(std::int64_t ticks) = 0;
    virtual void Save() = 0;

    void OnStarted() override { ValidateIndex(); }
    void OnEnabled() override;
    void OnDisabled() override;
    /// The base begins the next wait.
    virtual void OnRewardClaimed(const vexa::UpdatedCurrencies& updated, float multiplier);

private:
    /// After the last reward, or when the list has become shorter, the first comes again. False when there are none.
    bool ValidateIndex();
    void SetClaimable(bool claimable);
    void OnTimerState(vexa::TimerState state);
    void RestartTimer();

    bool _claimable = false;
    engine::Connections _listening;
};

/// Opens the window of the daily rewards, and tells when one waits.
class DailyRewardNotificationButton : public vexa::ParentViewBehaviour
{
public:
    engine::Ref<engine::Button> Button;
    engine::Ref<vexa::TimerView> TimerView;
    engine::Ref<vexa::AToggleableBehaviour> ClaimableToggle;
    engine::Ref<vexa::WindowDefinition> DailyRewardsWindow;

    static void Describe(engine::TypeDescription<DailyRewardNotificationButton>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void OnClick();

    engine::Connections _listening;
};

} // namespace skarn
