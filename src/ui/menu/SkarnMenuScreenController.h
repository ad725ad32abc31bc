#pragma once

#include "ui/menu/WorldSelector.h"
#include "ui/screens/ASkyScreenController.h"
#include "view/controls/Toggles.h"

namespace skarn
{

/// The first screen. The player chooses a world here and goes to its levels; on the very first start the tutorial comes
/// before everything else. Buttons wait until the menu has arrived.
class SkarnMenuScreenController : public ASkyScreenController
{
public:
    engine::Ref<vexa::WindowDefinition> QuitGameConfirmationWindow;
    engine::Ref<vexa::ConfirmationWindowSetup> QuitConfirmationSetup;
    engine::Ref<engine::CanvasGroup> MenuGroup;
    engine::Ref<engine::Image> FadeImage;
    engine::Ref<WorldSelector> WorldPicker;
    engine::Ref<engine::Button> PlayButton;
    engine::Ref<vexa::ToggleList> PlayButtonToggle;
    engine::Ref<engine::CanvasGroup> PlayButtonGroup;

    engine::Ref<engine::Animator> MainAnimator;
    std::string OutIdleStateName = "OutIdle";
    std::string BeforeTutorialStateName = "BeforeTutIdle";
    std::string SlideFromStarsStateName = "SlideFromStars";
    std::string CampaignScreenName = "SkarnCampaignMenu";
    /// None: nobody is taught.
    std::string TutorialScreenName;

    /// The way to the levels of the chosen world.
    void ChangeScreenToCampaign();

    static void Describe(engine::TypeDescription<SkarnMenuScreenController>& type);

protected:
    void OnCreated() override;
    engine::Routine InitializeScreen() override;
    void PrepareScreen(const vexa::ScreenArguments& arguments) override;
    void OnScreenReady() override;
    void OnScreenFocusChange(bool hasFocus) override;
    void OnScreenClosingCancelled() override;
    void OnShow() override;
    void OnHide() override;
    void HandleBackKeyPress() override;

private:
    void OnAnimatedIn() override { MenuGroup->SetInteractable(true); }
    void OnAnimatedOut() override;
    void OnStarAnimationComplete();
    void OnMenuReady();
    void OnWorldChanged(int newWorld, int oldWorld);

    bool _tutorialStarted = false;
    bool _shouldShowTutorial = false;
};

} // namespace skarn
