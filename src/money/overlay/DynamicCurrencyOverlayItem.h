#pragma once

#include "money/flyins/AChunksManager.h"
#include "money/overlay/AnimatedLayout.h"
#include "money/overlay/CurrencyOverlay.h"
#include "services/timers/TimerListener.h"
#include "view/controls/Toggles.h"

namespace skarn
{

/// A currency that slides in when somebody asks for it or when money flies to it, and out again a little later.
class DynamicCurrencyOverlayItem : public CurrencyOverlayItem
{
public:
    enum class State
    {
        Hidden,
        Showing,
        Visible,
        /// Will leave soon, unless somebody asks again.
        HideTimeOut,
        Hiding
    };

    /// Where chunks fly to.
    engine::Ref<engine::Transform> AnimationTarget;
    engine::Ref<AnimatedLayout> Layout;
    // How long it stays when nobody asks for it any more, and after money has moved.
    float DelayAfterRequired = 0.1f;
    float DelayAfterChunks = 2;
    /// Optional: on while a video pays some of it, which a timer and the adverts tell.
    engine::Ref<vexa::AToggleableBehaviour> NotificationToggle;
    /// On while the timer runs, or while it does not.
    bool NotifyWhenTimerActive = false;

    bool IsRequested() const { return _isRequested; }
    void SetIsRequested(bool requested);
    /// Does not stay for the sake of the money that has moved.
    void HurryAway();
    /// Out of sight at once. Whoever is still wanted slides in anew.
    void StartAnew();
    bool IsAnimatingChunks() const { return _currentAnimations > 0; }
    /// Money moves here until this is told.
    void SetChunksAnimationPromise(const AChunksManager::Completion& completion);
    State CurrentState() const { return _currentState; }
    /// Of the video that pays some of it; empty: there is none.
    void SetTimerID(const std::string& timerID);
    /// How far icon and amount are shaken when there is not enough, in the world.
    glm::vec3 NotEnoughPunch{0.2f, 0, 0};
    /// Red for a moment, and shaken.
    void AnimateNotEnoughCurrency();
    void CancelAnimationNotEnoughCurrency();

    engine::Event<DynamicCurrencyOverlayItem&> OnStateUpdatedEvent;
    engine::Event<DynamicCurrencyOverlayItem&> OnCurrencyUpdatedEvent;

    static void Describe(engine::TypeDescription<DynamicCurrencyOverlayItem>& type);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnAmountChanged() override { OnCurrencyUpdatedEvent.Dispatch(*this); }

private:
    void UpdateState();
    void SetState(State state);
    engine::Routine HideLater(double delay);
    void Hide();
    void OnSlidIn();
    void OnSlidOut() { SetState(State::Hidden); }
    void OnChunksArrived(const vexa::ABaseCurrencyDefinition* const&);
    void ShowNotification();

    std::int32_t _currentAnimations = 0;
    bool _isRequested = false;
    bool _isHurried = false;
    double _chunksAnimationFinished = -1000;
    State _currentState = State::Hidden;
    engine::RoutineHandle _hiding;
    vexa::TimerListener _timer;
};

} // namespace skarn
