#include "ui/level/ASkarnGameController.h"

#include "campaign/SkarnLevelManager.h"
#include "core/ColorExtensions.h"
#include "engine/describe/TypeDescription.h"
#include "engine/input/Taps.h"
#include "engine/ui/Image.h"
#include "foundation/sequencing/GraphicColorSequenceAction.h"
#include "level/SkarnGame.h"
#include "mapgen/SkarnNodeMapGenerator.h"
#include "money/flyins/WalletChunks.h"
#include "progress/GlobalData.h"
#include "ui/level/SkarnGameUIController.h"
#include "ui/level/SkarnIngameTopUI.h"

namespace skarn
{

void ASkarnGameController::OnCreated()
{
    _bus = std::make_unique<vexa::MapEventAggregator>();
    _sequencer = std::make_unique<vexa::MapSequencer>();
    _sequencer->SetTimeScale(GlobalTimeScale);
    vexa::AGame::RegisterService<vexa::IMapEventAggregator>(_bus.get());
    vexa::AGame::RegisterService<vexa::IMapSequencer>(_sequencer.get());
    vexa::AGame::RegisterService<ASkarnGameController>(this);
    GameStateController->OnNextTurnStarted.Add(this, &ASkarnGameController::OnNextTurnStarted);
    GameStateController->OnPlayerChanged.Add(this, &ASkarnGameController::OnPlayerChanged);
    GameStateController->OnTurnEnded.Add(this, &ASkarnGameController::OnTurnEnded);
}

void ASkarnGameController::OnDestroyed()
{
    vexa::AGame::UnregisterService<ASkarnGameController>(this);
    if (_mapData)
    {
        vexa::AGame::UnregisterService<vexa::IMapGeneratorPresets>(_mapData->MapGenerator.Get());
        vexa::AGame::UnregisterService<vexa::IGameWorldState>(GameStateController ? GameStateController->World()
                                                                                  : nullptr);
    }
    vexa::AGame::UnregisterService<vexa::IMapEventAggregator>(_bus.get());
    vexa::AGame::UnregisterService<vexa::IMapSequencer>(_sequencer.get());
    _sequencer->Dispose();
    _bus->Dispose();
}

void ASkarnGameController::InitializeGame(std::shared_ptr<SkarnMapData> mapData)
{
    _mapData = std::move(mapData);
    SkarnGameWorld& world = *GameStateController->World();
    vexa::AGame::RegisterService<vexa::IMapGeneratorPresets>(_mapData->MapGenerator.Get());
    vexa::AGame::RegisterService<vexa::IGameWorldState>(&world);
    world.LoadWorld({_mapData, _bus.get(), _sequencer.get()});
    _intelligenceController = std::make_unique<vexa::IntelligenceController>(world.Players());

    GameUIController->Initialize(*GameStateController);
    GameUIController->IngameTopUIController->SetTargetPlayerAndCurrency(world.CurrentPlayerNumber(),
                                                                        world.CellsToConvert);
    if (GameUIController->ProgressChunks)
        GameUIController->ProgressChunks->SetWalletAndCurrency(world.CurrentPlayer()->Wallet(),
                                                               &world.ProgressCurrency());
    if (GameUIController->ScreenCover)
    {
        GameUIController->ScreenCover->SetEnabled(true);
        GameUIController->ScreenCover->SetColor(engine::Color::Black());
    }
    SetCameraLimits();
}

void ASkarnGameController::SetCameraLimits() const
{
    auto* camera = vexa::AGame::Service<vexa::CameraController>();
    if (!camera)
        return;
    const vexa::HexSize size = _mapData->MapGenerator->GetHexSize();
    const auto columns = static_cast<float>(_mapData->GetMapSize().Width);
    const auto rows = static_cast<float>(_mapData->GetMapSize().Height);
    camera->SetUpLimits({0, size.OuterRadius * columns * 1.5f - size.OuterRadius}, {0, size.InnerRadius * rows * 2});
}

void ASkarnGameController::StartGame()
{
    GameStateController->InitializeGame();
    if (!GameUIController->ScreenCover)
        return;
    auto uncover = std::make_shared<vexa::GraphicColorSequenceAction>(
        *GameUIController->ScreenCover, vexa::WithA(engine::Color::Black(), 0), 1.0f, true);
    uncover->OnComplete().Add(this, [](vexa::ISequenceAction&) { engine::Taps::Get().LookAnew(); });
    _sequencer->AddSingleImmediate(std::move(uncover));
}

void ASkarnGameController::OnScreenFocusChange(bool hasFocus)
{
    _sequencer->Pause(!hasFocus);
    GameUIController->OnScreenFocusChange(hasFocus);
}

void ASkarnGameController::OnBackKeyPressed()
{
    if (!GameStateController->OnBackKeyPressed())
        GameUIController->ShowPauseWindow();
}

void ASkarnGameController::ShowSky(int worldIndex)
{
    const auto* levels = vexa::AGame::Service<SkarnLevelManager>();
    const auto world = static_cast<std::size_t>(worldIndex);
    if (levels && world < levels->WorldPresets.size() && levels->WorldPresets[world]->LevelSky)
        engine::Instantiate(*levels->WorldPresets[world]->LevelSky, &GetSceneObject());
}

void ASkarnGameController::OnNextTurnStarted(int playerNumber)
{
    if (_intelligenceController)
        _intelligenceController->OnNextTurnStarted(*GameStateController, playerNumber);
}

void ASkarnGameController::OnPlayerChanged(int playerNumber)
{
    if (_intelligenceController)
        _intelligenceController->OnPlayerChanged(playerNumber);
}

void ASkarnGameController::OnTurnEnded(int playerNumber)
{
    if (_intelligenceController)
        _intelligenceController->OnTurnEnded(*GameStateController, playerNumber);
}

void ASkarnGameController::Describe(engine::TypeDescription<ASkarnGameController>& type)
{
    type.Field("GameStateController", &ASkarnGameController::GameStateController);
    type.Field("GameUIController", &ASkarnGameController::GameUIController);
    type.Field("GlobalTimeScale", &ASkarnGameController::GlobalTimeScale);
}

void SkarnGameController::InitializeGame(std::shared_ptr<SkarnMapData> mapData)
{
    ASkarnGameController::InitializeGame(std::move(mapData));
    const MainCampaignSO* campaign = GlobalData::GetWorldCampaignData(MapData().WorldIndex());
    const LevelData* best = campaign ? campaign->TryGetLevelData(MapData().LevelNumber()) : nullptr;
    const bool wasWon = best && best->Stars > 0;
    GameUIController->IngameTopUIController->SetLevelInfo(MapData().LevelNumber() + 1, wasWon ? best->BestTurns : 0,
                                                          wasWon ? best->Stars : 0);
    ShowSky(MapData().WorldIndex());
}

void SkarnGameController::Describe(engine::TypeDescription<SkarnGameController>& type)
{
    type.Extends<ASkarnGameController>();
}

} // namespace skarn
