/*
 * Times the saving and loading of 4000 levels through JsonDataStorage, and beside it the same data
 * written and read with a JSON library directly. Save and Load run once for each value of their
 * encrypted argument, and FrameThatSaves compares a save made on the spot with one handed to the
 * background. Each benchmark makes its SaveFolder before it touches a storage or a file.
 */
#include "engine/describe/Json.h"
#include "foundation/saving/JsonDataStorage.h"
#include "support/SaveFolder.h"

#include <benchmark/benchmark.h>
#include <fstream>
#include <nlohmann/json.hpp>

using namespace vexa;

namespace
{

struct Level
{
    int Stars = 3;
    int BestTurns = 12;
    int BestScore = 140;
    // PlainSave and PlainLoad repeat these short keys by hand. A key renamed here has to be
    // renamed there too, since PlainLoad reads text that was made from this description.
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
        // The list already holds 4000 levels when a load begins, so reading has to replace them:
        // added to the old ones, they would be 8000 after one load.
        type.Field("Lvls", &Progress::Levels).ReplacedOnRead();
    }
};

// The plainest way to the same file: a JSON library by hand, no cipher, no protection from a crash.

void PlainSave(benchmark::State& state)
{
    const SaveFolder folder;
    const Progress progress;
    for (auto _ : state)
    {
        // The ordered kind keeps the keys as they are inserted, S, BT, BS, where the plain json
        // type would sort them.
        nlohmann::ordered_json levels = nlohmann::ordered_json::array();
        for (const Level& level : progress.Levels)
            levels.push_back({{"S", level.Stars}, {"BT", level.BestTurns}, {"BS", level.BestScore}});
        // The stream is a temporary that closes at the end of the statement, so the write to the
        // file falls within the measured time.
        std::ofstream(folder.Path() / "plain") << nlohmann::ordered_json{{"Lvls", levels}}.dump();
    }
}
BENCHMARK(PlainSave)->Unit(benchmark::kMicrosecond);

void Save(benchmark::State& state)
{
    const SaveFolder folder;
    JsonDataStorage<Progress> storage("bench", state.range(0) ? "word" : "", false);
    for (auto _ : state)
        storage.Save();
    state.counters["bytes"] = static_cast<double>(std::filesystem::file_size(storage.FilePath()));
}
BENCHMARK(Save)->ArgName("encrypted")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// How long a frame is held up by a write to a real disk, which has to be flushed.
void FrameThatSaves(benchmark::State& state)
{
    const SaveFolder settings;
    const std::filesystem::path disk = std::filesystem::temp_directory_path() / "skarn_bench";
    // Set before the storage is made, so that its file goes to this folder, which is removed as a
    // whole at the end.
    engine::Device::Get().SetDataFolder(disk);
    JsonDataStorage<Progress> storage("bench", "word", false);
    for (auto _ : state)
    {
        if (state.range(0))
            SavingManager::WriteInBackground(&storage);
        else
            storage.Save();
        // The rest of a background write is waited for outside the measured time. Each iteration
        // so begins with no write under way, and only the delay of the frame itself is counted.
        state.PauseTiming();
        SavingManager::FinishWriting(storage);
        state.ResumeTiming();
    }
    std::filesystem::remove_all(disk);
}
// Measured by the clock on the wall: a thread that waits for a disk uses hardly any processor
// time, so processor time would hide the wait.
BENCHMARK(FrameThatSaves)->ArgName("background")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond)->UseRealTime();

void PlainLoad(benchmark::State& state)
{
    const SaveFolder folder;
    Progress progress;
    std::ofstream(folder.Path() / "plain") << engine::ToJson(progress);
    for (auto _ : state)
    {
        std::ifstream file(folder.Path() / "plain");
        const nlohmann::json json = nlohmann::json::parse(file);
        // Clearing keeps the memory of the vector, so refilling it with 4000 levels needs no new
        // allocation for the list.
        progress.Levels.clear();
        for (const nlohmann::json& level : json["Lvls"])
            progress.Levels.push_back({level["S"], level["BT"], level["BS"]});
    }
}
BENCHMARK(PlainLoad)->Unit(benchmark::kMicrosecond);

void Load(benchmark::State& state)
{
    const SaveFolder folder;
    JsonDataStorage<Progress> storage("bench", state.range(0) ? "word" : "", false);
    // Load needs a file to read, so one is saved before the timing starts.
    storage.Save();
    for (auto _ : state)
        storage.Load();
}
BENCHMARK(Load)->ArgName("encrypted")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

} // namespace
