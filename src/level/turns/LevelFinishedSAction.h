#pragma once

#include "foundation/sequencing/ARoutineSequenceAction.h"
#include "level/turns/ABaseSkarnGameStateController.h"

namespace skarn
{

/// The camera's way at the end of a level: near to the hero, and away again before the result is shown. Zooms are in
/// radii of a cell, angles in degrees.
struct FinalCameraFlight
{
    float NearZoom = 3;
    float NearRotation = -20;
    float NearVerticalAngle = 10;
    float AwayZoom = 3;
    glm::vec3 AwayOffset{0, 20, 0};

    static void Describe(engine::TypeDescription<FinalCameraFlight>& type);
};

/// The end of a level: when all land is counted the hero cheers, or hangs its head, and the camera comes near.
class LevelFinishedSAction : public vexa::ARoutineSequenceAction
{
public:
    LevelFinishedSAction(ABaseSkarnGameStateController& gameStateController, bool won, const FinalCameraFlight& flight)
        : _gameStateController(&gameStateController), _won(won), _flight(flight)
    {
    }

protected:
    engine::Routine RoutineMethod() override;

private:
    /// Has the player seen all that was won?
    bool IsCounted() const;

    engine::Ref<ABaseSkarnGameStateController> _gameStateController;
    bool _won;
    FinalCameraFlight _flight;
};

} // namespace skarn
