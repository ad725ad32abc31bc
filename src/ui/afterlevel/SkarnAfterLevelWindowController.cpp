#include "ui/afterlevel/SkarnAfterLevelWindowController.h"

#include "campaign/achievements/AAchievementsManager.h"
#include "engine/audio/Audio.h"
#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"
#include "offers/HexSpecialOfferManager.h"
#include "progress/GlobalData.h"
#include "services/adverts/IAds.h"
#include "services/analytics/IAnalytics.h"
#include "view/controls/AnimationCallbacks.h"
#include "view/windows/WindowManager.h"

#include <algorithm>
#include <array>
#include <stdexcept>

using vexa::AGame;

namespace skarn
{
namespace
{

constexpr float ButtonFadeSeconds = 0.4f;
constexpr float CountUpSeconds = 0.8f;
constexpr int PercentWithBonus = 30;
/// From here on a multiplier is a golden one.
constexpr int GoldMultiplier = 10;

// How the first levels lead the player in.
constexpr int LastLevelWithoutHome = 5;
constexpr int LastLevelWithoutBonus = 3;
constexpr int LastLevelWithoutNewWorld = 9;
constexpr int LevelBeforeHeroes = 5;

void SetActive(const auto& part, bool active)
{
    if (part)
        part->GetSceneObject().SetActive(active);
}
void SetActive(const engine::Ref<engine::SceneObject>& object, bool active)
{
    if (object)
        object->SetActive(active);
}

/// After a gift, or when a new world has just opened, no bundle comes.
void SetPlayerBusy(bool busy)
{
    if (auto* offers = AGame::Service<HexSpecialOfferManager>())
        offers->SetPlayerBusy(busy);
}

void SetText(const engine::Ref<engine::Label>& label, const std::string& text)
{
    if (label)
        label->SetText(text);
}

} // namespace

void SkarnAfterLevelWindowController::OnCreated()
{
    ALeavingWindowController::OnCreated();
    using vexa::AnimationCallbacks;
    if (auto* finished = AnimationCallbacks::TryGetCallbacksWithID(ButtonsAnimator.Get(), "Finished"))
        finished->OnStateEnterEvent.Add(this, &SkarnAfterLevelWindowController::AddProgress);
    if (auto* filled = AnimationCallbacks::TryGetCallbacksWithID(StarsFillImageAnimator.Get(), "FinishedLevelFill"))
        filled->OnStateEnterEvent.Add(this, &SkarnAfterLevelWindowController::OpenGiftForLevels);
}

// --- Opening ---

void SkarnAfterLevelWindowController::PrepareToOpenWindow(const engine::Value& context)
{
    ALeavingWindowController::PrepareToOpenWindow(context);
    const auto arguments = context.Read<AfterLevelArgs>();
    if (!arguments)
        throw std::invalid_argument("The window after a level was opened without its result");
    _inputArgs = arguments->Result;
    CountLevel();
    SetUp();
}

void SkarnAfterLevelWindowController::CountLevel()
{
    ++GlobalData::ApplicationData().LevelsPlayed;
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnApplicationPause);
    if (auto* achievements = AGame::Service<AAchievementsManager>())
        achievements->DoOnLevelEndAchievementsCheck();

    const std::string level = AnalyticIDs::GetFormatedLevel(_inputArgs.WorldIndex + 1, _inputArgs.LevelNumber);
    auto* analytics = AGame::Service<vexa::IAnalytics>();
    if (analytics && _inputArgs.Won)
        analytics->LogEvent("level_won", {{"level", level}, {"turns", std::int64_t{_inputArgs.Turns}}});
    else if (analytics)
        analytics->LogEvent("level_failed", "level", level);
}

