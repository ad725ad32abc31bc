/*
 * Wins the chosen cells in one step, then lets a ring from the centre cell show it.
 */
#include "level/waves/ConvertSelectedCellsSAction.h"

#include "level/events/LevelEvents.h"

namespace skarn
{

engine::Routine ConvertSelectedCellsSAction::RoutineMethod()
{
    co_await engine::NextFrame();

    Convert(_cellsToConvertInput, _forceConvert);
    const glm::vec3 center = _centerCell->GetTransform().Position();
    // Comes after Convert because ExtentFrom measures to the farthest cell won; the two extra
    // radii carry the ring past that cell.
    SetUpWave(center, ExtentFrom(center) + 2 * CellRadius());
    // With haste the camera waits for what the cells hold.
    if (World().Haste == 0 && !World().IsTooFastToFollow())
        World().MapEventAggregator->Trigger(FocusCameraEvent(center, 2 * Distance()));
    co_await engine::NextFrame();

    for (StartWave({.ConvertTime = 0.9f, .IsQuiet = true}); MoveWave();)
        co_await engine::NextFrame();
}

} // namespace skarn
