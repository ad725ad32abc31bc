#pragma once

#include "core/AServiceManager.h"
#include "engine/content/Asset.h"
#include "engine/motion/Ease.h"
#include "engine/ui/Image.h"
#include "view/screens/AScreenChangeController.h"

namespace vexa
{

/// A designer's transition. Every change works on a copy of its own.
class AScreenTransition : public engine::Asset, public IScreenTransition, public IScreenChangeControllerProvider
{
public:
    /// Goes on while the game's time stands still.
    bool UseUnscaledDeltaTime = false;

    engine::Routine OnOldScreenClosing(ScreenDetail* oldScreen) override;
    engine::Routine OnNewScreenLoaded(ScreenDetail& newScreen) override;
    void EnableTransitionOverlay() override {}
    AScreenChangeController* GetCustomController(ScreenManager&) override { return nullptr; }
    void End() override {}

    static void Describe(engine::TypeDescription<AScreenTransition>& type);

protected:
    float FrameTime() const;
};

/// Which transition belongs to a change from one screen to another.
struct TransitionPreset
{
    std::string FromScreen;
    std::string ToScreen;
    bool WaitForUnloadBeforeLoad = false;
    std::int32_t WaitFramesAfterLoad = 0;
    engine::Ref<AScreenTransition> Transition;
    static void Describe(engine::TypeDescription<TransitionPreset>& type);
};

/// Finds the transition for a change. The first preset for a pair of screens counts.
class TransitionManager : public AServiceManager<IScreenTransitionManager>,
                          public IScreenTransitionManager,
                          public IScreenChangeControllerProvider
{
public:
    std::vector<TransitionPreset> TransitionPresets;

    bool PrepareTransition(const std::string& oldScreen, const std::string& newScreen) override;
    bool WaitForUnloadBeforeLoad() const override { return _currentPreset && _currentPreset->WaitForUnloadBeforeLoad; }
    AScreenChangeController* GetCustomController(ScreenManager& manager) override;

    static void Describe(engine::TypeDescription<TransitionManager>& type);

private:
    const TransitionPreset* _currentPreset = nullptr;
    std::shared_ptr<AScreenTransition> _currentTransition;
    std::unique_ptr<DefaultTransitionScreenChangeController> _defaultController;
};

/// A cover fades in over the old screen and out over the new one.
class FadeOutTransition : public AScreenTransition
{
public:
    ~FadeOutTransition() override;

    engine::Ref<engine::Sprite> OptionalSprite;
    engine::Color Color = engine::Color::Black();
    float HideDuration = 0.5f;
    engine::Ease HidingEase = engine::Ease::OutQuad;
    float ShowDuration = 0.3f;
    engine::Ease ShowingEase = engine::Ease::InQuad;

    engine::Routine OnOldScreenClosing(ScreenDetail* oldScreen) override;
    bool DisposeOldScreenBeforeAnimation() const override { return true; }
    engine::Routine Animate(bool deactivateOnComplete) override;
    void End() override;

    static void Describe(engine::TypeDescription<FadeOutTransition>& type);

private:
    engine::Image* Cover();

    engine::Ref<engine::Image> _cachedFadeOutImage;
};

} // namespace vexa
