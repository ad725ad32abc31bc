#pragma once

#include "level/turns/SkarnGameStateController.h"

namespace engine
{
class Button;
}

namespace vexa
{
class ToggleList;
}

namespace skarn
{

/// Goes through the speeds at which moves play, and shows the chosen one.
class SpeedUpButtonController : public engine::Component
{
public:
    engine::Ref<engine::Button> Button;
    engine::Ref<engine::SceneObject> NormalSpeedImage;
    engine::Ref<engine::SceneObject> FastSpeedImage;
    engine::Ref<engine::SceneObject> FastestSpeedImage;

    /// Nothing for lessons: they have one speed.
    void Initialize(vexa::AGameStateController& stateController);

    static void Describe(engine::TypeDescription<SpeedUpButtonController>& type);

private:
    void OnChangeGameSpeedEvent(const ChangeGameSpeedEvent& event) { UpdateGraphic(event.Speed); }
    void OnButtonClicked();
    void UpdateGraphic(GameSpeed speed);

    engine::Ref<SkarnGameStateController> _stateController;
};

/// Switches the camera that follows the game on and off. It only asks: what it shows is what the camera does.
class SkarnAutoCameraButtonControler : public engine::Component
{
public:
    engine::Ref<engine::Button> AutoCameraButton;
    engine::Ref<vexa::ToggleList> AutoCameraToggle;

    void Initialize(vexa::AGameStateController& gameStateController);

    static void Describe(engine::TypeDescription<SkarnAutoCameraButtonControler>& type);

private:
    void ResetViewButtonClicked();
    void UpdateButtonHandler(const ToggleAutoCameraEvent& event);

    engine::Ref<vexa::IMapEventAggregator> _bus;
};

} // namespace skarn
