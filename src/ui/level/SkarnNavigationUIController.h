#pragma once

#include "ui/level/HeightLevelsView.h"
#include "ui/level/MoveButtons.h"
#include "view/controls/DynamicObjectList.h"
#include "view/screens/ParentViewBehaviour.h"

namespace engine
{
class Graphic;
class TapReceiver;
} // namespace engine

namespace skarn
{

/// The buttons under the map: one for each biome, up and down, and one to hurry while a move plays.
class SkarnNavigationUIController : public vexa::ParentViewBehaviour
{
public:
    /// Seconds until whoever hesitates gets a small hint.
    std::int32_t HintDelay = 10;
    engine::Ref<engine::SceneObject> BiomeButtonTemplate;
    engine::Ref<engine::SceneObject> HeightButtonTemplate;
    /// One stands under the map without being asked for; what is missing is made.
    engine::Ref<SkarnChangeHeightButton> RaiseTerrainButton;
    engine::Ref<SkarnChangeHeightButton> LowerTerrainButton;
    engine::Ref<engine::SceneObject> ChangeTerrainButtonsParent;
    /// Holds the height buttons, and shows how high the region is; away in levels of one height.
    engine::Ref<HeightLevelsView> HeightPill;
    /// With the boolean "IsHidden".
    engine::Ref<engine::Animator> ButtonPanelAnimator;
    /// Off while a move plays: a tap on buttons that go down hurries it.
    engine::Ref<engine::TapReceiver> ButtonPanelTaps;
    /// Lies where the others were. A tap on the map does the same.
    engine::Ref<engine::Button> SpeedUpButton;
    engine::Ref<engine::Graphic> SpeedUpGraphicsToHide;

    void Initialize(vexa::AGameStateController& gameStateController);
    /// All buttons go away for good.
    void SetGameOverState();
    /// Offers to hurry what plays.
    void ToggleSpeedUpButton(bool isVisible);

    static void Describe(engine::TypeDescription<SkarnNavigationUIController>& type);

protected:
    void OnStarted() override;

private:
    void InitializeHeightButton(engine::Ref<SkarnChangeHeightButton>& button, ChangeHeightButtonType type);
    void HandleToggleControlButtons(const ToggleControlButtonsEvent& event);
    void HandleShowPlayHintEvent(const ShowPlayHintEvent& event);
    void HandleSpeedupButtonClicked();
    void HandleMapTap(float x, float y);
    void ShowWhatMovesBring();
    void ForEachButton(engine::FunctionRef<void(AMoveButton&)> call);

    vexa::DynamicObjectList<SkarnChangeColorButton> _changeBiomesControllers;
    engine::Ref<vexa::AGameStateController> _gameStateController;
    std::int64_t _speedUpOfferedInFrame = 0;
};

} // namespace skarn
