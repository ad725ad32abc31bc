#pragma once

#include "engine/motion/Animator.h"
#include "services/timers/BaseTimerController.h"
#include "ui/gifts/GiftInputArgs.h"
#include "view/controls/ProgressBars.h"
#include "view/controls/Toggles.h"
#include "view/screens/ABaseViewBehaviour.h"

namespace skarn
{

/// What each gift holds more than the one before it.
struct PerGiftAddition
{
    std::int32_t CoinAdditionPerGift = 0;
    std::int32_t FragmentAdditionPerFiveGifts = 0;

    static void Describe(engine::TypeDescription<PerGiftAddition>& type);
};

/// New stars fill a gift, which opens by itself when it is full. After the first gifts, stars rest for a while.
class AfterLevelGiftController : public vexa::AViewBehaviour
{
public:
    /// With the gift as parameter.
    static constexpr const char* ClaimGiftEvent = "ClaimGiftEvent";

    engine::Ref<engine::Animator> AnimatorController;
    std::string OneStarStateName = "ProgressGift_1star";
    std::string TwoStarStateName = "ProgressGift_2star";
    std::string ThreeStarStateName = "ProgressGift_3star";
    engine::Ref<vexa::DeltaProgressBarController> ProgressBar;
    engine::Ref<engine::Label> ProgressText;
    engine::Ref<vexa::BaseTimerController> GiftTimerController;
    engine::Ref<vexa::AToggleableBehaviour> ClaimableToggle;
    /// Hops when the gift is full.
    engine::Ref<engine::Transform> GiftTransform;
    // Seconds.
    float InitialStarAddDelay = 1.5f;
    float OneStarAddDelay = 0.4f;
    std::string GiftPopSound;
    GiftInputArgs GiftArgs;
    PerGiftAddition AdditionPerOpenedGift;
    // Minutes.
    std::int32_t PerGiftTimerIncrement = 5;
    std::int32_t MaxTimerDuration = 120;

    void Initialize(int starsNeeded);
    void UpdateProgress();
    /// Shows how the new stars fall into the gift. True when it is full.
    bool AddProgress();
    /// The same for who doesn't stay to see it; how many there was room for.
    int Collect();
    void SetGiftClaimed();
    bool IsOffered() const { return _isOffered; }

    static void Describe(engine::TypeDescription<AfterLevelGiftController>& type);

private:
    bool IsResting() const { return GiftTimerController && GiftTimerController->IsRunning(); }
    float Share(int stars) const;
    void ShowStars(int stars);
    engine::Routine AddStars(int count);
    void OnGiftClicked();

    std::int32_t _numberOfInitialGifts = 2;
    int _totalStarsToGift = 1;
    int _currentStarsCount = 0;
    /// The gift window is on its way, or open.
    bool _isOffered = false;
    engine::RoutineHandle _adding;
};

} // namespace skarn
