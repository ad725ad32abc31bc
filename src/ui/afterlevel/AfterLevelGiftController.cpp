#include "ui/afterlevel/AfterLevelGiftController.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/TransformTweens.h"
#include "progress/GlobalData.h"

#include <algorithm>
#include <utility>

namespace skarn
{
namespace
{

constexpr float PopSeconds = 1.2f;
constexpr int SecondsPerMinute = 60;

void Save()
{
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnEndOfFrame);
}

} // namespace

float AfterLevelGiftController::Share(int stars) const
{
    return static_cast<float>(stars) / static_cast<float>(_totalStarsToGift);
}

void AfterLevelGiftController::ShowStars(int stars)
{
    if (ProgressText)
        ProgressText->SetText(fmt::format("{} / {}", std::min(stars, _totalStarsToGift), _totalStarsToGift));
}

void AfterLevelGiftController::Initialize(int starsNeeded)
{
    _totalStarsToGift = std::max(1, starsNeeded);
    _isOffered = false;
    ProgressBar->JumpToProgress(Share(GlobalData::ApplicationData().CurrentGiftProgressStars));
    UpdateProgress();
}

void AfterLevelGiftController::UpdateProgress()
{
    const int stars = GlobalData::ApplicationData().CurrentGiftProgressStars;
    ProgressBar->SetProgress(Share(stars));
    ShowStars(stars);
    const bool claimable = stars >= _totalStarsToGift && !IsResting();
    ClaimableToggle->SetState(claimable);
    if (!claimable || _isOffered || !GetSceneObject().ActiveInHierarchy())
        return;
    _isOffered = true;
    if (!GiftPopSound.empty())
        engine::Audio::Get().Play(GiftPopSound);
    engine::Transform& gift = GiftTransform ? *GiftTransform : ClaimableToggle->GetTransform();
    engine::TweenPunchScale(gift, glm::vec3(1.1f), PopSeconds, 1, 1)
        ->OnComplete.Add(this, &AfterLevelGiftController::OnGiftClicked);
}

int AfterLevelGiftController::Collect()
{
    AppDataSO& data = GlobalData::ApplicationData();
    const int stars = std::exchange(data.NewGiftStars, 0);
    if (stars <= 0)
        return 0;
    const int room = IsResting() ? 0 : std::max(0, _totalStarsToGift - data.CurrentGiftProgressStars);
    const int added = std::min(stars, room);
    data.CurrentGiftProgressStars += added;
    Save();
    return added;
}

bool AfterLevelGiftController::AddProgress()
{
    const AppDataSO& data = GlobalData::ApplicationData();
    const bool takesStars = data.NewGiftStars > 0 && !IsResting();
    _currentStarsCount = data.CurrentGiftProgressStars;
    const int added = Collect();
    // After a lost level there is no gift on the screen: one that is full by now opens after the next.
    if (!takesStars || !GetSceneObject().ActiveInHierarchy())
        return false;

    const std::string* const states[] = {&OneStarStateName, &TwoStarStateName, &ThreeStarStateName};
    if (AnimatorController && added >= 1 && added <= 3)
        AnimatorController->Play(*states[added - 1]);
    _adding = StartRoutine(AddStars(added));
    return data.CurrentGiftProgressStars >= _totalStarsToGift;
}

engine::Routine AfterLevelGiftController::AddStars(int count)
{
    if (count > 0)
        co_await engine::RealSeconds(InitialStarAddDelay);
    while (count > 0)
    {
        ++_currentStarsCount;
        ProgressBar->SetProgress(Share(_currentStarsCount));
        ShowStars(_currentStarsCount);
        if (--count > 0)
            co_await engine::RealSeconds(OneStarAddDelay);
    }
    UpdateProgress();
}

void AfterLevelGiftController::OnGiftClicked()
{
    const AppDataSO& data = GlobalData::ApplicationData();
    if (data.CurrentGiftProgressStars < _totalStarsToGift)
        return;
    const int claimed = data.GiftsClaimed;
    const int fragments = GiftArgs.FragmentAmount + AdditionPerOpenedGift.FragmentAdditionPerFiveGifts * (claimed / 5);
    GiftInputArgs gift = GiftArgs.WithRewards(GiftArgs.CoinAmount + claimed * AdditionPerOpenedGift.CoinAdditionPerGift,
                                              fragments, 2 * fragments);
    gift.HeroFragmentType = claimed <= _numberOfInitialGifts ? FragmentType::SelectedHero : FragmentType::RandomHero;
    SendGameEvent(ClaimGiftEvent, std::make_shared<GiftInputArgs>(gift));
}

void AfterLevelGiftController::SetGiftClaimed()
{
    AppDataSO& data = GlobalData::ApplicationData();
    data.CurrentGiftProgressStars = 0;
    ++data.GiftsClaimed;
    Save();
    _isOffered = false;
    const int later = data.GiftsClaimed - 2;
    if (later > 0 && GiftTimerController)
    {
        // This level's stars were won before the gift rests, so they count.
        Collect();
        GiftTimerController->StartTimer(std::clamp(PerGiftTimerIncrement * later, 0, MaxTimerDuration) *
                                        SecondsPerMinute);
    }
    UpdateProgress();
}

void PerGiftAddition::Describe(engine::TypeDescription<PerGiftAddition>& type)
{
    type.Field("CoinAdditionPerGift", &PerGiftAddition::CoinAdditionPerGift);
    type.Field("FragmentAdditionPerFiveGifts", &PerGiftAddition::FragmentAdditionPerFiveGifts);
}

void AfterLevelGiftController::Describe(engine::TypeDescription<AfterLevelGiftController>& type)
{
    using Self = AfterLevelGiftController;
    type.Extends<AViewBehaviour>();
    type.Field("AnimatorController", &Self::AnimatorController);
    type.Field("OneStarStateName", &Self::OneStarStateName);
    type.Field("TwoStarStateName", &Self::TwoStarStateName);
    type.Field("ThreeStarStateName", &Self::ThreeStarStateName);
    type.Field("ProgressBar", &Self::ProgressBar);
    type.Field("ProgressText", &Self::ProgressText);
    type.Field("GiftTimerController", &Self::GiftTimerController);
    type.Field("ClaimableToggle", &Self::ClaimableToggle);
    type.Field("GiftTransform", &Self::GiftTransform);
    type.Field("InitialStarAddDelay", &Self::InitialStarAddDelay);
    type.Field("OneStarAddDelay", &Self::OneStarAddDelay);
    type.Field("NumberOfInitialGifts", &Self::_numberOfInitialGifts);
    type.Field("GiftPopSound", &Self::GiftPopSound);
    type.Field("GiftInputArgs", &Self::GiftArgs);
    type.Field("AdditionPerOpenedGift", &Self::AdditionPerOpenedGift);
    type.Field("PerGiftTimerIncrement", &Self::PerGiftTimerIncrement);
    type.Field("MaxTimerDuration", &Self::MaxTimerDuration);
}

} // namespace skarn
