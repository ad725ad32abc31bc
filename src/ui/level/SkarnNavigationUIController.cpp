#include "ui/level/SkarnNavigationUIController.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/Animator.h"
#include "engine/motion/UiTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/widgets/Button.h"
#include "hexmap/camera/CameraController.h"
#include "hexmap/camera/LevelControls.h"
#include "level/turns/SkarnWaitForSequenceActions.h"

#include <algorithm>
#include <functional>

namespace skarn
{

void SkarnNavigationUIController::OnStarted()
{
    if (SpeedUpButton)
        SpeedUpButton->OnClick.Add(this, &SkarnNavigationUIController::HandleSpeedupButtonClicked);
}

void SkarnNavigationUIController::Initialize(vexa::AGameStateController& gameStateController)
{
    _gameStateController = &gameStateController;
    auto* bus = gameStateController.World()->GetMapEventAggregator();
    bus->Register(this, &SkarnNavigationUIController::HandleToggleControlButtons);
    bus->Register(this, &SkarnNavigationUIController::HandleShowPlayHintEvent);
    const auto* camera = vexa::AGame::Service<vexa::CameraController>();
    if (auto* controls = camera ? camera->GetSceneObject().GetComponent<vexa::LevelControls>() : nullptr)
        controls->OnTapGesture.Add(this, &SkarnNavigationUIController::HandleMapTap);

    const auto& map = dynamic_cast<const SkarnMapData&>(*gameStateController.World()->MapData());
    _changeBiomesControllers = {BiomeButtonTemplate.Get(), ChangeTerrainButtonsParent.Get()};
    int count = 0;
    for (const auto& biome : map.BiomesInGame)
    {
        SkarnChangeColorButton& button = *_changeBiomesControllers[count++];
        button.Initialize(gameStateController, *biome);
        button.GetSceneObject().SetActive(true);
    }
    _changeBiomesControllers.DeactivateRest(count);

    const bool hasHeights = map.NumberOfHeights() > 1;
    if (HeightPill)
    {
        HeightPill->GetSceneObject().SetActive(hasHeights);
        HeightPill->Initialize(dynamic_cast<SkarnGameWorld&>(*gameStateController.World()));
    }
    if (hasHeights)
    {
        InitializeHeightButton(RaiseTerrainButton, ChangeHeightButtonType::Raise);
        InitializeHeightButton(LowerTerrainButton, ChangeHeightButtonType::Lower);
        return;
    }
    for (const auto& button : {RaiseTerrainButton, LowerTerrainButton})
        if (button)
            button->GetSceneObject().SetActive(false);
}

void SkarnNavigationUIController::InitializeHeightButton(engine::Ref<SkarnChangeHeightButton>& button,
                                                         ChangeHeightButtonType type)
{
    if (!button)
    {
        button = engine::Instantiate(*HeightButtonTemplate, ChangeTerrainButtonsParent.Get())
                     .GetComponent<SkarnChangeHeightButton>();
    }
    button->Initialize(*_gameStateController, type);
    button->GetSceneObject().SetActive(true);
}

void SkarnNavigationUIController::SetGameOverState()
{
    ChangeTerrainButtonsParent->SetActive(false);
    if (HeightPill)
        HeightPill->GetSceneObject().SetActive(false);
}

void SkarnNavigationUIController::ForEachButton(engine::FunctionRef<void(AMoveButton&)> call)
{
    for (int i = 0; i < _changeBiomesControllers.Count(); ++i)
        call(*_changeBiomesControllers[i]);
    for (const auto& button : {LowerTerrainButton, RaiseTerrainButton})
        if (button)
            call(*button);
}

void SkarnNavigationUIController::HandleToggleControlButtons(const ToggleControlButtonsEvent& event)
{
    HandleShowPlayHintEvent(ShowPlayHintEvent(ShowPlayHintEvent::Type::None));
    ForEachButton(
        [&](AMoveButton& button)
        {
            if (button.GetSceneObject().ActiveInHierarchy())
                button.ToggleActiveButton(event.IsActive);
        });
    if (event.IsActive)
        ShowWhatMovesBring();
    if (ButtonPanelAnimator)
        ButtonPanelAnimator->SetBool("IsHidden", !event.IsActive);
    if (ButtonPanelTaps)
        ButtonPanelTaps->SetEnabled(event.IsActive);
    ToggleSpeedUpButton(!event.IsActive);
}

void SkarnNavigationUIController::ShowWhatMovesBring()
{
    const auto& world = dynamic_cast<const SkarnGameWorld&>(*_gameStateController->World());
    const SkarnGameWorld::EdgeLand edge = world.CountEdge();
    for (int i = 0; i < _changeBiomesControllers.Count(); ++i)
        _changeBiomesControllers[i]->UpdateButton(edge, world.CurrentHeightLevel());
    std::vector<int> land(static_cast<std::size_t>(world.Data().NumberOfHeights()));
    for (const auto& [biome, cells] : edge)
        std::ranges::transform(land, cells, land.begin(), std::plus<>());
    for (const auto& button : {LowerTerrainButton, RaiseTerrainButton})
        if (button)
            button->UpdateButton(land, world.CurrentHeightLevel());
}

void SkarnNavigationUIController::HandleShowPlayHintEvent(const ShowPlayHintEvent& event)
{
    const auto size = event.ShowImmediately ? HintButton::Type::Large : HintButton::Type::Small;
    for (int i = 0; i < _changeBiomesControllers.Count(); ++i)
    {
        SkarnChangeColorButton& button = *_changeBiomesControllers[i];
        const bool isMeant = event.Biome && button.BiomeToChangeTo == event.Biome;
        button.SetHintState(isMeant ? size : HintButton::Type::None, HintDelay);
    }
    const auto show = [&](const engine::Ref<SkarnChangeHeightButton>& button, ShowPlayHintEvent::Type type)
    {
        if (button)
            button->SetHintState(event.HintType == type ? size : HintButton::Type::None, HintDelay);
    };
    show(LowerTerrainButton, ShowPlayHintEvent::Type::HeightDown);
    show(RaiseTerrainButton, ShowPlayHintEvent::Type::HeightUp);
}

void SkarnNavigationUIController::HandleSpeedupButtonClicked()
{
    if (!_gameStateController || !_gameStateController->IsInState<SkarnWaitForSequenceActions>())
        return;
    // The highest speed, whichever one the player has chosen.
    _gameStateController->World()->GetMapEventAggregator()->Trigger(vexa::SkipAnimationEvent());
    ToggleSpeedUpButton(false);
}

void SkarnNavigationUIController::HandleMapTap(float, float)
{
    // The tap that began a move does not hurry it.
    if (SpeedUpButton && _speedUpOfferedInFrame < engine::Clock::Get().FrameCount())
        SpeedUpButton->Press();
}

void SkarnNavigationUIController::ToggleSpeedUpButton(bool isVisible)
{
    if (isVisible)
        _speedUpOfferedInFrame = engine::Clock::Get().FrameCount();
    if (SpeedUpButton)
        SpeedUpButton->SetInteractable(isVisible);
    if (!SpeedUpGraphicsToHide)
        return;
    engine::Tweens::Get().Kill(SpeedUpGraphicsToHide.Get());
    if (isVisible) // Slowly at first: what is over at once needs none.
        engine::TweenAlpha(*SpeedUpGraphicsToHide, 1, 0.3f)->SetEase(engine::Ease::InQuad);
    else
        engine::TweenAlpha(*SpeedUpGraphicsToHide, 0, 0.5f);
}

void SkarnNavigationUIController::Describe(engine::TypeDescription<SkarnNavigationUIController>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("HintDelay", &SkarnNavigationUIController::HintDelay);
    type.Field("BiomeButtonTemplate", &SkarnNavigationUIController::BiomeButtonTemplate);
    type.Field("HeightButtonTemplate", &SkarnNavigationUIController::HeightButtonTemplate);
    type.Field("RaiseTerrainButton", &SkarnNavigationUIController::RaiseTerrainButton);
    type.Field("LowerTerrainButton", &SkarnNavigationUIController::LowerTerrainButton);
    type.Field("ChangeTerrainButtonsParent", &SkarnNavigationUIController::ChangeTerrainButtonsParent);
    type.Field("HeightPill", &SkarnNavigationUIController::HeightPill);
    type.Field("ButtonPanelAnimator", &SkarnNavigationUIController::ButtonPanelAnimator);
    type.Field("ButtonPanelTaps", &SkarnNavigationUIController::ButtonPanelTaps);
    type.Field("SpeedUpButton", &SkarnNavigationUIController::SpeedUpButton);
    type.Field("SpeedUpGraphicsToHide", &SkarnNavigationUIController::SpeedUpGraphicsToHide);
}

} // namespace skarn
