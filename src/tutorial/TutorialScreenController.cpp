#include "tutorial/TutorialScreenController.h"

#include "engine/describe/TypeDescription.h"
#include "ui/level/SkarnGameUIController.h"
#include "ui/level/SkarnIngameTopUI.h"

#include <stdexcept>

namespace skarn
{

void TutorialGameController::InitializeGame(std::shared_ptr<SkarnMapData> mapData)
{
    ASkarnGameController::InitializeGame(std::move(mapData));
    HintsController->Initialize(Rules());
    if (Rules().TutorialPreset->TeachesMana)
        HexManaChunks->Initialize(Rules());
}

void TutorialGameController::Describe(engine::TypeDescription<TutorialGameController>& type)
{
    type.Extends<ASkarnGameController>();
    type.Field("HintsController", &TutorialGameController::HintsController);
    type.Field("HexManaChunks", &TutorialGameController::HexManaChunks);
}

void TutorialScreenController::PrepareScreen(const vexa::ScreenArguments& arguments)
{
    ScreenControllerExtended::PrepareScreen(arguments);
    const auto* levels = vexa::AGame::Service<SkarnLevelManager>();
    const auto before = GetParam<TutorialBeforeLevel>(arguments);
    const ABaseTutorialPreset* preset = before   ? before->Tutorial.Get()
                                        : levels ? levels->Tutorial1StatesPreset.Get()
                                                 : nullptr;
    _mapData = preset ? preset->GetMapData(levels ? levels->Player : vexa::MapGeneratedPlayer()) : nullptr;
    if (!_mapData)
        throw std::invalid_argument("[GameController].PrepareScreen - missing MapData in params");
    GameController->Rules().TutorialPreset = dynamic_cast<const TutorialPreset*>(preset);
    GameController->Rules().RestartArguments = arguments;
    if (before)
    {
        _worldIndex = before->WorldIndex;
        if (levels && !_mapData->OwnedBiome)
            _mapData->OwnedBiome = levels->WorldPresets.at(static_cast<std::size_t>(_worldIndex))->OwnedBiome;
        GameController->HintsController->SetLevelToGenerateAfterFinishing(before->WorldIndex, before->LevelNumber);
    }
}

void TutorialScreenController::OnScreenOpened()
{
    ScreenControllerExtended::OnScreenOpened();
    GameController->InitializeGame(std::move(_mapData));
    GameController->ShowSky(_worldIndex);
}

void TutorialScreenController::OnScreenReady()
{
    ScreenControllerExtended::OnScreenReady();
    GameController->StartGame();
}

void TutorialScreenController::OnScreenFocusChange(bool hasFocus)
{
    ScreenControllerExtended::OnScreenFocusChange(hasFocus);
    GameController->OnScreenFocusChange(hasFocus);
}

void TutorialScreenController::Describe(engine::TypeDescription<TutorialScreenController>& type)
{
    type.Extends<ScreenControllerExtended>();
    type.Field("GameController", &TutorialScreenController::GameController);
}

} // namespace skarn
