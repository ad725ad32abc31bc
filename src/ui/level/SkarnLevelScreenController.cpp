#include "ui/level/SkarnLevelScreenController.h"

#include "engine/describe/TypeDescription.h"

#include <stdexcept>

namespace skarn
{

void SkarnLevelScreenController::PrepareScreen(const vexa::ScreenArguments& arguments)
{
    ScreenControllerExtended::PrepareScreen(arguments);
    for (const engine::Value& argument : arguments)
        if (auto mapData = argument.AsShared<SkarnMapData>())
            _mapData = std::move(mapData);
    if (ShortcutOfferButton)
        ShortcutOfferButton->ShowNextOffer();
    if (!_mapData)
        throw std::invalid_argument("[GameController].PrepareScreen - missing MapData in params");
}

void SkarnLevelScreenController::OnScreenOpened()
{
    ScreenControllerExtended::OnScreenOpened();
    GameController->InitializeGame(std::move(_mapData));
}

void SkarnLevelScreenController::OnScreenReady()
{
    ScreenControllerExtended::OnScreenReady();
    GameController->StartGame();
}

void SkarnLevelScreenController::OnScreenFocusChange(bool hasFocus)
{
    ScreenControllerExtended::OnScreenFocusChange(hasFocus);
    GameController->OnScreenFocusChange(hasFocus);
}

void SkarnLevelScreenController::Describe(engine::TypeDescription<SkarnLevelScreenController>& type)
{
    type.Extends<ScreenControllerExtended>();
    type.Field("GameController", &SkarnLevelScreenController::GameController);
    type.Field("ShortcutOfferButton", &SkarnLevelScreenController::ShortcutOfferButton);
}

} // namespace skarn