void SkarnAfterLevelWindowController::SetUp()
{
    const bool hasHome = _inputArgs.LevelNumber > LastLevelWithoutHome || _inputArgs.WorldIndex != 0;
    LeftTopButtonsGroup->SetAlpha(hasHome ? 1 : 0);
    LeftTopButtonsGroup->SetInteractable(hasHome);
    _canLeave = false;
    _giftIsOpening = false;
    _isLeaving = false;
    // A map of the player's own keeps no stars: all of them would be new each time.
    const MainCampaignSO* campaign = GlobalData::GetWorldCampaignData(_inputArgs.WorldIndex);
    _isInClaimPhase = campaign && _inputArgs.Stars > _inputArgs.OldStars;

    ShowResult();
    const bool isSpecial = ChooseMultiplier();
    ShowReward();
    ChooseButtons(isSpecial);

    SetActive(GiftController, ShowsGifts());
    GiftController->Initialize(StarsNeededForGift);
    const int world = GlobalData::ApplicationData().CurrentWorldIndex;
    const bool mayLeadOn = IsInCampaign() && (world != 0 || _inputArgs.LevelNumber > LastLevelWithoutNewWorld);
    NewWorldInfoController->Initialize(world + 1, mayLeadOn);
    SetPlayerBusy(NewWorldInfoController->HasWorldJustOpened());
    GlobalProgressBar->ShowProgress(campaign && _inputArgs.Won && _inputArgs.OldStars == 0);
    UpdateBottomButtons();
    engine::Tweens::Get().Kill(BottomButtonsGroup.Get(), true);
    if (campaign)
        SetActive(MainMenuButtonNotification, campaign->IsNotClaimedGiftForPageCompletion());
}

void SkarnAfterLevelWindowController::ShowResult()
{
    static constexpr std::array<const char*, 4> Triggers{"ZeroStars", "OneStar", "TwoStars", "ThreeStars"};
    const auto stars = static_cast<std::size_t>(std::clamp(_inputArgs.Stars, 0, 3));
    if (StarsFillImage && StarsFillImageAnimator)
        StarsFillImageAnimator->SetTrigger(Triggers[stars]);
    if (TitleText && stars < TitleTerms.size())
        TitleText->SetTerm(TitleTerms[stars]);
    if (NextText)
        NextText->SetTerm(!IsInCampaign() ? MapsTerm : LeadsToNextLevel() ? NextLevelTerm : LevelsTerm);
    if (LostText)
        LostText->SetTerm(IsInCampaign() ? LostTerm : LostMapTerm);
    if (LayoutAnimator)
        LayoutAnimator->Play(!_inputArgs.Won ? "Lost" : IsInCampaign() ? "Won" : "WonMap");
    SetText(Turns, _inputArgs.Won ? std::to_string(_inputArgs.Turns) : "-");
    SetText(MaxTurns, std::to_string(_inputArgs.MaxTurns));
    if (ScoreText)
        ScoreText->SetValue(_inputArgs.Score);
    if (LevelNumberText)
        LevelNumberText->SetValue(_inputArgs.LevelNumber);
    SetActive(FirstTryText, _inputArgs.FirstTry);
    if (HighscoreToggle)
        HighscoreToggle->SetState(_inputArgs.IsNewScore);
    if (HighscoreTurnsToggle)
        HighscoreTurnsToggle->SetState(_inputArgs.IsNewTurns);
    if (HighscoreTurnsText)
        HighscoreTurnsText->SetValue(_inputArgs.Turns);
}

