/*
 * Picks the transition for a change between two screens and runs the fade. PrepareTransition
 * stores the matching preset and a fresh copy of its transition; GetCustomController hands that
 * copy to a controller, so it has to be called afterwards. In the fade, OnOldScreenClosing brings
 * up a cover that stays in place between the two animations, Animate fades it away again, and End
 * destroys it.
 */
#include "view/screens/ScreenTransitions.h"

#include "core/AGame.h"
#include "engine/base/Clock.h"
#include "engine/content/Content.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Sprite.h"
#include "view/screens/ScreenManager.h"

#include <algorithm>

namespace vexa
{

using engine::Routine;

// The co_return is needed even with nothing to do: without it this would be a plain function that
// returns no Routine.
Routine AScreenTransition::OnOldScreenClosing(ScreenDetail*)
{
    co_return;
}

Routine AScreenTransition::OnNewScreenLoaded(ScreenDetail&)
{
    co_return;
}

// The fade and the swipe divide this by their duration to get a step of progress. On the scaled
// clock a standstill gives steps of 0, and their loops wait.
float AScreenTransition::FrameTime() const
{
    const engine::Clock& clock = engine::Clock::Get();
    return UseUnscaledDeltaTime ? clock.UnscaledDeltaTime() : clock.DeltaTime();
}

void AScreenTransition::Describe(engine::TypeDescription<AScreenTransition>& type)
{
    type.Field("UseUnscaledDeltaTime", &AScreenTransition::UseUnscaledDeltaTime);
}

// --- Which one ---

bool TransitionManager::PrepareTransition(const std::string& oldScreen, const std::string& newScreen)
{
    const auto at = std::ranges::find_if(TransitionPresets, [&](const TransitionPreset& preset)
                                         { return preset.FromScreen == oldScreen && preset.ToScreen == newScreen; });
    // An empty old name finds nothing, even if a preset has an empty FromScreen.
    const bool found = !oldScreen.empty() && at != TransitionPresets.end();
    // Points into TransitionPresets, so it holds only until that list is changed;
    // WaitForUnloadBeforeLoad reads it later.
    _currentPreset = found ? &*at : nullptr;
    // A preset may have no Transition: the result is still true and its wait flag counts, but
    // GetCustomController returns null.
    _currentTransition = found && at->Transition ? engine::Content::Get().Copy(*at->Transition) : nullptr;
    return found;
}

AScreenChangeController* TransitionManager::GetCustomController(ScreenManager& manager)
{
    if (!_currentTransition)
        return nullptr;
    if (!_defaultController)
        _defaultController = std::make_unique<DefaultTransitionScreenChangeController>(manager);
    // The controller is made once and reused, so both values are set anew for each change.
    _defaultController->ScreenTransition = _currentTransition;
    _defaultController->WaitForUnloadBeforeLoad = WaitForUnloadBeforeLoad();
    return _defaultController.get();
}

void TransitionPreset::Describe(engine::TypeDescription<TransitionPreset>& type)
{
    type.Field("FromScreen", &TransitionPreset::FromScreen);
    type.Field("ToScreen", &TransitionPreset::ToScreen);
    type.Field("WaitForUnloadBeforeLoad", &TransitionPreset::WaitForUnloadBeforeLoad);
    type.Field("WaitFramesAfterLoad", &TransitionPreset::WaitFramesAfterLoad);
    type.Field("Transition", &TransitionPreset::Transition);
}

void TransitionManager::Describe(engine::TypeDescription<TransitionManager>& type)
{
    type.Field("RegInGlobalManager", &TransitionManager::RegInGlobalManager);
    type.Field("MoveUnderGlobalManager", &TransitionManager::MoveUnderGlobalManager);
    type.Field("TransitionPresets", &TransitionManager::TransitionPresets);
}

// --- The fade ---

FadeOutTransition::~FadeOutTransition()
{
    // Removes a cover left by a change that was broken off before Animate ended.
    End();
}

/// Drawn over everything else in the lowest layer; made when it is first needed.
engine::Image* FadeOutTransition::Cover()
{
    auto* windows = AGame::Service<WindowManager>();
    if (!_cachedFadeOutImage && windows && windows->BottomUI)
    {
        auto& object = engine::SceneObject::Create("FadeOutTransitionImage", windows->BottomUI.Get(),
                                                   std::make_unique<engine::RectTransform>());
        static_cast<engine::RectTransform&>(object.GetTransform()).Stretch();
        _cachedFadeOutImage = &object.AddComponent<engine::Image>();
        _cachedFadeOutImage->SetSprite(OptionalSprite);
        _cachedFadeOutImage->SetColor(Color);
    }
    // Moved at each call, so that siblings added since then don't hide the cover.
    if (_cachedFadeOutImage)
        _cachedFadeOutImage->GetSceneObject().MoveToLast();
    return _cachedFadeOutImage.Get();
}

Routine FadeOutTransition::OnOldScreenClosing(ScreenDetail*)
{
    if (!Cover())
        co_return;
    Cover()->SetAlpha(0);
    // With frames of 0.2 s and a HideDuration of 0.5, progress goes 0.4, 0.8, 1. A duration of 0
    // skips the loop, and the cover gets its full alpha at once.
    for (float progress = 0; progress < 1 && HideDuration > 0;)
    {
        progress = std::min(progress + FrameTime() / HideDuration, 1.0f);
        // Asked for anew in each frame, so a cover lost during the wait is made again.
        if (auto* cover = Cover())
            cover->SetAlpha(Color.a * engine::Evaluate(HidingEase, progress));
        co_await engine::NextFrame();
    }
    if (auto* cover = Cover())
        cover->SetAlpha(Color.a);
}

Routine FadeOutTransition::Animate(bool)
{
    // Works on the existing cover and makes none itself. If the cover goes away during a wait the
    // loop ends, and a ShowDuration of 0 removes it at once.
    for (float progress = 0; progress < 1 && ShowDuration > 0 && _cachedFadeOutImage;)
    {
        progress = std::min(progress + FrameTime() / ShowDuration, 1.0f);
        _cachedFadeOutImage->SetAlpha(Color.a * (1 - engine::Evaluate(ShowingEase, progress)));
        co_await engine::NextFrame();
    }
    End();
}

void FadeOutTransition::End()
{
    if (!_cachedFadeOutImage)
        return;
    _cachedFadeOutImage->SetEnabled(false);
    engine::Destroy(&_cachedFadeOutImage->GetSceneObject());
    // Cleared so that a later call, such as the destructor's after Animate, returns at once.
    _cachedFadeOutImage = nullptr;
}

void FadeOutTransition::Describe(engine::TypeDescription<FadeOutTransition>& type)
{
    type.Extends<AScreenTransition>();
    type.Field("OptionalSprite", &FadeOutTransition::OptionalSprite);
    type.Field("Color", &FadeOutTransition::Color);
    type.Field("HideDuration", &FadeOutTransition::HideDuration);
    type.Field("HidingEase", &FadeOutTransition::HidingEase);
    type.Field("ShowDuration", &FadeOutTransition::ShowDuration);
    type.Field("ShowingEase", &FadeOutTransition::ShowingEase);
}

} // namespace vexa
