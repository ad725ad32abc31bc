#pragma once

#include "tutorial/TutorialGameStateController.h"
#include "ui/level/AHexChunksManager.h"

namespace skarn
{

/// Shows where mana comes from: in a lesson's first move, a chip flies from every won cell to the hero's bar.
class HexManaChunksTutorialManager : public AHexChunksManager
{
public:
    void Initialize(TutorialGameStateController& gameStateController);

    static void Describe(engine::TypeDescription<HexManaChunksTutorialManager>& type);

private:
    void OnTutorialManaConverted(const ManaConvertedEvent& event);
    glm::vec3 FindTarget(const LevelPositionTranslator& translator) const override;

    engine::Ref<TutorialGameStateController> _gameStateController;
    engine::Ref<engine::Transform> _targetTransform;
};

} // namespace skarn
