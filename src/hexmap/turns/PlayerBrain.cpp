#include "hexmap/turns/PlayerBrain.h"

#include "hexmap/cells/HexCell.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/turns/AGameStateController.h"

namespace vexa
{

void PlayerBrain::Play(AGameStateController& controller, int playerNumber, std::shared_ptr<engine::Random> customRandom)
{
    _gameStateController = &controller;
    _playerNumber = playerNumber;
    _customRandom = customRandom ? std::move(customRandom) : std::make_shared<engine::Random>();
    _isPlaying = true;
}

void PlayerBrain::Stop()
{
    _gameStateController = nullptr;
    _customRandom = nullptr;
    _isPlaying = false;
    _playerNumber = -1;
}

void PlayerBrain::EndTurn()
{
    IMapEventAggregator* bus = Bus();
    const int player = _playerNumber;
    // Idle before anyone hears of it: the next turn may begin inside the event.
    Stop();
    if (bus)
        bus->Trigger(EndTurnEvent(player));
}

IMapEventAggregator* PlayerBrain::Bus() const
{
    return _gameStateController ? AGameStateController::MapEventAggregator() : nullptr;
}

void HumanAIBrain::Play(AGameStateController& controller, int playerNumber,
                        std::shared_ptr<engine::Random> customRandom)
{
    PlayerBrain::Play(controller, playerNumber, std::move(customRandom));
    if (auto* bus = Bus())
        bus->Register(this, &HumanAIBrain::HandleEndTurnClickedEvent);
    StartPlaying(controller, playerNumber);
}

void HumanAIBrain::StartPlaying(AGameStateController& controller, int playerNumber)
{
    IGameWorld& world = *controller.World();
    if (world.Observer() >= 0 && world.Observer() != playerNumber)
        world.SetObserver(playerNumber);
    controller.SetNewGameState<WaitingForInputState>();
}

void HumanAIBrain::Stop()
{
    if (auto* bus = Bus())
        bus->Unregister(this, &HumanAIBrain::HandleEndTurnClickedEvent);
    PlayerBrain::Stop();
}

void HexHumanAIBrain::StartPlaying(AGameStateController& controller, int playerNumber)
{
    const ABasePlayer* player = controller.World()->GetPlayerByItsNumber(playerNumber);
    const BaseCity* city = player ? GetFirstOwnedEntityOfType<BaseCity>(*player) : nullptr;
    if (city && !_revealAnimationPlayed)
    {
        _revealAnimationPlayed = true;
        const auto& cell = dynamic_cast<const HexCell&>(*city->BaseCell());
        if (auto* bus = Bus())
            bus->Trigger(DoSpiralRevealEvent(cell.CubeCoord(), cell.HexGridType, playerNumber));
    }
    HumanAIBrain::StartPlaying(controller, playerNumber);
}

} // namespace vexa
