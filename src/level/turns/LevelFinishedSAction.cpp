#include "level/turns/LevelFinishedSAction.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "level/waves/VictoryWave.h"

namespace skarn
{

namespace
{

/// However much is still on its way to the counter.
constexpr float LongestCount = 6;
constexpr float MusicFade = 0.3f;

} // namespace

void FinalCameraFlight::Describe(engine::TypeDescription<FinalCameraFlight>& type)
{
    type.Field("NearZoom", &FinalCameraFlight::NearZoom);
    type.Field("NearRotation", &FinalCameraFlight::NearRotation);
    type.Field("NearVerticalAngle", &FinalCameraFlight::NearVerticalAngle);
    type.Field("AwayZoom", &FinalCameraFlight::AwayZoom);
    type.Field("AwayOffset", &FinalCameraFlight::AwayOffset);
}

bool LevelFinishedSAction::IsCounted() const
{
    const SkarnGameWorld& world = *_gameStateController->World();
    const auto* cells = world.CurrentPlayer()->Wallet()->GetIntCurrencyPocket(world.ProgressCurrency());
    return !cells || cells->DisplayValue() >= cells->Value();
}

engine::Routine LevelFinishedSAction::RoutineMethod()
{
    for (float waited = 0; waited < LongestCount && !IsCounted(); waited += DeltaTime)
        co_await engine::NextFrame();
    if (_won)
        vexa::AGameStateController::MapSequencer()->AddSingleImmediate(
            std::make_shared<VictoryWave>(*_gameStateController->World()));
    for (float left = 1.5f - DeltaTime; left > 0; left -= DeltaTime)
        co_await engine::NextFrame();

    _gameStateController->SetNewGameState<vexa::GameOverState>();
    auto* bus = vexa::AGameStateController::MapEventAggregator();
    bus->Trigger(UpdateUIEvent());
    bus->Trigger(ToggleAutoCameraEvent(true));
    engine::Audio::Get().Play(_won ? "UI_Game_Win_01" : "UI_Game_Lose");
    engine::Audio::Get().PlayMusic(_won ? "Music_Win" : "Music_Lose", MusicFade, false);
    const SkarnGameWorld& world = *_gameStateController->World();
    if (_won)
        world.PlayerHeroUnit->TriggerWinAnimation();
    else
        world.PlayerHeroUnit->TriggerLostAnimation();

    const float cell = world.WorldGraphics->HexSize().OuterRadius;
    FocusCameraEvent comeNear(world.PlayerHeroUnit->GetPosition(), _flight.NearZoom * cell);
    comeNear.Rotation = glm::vec3(0, _flight.NearRotation, 0);
    comeNear.VerticalAngle = _flight.NearVerticalAngle;
    comeNear.Duration = 1.5f;
    bus->Trigger(comeNear);
    for (float time = 0; time <= 1.5f; time += DeltaTime)
        co_await engine::NextFrame();
    for (float left = 1 - DeltaTime; left > 0; left -= DeltaTime)
        co_await engine::NextFrame();

    FocusCameraEvent leave(world.PlayerHeroUnit->GetPosition() + _flight.AwayOffset, _flight.AwayZoom * cell);
    leave.Duration = 2.5f;
    bus->Trigger(leave);
    for (float left = 1.5f; left >= 0; left -= DeltaTime)
        co_await engine::NextFrame();
}

} // namespace skarn
