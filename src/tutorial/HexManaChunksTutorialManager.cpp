#include "tutorial/HexManaChunksTutorialManager.h"

#include "engine/describe/TypeDescription.h"
#include "ui/level/SkarnMapUI.h"
#include "view/controls/ProgressBars.h"

namespace skarn
{

void HexManaChunksTutorialManager::Initialize(TutorialGameStateController& gameStateController)
{
    _gameStateController = &gameStateController;
    const auto* ui = dynamic_cast<const SkarnMapUI*>(gameStateController.LevelWorld->WorldGraphics->GetMapUI());
    if (!ui || !ui->CharacterUI())
        return;
    _targetTransform = &ui->CharacterUI()->ProgressBar->GetTransform();
    vexa::AGame::Service<vexa::IMapEventAggregator>()->Register(this,
                                                                &HexManaChunksTutorialManager::OnTutorialManaConverted);
}

void HexManaChunksTutorialManager::OnTutorialManaConverted(const ManaConvertedEvent& event)
{
    if (dynamic_cast<const FirstMoveState*>(_gameStateController->CurrentTutorialState()))
        Launch(1, event.Position);
}

glm::vec3 HexManaChunksTutorialManager::FindTarget(const LevelPositionTranslator&) const
{
    return _targetTransform->Position();
}

void HexManaChunksTutorialManager::Describe(engine::TypeDescription<HexManaChunksTutorialManager>& type)
{
    type.Extends<AHexChunksManager>();
}

} // namespace skarn
