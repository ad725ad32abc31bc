#include "level/waves/VictoryWave.h"

#include "engine/audio/Audio.h"

namespace skarn
{

namespace
{

/// With haste a ring that wins nothing hurries. This one is to be seen.
constexpr float Speed = 0.6f;

} // namespace

engine::Routine VictoryWave::RoutineMethod()
{
    Looks().SetChangeBiomeMaterial();
    SetUpWave(World().OriginCell()->GetTransform().Position(),
              World().MaxOwnedCellDistanceFromOrigin() + 2 * CellRadius());
    co_await engine::NextFrame();
    for (StartWave({.IsQuiet = true}); MoveWave(World().Hasten(Speed));)
        co_await engine::NextFrame();
}

void VictoryWave::OnWaveLeaves()
{
    engine::Audio::Get().Play("Player_Attack_Wave_Short");
}

void VictoryWave::SetAsComplete()
{
    ConversionWave::SetAsComplete();
    Looks().DisableChangeMaterial();
}

} // namespace skarn
