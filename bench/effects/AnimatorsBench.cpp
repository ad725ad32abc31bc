/*
 * Times one frame with 500 active animators of one kind and counts the allocations of the measured
 * frames. Animators builds the objects, lets ten frames pass and then runs one frame per
 * iteration, while the small functions at the end set up each animator and decide its type.
 */
#include "effects/animators/DynamicMaterialAnimator.h"
#include "effects/animators/ShinyAnimator.h"
#include "effects/transforms/TransformAnimatorUltimate.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/graphics/SpriteRenderer.h"
#include "skarn/GameContent.h"
#include "support/Allocations.h"

#include <benchmark/benchmark.h>

using namespace engine;
using namespace pellmore;

namespace
{

/// 500 animators of one kind, each on a picture of its own.
template <class T>
void Animators(benchmark::State& state, void (*set)(T&))
{
    Context::Reset();
    skarn::OpenGameContent();
    for (int i = 0; i < 500; ++i)
    {
        SceneObject& object = SceneObject::Create("Picture");
        // Inactive while it is put together, so that the animator already has its settings when
        // the object becomes active.
        object.SetActive(false);
        object.AddComponent<SpriteRenderer>();
        object.AddComponent<DynamicMaterial>();
        set(object.AddComponent<T>());
        object.SetActive(true);
    }
    // What the first ten frames allocate is left out of the count below.
    for (int frame = 0; frame < 10; ++frame)
        FrameLoop::Get().Run(0.01);
    const std::size_t before = Allocations();
    for (auto _ : state)
        FrameLoop::Get().Run(0.01);
    // A total over all iterations, not per frame: 2 allocations in each of 1000 frames show as
    // 2000.
    state.counters["allocations"] = static_cast<double>(Allocations() - before);
}

void Transforms(TransformAnimatorUltimate& animator)
{
    animator.Position = animator.Rotation = animator.Scale = true;
    animator.PositionSettings.Shape = Shape::Circle;
    animator.PositionSettings.Range = {2, 2};
}
// Nothing to set: T is deduced from the parameter of this function.
void Brightness(DynamicMaterialAnimator&) {}
void Sweeps(ShinyAnimator&) {}

BENCHMARK_CAPTURE(Animators, Transforms, Transforms)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Animators, Brightness, Brightness)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Animators, Sweeps, Sweeps)->Unit(benchmark::kMicrosecond);

} // namespace
