#include "ui/windows/PausedLevelDisplay.h"

#include "engine/describe/TypeDescription.h"
#include "level/world/SkarnMapData.h"
#include "ui/level/ASkarnGameController.h"
#include "ui/level/SkarnGameUIController.h"
#include "ui/level/SkarnIngameTopUI.h"

namespace skarn
{

void PausedLevelDisplay::OnShow()
{
    AViewBehaviour::OnShow();
    const auto* level = vexa::AGame::Service<ASkarnGameController>();
    if (!level)
        return;
    const ABaseSkarnGameStateController& game = *level->GameStateController;
    const SkarnIngameTopUI& top = *level->GameUIController->IngameTopUIController;
    const int number = level->MapData().LevelNumber() + 1;
    LevelNumber->GetSceneObject().SetActive(number > 0);
    LevelNumber->SetValue(number);
    GetSceneObject().SetActive(game.HasTurnLimit());
    TurnsText->SetText(std::to_string(top.ShownMoves()));
    for (std::size_t i = 0; i < Stars.size(); ++i)
        Stars[i]->SetSprite(static_cast<int>(i) < top.ShownStars() ? FullStar : EmptyStar);
}

void PausedLevelDisplay::Describe(engine::TypeDescription<PausedLevelDisplay>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("LevelNumber", &PausedLevelDisplay::LevelNumber);
    type.Field("TurnsText", &PausedLevelDisplay::TurnsText);
    type.Field("Stars", &PausedLevelDisplay::Stars);
    type.Field("FullStar", &PausedLevelDisplay::FullStar);
    type.Field("EmptyStar", &PausedLevelDisplay::EmptyStar);
}

} // namespace skarn
