#pragma once

#include "level/waves/ConversionWave.h"

namespace skarn
{

/// All land is won: once more a ring runs over it, and wins nothing.
class VictoryWave : public ConversionWave
{
public:
    explicit VictoryWave(SkarnGameWorld& world) : ConversionWave(world) {}

protected:
    engine::Routine RoutineMethod() override;
    void HandleRoutineStarted() override {}
    /// The hero has no part in it.
    void OnTimeScaleChanged() override {}
    void OnWaveLeaves() override;
    void SetAsComplete() override;
};

} // namespace skarn
