/*
 * Times a frame that moves a thousand objects by one tween each, and reports the allocations of
 * all measured frames together. One frame runs before the count starts, so its allocations are
 * left out.
 */
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/motion/TransformTweens.h"
#include "engine/object/SceneObject.h"
#include "support/Allocations.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

void ThousandTweens(benchmark::State& state)
{
    Context::Reset();
    // A pass of length 1 takes 100 frames of 0.01, so the tweens have to loop to stay busy in a
    // longer run.
    for (int i = 0; i < 1000; ++i)
        TweenPosition(SceneObject::Create("moved").GetTransform(), {i, 1, 2}, 1)->SetLoops(-1, LoopMode::Yoyo);
    FrameLoop::Get().Run(0.01);
    const std::size_t before = Allocations();
    for (auto _ : state)
        FrameLoop::Get().Run(0.01);
    state.counters["allocations"] = static_cast<double>(Allocations() - before);
}
BENCHMARK(ThousandTweens);

} // namespace
