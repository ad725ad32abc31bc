#pragma once

#include "hexmap/turns/AGameStateController.h"

namespace engine
{
class Button;
class Label;
class TweenSequence;
} // namespace engine

namespace vexa
{
class ToggleList;
}

namespace skarn
{

/// Ends the player's turn. It lights up once nothing of the player's can act any more, and a bubble says so for a
/// moment.
class EndTurnButtonActorController : public engine::Component
{
public:
    engine::Ref<vexa::ToggleList> EndTurnHighlightToggle;
    engine::Ref<engine::Button> EndTurnButton;
    /// With a CanvasGroup, by which it fades.
    engine::Ref<engine::SceneObject> HintBubble;
    engine::Ref<engine::Button> HideHintButton;

    void Initialize(vexa::AGameStateController& gameStateController);

    static void Describe(engine::TypeDescription<EndTurnButtonActorController>& type);

protected:
    void OnCreated() override;
    void OnDestroyed() override { DisableHintButton(); }

private:
    void HandleNextTurnClicked();
    void HandleActorsChangedEvent(const vexa::ActorsChangedEvent& event);
    void HandleDisableHintBubble(const vexa::GameStateChangedEvent& event);
    void EnableHintButton();
    void DisableHintButton();

    engine::Ref<vexa::IMapEventAggregator> _bus;
    std::shared_ptr<engine::TweenSequence> _fade;
};

/// Leads from one thing that can still act to the next, and tells how many there are.
class NextActorButtonController : public engine::Component
{
public:
    engine::Ref<engine::Label> NotificationText;
    engine::Ref<engine::SceneObject> NotificationGO;
    engine::Ref<engine::Button> Button;

    void Initialize(vexa::AGameStateController& gameStateController);

    static void Describe(engine::TypeDescription<NextActorButtonController>& type);

protected:
    void OnCreated() override;

private:
    void OnClick();
    void HandleActorsChangedEvent(const vexa::ActorsChangedEvent& event);
};

} // namespace skarn
