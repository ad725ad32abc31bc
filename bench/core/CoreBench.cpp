/*
 * Measures what the event bus and the service lookup cost beside plain code with the same result.
 * The benchmarks come in pairs: one goes through the library, the next through a vector of
 * std::function or an unordered_map keyed by type, so their times can be compared. Walker receives
 * the Step events in both event benchmarks, and a Map is found through IMap in both lookups.
 */
#include "core/DefaultGame.h"
#include "core/EventAggregator.h"
#include "engine/object/SceneObject.h"

#include <benchmark/benchmark.h>
#include <functional>
#include <typeindex>
#include <unordered_map>

using namespace vexa;

namespace
{

struct Step : IEvent
{
    explicit Step(int length) : Length(length) {}
    int Length;
};

struct Walker : engine::Object
{
    virtual void OnStep(const Step& step) { Way += step.Length; }
    int Way = 0;
};

void RaiseEventWithFiveHandlers(benchmark::State& state)
{
    EventAggregator bus;
    Walker walkers[5];
    for (Walker& walker : walkers)
        bus.Register(&walker, &Walker::OnStep);
    for (auto _ : state)
        bus.Trigger(Step(1));
    benchmark::DoNotOptimize(walkers[0].Way);
}
BENCHMARK(RaiseEventWithFiveHandlers);

void PlainListOfFiveFunctions(benchmark::State& state)
{
    Walker walkers[5];
    std::vector<std::function<void(const Step&)>> functions;
    for (Walker& walker : walkers)
        functions.emplace_back([&walker](const Step& step) { walker.OnStep(step); });
    for (auto _ : state)
    {
        const Step step(1);
        for (const auto& function : functions)
            function(step);
        // Nothing reads Way after this loop, so the compiler is told that memory may be looked at;
        // otherwise it could drop the additions.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(PlainListOfFiveFunctions);

struct IMap
{
    virtual ~IMap() = default;
};
struct Map : engine::Object, IMap
{
};

void FindService(benchmark::State& state)
{
    engine::SceneObject::Create("Game").AddComponent<DefaultGame>();
    Map map;
    AGame::RegisterService<IMap>(&map);
    for (auto _ : state)
        benchmark::DoNotOptimize(AGame::Service<IMap>());
    // The service is a local of this function, so its entry goes before the function returns.
    AGame::UnregisterService<IMap>();
}
BENCHMARK(FindService);

void PlainMapByType(benchmark::State& state)
{
    Map map;
    // The key is the interface, not Map, and the lookup below has to use the same type.
    std::unordered_map<std::type_index, IMap*> services{{typeid(IMap), &map}};
    for (auto _ : state)
        benchmark::DoNotOptimize(services.find(typeid(IMap))->second);
}
BENCHMARK(PlainMapByType);

} // namespace
