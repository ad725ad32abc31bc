#pragma once

#include "engine/graphics/Camera.h"
#include "engine/text/Localize.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "tutorial/TutorialEvents.h"
#include "tutorial/TutorialGameStateController.h"
#include "tutorial/TutorialProgressController.h"
#include "ui/level/BoosterButtonController.h"

namespace skarn
{

/// What a lesson says, the button to go on, and the hand that points at what is to be tapped. It leads out of the
/// lesson, too.
class TutorialHintsController : public engine::Component
{
public:
    engine::Ref<TutorialProgressController> TutProgressController;
    engine::Ref<engine::Camera> WorldCamera;
    engine::Ref<engine::CanvasGroup> TutorialCanvasGroup;
    engine::Ref<engine::CanvasGroup> TextCanvasGroup;
    engine::Ref<engine::Localize> TitleLocalize;
    engine::Ref<engine::Button> HintButtonContinue;
    engine::Ref<engine::SceneObject> ContinueHintButtonGO;
    engine::Ref<engine::Transform> TapHintHand;
    /// The arrows of the level, for the steps that are about them.
    engine::Ref<engine::CanvasGroup> BottomControllerCanvasGroup;
    engine::Ref<engine::CanvasGroup> BoosterButtonCanvasGroup;
    engine::Ref<skarn::BoosterButtonController> BoosterButtonController;
    engine::Ref<engine::CanvasGroup> BoosterButtonHintCanvasGroup;
    std::string MenuScreen = "SkarnMenu";

    void Initialize(TutorialGameStateController& gameStateController);
    /// The lesson was opened before this level, and leads there.
    void SetLevelToGenerateAfterFinishing(int worldIndex, int levelNumber) { _levelAfter = {worldIndex, levelNumber}; }

    static void Describe(engine::TypeDescription<TutorialHintsController>& type);

private:
    struct Level
    {
        int World;
        int Number;
    };

    void OnStarted() override;
    void OnLateFrame() override;
    void HandleStateChangedEvent(const TutorialStateChangedEvent& event);
    void HandleStepCompletedEvent(const TutorialStepCompletedEvent& event);
    void HandleShowTapHintEvent(const TutorialShowTapHintEvent& event);
    void ShowState(const ABaseTutorialState& state);
    void ShowPotion(bool shown);
    /// The one that is owed, if any.
    void GivePotion();
    void ShowButtons(bool shown);
    void OnContinue();
    void Leave();

    engine::Ref<TutorialGameStateController> _gameStateController;
    std::optional<Level> _levelAfter;
    vexa::CurrencyAmountInt _owedPotion;
    glm::vec3 _placeToTap{0};
};

} // namespace skarn
