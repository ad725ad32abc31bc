#pragma once

#include "engine/motion/Animator.h"
#include "graphics/parallax/ParallaxManager.h"
#include "money/windows/ExtendedControllers.h"

namespace skarn
{

/// A screen over the menu's sky. An animator brings its things in and takes them away, and the player waits for that.
class ASkyScreenController : public ScreenControllerExtended
{
public:
    std::string AnimateInTrigger = "AnimateIn";
    std::string AnimateOutTrigger = "AnimateOut";
    /// The state in which everything is there, and the one in which it leaves.
    std::string AnimatedInCallback = "AnimatedIn";
    std::string AnimatedOutCallback = "AnimatedOut";

    static void Describe(engine::TypeDescription<ASkyScreenController>& type);

protected:
    void ListenTo(engine::Animator* animator);
    virtual void OnAnimatedIn() = 0;
    virtual void OnAnimatedOut() = 0;

    void PrepareScreen(const vexa::ScreenArguments& arguments) override;
    /// Tells this screen when the player cannot go there.
    void GoTo(const std::string& screen, const vexa::ScreenArguments& arguments = {});
    static void Zoom(void (ParallaxManager::*direction)(ParallaxManager::Callback));
};

} // namespace skarn
