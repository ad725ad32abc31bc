/*
 * Times a steady frame of a sequencer with 20 tracks of 50 endless actions, against a thousand
 * similar coroutines stepped from nested vectors. On both sides a step adds to a float and waits
 * for the next frame, so the difference is mostly the sequencer's own work. The sequencer's side
 * also counts allocations, after a first update that is left out.
 */
#include "foundation/sequencing/ARoutineSequenceAction.h"
#include "foundation/sequencing/Sequencer.h"

#include "engine/base/Clock.h"
#include "support/Allocations.h"

#include <benchmark/benchmark.h>

using namespace vexa;

namespace
{

constexpr int Tracks = 20;
constexpr int ActionsPerTrack = 50;

/// Never ends.
class Wave : public ARoutineSequenceAction
{
public:
    float Time = 0;

protected:
    engine::Routine RoutineMethod() override
    {
        for (;;)
        {
            Time += DeltaTime;
            co_await engine::NextFrame();
        }
    }
};

void SteadyFrameOfTheSequencer(benchmark::State& state)
{
    Sequencer sequencer;
    for (int track = 0; track < Tracks; ++track)
    {
        const std::string name = "Track" + std::to_string(track);
        for (int i = 0; i < ActionsPerTrack; ++i)
            sequencer.Append(std::make_shared<Wave>(), name);
        // In parallel all 50 actions of a track run in each update. One after another, the first
        // Wave would hold back the other 49, as it never ends.
        sequencer.GetTrackSequence(name)->RunActionsInParallel = true;
    }
    // The clock begins a single frame and stays there, so the loop below measures OnUpdate alone.
    engine::Clock::Get().BeginFrame(0.016);
    sequencer.OnUpdate();
    const std::size_t before = Allocations();
    for (auto _ : state)
        sequencer.OnUpdate();
    state.counters["allocations"] = static_cast<double>(Allocations() - before);
}
BENCHMARK(SteadyFrameOfTheSequencer);

void PlainListsOfRoutines(benchmark::State& state)
{
    // Captures nothing, so the coroutines do not depend on the lambda itself; what they need comes
    // in as a parameter, which is a reference.
    const auto wave = [](float& time) -> engine::Routine
    {
        for (;;)
        {
            time += 0.016f;
            co_await engine::NextFrame();
        }
    };
    // Made before the tracks and not resized, as each coroutine keeps a reference to its element.
    // Locals are destroyed in reverse order, so the floats outlive the routines.
    std::vector<float> times(Tracks * ActionsPerTrack);
    std::vector<std::vector<engine::RoutineHandle>> tracks(Tracks);
    // Dealt out in turn: elements 0, 20, 40 and so on go to track 0, which gives each track 50
    // routines.
    for (std::size_t i = 0; i < times.size(); ++i)
        tracks[i % Tracks].push_back(std::make_shared<engine::RoutineRun>(wave(times[i])));
    for (auto _ : state)
        for (const auto& track : tracks)
            for (const auto& routine : track)
                routine->Step();
}
BENCHMARK(PlainListsOfRoutines);

} // namespace
