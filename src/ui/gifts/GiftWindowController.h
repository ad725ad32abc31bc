#pragma once

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "money/displays/CurrencyDisplay.h"
#include "money/windows/ExtendedControllers.h"
#include "services/adverts/VideoButton.h"
#include "ui/gifts/GiftInputArgs.h"
#include "ui/gifts/Payout.h"
#include "view/controls/Toggles.h"

namespace skarn
{

/// What a kind of gift looks like.
struct GiftPictures
{
    GiftType Type = GiftType::GiftForStars;
    engine::Ref<engine::Sprite> Closed;
    engine::Ref<engine::Sprite> Opened;

    static void Describe(engine::TypeDescription<GiftPictures>& type);
};

/// A present that the player opens and takes, once; for a video there is more in it. Its context is a GiftInputArgs.
/// Whoever opened the window hears by a game event that the gift is taken, at the latest when the video was watched.
class GiftWindowController : public WindowControllerExtended
{
public:
    engine::Ref<CurrencyDisplay> CoinCurrencyDisplay;
    engine::Ref<CurrencyDisplay> PuzzlePieceDisplay;
    engine::Ref<CurrencyDisplay> BonusFragmentDisplay;
    /// On for more pieces, off for the whole gift several times.
    engine::Ref<vexa::AToggleableBehaviour> ToggleBonusType;
    engine::Ref<engine::Label> BonusMultiplicationText;
    engine::Ref<engine::Button> OpenGiftButton;
    engine::Ref<engine::Button> ClaimCloseButton;
    engine::Ref<VideoButton> ClaimVideoButton;
    engine::Ref<engine::Animator> WindowAnimator;
    std::vector<GiftPictures> Pictures;
    engine::Ref<engine::Image> ClosedImage;
    engine::Ref<engine::Image> OpenedImage;
    // Seconds from one kind of reward to the next.
    float CoinDelay = 0;
    float FragmentDelay = 0;
    float BonusDelay = 0;
    /// Says which currency the coins are.
    vexa::CurrencyAmountInt CoinReward;
    std::string WindowReadyState = "GiftWindow_Ready";
    std::string OpenGiftState = "GiftWindow_Opening";
    std::string NoSecretState = "GiftWindow_NoThanks";
    std::string VideoWatchedState = "GiftWindow_Double";

    void PrepareToOpenWindow(const engine::Value& context) override;
    void HandleBackKeyPress() override;
    void OpenGift();

    static void Describe(engine::TypeDescription<GiftWindowController>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    struct Part
    {
        Payment Paid;
        engine::Ref<CurrencyDisplay> From;
        float Delay;
    };

    void ShowPictures();
    void Take(bool videoWatched);
    void TakeWithVideo();
    engine::Routine FlyAll(std::vector<Part> parts, bool multiplied);
    engine::Routine CountUp();
    engine::Routine CloseLater();
    void OnPressed(engine::SceneObject*);

    GiftInputArgs _inputArgs;
    vexa::CurrencyAmountInt _fragmentReward;
    vexa::CurrencyAmountInt _bonusReward;
    /// What the video adds.
    vexa::RewardHandle _videoReward;
    bool _isOpen = false;
    bool _isTaken = true;
    double _takenAt = 0;
    engine::RoutineHandle _flight;
    engine::Connections _clicks;
};

} // namespace skarn
