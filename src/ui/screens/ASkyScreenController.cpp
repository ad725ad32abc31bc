#include "ui/screens/ASkyScreenController.h"

#include "engine/describe/TypeDescription.h"
#include "view/controls/AnimationCallbacks.h"
#include "view/screens/ScreenManager.h"

using vexa::AGame;

namespace skarn
{

void ASkyScreenController::ListenTo(engine::Animator* animator)
{
    using vexa::AnimationCallbacks;
    if (auto* in = AnimationCallbacks::TryGetCallbacksWithID(animator, AnimatedInCallback))
        in->OnStateEnterEvent.Add(this, &ASkyScreenController::OnAnimatedIn);
    if (auto* out = AnimationCallbacks::TryGetCallbacksWithID(animator, AnimatedOutCallback))
        out->OnStateExitEvent.Add(this, &ASkyScreenController::OnAnimatedOut);
}

void ASkyScreenController::PrepareScreen(const vexa::ScreenArguments& arguments)
{
    ScreenControllerExtended::PrepareScreen(arguments);
    if (auto* parallax = AGame::Service<ParallaxManager>())
        parallax->SetVisible(true);
}

void ASkyScreenController::GoTo(const std::string& screen, const vexa::ScreenArguments& arguments)
{
    auto* screens = AGame::Service<vexa::ScreenManager>();
    if (!screens || !screens->ChangeScreen(screen, arguments))
        OnScreenClosingCancelled();
}

void ASkyScreenController::Zoom(void (ParallaxManager::*direction)(ParallaxManager::Callback))
{
    if (auto* parallax = AGame::Service<ParallaxManager>())
        (parallax->*direction)({});
}

void ASkyScreenController::Describe(engine::TypeDescription<ASkyScreenController>& type)
{
    type.Extends<ScreenControllerExtended>();
    type.Field("AnimateInTrigger", &ASkyScreenController::AnimateInTrigger);
    type.Field("AnimateOutTrigger", &ASkyScreenController::AnimateOutTrigger);
    type.Field("AnimatedInCallback", &ASkyScreenController::AnimatedInCallback);
    type.Field("AnimatedOutCallback", &ASkyScreenController::AnimatedOutCallback);
}

} // namespace skarn
