#pragma once

#include "foundation/sequencing/ARoutineSequenceAction.h"
#include "level/turns/ABaseSkarnGameStateController.h"

namespace skarn
{

/// The end of a level: when all land is counted the hero cheers, or hangs its head, and the camera comes near.
class LevelFinishedSAction : public vexa::ARoutineSequenceAction
{
public:
    LevelFinishedSAction(ABaseSkarnGameStateController& gameStateController, bool won)
        : _gameStateController(&gameStateController), _won(won)
    {
    }

protected:
    engine::Routine RoutineMethod() override;

private:
    /// Has the player seen all that was won?
    bool IsCounted() const;

    engine::Ref<ABaseSkarnGameStateController> _gameStateController;
    bool _won;
};

} // namespace skarn
