#include "hexmap/turns/IntelligenceController.h"

#include "core/AGame.h"
#include "hexmap/actions/MapActions.h"
#include "hexmap/camera/CameraController.h"

#include <stdexcept>

namespace vexa
{

void IntelligenceController::OnPlayerChanged(int playerNumber)
{
    const auto at = _brains.find(playerNumber);
    if (at == _brains.end() || !at->second)
        throw std::out_of_range(fmt::format("Player {} has no brain", playerNumber));
    _activeBrain = at->second;
}

void IntelligenceController::OnTurnEnded(AGameStateController& controller, int playerNumber)
{
    const auto* camera = AGame::Service<CameraController>();
    auto* player = controller.World()->GetPlayerByItsNumber(playerNumber);
    if (_activeBrain && _activeBrain->IsLocalPlayer() && camera && player)
        player->LastCameraPreset = camera->GetCameraPreset();
}

void IntelligenceController::OnNextTurnStarted(AGameStateController& controller, int playerNumber)
{
    if (!_activeBrain)
        return;
    IGameWorld& world = *controller.World();
    if (_activeBrain->IsLocalPlayer())
    {
        world.SaveWorld();
        auto* camera = AGame::Service<CameraController>();
        const auto* player = world.GetPlayerByItsNumber(playerNumber);
        auto* sequencer = AGameStateController::MapSequencer();
        if (camera && player && sequencer)
        {
            camera->SetCameraState(player->LastCameraPreset.State);
            sequencer->AppendMapEvent(std::make_shared<MoveCameraSAction>(player->LastCameraPreset.Position, 0.5f,
                                                                          10.0f, engine::Ease::InOutQuad));
        }
    }
    // Held: a brain that ends its turn at once may make another one the active one.
    const auto brain = _activeBrain;
    brain->Play(controller, playerNumber);
}

} // namespace vexa