bool SkarnAfterLevelWindowController::ChooseMultiplier()
{
    const SkarnGame* game = SkarnGame::Instance();
    const bool hasSeenOne = game && game->WatchedAfterLevelMultiplicationAd;
    const auto applies = [this, hasSeenOne](const ClaimMultiplier& special)
    {
        const bool isUsedUp = special.Multiplier >= GoldMultiplier && hasSeenOne;
        return special.EveryNthLevel > 0 && !isUsedUp &&
               (SpecialMultiplierOffset + _inputArgs.LevelNumber) % special.EveryNthLevel == 0;
    };
    const auto special = std::ranges::find_if(SpecialMultipliers, applies);
    const bool isSpecial = special != SpecialMultipliers.end();
    _currentMultiplier = isSpecial ? special->Multiplier : NormalClaimMultiplier;
    const bool isGold = isSpecial && _currentMultiplier >= GoldMultiplier;
    SetActive(NormalMultiplier, !isSpecial);
    SetActive(SpecialMultiplierSilver, isSpecial && !isGold);
    SetActive(SpecialMultiplierGold, isGold);
    SetText(isSpecial ? SpecialMultiplierText : NormalMultiplierText, "x" + std::to_string(_currentMultiplier));
    VideoButton->SetLocationID("AfterLevelClaim" + std::to_string(_currentMultiplier) + "x");
    return isSpecial;
}

void SkarnAfterLevelWindowController::ShowReward()
{
    const auto& reward = _inputArgs.Reward;
    // From now on it is the player's, whatever becomes of this window.
    _payment = Pay(reward);
    _currentReward = reward ? reward->CurrencyAmount : vexa::CurrencyAmountInt();
    SetActive(RewardDisplay, reward != nullptr);
    if (!reward)
        return VideoButton->SetReward(nullptr);
    RewardDisplay->SetAmount(_currentReward);
    VideoButton->SetReward(vexa::ToRewardInstance(_currentReward.CopyMultiply(_currentMultiplier - 1)));
    if (MultipliedDisplay)
        MultipliedDisplay->SetAmount(_currentReward.CopyMultiply(_currentMultiplier));
}

void SkarnAfterLevelWindowController::ChooseButtons(bool isSpecial)
{
    _showBonus = false;
    if (!ButtonsAnimator)
        return;
    ButtonsAnimator->SetEnabled(true);
    if (!_isInClaimPhase)
        return ButtonsAnimator->Play(LostStateName);
    _showBonus = !_inputArgs.HasOwnReward && _inputArgs.LevelNumber > LastLevelWithoutBonus;
    // Now and then is enough for the usual bonus.
    if (!isSpecial && _showBonus)
        _showBonus = engine::Random::Shared().Next(100) < PercentWithBonus;
    ButtonsAnimator->Play(_showBonus ? InitialStateName : InitialNoBonusStateName);
}

void SkarnAfterLevelWindowController::OnShow()
{
    ALeavingWindowController::OnShow();
    SetButtons(true);
    const auto link = [this](const engine::Ref<engine::Button>& button, bool shown,
                             void (SkarnAfterLevelWindowController::*onClick)())
    {
        if (!button)
            return;
        button->GetSceneObject().SetActive(shown);
        if (shown)
            _clicks.Add(button->OnClick, this, onClick);
    };
    using Self = SkarnAfterLevelWindowController;
    const bool won = _inputArgs.Won;
    link(RestartBtn, _inputArgs.Stars != 3 && (won || !AgainBtn), &Self::OnRestartClick);
    link(AgainBtn, !won, &Self::OnRestartClick);
    link(MainMenuBtn, true, &Self::OnMainMenuClick);
    link(NextLevelBtn, won, &Self::OnNextLevelClick);
    link(NoThanksBtn, true, &Self::EndClaimPhase);
    link(ContinueNoBonusBtn, true, &Self::EndClaimPhase);
    _clicks.Add(VideoButton->SignalVideoWatchResult, this, &Self::OnVideoResult);
    VideoButtonGroup->SetInteractable(true);
    StartRoutine(GoOnWithMusic());
}

void SkarnAfterLevelWindowController::OnHide()
{
    _clicks.Clear();
    ALeavingWindowController::OnHide();
}

engine::Routine SkarnAfterLevelWindowController::GoOnWithMusic()
{
    co_await engine::Until([] { return engine::Audio::Get().Music().empty(); });
    engine::Audio::Get().PlayMusic(FollowingMusic);
}

