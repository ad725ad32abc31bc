#pragma once

#include "engine/text/Localize.h"
#include "engine/ui/CanvasGroup.h"
#include "offers/ShortcutOfferController.h"
#include "ui/campaign/CampaignPageProgressController.h"
#include "ui/campaign/SkarnCampaignButton.h"
#include "ui/screens/ASkyScreenController.h"
#include "view/texts/UniversalTranslation.h"

namespace skarn
{

class AWorldDefinitionPreset;

/// A world's levels, a page at a time, on the way from the menu to a level. A page with all its stars has a gift.
class SkarnCampaignScreenController : public ASkyScreenController
{
public:
    /// With the level's number, counted from 0.
    static constexpr const char* StartLevelEvent = "_StartLevelEvent";
    static constexpr const char* MapGenerationStartedEvent = "_mapGenStarted";
    static constexpr const char* MapGenerationCompletedEvent = "_mapGenCompleted";

    /// The levels of a page, in their order.
    std::vector<engine::Ref<SkarnCampaignButton>> Buttons;
    engine::Ref<engine::Button> LeftButton;
    engine::Ref<engine::Button> RightButton;
    /// A gift waits on a page on that side.
    engine::Ref<engine::SceneObject> LeftButtonNotification;
    engine::Ref<engine::SceneObject> RightButtonNotification;
    engine::Ref<vexa::SingleIntParam> PageText;
    engine::Ref<engine::Localize> WorldTitle;
    /// The sky that stands between the page and a level, in the look of the first world.
    engine::Ref<engine::Image> WayToLevel;
    engine::Ref<CampaignPageProgressController> ProgressController;
    engine::Ref<vexa::WindowDefinition> GiftWindow;
    engine::Ref<engine::CanvasGroup> RootCanvasGroup;
    engine::Ref<engine::CanvasGroup> ButtonsCanvasGroup;
    engine::Ref<ShortcutOfferController> ShortcutOfferButton;
    /// Asks for a rating only after more levels than this.
    std::int32_t LevelForRateApp = 15;
    engine::Ref<vexa::WindowDefinition> RateWindow;
    engine::Ref<engine::Animator> MenuAnimator;
    std::string AnimateToLevelTrigger = "ExitToLevel";
    /// The way in when the screen is opened for the first time, and after a level.
    std::string AnimateInInitialTrigger = "InitialAnimateIn";
    std::string MenuScreenName = "SkarnMenu";
    bool FirstOpening = true;
    std::string StartLevelSound;

    std::int32_t Page() const { return _page; }
    void ChangeScreenToMenu();
    void OnLeftClick();
    void OnRightClick();
    void SetInteractiveScreen(bool interactive) { RootCanvasGroup->SetInteractable(interactive); }
    void SetInteractiveLevelButtons(bool interactive) { ButtonsCanvasGroup->SetInteractable(interactive); }
    bool IsScreenInteractive() const { return ButtonsCanvasGroup->Interactable(); }

    static void Describe(engine::TypeDescription<SkarnCampaignScreenController>& type);

protected:
    void OnCreated() override;
    void PrepareScreen(const vexa::ScreenArguments& arguments) override;
    void OnScreenReady() override;
    void OnScreenFocusChange(bool hasFocus) override;
    void OnScreenClosingCancelled() override;
    void OnShow() override;
    void OnHide() override;
    void HandleBackKeyPress() override { ChangeScreenToMenu(); }
    void HandleGameEvent(const std::string& eventID, bool& stopPropagation, const engine::Value& param) override;

private:
    void ShowWorld(const AWorldDefinitionPreset& world);
    void ShowPage(std::int32_t page);
    void UpdateState();
    void StartLevel(std::int32_t levelNumber);
    void OnAnimatedIn() override;
    void OnAnimatedOut() override { GoTo(MenuScreenName); }
    void OnAnimatedToLevel();

    std::int32_t _currentWorldIndex = 0;
    std::int32_t _page = 0;
    bool _hasArrived = false;
    /// A gift or a bundle, behind which nothing else comes.
    bool _hasOpenedWindow = false;
    /// The level that opens when the screen has left.
    std::optional<std::int32_t> _startedLevel;
    engine::Connections _clicks;
};

} // namespace skarn
