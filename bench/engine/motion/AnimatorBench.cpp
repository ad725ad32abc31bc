/*
 * Times one frame with a hundred animators that play the same looping clip, and counts the
 * allocations of the measured frames. The animators share one clip and one controller by pointer,
 * both locals of the benchmark, so the context is reset at the end while they still exist.
 */
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/MotionTypes.h"
#include "engine/object/ObjectTypes.h"
#include "engine/object/SceneObject.h"
#include "support/Allocations.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

void HundredAnimators(benchmark::State& state)
{
    Context::Reset();
    RegisterObjectTypes(TypeRegistry::Get());
    RegisterMotionTypes(TypeRegistry::Get());
    AnimationClip clip;
    // The first number of a key is its time: the position goes from the origin to 1, 2, 3 at time
    // 1 and is back at time 2.
    clip.Tracks.push_back({"Transform.Position", {{0, 0, 0, 0}, {1, 1, 2, 3}, {2, 0, 0, 0}}});
    clip.Tracks.push_back({"Transform.Rotation", {{0, 0, 0, 0}, {2, 0, 360, 0}}});
    clip.Tracks.push_back({"Transform.Scale.x", {{0, 1}, {2, 2}}});
    AnimatorController controller;
    controller.Parameters["Go"] = "trigger";
    AnimatorState& moving = controller.States["Moving"];
    moving.Clip = &clip;
    moving.Loops = true;
    // The transition waits for the trigger Go, which is not set in this benchmark.
    controller.FromAny.push_back({"Moving", {"Go"}, {}});
    for (int i = 0; i < 100; ++i)
        SceneObject::Create("animated").AddComponent<Animator>().SetController(&controller);
    FrameLoop::Get().Run(0.01);
    const std::size_t before = Allocations();
    for (auto _ : state)
        FrameLoop::Get().Run(0.01);
    state.counters["allocations"] = static_cast<double>(Allocations() - before);
    Context::Reset();
}
BENCHMARK(HundredAnimators);

} // namespace