// --- The gifts ---

void SkarnAfterLevelWindowController::OnWindowFocusChange(bool hasFocus)
{
    ALeavingWindowController::OnWindowFocusChange(hasFocus);
    if (hasFocus)
        GiftController->UpdateProgress();
}

void SkarnAfterLevelWindowController::AddProgress()
{
    _giftIsOpening = GiftController->AddProgress();
    UpdateBottomButtons();
    // With no reward to take, the window is only just opening: the player sees his result first.
    const bool isQuiet = State() == vexa::WindowState::Opened && !_isLeaving && !_giftIsOpening &&
                         !GiftController->IsOffered() && !GlobalProgressBar->IsGiftAvailable();
    auto* offers = AGame::Service<HexSpecialOfferManager>();
    if (offers && isQuiet)
        offers->TryStartOrShowOffer();
}

void SkarnAfterLevelWindowController::OpenGiftForLevels()
{
    if (!ShowsGifts())
        return ShowBottomButtons();
    GlobalProgressBar->TriggerProgressAnimation(StarsFillImage->GetTransform().Position(),
                                                {this, &SkarnAfterLevelWindowController::ShowBottomButtons});
}

void SkarnAfterLevelWindowController::ShowBottomButtons()
{
    _canLeave = true;
    UpdateBottomButtons();
}

void SkarnAfterLevelWindowController::UpdateBottomButtons()
{
    // A gift comes first.
    const bool isShown = _canLeave && !_giftIsOpening;
    engine::FadeTo(*BottomButtonsGroup, isShown ? 1 : 0, ButtonFadeSeconds);
    BottomButtonsGroup->SetInteractable(isShown);
    NewWorldInfoController->EnableClick(!_giftIsOpening && !_isLeaving);
}

engine::Routine SkarnAfterLevelWindowController::OpenGift(engine::Value gift)
{
    // None covers another. Whoever is on his way finds it behind the next level.
    co_await engine::Until([this] { return HasFocus() && !_isLeaving; });
    auto* windows = AGame::Service<vexa::WindowManager>();
    if (windows && windows->OpenWindow(ClaimGiftWindow.Get(), *this, gift))
        SetPlayerBusy(true);
}

void SkarnAfterLevelWindowController::HandleGameEvent(const std::string& eventID, bool& stopPropagation,
                                                      const engine::Value& param)
{
    if (eventID == AfterLevelGiftController::ClaimGiftEvent ||
        eventID == GlobalProgressBarController::ClaimLevelGiftEvent)
    {
        stopPropagation = true;
        StartRoutine(OpenGift(param));
    }
    else if (eventID == "GiftStarsClaimedEvent")
    {
        stopPropagation = true;
        GiftController->SetGiftClaimed();
        _giftIsOpening = false;
        ShowBottomButtons();
    }
    else if (eventID == "GiftLevelsClaimedEvent")
    {
        stopPropagation = true;
        GlobalProgressBar->SetGiftClaimed();
    }
    else
    {
        if (eventID == AfterLevelNewWorldButtonController::NewWorldClickedEventID)
            Leave(QuitMapEvent(true));
        ALeavingWindowController::HandleGameEvent(eventID, stopPropagation, param);
    }
}

// --- The reward ---

void SkarnAfterLevelWindowController::TakeReward()
{
    VideoButtonGroup->SetInteractable(false);
    FlyIn(std::exchange(_payment, nullptr), RewardAnimationSource.Get());
}

void SkarnAfterLevelWindowController::OnVideoResult(bool watched)
{
    if (!watched)
        return;
    if (SkarnGame* game = SkarnGame::Instance())
        game->WatchedAfterLevelMultiplicationAd = true;
    engine::Audio::Get().Play("UI_Reward_Count");
    DOSetAmount(*RewardDisplay, _currentReward.Value * _currentMultiplier, CountUpSeconds);
    ClaimReward(VideoButton->Reward(), nullptr, RewardAnimationSource.Get());
    // The device may be slow to tell, and the player have gone on.
    if (_isInClaimPhase)
        EndClaimPhase();
}

