#pragma once

#include "level/boosters/BoosterManager.h"
#include "level/turns/ABaseSkarnGameStateController.h"

namespace engine
{
class Animator;
class Button;
class CanvasGroup;
} // namespace engine

namespace vexa
{
class AToggleableBehaviour;
class RefusedTap;
class ToggleList;
} // namespace vexa

namespace skarn
{

class ACurrencyController;
class GlobalCurrencyController;

/// Uses a booster, and shows how many are left. Without any it leads to where there are more.
class BoosterButtonController : public engine::Component
{
public:
    engine::Ref<engine::Button> Button;
    /// On while a tap would help.
    engine::Ref<vexa::ToggleList> ButtonToggleList;
    engine::Ref<GlobalCurrencyController> BoosterCurrencyDisplay;
    /// On while there is none left.
    engine::Ref<vexa::AToggleableBehaviour> EmptyToggle;
    engine::Ref<engine::CanvasGroup> CanvasGroup;
    /// Plays as long.
    engine::Ref<engine::Animator> ButtonAnimator;
    /// Answers while it would do nothing.
    engine::Ref<vexa::RefusedTap> Refusal;

    /// Hidden in levels without spells, and while the game has no boosters.
    void Initialize(ABaseSkarnGameStateController& gameStateController, bool showBoosters);
    void ChangeToBooster(const ABaseBoosterPreset& booster);
    void SetButtonState(bool isActive);

    static void Describe(engine::TypeDescription<BoosterButtonController>& type);

private:
    bool HasSome() const;
    bool CanUse() const;
    void Refresh();
    void HandleToggleControlButtons(const ToggleControlButtonsEvent& event);
    void HandleClick();
    void OnBoosterCompleted();

    engine::Ref<ABaseSkarnGameStateController> _gameStateController;
    engine::Ref<const ABaseBoosterPreset> _booster;
    bool _hasControls = true;
};

} // namespace skarn
