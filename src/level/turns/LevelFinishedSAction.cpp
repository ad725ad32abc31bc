#include "level/turns/LevelFinishedSAction.h"

#include "engine/audio/Audio.h"
#include "level/waves/VictoryWave.h"

namespace skarn
{

namespace
{

/// However much is still on its way to the counter.
constexpr float LongestCount = 6;
constexpr float MusicFade = 0.3f;

} // namespace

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

    const float zoom = 3 * world.WorldGraphics->HexSize().OuterRadius;
    FocusCameraEvent comeNear(world.PlayerHeroUnit->GetPosition(), zoom);
    comeNear.Rotation = glm::vec3(0, -20, 0);
    comeNear.VerticalAngle = 10;
    comeNear.Duration = 1.5f;
    bus->Trigger(comeNear);
    for (float time = 0; time <= 1.5f; time += DeltaTime)
        co_await engine::NextFrame();
    for (float left = 1 - DeltaTime; left > 0; left -= DeltaTime)
        co_await engine::NextFrame();

    FocusCameraEvent leave(world.PlayerHeroUnit->GetPosition() + glm::vec3(0, 20, 0), zoom);
    leave.Duration = 2.5f;
    bus->Trigger(leave);
    for (float left = 1.5f; left >= 0; left -= DeltaTime)
        co_await engine::NextFrame();
}

} // namespace skarn
