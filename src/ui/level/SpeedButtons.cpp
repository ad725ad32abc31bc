#include "ui/level/SpeedButtons.h"

#include "engine/describe/TypeDescription.h"
#include "engine/ui/widgets/Button.h"
#include "progress/GlobalData.h"
#include "view/controls/Toggles.h"

namespace skarn
{

void SpeedUpButtonController::Initialize(vexa::AGameStateController& stateController)
{
    _stateController = dynamic_cast<SkarnGameStateController*>(&stateController);
    if (!_stateController)
        return;
    _stateController->World()->GetMapEventAggregator()->Register(this,
                                                                 &SpeedUpButtonController::OnChangeGameSpeedEvent);
    UpdateGraphic(GlobalData::ApplicationData().LevelAnimationSpeed);
    Button->OnClick.Add(this, &SpeedUpButtonController::OnButtonClicked);
}

void SpeedUpButtonController::OnButtonClicked()
{
    const GameSpeed speed = _stateController->CurrentSpeed;
    const GameSpeed next = speed == GameSpeed::Normal ? GameSpeed::Fast
                           : speed == GameSpeed::Fast ? GameSpeed::Fastest
                                                      : GameSpeed::Normal;
    _stateController->World()->GetMapEventAggregator()->Trigger(ChangeGameSpeedEvent(next));
}

void SpeedUpButtonController::UpdateGraphic(GameSpeed speed)
{
    const auto show = [speed](const engine::Ref<engine::SceneObject>& image, GameSpeed own)
    {
        if (image)
            image->SetActive(speed == own);
    };
    show(NormalSpeedImage, GameSpeed::Normal);
    show(FastSpeedImage, GameSpeed::Fast);
    show(FastestSpeedImage, GameSpeed::Fastest);
}

void SpeedUpButtonController::Describe(engine::TypeDescription<SpeedUpButtonController>& type)
{
    type.Field("Button", &SpeedUpButtonController::Button);
    type.Field("NormalSpeedImage", &SpeedUpButtonController::NormalSpeedImage);
    type.Field("FastSpeedImage", &SpeedUpButtonController::FastSpeedImage);
    type.Field("FastestSpeedImage", &SpeedUpButtonController::FastestSpeedImage);
}

void SkarnAutoCameraButtonControler::Initialize(vexa::AGameStateController& gameStateController)
{
    AutoCameraButton->OnClick.Add(this, &SkarnAutoCameraButtonControler::ResetViewButtonClicked);
    _bus = gameStateController.World()->GetMapEventAggregator();
    if (_bus)
        _bus->Register(this, &SkarnAutoCameraButtonControler::UpdateButtonHandler);
}

void SkarnAutoCameraButtonControler::ResetViewButtonClicked()
{
    if (_bus)
        _bus->Trigger(ToggleAutoCameraEvent(!AutoCameraToggle->State()));
}

void SkarnAutoCameraButtonControler::UpdateButtonHandler(const ToggleAutoCameraEvent& event)
{
    AutoCameraToggle->SetState(event.IsAutoCameraOn);
}

void SkarnAutoCameraButtonControler::Describe(engine::TypeDescription<SkarnAutoCameraButtonControler>& type)
{
    type.Field("AutoCameraButton", &SkarnAutoCameraButtonControler::AutoCameraButton);
    type.Field("AutoCameraToggle", &SkarnAutoCameraButtonControler::AutoCameraToggle);
}

} // namespace skarn
