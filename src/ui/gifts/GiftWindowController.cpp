#include "ui/gifts/GiftWindowController.h"

#include "economy/rewards/CurrencyRewards.h"
#include "engine/audio/Audio.h"
#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Taps.h"
#include "engine/ui/Canvas.h"
#include "level/heroes/SkarnHeroManager.h"
#include "money/overlay/CurrencyChangeParticles.h"
#include "money/windows/WindowExtensions.h"
#include "progress/GlobalData.h"

#include <algorithm>
#include <cmath>

namespace skarn
{
namespace
{

constexpr float SecondsToClose = 2;
constexpr float CountUpSeconds = 0.6f;
constexpr int SparksPerCurrency = 6;

const char* ClaimedEvent(GiftType type)
{
    switch (type)
    {
    case GiftType::GiftForStars:
        return "GiftStarsClaimedEvent";
    case GiftType::GiftForLevels:
        return "GiftLevelsClaimedEvent";
    case GiftType::GiftForPageCompleted:
        break;
    }
    return "GiftForPageCompletedClaimedEvent";
}

glm::vec2 ScreenPoint(const engine::Component& shown)
{
    const auto* canvas = shown.GetSceneObject().GetComponentInParents<engine::Canvas>();
    const engine::Camera* camera = canvas ? canvas->SeenThrough() : nullptr;
    const glm::vec3 position = shown.GetTransform().Position();
    return camera ? camera->WorldToScreen(position) : position;
}

} // namespace

void GiftWindowController::PrepareToOpenWindow(const engine::Value& context)
{
    WindowControllerExtended::PrepareToOpenWindow(context);
    _isOpen = false;
    _flight = nullptr;
    const auto gift = context.Read<GiftInputArgs>();
    _isTaken = !gift;
    if (!gift)
        return;
    _inputArgs = *gift;
    OverlayCurrencies.clear();

    const auto* heroes = vexa::AGame::Service<SkarnHeroManager>();
    const SkarnPlayerHeroPreset* hero = heroes ? heroes->GetCurrentHero() : nullptr;
    const vexa::CurrencyDefinitionInt* pieces = hero ? hero->FragmentCurrency.Get() : nullptr;
    const float rarity = hero ? hero->FragmentRarityMultiplier : 1;
    _fragmentReward = {pieces, static_cast<std::int32_t>(std::ceil(rarity * _inputArgs.FragmentAmount))};
    _bonusReward = {pieces, _inputArgs.FragmentAmountForAd};
    CoinReward.Value = _inputArgs.CoinAmount;

    ShowPictures();
    CoinCurrencyDisplay->SetAmount(CoinReward);
    PuzzlePieceDisplay->SetAmount(_fragmentReward);
    const bool morePieces = _inputArgs.Bonus == BonusType::Fragments;
    if (ToggleBonusType)
        ToggleBonusType->SetState(morePieces);
    if (BonusMultiplicationText)
        BonusMultiplicationText->SetText(std::to_string(_inputArgs.Multiplication) + "x");
    if (BonusFragmentDisplay)
    {
        BonusFragmentDisplay->SetAmount(_bonusReward);
        BonusFragmentDisplay->GetSceneObject().SetActive(morePieces);
    }
    ClaimVideoButton->SetLocationID(_inputArgs.UniqueLocationID);
    const std::int32_t more = _inputArgs.Multiplication - 1;
    _videoReward =
        morePieces
            ? vexa::ToRewardInstance(_bonusReward)
            : vexa::ToRewardInstance(std::vector{CoinReward.CopyMultiply(more), _fragmentReward.CopyMultiply(more)});
    ClaimVideoButton->SetReward(_videoReward,
                                [life = GetLife(), this, reward = _videoReward]
                                {
                                    if (life.Alive() && reward == _videoReward)
                                        TakeWithVideo();
                                });
    WindowAnimator->Play(WindowReadyState);
}

void GiftWindowController::ShowPictures()
{
    const auto pictures = std::ranges::find(Pictures, _inputArgs.Type, &GiftPictures::Type);
    if (pictures == Pictures.end())
        return;
    ClosedImage->SetSprite(pictures->Closed);
    OpenedImage->SetSprite(pictures->Opened);
}

void GiftWindowController::OnShow()
{
    WindowControllerExtended::OnShow();
    _clicks.Add(OpenGiftButton->OnClick, this, &GiftWindowController::OpenGift);
    _clicks.Add(ClaimCloseButton->OnClick, this, [this] { Take(false); });
    _clicks.Add(engine::Pointers::Get().Pressed, this, &GiftWindowController::OnPressed);
}

void GiftWindowController::OnHide()
{
    _clicks.Clear();
    WindowControllerExtended::OnHide();
}

/// A gift is never refused.
void GiftWindowController::HandleBackKeyPress()
{
    if (_isOpen)
        Take(false);
    else
        OpenGift();
}

void GiftWindowController::OpenGift()
{
    if (_isOpen || _isTaken)
        return;
    _isOpen = true;
    WindowAnimator->Play(OpenGiftState);
    OverlayCurrencies.clear();
    for (const vexa::ABaseCurrencyDefinition* currency : {CoinReward.GetDefinition(), _fragmentReward.GetDefinition()})
        if (currency)
            OverlayCurrencies.emplace_back(currency);
    if (auto* extensions = vexa::AGame::Service<WindowExtensions>())
        extensions->SetRequiredCurrencies(OverlayCurrencies);
    StatisticsSO& statistics = GlobalData::StatisticsData();
    statistics.SetGiftsOpened(statistics.GiftsOpened() + 1);
    GlobalData::StatisticsDS().SetDirty(vexa::DirtyFlag::OnApplicationPause);
}

/// With the device's word: a gift that was still there after a kill would come with its video again.
void GiftWindowController::TakeWithVideo()
{
    // Who took the gift in the meantime gets what the video adds all the same.
    if (_isTaken)
        return;
    _videoReward->SetIsClaimed(true);
    Take(true);
}

/// The money is the player's at once, whatever happens while it is still counted and flown.
void GiftWindowController::Take(bool videoWatched)
{
    if (_isTaken)
        return;
    _isTaken = true;
    const bool multiplied = videoWatched && _inputArgs.Bonus == BonusType::Multiplication;
    const std::int32_t factor = multiplied ? _inputArgs.Multiplication : 1;
    CoinReward = CoinReward.CopyMultiply(factor);
    _fragmentReward = _fragmentReward.CopyMultiply(factor);

    constexpr auto Flag = vexa::DirtyFlag::OnEndOfFrame;
    std::vector<Part> parts{{Pay(CoinReward, Flag), CoinCurrencyDisplay, CoinDelay},
                            {Pay(_fragmentReward, Flag), PuzzlePieceDisplay, FragmentDelay}};
    if (videoWatched && !multiplied)
        parts.push_back({Pay(_bonusReward, Flag), BonusFragmentDisplay, BonusDelay});
    _takenAt = engine::Clock::Get().RealTime();
    _flight = StartRoutine(FlyAll(std::move(parts), multiplied));
    SendGameEvent(ClaimedEvent(_inputArgs.Type));
    StartRoutine(CloseLater());
    WindowAnimator->Play(videoWatched ? VideoWatchedState : NoSecretState);
}

engine::Routine GiftWindowController::FlyAll(std::vector<Part> parts, bool multiplied)
{
    if (multiplied)
        co_await CountUp();
    for (const Part& part : parts)
    {
        co_await engine::Seconds(part.Delay);
        FlyIn(part.Paid, part.From ? part.From->CurrencyImage.Get() : nullptr);
    }
}

engine::Routine GiftWindowController::CountUp()
{
    const std::int32_t factor = std::max(1, _inputArgs.Multiplication);
    const std::pair<CurrencyDisplay*, std::int32_t> counters[] = {{CoinCurrencyDisplay.Get(), CoinReward.Value},
                                                                  {PuzzlePieceDisplay.Get(), _fragmentReward.Value}};
    if (auto* sparks = vexa::AGame::Service<CurrencyChangeParticles>())
        for (const auto& [display, amount] : counters)
            if (display->CurrencyDefinition())
                sparks->SpawnParticles(ScreenPoint(*display), SparksPerCurrency,
                                       display->CurrencyDefinition()->IconColor);
    engine::Audio::Get().Play("UI_Reward_Count");
    for (float time = 0; time <= CountUpSeconds; time += engine::Clock::Get().DeltaTime())
    {
        const float part = std::min(1.0f, time / CountUpSeconds);
        for (const auto& [display, amount] : counters)
        {
            const std::int32_t base = amount / factor;
            display->SetAmount(base + static_cast<std::int32_t>(std::floor((amount - base) * part)));
        }
        co_await engine::NextFrame();
    }
    for (const auto& [display, amount] : counters)
        display->SetAmount(amount);
}

/// Whoever has seen enough of it goes on.
void GiftWindowController::OnPressed(engine::SceneObject*)
{
    if (_flight && _flight->Done() && engine::Taps::Get().AreHeard(engine::HeardTaps::Meant, _takenAt))
        CloseWindow();
}

engine::Routine GiftWindowController::CloseLater()
{
    co_await engine::Seconds(SecondsToClose);
    CloseWindow();
}

void GiftPictures::Describe(engine::TypeDescription<GiftPictures>& type)
{
    type.Field("Type", &GiftPictures::Type);
    type.Field("Closed", &GiftPictures::Closed);
    type.Field("Opened", &GiftPictures::Opened);
}

void GiftWindowController::Describe(engine::TypeDescription<GiftWindowController>& type)
{
    using Self = GiftWindowController;
    type.Extends<WindowControllerExtended>();
    type.Field("CoinCurrencyDisplay", &Self::CoinCurrencyDisplay);
    type.Field("PuzzlePieceDisplay", &Self::PuzzlePieceDisplay);
    type.Field("BonusFragmentDisplay", &Self::BonusFragmentDisplay);
    type.Field("ToggleBonusType", &Self::ToggleBonusType);
    type.Field("BonusMultiplicationText", &Self::BonusMultiplicationText);
    type.Field("OpenGiftButton", &Self::OpenGiftButton);
    type.Field("ClaimCloseButton", &Self::ClaimCloseButton);
    type.Field("ClaimVideoButton", &Self::ClaimVideoButton);
    type.Field("WindowAnimator", &Self::WindowAnimator);
    type.Field("Pictures", &Self::Pictures);
    type.Field("ClosedImage", &Self::ClosedImage);
    type.Field("OpenedImage", &Self::OpenedImage);
    type.Field("CoinDelay", &Self::CoinDelay);
    type.Field("FragmentDelay", &Self::FragmentDelay);
    type.Field("BonusDelay", &Self::BonusDelay);
    type.Field("CoinReward", &Self::CoinReward);
    type.Field("WindowReadyState", &Self::WindowReadyState);
    type.Field("OpenGiftState", &Self::OpenGiftState);
    type.Field("NoSecretState", &Self::NoSecretState);
    type.Field("VideoWatchedState", &Self::VideoWatchedState);
    type.Method("OpenGift", &Self::OpenGift);
}

} // namespace skarn
