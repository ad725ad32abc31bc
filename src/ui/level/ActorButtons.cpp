#include "ui/level/ActorButtons.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "view/controls/Toggles.h"

namespace skarn
{

// --- The end of the turn ---

void EndTurnButtonActorController::Initialize(vexa::AGameStateController& gameStateController)
{
    _bus = gameStateController.World()->GetMapEventAggregator();
    _bus->Register(this, &EndTurnButtonActorController::HandleActorsChangedEvent);
    EndTurnButton->OnClick.Add(this, &EndTurnButtonActorController::HandleNextTurnClicked);
    HideHintButton->OnClick.Add(this, &EndTurnButtonActorController::DisableHintButton);
}

void EndTurnButtonActorController::HandleNextTurnClicked()
{
    if (_bus)
        _bus->Trigger(vexa::EndTurnClickedEvent());
}

void EndTurnButtonActorController::HandleActorsChangedEvent(const vexa::ActorsChangedEvent& event)
{
    EndTurnHighlightToggle->SetState(event.ActorCount == 0);
    DisableHintButton();
    if (event.ActorCount == 0)
        EnableHintButton();
}

void EndTurnButtonActorController::EnableHintButton()
{
    HintBubble->SetActive(true);
    _bus->Register(this, &EndTurnButtonActorController::HandleDisableHintBubble);
    auto& group = *HintBubble->GetComponent<engine::CanvasGroup>();
    group.SetAlpha(0);
    _fade = engine::TweenSequence::Make();
    _fade->Append(engine::TweenAlpha(group, 1, 0.5f)).AppendInterval(2).Append(engine::TweenAlpha(group, 0, 0.5f));
    _fade->OnComplete.Add(this, &EndTurnButtonActorController::DisableHintButton);
}

void EndTurnButtonActorController::HandleDisableHintBubble(const vexa::GameStateChangedEvent& event)
{
    if (!dynamic_cast<const vexa::WaitingForInputState*>(event.GameState))
        DisableHintButton();
}

void EndTurnButtonActorController::DisableHintButton()
{
    if (_bus)
        _bus->Unregister(this, &EndTurnButtonActorController::HandleDisableHintBubble);
    if (const auto fade = std::exchange(_fade, nullptr))
        fade->Kill();
    if (HintBubble)
        HintBubble->SetActive(false);
}

void EndTurnButtonActorController::Describe(engine::TypeDescription<EndTurnButtonActorController>& type)
{
    type.Field("EndTurnHighlightToggle", &EndTurnButtonActorController::EndTurnHighlightToggle);
    type.Field("EndTurnButton", &EndTurnButtonActorController::EndTurnButton);
    type.Field("HintBubble", &EndTurnButtonActorController::HintBubble);
    type.Field("HideHintButton", &EndTurnButtonActorController::HideHintButton);
}

// --- What can still act ---

void NextActorButtonController::Initialize(vexa::AGameStateController& gameStateController)
{
    const engine::Ref<vexa::IMapEventAggregator> bus = gameStateController.World()->GetMapEventAggregator();
    bus->Register(this, &NextActorButtonController::HandleActorsChangedEvent);
    Button->OnClick.Add(this,
                        [bus]
                        {
                            if (bus)
                                bus->Trigger(vexa::SelectNextActorEvent());
                        });
}

void NextActorButtonController::HandleActorsChangedEvent(const vexa::ActorsChangedEvent& event)
{
    NotificationGO->SetActive(event.ActorCount > 0);
    if (event.ActorCount > 0)
        NotificationText->SetText(std::to_string(event.ActorCount));
}

void NextActorButtonController::Describe(engine::TypeDescription<NextActorButtonController>& type)
{
    type.Field("NotificationText", &NextActorButtonController::NotificationText);
    type.Field("NotificationGO", &NextActorButtonController::NotificationGO);
    type.Field("Button", &NextActorButtonController::Button);
}

} // namespace skarn