void SkarnAfterLevelWindowController::EndClaimPhase()
{
    TakeReward();
    _isInClaimPhase = false;
    if (ButtonsAnimator)
    {
        ButtonsAnimator->SetEnabled(true);
        ButtonsAnimator->Play(_showBonus ? ClaimedStateName : ClaimedNoBonusStateName);
    }
    else
    {
        for (const auto* button : {&RestartBtn, &MainMenuBtn, &NextLevelBtn})
            SetActive(*button, true);
        for (const auto* button : {&NoThanksBtn, &ContinueNoBonusBtn})
            SetActive(*button, false);
        SetActive(VideoButton, false);
    }
    NewWorldInfoController->ShowButton(true);
    // Whatever still moves: nobody has to wait for it, but for a gift.
    if (!GlobalProgressBar->IsGiftAvailable())
        _canLeave = true;
    UpdateBottomButtons();
}

// --- The ways out ---

void SkarnAfterLevelWindowController::SetButtons(bool on)
{
    for (const auto* button : {&RestartBtn, &AgainBtn, &MainMenuBtn, &NextLevelBtn, &NoThanksBtn, &ContinueNoBonusBtn})
        if (*button)
            (*button)->SetInteractable(on);
}

void SkarnAfterLevelWindowController::OnStayed()
{
    _isLeaving = false;
    SetButtons(true);
    UpdateBottomButtons();
}

template <class Event>
void SkarnAfterLevelWindowController::Leave(const Event& event)
{
    // The back key is heard until the player is there.
    if (std::exchange(_isLeaving, true))
        return;
    // Whoever goes without taking the reward gets it all the same.
    if (std::exchange(_isInClaimPhase, false))
        TakeReward();
    GiftController->Collect();
    SetButtons(false);
    UpdateBottomButtons();
    LeaveBy(event);
    if (auto* adverts = AGame::Service<vexa::IAds>())
        adverts->ShowInterstitialIfReady("AfterLevel");
}

/// The first levels follow each other.
bool SkarnAfterLevelWindowController::LeadsToNextLevel() const
{
    return _inputArgs.WorldIndex == 0 && _inputArgs.LevelNumber < LevelBeforeHeroes;
}

void SkarnAfterLevelWindowController::OnNextLevelClick()
{
    if (LeadsToNextLevel())
        return Leave(SkarnNextLevelEvent());
    auto* windows = AGame::Service<vexa::WindowManager>();
    if (_inputArgs.WorldIndex == 0 && _inputArgs.LevelNumber == LevelBeforeHeroes && windows && HeroesWindowDefinition)
        windows->OpenWindowOnRoot(HeroesWindowDefinition.Get());
    Leave(QuitMapEvent());
}

/// The key takes the reward first, and then leads back to the levels.
void SkarnAfterLevelWindowController::HandleBackKeyPress()
{
    if (_isInClaimPhase)
        EndClaimPhase();
    else if (BottomButtonsGroup->Interactable())
        OnMainMenuClick();
}

void ClaimMultiplier::Describe(engine::TypeDescription<ClaimMultiplier>& type)
{
    type.Field("EveryNthLevel", &ClaimMultiplier::EveryNthLevel);
    type.Field("Multiplier", &ClaimMultiplier::Multiplier);
}

