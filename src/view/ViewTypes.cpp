#include "view/ViewTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/TrailRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Masks.h"
#include "view/controls/ControlTypes.h"
#include "view/screens/LeafViews.h"
#include "view/screens/ScreenHelpers.h"
#include "view/screens/ScreenManager.h"
#include "view/screens/ScreenRoots.h"
#include "view/screens/SwipeTransition.h"
#include "view/settings/DynamicResolutionController.h"
#include "view/settings/FrameRateAnimatedToggleDisplay.h"
#include "view/settings/VariableDisplay.h"
#include "view/windows/animation/TweenWindowAnimations.h"
#include "view/windows/BaseWindowController.h"
#include "view/windows/ConfirmationWindow.h"
#include "view/windows/WindowBackgroundBlur.h"
#include "view/windows/WindowFitter.h"
#include "view/windows/WindowWidgets.h"

namespace vexa
{

// --- The view tree ---

void AViewBehaviour::Describe(engine::TypeDescription<AViewBehaviour>& type)
{
    DescribeLink(type);
}

void BaseParentViewBehaviour::Describe(engine::TypeDescription<BaseParentViewBehaviour>& type)
{
    type.Field("ManualChildViewBehaviours", &BaseParentViewBehaviour::ManualChildViewBehaviours);
}

void ParentViewBehaviour::Describe(engine::TypeDescription<ParentViewBehaviour>& type)
{
    type.Extends<BaseParentViewBehaviour>();
    DescribeLink(type);
}

// --- Screens ---

void BaseScreenController::Describe(engine::TypeDescription<BaseScreenController>& type)
{
    type.Extends<BaseParentViewBehaviour>();
    type.Field("HideScreenOnLoad", &BaseScreenController::HideScreenOnLoad);
    type.Field("OcclusionMode", &BaseScreenController::OcclusionMode);
}

void ScreenPreloadSettings::Describe(engine::TypeDescription<ScreenPreloadSettings>& type)
{
    type.Field("ID", &ScreenPreloadSettings::ID);
    type.Field("PreloadType", &ScreenPreloadSettings::PreloadType);
}

void ScreenManager::Describe(engine::TypeDescription<ScreenManager>& type)
{
    type.Field("RegInGlobalManager", &ScreenManager::RegInGlobalManager);
    type.Field("MoveUnderGlobalManager", &ScreenManager::MoveUnderGlobalManager);
    type.Field("UseTransitionManager", &ScreenManager::UseTransitionManager);
    type.Field("WindowManager", &ScreenManager::WindowManager);
    type.Field("DefaultLoadThreadPriority", &ScreenManager::DefaultLoadThreadPriority);
    type.Field("PreloadTime", &ScreenManager::PreloadTime);
    type.Field("ScreenPreloadSetting", &ScreenManager::ScreenPreloadSetting);
}

// --- Windows ---

void WindowDefinition::Describe(engine::TypeDescription<WindowDefinition>& type)
{
    type.Field("ID", &WindowDefinition::ID);
    type.Field("ResourcePath", &WindowDefinition::ResourcePath);
    type.Field("PreloadSetting", &WindowDefinition::PreloadSetting);
    type.Field("PoolingBehaviour", &WindowDefinition::PoolingBehaviour);
}

void BaseWindowController::Describe(engine::TypeDescription<BaseWindowController>& type)
{
    type.Extends<BaseParentViewBehaviour>();
    type.Field("CloseWindowOnBackPress", &BaseWindowController::CloseWindowOnBackPress);
    type.Field("ReturnValue", &BaseWindowController::ReturnValue);
    type.Field("AnimationController", &BaseWindowController::AnimationController);
    type.Field("BlurredBackground", &BaseWindowController::BlurredBackground);
    type.Field("WindowOccludesView", &BaseWindowController::WindowOccludesView);
    type.Field("ActionOnBeingOccluded", &BaseWindowController::ActionOnBeingOccluded);
}

void WindowManager::Describe(engine::TypeDescription<WindowManager>& type)
{
    type.Field("RegInGlobalManager", &WindowManager::RegInGlobalManager);
    type.Field("MoveUnderGlobalManager", &WindowManager::MoveUnderGlobalManager);
    type.Field("PreloadEnabled", &WindowManager::PreloadEnabled);
    type.Field("PreloadWindowsOnStart", &WindowManager::PreloadWindowsOnStart);
    type.Field("PreloadInRoutine", &WindowManager::PreloadInRoutine);
    type.Field("TopUI", &WindowManager::TopUI);
    type.Field("MainUI", &WindowManager::MainUI);
    type.Field("BottomUI", &WindowManager::BottomUI);
    type.Field("WindowDefinitions", &WindowManager::WindowDefinitions);
    type.Field("HideBottomUIWhenOccluded", &WindowManager::HideBottomUIWhenOccluded);
    type.Field("BlurredBackgroundIgnoreLayers", &WindowManager::BlurredBackgroundIgnoreLayers);
}

// --- All of them ---

void RegisterViewTypes(engine::TypeRegistry& types)
{
    types.AddEnum<ViewBehaviourLinkType>("ViewBehaviourLinkType", {{"Dynamic", ViewBehaviourLinkType::Dynamic},
                                                                   {"Manual", ViewBehaviourLinkType::Manual}});
    types.AddEnum<ViewBehaviourParentType>(
        "ViewBehaviourParentType",
        {{"Immediate", ViewBehaviourParentType::Immediate}, {"Root", ViewBehaviourParentType::Root}});
    types.AddAbstract<ABaseViewBehaviour>("ABaseViewBehaviour");
    types.AddAbstract<AViewBehaviour>("AViewBehaviour");
    types.Add<EventBehaviour>("EventBehaviour");
    types.Add<ParentViewBehaviour>("ParentViewBehaviour");
    types.Add<ViewAnimationBehaviour>("ViewAnimationBehaviour");
    types.Add<ViewAnimatorBehaviour>("ViewAnimatorBehaviour");
    types.Add<ViewParticlesBehaviour>("ViewParticlesBehaviour");
    types.Add<ViewRectClipBehaviour>("ViewRectClipBehaviour");
    types.Add<ViewRichTextBehaviour>("ViewRichTextBehaviour");
    types.Add<ViewTrailBehaviour>("ViewTrailBehaviour");
    types.Add<ViewUIGroupBehaviour>("ViewUIGroupBehaviour");
    types.Add<ViewUniversalBehaviour>("ViewUniversalBehaviour");
    types.Add<TopUIPositionTranslator>("TopUIPositionTranslator");
    types.Add<ViewCameraPositionTranslator>("ViewCameraPositionTranslator");

    types.AddEnum<ScreenOcclusionMode>(
        "ScreenOcclusionMode", {{"NoAction", ScreenOcclusionMode::NoAction}, {"Hide", ScreenOcclusionMode::Hide}});
    types.AddEnum<ScreenPreloadType>("ScreenPreloadType", {{"UnloadOnExit", ScreenPreloadType::UnloadOnExit},
                                                           {"Preload", ScreenPreloadType::Preload},
                                                           {"StoreOnFirstLoad", ScreenPreloadType::StoreOnFirstLoad}});
    types.AddEnum<ScreensPreloadTime>("ScreensPreloadTime",
                                      {{"Disabled", ScreensPreloadTime::Disabled},
                                       {"OnAwake", ScreensPreloadTime::OnAwake},
                                       {"OnStart", ScreensPreloadTime::OnStart},
                                       {"OnFirstScreenChange", ScreensPreloadTime::OnFirstScreenChange},
                                       {"Manual", ScreensPreloadTime::Manual},
                                       {"InLoadingRoutine", ScreensPreloadTime::InLoadingRoutine}});
    types.Add<BaseScreenController>("BaseScreenController");
    types.Add<ScreenRootBehaviour>("ScreenRootBehaviour");
    types.Add<ScreenRootDisableBehaviour>("ScreenRootDisableBehaviour");
    types.Add<ViewCameraBehaviour>("ViewCameraBehaviour");
    types.Add<ScreenRootParentBehaviour>("ScreenRootParentBehaviour");
    types.Add<ScreenRootCanvasBehaviour>("ScreenRootCanvasBehaviour");
    types.Add<ScreenRootDeactivateBehaviour>("ScreenRootDeactivateBehaviour");
    types.Add<ScreenManager>("ScreenManager");
    types.Add<TransitionManager>("TransitionManager");
    types.Add<FadeOutTransition>("FadeOutTransition");
    types.AddEnum<SwipeDirection>("SwipeDirection", {{"Left", SwipeDirection::Left},
                                                     {"Right", SwipeDirection::Right},
                                                     {"Down", SwipeDirection::Down},
                                                     {"Up", SwipeDirection::Up}});
    types.Add<SwipeTransition>("SwipeTransition");
    types.Add<SwipeTransitionController>("SwipeTransitionController");
    types.Add<CameraCutout>("CameraCutout");
    types.Add<PauseManager>("PauseManager");
    types.Add<ChangeScreenButton>("ChangeScreenButton");
    types.Add<LowMemoryDetectionForPreload>("LowMemoryDetectionForPreload");

    types.AddEnum<WindowPreloadSetting>("WindowPreloadSetting",
                                        {{"Preload", WindowPreloadSetting::Preload},
                                         {"LoadAndStore", WindowPreloadSetting::LoadAndStore},
                                         {"LoadAndDestroy", WindowPreloadSetting::LoadAndDestroy}});
    types.AddEnum<WindowHidingBehaviour>("WindowHidingBehaviour", {{"Hide", WindowHidingBehaviour::Hide},
                                                                   {"Deactivate", WindowHidingBehaviour::Deactivate}});
    types.AddEnum<WindowOccludingView>("WindowOccludingView", {{"Never", WindowOccludingView::Never},
                                                               {"SinceOpening", WindowOccludingView::SinceOpening},
                                                               {"SinceOpened", WindowOccludingView::SinceOpened}});
    types.AddEnum<WindowOccludedAction>("WindowOccludedAction", {{"None", WindowOccludedAction::None},
                                                                 {"Hide", WindowOccludedAction::Hide},
                                                                 {"Deactivate", WindowOccludedAction::Deactivate}});
    types.AddEnum<BlurKernelSize>(
        "BlurKernelSize",
        {{"Small", BlurKernelSize::Small}, {"Medium", BlurKernelSize::Medium}, {"Big", BlurKernelSize::Big}});
    types.Add<WindowDefinition>("WindowDefinition");
    types.AddAbstract<ACustomReturnValue>("ACustomReturnValue");
    types.Add<BoolReturnValue>("BoolReturnValue");
    types.Add<IntReturnValue>("IntReturnValue");
    types.Add<StringReturnValue>("StringReturnValue");
    types.Add<WindowManager>("WindowManager");
    types.Add<BaseWindowController>("BaseWindowController");
    types.Add<WindowBackgroundBlur>("WindowBackgroundBlur");

    types.AddAbstract<AWindowAnimationController>("AWindowAnimationController");
    types.Add<WindowAnimationController>("WindowAnimationController");
    types.Add<WindowAnimationPresetsController>("WindowAnimationPresetsController");
    types.AddAbstract<AWindowAnimationSegment>("AWindowAnimationSegment");
    types.Add<WindowAnimationBridge>("WindowAnimationBridge");
    types.Add<WindowTweenSegment>("WindowTweenSegment");
    types.Add<WindowTweenSegments>("WindowTweenSegments");
    types.Add<TweenWindowAnimationPreset>("TweenWindowAnimationPreset");
    types.AddEnum<EaseType>("EaseType", {{"Curve", EaseType::Curve}, {"NamedEase", EaseType::NamedEase}});
    types.AddAbstract<ATweenAnimation>("ATweenAnimation");
    types.Add<TweenAnchoredPos3DAnimation>("TweenAnchoredPos3DAnimation");
    types.Add<TweenCanvasGroupAnimation>("TweenCanvasGroupAnimation");
    types.Add<TweenGraphicAlphaAnimation>("TweenGraphicAlphaAnimation");
    types.Add<TweenRotateAnimation>("TweenRotateAnimation");
    types.Add<TweenScaleAnimation>("TweenScaleAnimation");
    types.Add<TweenTranslateAnimation>("TweenTranslateAnimation");

    types.AddEnum<ReturnType>("ReturnType", {{"Nothing", ReturnType::Nothing},
                                             {"String", ReturnType::String},
                                             {"Integer", ReturnType::Integer},
                                             {"Bool", ReturnType::Bool}});
    types.Add<CloseWindowButton>("CloseWindowButton");
    types.Add<OpenWindowButton>("OpenWindowButton");
    types.Add<QuitGameButton>("QuitGameButton");
    types.AddEnum<ConfirmationWindowSetup::Position>("Position", {{"Left", ConfirmationWindowSetup::Position::Left},
                                                                  {"Right", ConfirmationWindowSetup::Position::Right}});
    types.Add<ConfirmationWindowSetup>("ConfirmationWindowSetup");
    types.Add<ConfirmationWindowController>("ConfirmationWindowController");
    types.Add<WindowFitter>("WindowFitter");

    types.Add<FrameRateAnimatedToggleDisplay>("FrameRateAnimatedToggleDisplay");
    types.Add<DynamicResolutionController>("DynamicResolutionController");
    types.Add<VariableDisplay>("VariableDisplay");

    RegisterControlTypes(types);
}

} // namespace vexa
