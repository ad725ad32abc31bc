#pragma once

#include "engine/motion/Animator.h"
#include "level/events/LevelEvents.h"
#include "money/displays/CurrencyDisplay.h"
#include "money/windows/LeavingWindow.h"
#include "services/adverts/VideoButton.h"
#include "ui/afterlevel/AfterLevelGiftController.h"
#include "ui/afterlevel/AfterLevelNewWorldButtonController.h"
#include "ui/afterlevel/GlobalProgressBarController.h"
#include "ui/gifts/Payout.h"
#include "ui/level/AfterLevelArgs.h"
#include "view/texts/UniversalTranslation.h"

namespace skarn
{

/// Every so many levels a video is worth more.
struct ClaimMultiplier
{
    std::int32_t EveryNthLevel = 0;
    std::int32_t Multiplier = 0;

    static void Describe(engine::TypeDescription<ClaimMultiplier>& type);
};

/// How the level went. Pays for new stars, moves the gifts on, and leads to the next level. Its context is an
/// AfterLevelArgs.
class SkarnAfterLevelWindowController : public ALeavingWindowController
{
public:
    engine::Ref<engine::Image> StarsFillImage;
    engine::Ref<engine::Animator> StarsFillImageAnimator;
    engine::Ref<vexa::SingleIntParam> ScoreText;
    engine::Ref<engine::Label> Turns;
    engine::Ref<engine::Label> MaxTurns;
    engine::Ref<vexa::SingleIntParam> LevelNumberText;
    engine::Ref<engine::Label> FirstTryText;
    engine::Ref<vexa::AToggleableBehaviour> HighscoreToggle;
    engine::Ref<vexa::AToggleableBehaviour> HighscoreTurnsToggle;
    engine::Ref<vexa::SingleIntParam> HighscoreTurnsText;
    engine::Ref<engine::Localize> TitleText;
    /// On the button that goes on: says whether that is the next level or the list of them.
    engine::Ref<engine::Localize> NextText;
    std::string NextLevelTerm;
    std::string LevelsTerm;
    std::string MapsTerm;
    /// Comforts who has lost. The colours are drawn anew each time, but not those of a map of the player's own.
    engine::Ref<engine::Localize> LostText;
    std::string LostTerm;
    std::string LostMapTerm;
    /// For 0 to 3 stars.
    std::vector<std::string> TitleTerms;
    /// Plays "Won", "WonMap" or "Lost".
    engine::Ref<engine::Animator> LayoutAnimator;
    /// After the music that ends the level.
    std::string FollowingMusic;

    engine::Ref<vexa::WindowDefinition> HeroesWindowDefinition;
    engine::Ref<vexa::WindowDefinition> ClaimGiftWindow;
    engine::Ref<GlobalProgressBarController> GlobalProgressBar;
    engine::Ref<AfterLevelGiftController> GiftController;
    std::int32_t StarsNeededForGift = 20;
    engine::Ref<AfterLevelNewWorldButtonController> NewWorldInfoController;

    engine::Ref<CurrencyDisplay> RewardDisplay;
    engine::Ref<engine::Transform> RewardAnimationSource;

    engine::Ref<engine::SceneObject> NormalMultiplier;
    engine::Ref<engine::SceneObject> SpecialMultiplierSilver;
    engine::Ref<engine::SceneObject> SpecialMultiplierGold;
    engine::Ref<engine::Label> NormalMultiplierText;
    engine::Ref<engine::Label> SpecialMultiplierText;
    /// What the video would bring.
    engine::Ref<CurrencyDisplay> MultipliedDisplay;
    std::int32_t NormalClaimMultiplier = 3;
    std::vector<ClaimMultiplier> SpecialMultipliers;
    std::int32_t SpecialMultiplierOffset = 2;

    engine::Ref<engine::CanvasGroup> LeftTopButtonsGroup;
    engine::Ref<engine::CanvasGroup> BottomButtonsGroup;
    engine::Ref<engine::CanvasGroup> VideoButtonGroup;
    engine::Ref<engine::Button> NoThanksBtn;
    engine::Ref<engine::Button> ContinueNoBonusBtn;
    engine::Ref<engine::Button> RestartBtn;
    /// The way on after a lost level.
    engine::Ref<engine::Button> AgainBtn;
    engine::Ref<engine::Button> MainMenuBtn;
    engine::Ref<engine::Button> NextLevelBtn;
    engine::Ref<engine::SceneObject> MainMenuButtonNotification;
    engine::Ref<skarn::VideoButton> VideoButton;
    engine::Ref<engine::Animator> ButtonsAnimator;
    std::string InitialStateName = "Initial";
    std::string InitialNoBonusStateName = "InitialNoBonus";
    std::string ClaimedNoBonusStateName = "ClaimedNoBonus";
    std::string ClaimedStateName = "Claimed";
    std::string LostStateName = "Lost";

    void PrepareToOpenWindow(const engine::Value& context) override;
    void OnWindowFocusChange(bool hasFocus) override;
    void HandleBackKeyPress() override;

    static void Describe(engine::TypeDescription<SkarnAfterLevelWindowController>& type);

protected:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;
    void OnStayed() override;
    void HandleGameEvent(const std::string& eventID, bool& stopPropagation, const engine::Value& param) override;

private:
    void CountLevel();
    void SetUp();
    void ShowResult();
    /// True when the level is worth more than usual.
    bool ChooseMultiplier();
    void ShowReward();
    void ChooseButtons(bool isSpecial);

    engine::Routine GoOnWithMusic();
    void AddProgress();
    void OpenGiftForLevels();
    void ShowBottomButtons();
    void UpdateBottomButtons();
    engine::Routine OpenGift(engine::Value gift);

    void OnVideoResult(bool watched);
    void TakeReward();
    void EndClaimPhase();

    void OnRestartClick() { Leave(SkarnRestartLevelEvent()); }
    void OnMainMenuClick() { Leave(QuitMapEvent()); }
    /// Else it is a map of the player's own, in no world.
    bool IsInCampaign() const { return _inputArgs.WorldIndex >= 0; }
    /// Else a gift that is full waits for a result that does.
    bool ShowsGifts() const { return _inputArgs.Won && IsInCampaign(); }
    bool LeadsToNextLevel() const;
    void OnNextLevelClick();
    template <class Event>
    void Leave(const Event& event);
    void SetButtons(bool on);

    ShowAfterLevelWindowEvent _inputArgs;
    bool _isInClaimPhase = false;
    bool _showBonus = false;
    vexa::CurrencyAmountInt _currentReward;
    std::int32_t _currentMultiplier = 1;
    /// The reward, until the player has seen it arrive.
    Payment _payment;
    /// The progress has been shown: nothing but a gift keeps the player here.
    bool _canLeave = false;
    /// New stars have filled theirs, and it is not taken yet.
    bool _giftIsOpening = false;
    bool _isLeaving = false;
    engine::Connections _clicks;
};

} // namespace skarn
