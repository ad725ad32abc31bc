#include "engine/base/Files.h"
#include "foundation/saving/JsonDataStorage.h"
#include "support/SaveFolder.h"

#include <benchmark/benchmark.h>
#include <fstream>
#include <sstream>

using namespace vexa;

namespace
{

struct Level
{
    int Stars = 3;
    int BestTurns = 12;
    int BestScore = 140;
    static void Describe(engine::TypeDescription<Level>& type)
    {
        type.Field("S", &Level::Stars);
        type.Field("BT", &Level::BestTurns);
        type.Field("BS", &Level::BestScore);
    }
};

/// 4,000 levels make 100 KB of text.
class Progress : public AJsonSaveObjectDirty
{
public:
    std::vector<Level> Levels = std::vector<Level>(4000);
    static void Describe(engine::TypeDescription<Progress>& type)
    {
        type.Field("Lvls", &Progress::Levels).ReplacedOnRead();
    }
};

/// The file alone, as the plainest code would write it: no JSON, no cipher, no protection from a crash.
void PlainWrite(benchmark::State& state)
{
    const SaveFolder folder;
    const std::string text(100'000, 'x');
    for (auto _ : state)
        std::ofstream(folder.Path() / "plain") << text;
}
BENCHMARK(PlainWrite)->Unit(benchmark::kMicrosecond);

void Save(benchmark::State& state)
{
    const SaveFolder folder;
    JsonDataStorage<Progress> storage("bench", state.range(0) ? "word" : "", false);
    for (auto _ : state)
        storage.Save();
    state.counters["bytes"] = static_cast<double>(std::filesystem::file_size(storage.FilePath()));
}
BENCHMARK(Save)->ArgName("encrypted")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void PlainRead(benchmark::State& state)
{
    const SaveFolder folder;
    std::ofstream(folder.Path() / "plain") << std::string(100'000, 'x');
    for (auto _ : state)
    {
        std::stringstream text;
        text << std::ifstream(folder.Path() / "plain").rdbuf();
        benchmark::DoNotOptimize(text);
    }
}
BENCHMARK(PlainRead)->Unit(benchmark::kMicrosecond);

void Load(benchmark::State& state)
{
    const SaveFolder folder;
    JsonDataStorage<Progress> storage("bench", state.range(0) ? "word" : "", false);
    storage.Save();
    for (auto _ : state)
        storage.Load();
}
BENCHMARK(Load)->ArgName("encrypted")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

} // namespace
