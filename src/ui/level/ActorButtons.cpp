#include "ui/level/ActorButtons.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "view/controls/Toggles.h"

using vexa::AGameStateController;

namespace skarn
{
namespace
{

/// On the bus of the running level.
template <class Event>
void Tell(const Event& event)
{
    if (auto* bus = AGameStateController::MapEventAggregator())
        bus->Trigger(event);
}

} // namespace

// --- The end of the turn ---

void EndTurnButtonActorController::OnCreated()
{
    EndTurnButton->OnClick.Add(this, &EndTurnButtonActorController::HandleNextTurnClicked);
    HideHintButton->OnClick.Add(this, &EndTurnButtonActorController::DisableHintButton);
}

void EndTurnButtonActorController::Initialize(AGameStateController& gameStateController)
{
    _bus = gameStateController.World()->GetMapEventAggregator();
    _bus->Unregister(this, &EndTurnButtonActorController::HandleActorsChangedEvent);
    _bus->Register(this, &EndTurnButtonActorController::HandleActorsChangedEvent);
}

void EndTurnButtonActorController::HandleNextTurnClicked()
{
    Tell(vexa::EndTurnClickedEvent());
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

void NextActorButtonController::OnCreated()
{
    Button->OnClick.Add(this, &NextActorButtonController::OnClick);
}

void NextActorButtonController::Initialize(AGameStateController& gameStateController)
{
    auto* bus = gameStateController.World()->GetMapEventAggregator();
    bus->Unregister(this, &NextActorButtonController::HandleActorsChangedEvent);
    bus->Register(this, &NextActorButtonController::HandleActorsChangedEvent);
}

void NextActorButtonController::OnClick()
{
    Tell(vexa::SelectNextActorEvent());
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
