#include "view/controls/ControlTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "view/controls/AnimationCallbacks.h"
#include "view/controls/ProgressBars.h"
#include "view/controls/RectButton.h"
#include "view/controls/RefusedTap.h"
#include "view/controls/Toggles.h"
#include "view/toasts/NotificationPopupController.h"

namespace vexa
{

void RectButton::Describe(engine::TypeDescription<RectButton>& type)
{
    type.Field("OnClick", &RectButton::OnClick);
    type.Method("Press", &RectButton::Press);
}

void RegisterControlTypes(engine::TypeRegistry& types)
{
    types.Add<RectButton>("RectButton");
    types.Add<RefusedTap>("RefusedTap");
    types.Add<AnimationCallbacks>("AnimationCallbacks");
    types.Add<RandomAnimationBehaviour>("RandomAnimationBehaviour");

    types.AddAbstract<AStateValuePreset>("AStateValuePreset");
    types.Add<AnimatorPlayPreset>("AnimatorPlayPreset");
    types.Add<BehaviourEnabledPreset>("BehaviourEnabledPreset");
    types.Add<SceneObjectActivePreset>("SceneObjectActivePreset");
    types.Add<GraphicColorPreset>("GraphicColorPreset");
    types.Add<GraphicMaterialPreset>("GraphicMaterialPreset");
    types.Add<GraphicStyleColorPreset>("GraphicStyleColorPreset");
    types.Add<ImageSpritePreset>("ImageSpritePreset");
    types.Add<SelectableInteractablePreset>("SelectableInteractablePreset");
    types.Add<StatePresetApply>("StatePresetApply");
    types.Add<ToggleableStatePreset>("ToggleableStatePreset");
    types.Add<TransformPositionPreset>("TransformPositionPreset");
    types.Add<TransformRotationPreset>("TransformRotationPreset");
    types.Add<TransformScalePreset>("TransformScalePreset");
    types.Add<StatePresetBehaviour>("StatePresetBehaviour");

    types.AddAbstract<AToggleableBehaviour>("AToggleableBehaviour");
    types.Add<ToggleAnimator>("ToggleAnimator");
    types.Add<ToggleBehaviour>("ToggleBehaviour");
    types.Add<ToggleSceneObject>("ToggleSceneObject");
    types.Add<ToggleSwitch>("ToggleSwitch");
    types.Add<ToggleText>("ToggleText");
    types.Add<ToggleTextStyle>("ToggleTextStyle");
    types.Add<ToggleImage>("ToggleImage");
    types.Add<ToggleImageStyle>("ToggleImageStyle");
    types.Add<ToggleItems>("ToggleItems");
    types.Add<ToggleItemsGroup>("ToggleItemsGroup");
    types.AddEnum<VisibilityChange>("VisibilityChange", {{"Ignore", VisibilityChange::Ignore},
                                                         {"Activate", VisibilityChange::Activate},
                                                         {"Deactivate", VisibilityChange::Deactivate},
                                                         {"Enable", VisibilityChange::Enable},
                                                         {"Disable", VisibilityChange::Disable}});
    types.Add<ToggleList>("ToggleList");
    types.Add<ToggleState>("ToggleState");
    types.Add<ToggleObjectState>("ToggleObjectState");

    types.Add<BasicProgressBarView>("BasicProgressBarView");
    types.Add<DeltaProgressBarView>("DeltaProgressBarView");
    types.AddAbstract<AProgressBarController>("AProgressBarController");
    types.Add<BasicProgressBarController>("BasicProgressBarController");
    types.Add<AnimatedProgressBarController>("AnimatedProgressBarController");
    types.Add<DeltaProgressBarController>("DeltaProgressBarController");
    types.Add<DeltaProgressBarColorController>("DeltaProgressBarColorController");
    types.Add<ProgressBarGradientColorController>("ProgressBarGradientColorController");

    types.Add<UniversalParamProvider>("UniversalParamProvider");
    types.Add<SingleIntParam>("SingleIntParam");
    types.Add<SingleStringParam>("SingleStringParam");
    types.Add<CurrencyParam>("CurrencyParam");
    types.Add<UniversalTranslationBehaviour>("UniversalTranslationBehaviour");

    types.Add<InGameNotificationView>("InGameNotificationView");
    types.AddAbstract<AInGameNotificationController>("AInGameNotificationController");
    types.Add<InGameNotificationManager>("InGameNotificationManager");
    types.Add<NotificationPopupController>("NotificationPopupController");
}

} // namespace vexa
