/*
 * Measures what the engine adds to a plain call: frame hooks of ten thousand components against
 * bare virtual calls, a signal with eight listeners against eight std::function objects, and
 * frames that resume a thousand waiting routines. The called bodies do little but add to one
 * shared number, so the time is mostly that of reaching them.
 */
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Signal.h"
#include "engine/object/Scene.h"
#include "support/Allocations.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

// Shared by all benchmarks here and not set back between them. Its value has no meaning; it gives
// the calls a result that the compiler has to keep.
int counted = 0;

class Counter : public Component
{
public:
    // The same work as OnFrame, but open to callers outside, so that both benchmarks differ only
    // in how the call is made.
    virtual void Call() { counted += _step; }

private:
    void OnFrame() override { counted += _step; }
    int _step = 1;
};

void MakeCounters(int count)
{
    Context::Reset();
    for (int i = 0; i < count; ++i)
        SceneObject::Create("counter").AddComponent<Counter>();
    // Two frames pass before anything is measured, so that work done only in the first frames
    // stays out of the times.
    FrameLoop::Get().Run(0.01);
    FrameLoop::Get().Run(0.01);
}

void BareVirtualCalls(benchmark::State& state)
{
    MakeCounters(10'000);
    const std::vector<Counter*> counters = Scenes::Get().FindAll<Counter>();
    for (auto _ : state)
        for (Counter* counter : counters)
            counter->Call();
    benchmark::DoNotOptimize(counted);
}
BENCHMARK(BareVirtualCalls);

void FrameHooks(benchmark::State& state)
{
    MakeCounters(10'000);
    const std::size_t before = Allocations();
    for (auto _ : state)
        FrameLoop::Get().Run(0.01);
    state.counters["allocations"] = static_cast<double>(Allocations() - before);
    benchmark::DoNotOptimize(counted);
}
BENCHMARK(FrameHooks);

struct Listener : Object
{
    void Hear(int value) { counted += value; }
};

void BareFunctions(benchmark::State& state)
{
    // The size must not change after this: the functions below refer to the elements, and a
    // reallocation would leave them dangling.
    std::vector<Listener> listeners(8);
    std::vector<std::function<void(int)>> functions;
    for (Listener& listener : listeners)
        functions.push_back([&listener](int value) { listener.Hear(value); });
    for (auto _ : state)
    {
        for (const auto& function : functions)
            function(1);
        benchmark::DoNotOptimize(counted);
    }
}
BENCHMARK(BareFunctions);

void SignalOfEight(benchmark::State& state)
{
    std::vector<Listener> listeners(8);
    Signal<int> signal;
    for (Listener& listener : listeners)
        signal.Add(&listener, &Listener::Hear);
    for (auto _ : state)
    {
        signal.Dispatch(1);
        benchmark::DoNotOptimize(counted);
    }
}
BENCHMARK(SignalOfEight);

void RoutinesThatWait(benchmark::State& state)
{
    Context::Reset();
    struct Waiter : Component
    {
        // Has no end of its own: each resumption adds one and waits again, so a frame that resumes
        // all 1000 routines adds 1000.
        Routine Wait()
        {
            while (true)
            {
                ++counted;
                co_await NextFrame();
            }
        }
    };
    auto& waiter = SceneObject::Create("waiter").AddComponent<Waiter>();
    for (int i = 0; i < 1000; ++i)
        waiter.StartRoutine(waiter.Wait());
    // No frame has run since the routines were started, so whatever the first one allocates is
    // part of the count.
    const std::size_t before = Allocations();
    for (auto _ : state)
        FrameLoop::Get().Run(0.01);
    state.counters["allocations"] = static_cast<double>(Allocations() - before);
}
BENCHMARK(RoutinesThatWait);

} // namespace
