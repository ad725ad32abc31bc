#pragma once

#include "money/windows/ExtendedControllers.h"
#include "tutorial/HexManaChunksTutorialManager.h"
#include "tutorial/TutorialHintsController.h"
#include "ui/level/ASkarnGameController.h"

namespace skarn
{

/// Builds a lesson like a level.
class TutorialGameController : public ASkarnGameController
{
public:
    engine::Ref<TutorialHintsController> HintsController;
    engine::Ref<HexManaChunksTutorialManager> HexManaChunks;

    TutorialGameStateController& Rules() const
    {
        return static_cast<TutorialGameStateController&>(*GameStateController);
    }
    void InitializeGame(std::shared_ptr<SkarnMapData> mapData) override;

    static void Describe(engine::TypeDescription<TutorialGameController>& type);
};

/// The screen of the lessons. A TutorialBeforeLevel says which one, and the level that comes after it; without one it
/// is the very first.
class TutorialScreenController : public ScreenControllerExtended
{
public:
    engine::Ref<TutorialGameController> GameController;

    void PrepareScreen(const vexa::ScreenArguments& arguments) override;
    void OnScreenOpened() override;
    void OnScreenReady() override;
    void OnScreenFocusChange(bool hasFocus) override;
    void HandleBackKeyPress() override { GameController->OnBackKeyPressed(); }

    static void Describe(engine::TypeDescription<TutorialScreenController>& type);

private:
    std::shared_ptr<SkarnMapData> _mapData;
    int _worldIndex = 0;
};

} // namespace skarn