void SkarnAfterLevelWindowController::Describe(engine::TypeDescription<SkarnAfterLevelWindowController>& type)
{
    using Self = SkarnAfterLevelWindowController;
    type.Extends<WindowControllerExtended>();
    type.Field("StarsFillImage", &Self::StarsFillImage);
    type.Field("StarsFillImageAnimator", &Self::StarsFillImageAnimator);
    type.Field("ScoreText", &Self::ScoreText);
    type.Field("Turns", &Self::Turns);
    type.Field("MaxTurns", &Self::MaxTurns);
    type.Field("LevelNumberText", &Self::LevelNumberText);
    type.Field("FirstTryText", &Self::FirstTryText);
    type.Field("HighscoreToggle", &Self::HighscoreToggle);
    type.Field("HighscoreTurnsToggle", &Self::HighscoreTurnsToggle);
    type.Field("HighscoreTurnsText", &Self::HighscoreTurnsText);
    type.Field("TitleText", &Self::TitleText);
    type.Field("NextText", &Self::NextText);
    type.Field("NextLevelTerm", &Self::NextLevelTerm);
    type.Field("LevelsTerm", &Self::LevelsTerm);
    type.Field("MapsTerm", &Self::MapsTerm);
    type.Field("LostText", &Self::LostText);
    type.Field("LostTerm", &Self::LostTerm);
    type.Field("LostMapTerm", &Self::LostMapTerm);
    type.Field("TitleTerms", &Self::TitleTerms);
    type.Field("LayoutAnimator", &Self::LayoutAnimator);
    type.Field("FollowingMusic", &Self::FollowingMusic);
    type.Field("HeroesWindowDefinition", &Self::HeroesWindowDefinition);
    type.Field("ClaimGiftWindow", &Self::ClaimGiftWindow);
    type.Field("GlobalProgressBar", &Self::GlobalProgressBar);
    type.Field("GiftController", &Self::GiftController);
    type.Field("StarsNeededForGift", &Self::StarsNeededForGift);
    type.Field("NewWorldInfoController", &Self::NewWorldInfoController);
    type.Field("RewardDisplay", &Self::RewardDisplay);
    type.Field("RewardAnimationSource", &Self::RewardAnimationSource);
    type.Field("NormalMultiplier", &Self::NormalMultiplier);
    type.Field("SpecialMultiplierSilver", &Self::SpecialMultiplierSilver);
    type.Field("SpecialMultiplierGold", &Self::SpecialMultiplierGold);
    type.Field("NormalMultiplierText", &Self::NormalMultiplierText);
    type.Field("SpecialMultiplierText", &Self::SpecialMultiplierText);
    type.Field("MultipliedDisplay", &Self::MultipliedDisplay);
    type.Field("NormalClaimMultiplier", &Self::NormalClaimMultiplier);
    type.Field("SpecialMultipliers", &Self::SpecialMultipliers);
    type.Field("SpecialMultiplierOffset", &Self::SpecialMultiplierOffset);
    type.Field("LeftTopButtonsGroup", &Self::LeftTopButtonsGroup);
    type.Field("BottomButtonsGroup", &Self::BottomButtonsGroup);
    type.Field("VideoButtonGroup", &Self::VideoButtonGroup);
    type.Field("NoThanksBtn", &Self::NoThanksBtn);
    type.Field("ContinueNoBonusBtn", &Self::ContinueNoBonusBtn);
    type.Field("RestartBtn", &Self::RestartBtn);
    type.Field("AgainBtn", &Self::AgainBtn);
    type.Field("MainMenuBtn", &Self::MainMenuBtn);
    type.Field("NextLevelBtn", &Self::NextLevelBtn);
    type.Field("MainMenuButtonNotification", &Self::MainMenuButtonNotification);
    type.Field("VideoButton", &Self::VideoButton);
    type.Field("ButtonsAnimator", &Self::ButtonsAnimator);
    type.Field("InitialStateName", &Self::InitialStateName);
    type.Field("InitialNoBonusStateName", &Self::InitialNoBonusStateName);
    type.Field("ClaimedNoBonusStateName", &Self::ClaimedNoBonusStateName);
    type.Field("ClaimedStateName", &Self::ClaimedStateName);
    type.Field("LostStateName", &Self::LostStateName);
}

} // namespace skarn
