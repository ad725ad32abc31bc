#include "core/DefaultGame.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/object/SceneObject.h"
#include "foundation/saving/JSDataStorage.h"
#include "foundation/saving/JsonDataStorageDirtyExternal.h"
#include "support/FullDisk.h"
#include "support/NoThreads.h"
#include "support/SaveFolder.h"

#include <chrono>
#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <mutex>
#include <random>
#include <set>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace vexa;

namespace
{
/// Whoever holds it keeps the disk busy.
std::mutex Disk;
/// While it is there, there is no room for anything else.
std::filesystem::path LargeFile;
} // namespace

/// In place of the system's own.
extern "C" int fsync(int file)
{
    const std::lock_guard wait(Disk);
    if (std::error_code ignored; !LargeFile.empty() && std::filesystem::exists(LargeFile, ignored))
    {
        errno = ENOSPC;
        return -1;
    }
    return static_cast<int>(syscall(SYS_fsync, file));
}

namespace
{

class Progress : public AJsonSaveObjectDirty
{
public:
    int Level = 1;
    int AddedLater = 7;
    std::vector<int> Scores;

    void WriteDefaults() override { Scores = {100}; }
    static void Describe(engine::TypeDescription<Progress>& type)
    {
        type.Field("Level", &Progress::Level);
        type.Field("AddedLater", &Progress::AddedLater);
        type.Field("Scores", &Progress::Scores).ReplacedOnRead();
    }
};

using Storage = JsonDataStorageDirty<Progress>;

class SavingTest : public testing::Test
{
protected:
    SavingTest() { engine::SceneObject::Create("Game").AddComponent<DefaultGame>(); }

    void Frame(double seconds = 0) { engine::FrameLoop::Get().Run(seconds); }
    int LevelInFile() { return Storage("progress", "word").Data().Level; }

    SaveFolder Folder;
};

TEST_F(SavingTest, WritesWhenTheMarkSays)
{
    struct Case
    {
        DirtyFlag Flag;
        bool Immediately, AtEndOfFrame, AfterASecond, AtAPause;
    };
    const Case cases[] = {
        {DirtyFlag::Manual, false, false, false, false},
        {DirtyFlag::OnApplicationPause, false, false, false, true},
        {DirtyFlag::WithinOneSecond, false, false, true, true},
        {DirtyFlag::OnEndOfFrame, false, true, true, true},
        {DirtyFlag::Immediate, true, true, true, true},
    };
    int level = 10;
    for (const Case& each : cases)
    {
        SCOPED_TRACE(static_cast<int>(each.Flag));
        Storage storage("progress", "word");
        const auto isWritten = [&] { return LevelInFile() == level; };
        const auto mark = [&](DirtyFlag flag)
        {
            storage.Data().Level = ++level;
            storage.SetDirty(flag);
        };

        mark(each.Flag);
        EXPECT_EQ(isWritten(), each.Immediately);
        Frame(0.5);
        EXPECT_EQ(isWritten(), each.AtEndOfFrame);
        Frame(0.5);
        EXPECT_EQ(isWritten(), each.AtEndOfFrame) << "A whole second is not yet more than one";
        Frame(0.1);
        EXPECT_EQ(isWritten(), each.AfterASecond);

        storage.Save();
        EXPECT_TRUE(isWritten());
        EXPECT_EQ(storage.GetDirtyFlag(), DirtyFlag::NoChange);
        EXPECT_EQ(storage.CurrentSavingTime(), SavingTime::None);

        mark(each.Flag);
        engine::FrameLoop::Get().SetPaused(true);
        EXPECT_EQ(isWritten(), each.AtAPause);
        engine::FrameLoop::Get().SetPaused(false);
    }
}

TEST_F(SavingTest, AMoreUrgentMarkReplacesTheTimer)
{
    Storage storage("progress", "word");
    storage.Data().Level = 2;
    storage.SetDirty(DirtyFlag::WithinOneSecond);
    storage.SetDirty(DirtyFlag::OnEndOfFrame);
    storage.SetDirty(DirtyFlag::OnApplicationPause);
    EXPECT_EQ(storage.CurrentSavingTime(), SavingTime::EndOfFrame);
    Frame();
    EXPECT_EQ(LevelInFile(), 2);

    std::filesystem::remove(storage.FilePath());
    Frame(2);
    EXPECT_FALSE(std::filesystem::exists(storage.FilePath())) << "It was written again";
}

TEST_F(SavingTest, WritesWhatIsChangedBecauseOfAWrite)
{
    int level = 1;
    for (const DirtyFlag flag : {DirtyFlag::OnEndOfFrame, DirtyFlag::Immediate})
    {
        Storage storage("progress", "word");
        ++level;
        storage.OnSavingTimeChangeEvent().Add(&storage,
                                              [&](IDataStorageDirty&, SavingTime previous)
                                              {
                                                  if (previous == SavingTime::None || storage.Data().Level == level)
                                                      return;
                                                  storage.Data().Level = level;
                                                  storage.SetDirty(flag);
                                              });
        storage.SetDirty(DirtyFlag::OnEndOfFrame);
        Frame();
        Frame();
        EXPECT_EQ(LevelInFile(), level);
    }
}

/// Components hear of a pause after the saving manager, and there may be no frame after it.
TEST_F(SavingTest, WritesWhatAPauseItselfChanges)
{
    class ChangesAtPause : public engine::Component
    {
    public:
        Storage* Target = nullptr;

    private:
        void OnApplicationPause(bool) override
        {
            Target->SetDirty(DirtyFlag::WithinOneSecond);
            Target->Data().Level = 3;
        }
    };
    Storage storage("progress", "word");
    engine::SceneObject::Create("Timer").AddComponent<ChangesAtPause>().Target = &storage;
    engine::FrameLoop::Get().SetPaused(true);
    EXPECT_EQ(LevelInFile(), 3);
}

TEST_F(SavingTest, ReadsFilesOfOtherVersions)
{
    const auto path = Folder.Path() / "progress.dat";
    struct Case
    {
        const char* Text;
        int Level, AddedLater;
        std::vector<int> Scores;
        bool BackedUp;
    };
    const Case cases[] = {
        {R"({"Level":5,"AddedLater":0,"Scores":[1,2]})", 5, 0, {1, 2}, false},
        {"\xEF\xBB\xBF{\"Level\":5}", 5, 7, {100}, false},
        {R"({"Forgotten":{"a":[1]},"Level":5})", 5, 7, {100}, false},
        {R"({"Level":5,"Scores":[1,)", 1, 7, {100}, true},
        {R"({"Level":5,"Scores":"many"})", 1, 7, {100}, true},
        {"", 1, 7, {100}, true},
    };
    const auto backup = Folder.Path() / "progress.bkp";
    for (const Case& each : cases)
    {
        SCOPED_TRACE(each.Text);
        std::filesystem::remove(backup);
        engine::WriteFileSafely(path, each.Text);
        const engine::LogCapture log;
        Storage storage("progress");
        EXPECT_EQ(storage.Data().Level, each.Level);
        EXPECT_EQ(storage.Data().AddedLater, each.AddedLater);
        EXPECT_EQ(storage.Data().Scores, each.Scores);
        EXPECT_EQ(engine::ReadFile(backup), each.BackedUp ? std::optional<std::string>(each.Text) : std::nullopt);
        EXPECT_EQ(log.Has("progress.dat"), each.BackedUp);
    }
}

TEST_F(SavingTest, AnOpenFileIsReadFromItsStartAndAfterASaveAnew)
{
    Storage storage("progress", "word");
    storage.KeepFileOpen = true;
    for (const int level : {2, 2, 3})
    {
        if (storage.Data().Level != level)
        {
            storage.Data().Level = level;
            storage.Save();
        }
        storage.Data().Level = 0;
        storage.Load();
        EXPECT_EQ(storage.Data().Level, level);
    }
}

TEST_F(SavingTest, AFileOfAnotherDeviceIsKeptAside)
{
    const auto backup = Folder.Path() / "progress.bkp";
    const engine::LogCapture log;
    for (const char* foreign : {"first", "second"})
    {
        Folder.UseDevice(foreign);
        Storage("progress", "word").Save();
        const auto theirs = engine::ReadFile(Folder.Path() / "progress.dat");
        Folder.UseDevice("mine");
        Storage storage("progress", "word");
        EXPECT_TRUE(storage.SaveFileExists());
        EXPECT_FALSE(storage.FileDecrypted());
        EXPECT_EQ(storage.Data().Scores, std::vector<int>{100});
        EXPECT_EQ(engine::ReadFile(backup) == theirs, std::string(foreign) == "first");
        storage.Save();
        EXPECT_TRUE(Storage("progress", "word").FileDecrypted());
    }
}

TEST_F(SavingTest, AFullDiskLosesNothing)
{
    Storage storage("progress", "word");
    Storage other("other", "word");
    storage.Save();
    engine::LogCapture log;
    {
        const FullDisk full;
        storage.Data().Level = 2;
        storage.SetDirty(DirtyFlag::Immediate);
        EXPECT_FALSE(storage.Save());
        other.SetDirty(DirtyFlag::OnEndOfFrame);
        for (int i = 0; i < 5; ++i)
            Frame(1.1);
        EXPECT_EQ(log.Lines().size(), 2u) << "One line for each file";
        EXPECT_EQ(LevelInFile(), 1);
    }
    Frame(0.5);
    EXPECT_EQ(LevelInFile(), 1) << "It is tried again in every frame";
    Frame(0.6);
    EXPECT_EQ(LevelInFile(), 2);
    EXPECT_TRUE(std::filesystem::exists(other.FilePath()));
    EXPECT_EQ(storage.CurrentSavingTime(), SavingTime::None);
    {
        const FullDisk full;
        storage.Data().Level = 3;
        storage.SetDirty(DirtyFlag::Immediate);
        other.SetDirty(DirtyFlag::Immediate);
        engine::FrameLoop::Get().SetPaused(true);
    }
    storage.Data().Level = 4;
    storage.SetDirty(DirtyFlag::Immediate);
    EXPECT_EQ(LevelInFile(), 4) << "The mark that failed hides a new one";
    // In the background, where some games keep running, there may be no later.
    Frame();
    EXPECT_EQ(other.GetDirtyFlag(), DirtyFlag::NoChange);
    {
        const FullDisk full;
        EXPECT_TRUE(storage.SaveAsync([](Progress&) { ADD_FAILURE() << "Told that it was saved"; }));
        SavingManager::FinishWriting(storage);
    }
    Frame();
}

/// They must not take the room of what the player has just done.
TEST_F(SavingTest, TheEarlierFilesMakeRoomOnAFullDisk)
{
    Storage("other", "word").Save();
    for (const bool several : {false, true})
    {
        Storage("progress", "word").Save();
        Storage storage("progress", "word");
        Storage other("other", "word");
        storage.Save();
        LargeFile = Folder.Path() / "progress.old";
        ASSERT_TRUE(std::filesystem::exists(LargeFile));
        storage.Data().Level = 2 + several;
        if (several)
            other.SetDirty(DirtyFlag::WithinOneSecond);
        EXPECT_TRUE(storage.Save());
        EXPECT_EQ(LevelInFile(), 2 + several);
    }
    LargeFile.clear();
}

/// Three runs that each win a level; then something happens to the file.
TEST_F(SavingTest, ADamagedFileCostsNoMoreThanTheLastRun)
{
    const auto path = Folder.Path() / "progress.dat";
    for (int run = 0; run < 3; ++run)
    {
        Storage storage("progress", "word");
        for (int save = 0; save < 2; ++save)
        {
            storage.Data().Scores.push_back(run);
            storage.Save();
        }
    }
    const engine::LogCapture log;
    engine::WriteFileSafely(path, "noise");
    EXPECT_EQ(Storage("progress", "word").Data().Scores, (std::vector<int>{100, 0, 0, 1, 1}));
    EXPECT_EQ(engine::ReadFile(Folder.Path() / "progress.bkp"), "noise");
    EXPECT_TRUE(log.Has("goes on from where the last run began"));

    // A file that cannot be read stays where it is: the next start may read it.
    std::filesystem::remove(Folder.Path() / "progress.bkp");
    std::filesystem::remove(path);
    std::filesystem::create_directory(path);
    EXPECT_EQ(Storage("progress", "word").Data().Scores, (std::vector<int>{100, 0, 0, 1, 1}));
    EXPECT_TRUE(std::filesystem::exists(path));

    std::filesystem::remove(path);
    EXPECT_EQ(Storage("progress", "word").Data().Scores, std::vector<int>{100}) << "No file is a new player";
}

/// A later start may read what this one cannot, so nobody may write over it.
TEST_F(SavingTest, WhatCannotBeReadIsKept)
{
    engine::Device& device = engine::Device::Get();
    const auto path = Folder.Path() / "progress.dat";
    const auto mark = Folder.Path() / "unreadable";
    const auto hasWaited = [&]
    { std::filesystem::last_write_time(mark, std::filesystem::file_time_type::clock::now() - std::chrono::hours(1)); };
    Storage("progress", "word").Save();
    for (const char* number : {"1", "2"})
    {
        SCOPED_TRACE(number);
        std::filesystem::remove(path);
        // Reading it fails as on a bad disk.
        std::filesystem::create_symlink("/proc/self/mem", path);
        for (int start = 0; start < 2; ++start)
            EXPECT_THROW(device.ExpectReadableFiles(), std::runtime_error);
        hasWaited();
        device.ExpectReadableFiles();
        Storage storage("progress", "word");
        // Too late: the game goes on without it.
        std::filesystem::remove(path);
        std::ofstream(path) << "well again " << number;
        for (int save = 0; save < 2; ++save)
            EXPECT_TRUE(storage.Save());
        EXPECT_EQ(engine::ReadFile(fmt::format("{}.{}.bkp", path.string(), number)),
                  fmt::format("well again {}", number));
        device.ExpectReadableFiles();
        EXPECT_FALSE(std::filesystem::exists(mark));
    }
    EXPECT_FALSE(std::filesystem::exists(path.string() + ".3.bkp")) << "Each save keeps one";

    EXPECT_FALSE(std::filesystem::exists(Folder.Path() / "progress.bkp")) << "a damaged one may need it";

    // Nobody could tell how long it has been so.
    std::filesystem::create_symlink("/proc/self/mem", Folder.Path() / "bad.dat");
    LargeFile = path;
    device.ExpectReadableFiles();
    LargeFile.clear();
}

TEST_F(SavingTest, AnObjectWithoutAMarkIsWrittenWhenAsked)
{
    class Unlocked : public ASaveObject
    {
    public:
        std::vector<std::string> IDs;
        static void Describe(engine::TypeDescription<Unlocked>& type) { type.Field("IDs", &Unlocked::IDs); }
    };
    JSDataStorage<Unlocked> storage("unlocked", "word");
    storage.Data().IDs = {"first"};
    EXPECT_TRUE(storage.Data().Save());
    storage.Load();
    EXPECT_EQ(storage.Data().IDs, std::vector<std::string>{"first"});
    EXPECT_EQ(JSDataStorage<Unlocked>("unlocked", "word").Data().IDs, std::vector<std::string>{"first"});
    EXPECT_TRUE(JSDataStorage<Unlocked>("unlocked", "word", true).Data().IDs.empty());
}

TEST_F(SavingTest, TheRunningGameDoesNotWaitForTheDisk)
{
    engine::Clock::Get() = engine::Clock();
    Storage storage("progress", "word");
    storage.Data().Level = 2;
    storage.SetDirty(DirtyFlag::OnEndOfFrame);
    Frame();
    EXPECT_EQ(storage.GetDirtyFlag(), DirtyFlag::NoChange);
    // What changes meanwhile is written too, and nothing is left behind by a pause.
    storage.Data().Level = 3;
    storage.SetDirty(DirtyFlag::OnApplicationPause);
    engine::FrameLoop::Get().SetPaused(true);
    EXPECT_EQ(LevelInFile(), 3);
    engine::FrameLoop::Get().SetPaused(false);

    {
        const std::lock_guard longerThanAFrame(Disk);
        for (const int level : {5, 6})
        {
            storage.Data().Level = level;
            storage.SetDirty(DirtyFlag::OnEndOfFrame);
            Frame();
        }
        EXPECT_EQ(LevelInFile(), 3);
    }
    SavingManager::FinishWriting(storage);
    EXPECT_EQ(LevelInFile(), 5);
    Frame();
    SavingManager::FinishWriting(storage);
    EXPECT_EQ(LevelInFile(), 6);

    const engine::LogCapture log;
    {
        const FullDisk full;
        storage.Data().Level = 4;
        storage.SetDirty(DirtyFlag::OnEndOfFrame);
        Frame();
        SavingManager::FinishWriting(storage);
    }
    EXPECT_EQ(storage.CurrentSavingTime(), SavingTime::OneSecond);
    engine::FrameLoop::Get().SetPaused(true);
    EXPECT_EQ(LevelInFile(), 4);
}

/// Everything is locked with it: a new one would lose all that the player has.
TEST_F(SavingTest, TheDeviceIdOutlivesDamage)
{
    Storage("progress", "word").Save();
    const auto id = Folder.Path() / "device.id";
    const auto copy = Folder.Path() / "device.id.old";
    const std::string good = engine::ReadFile(id).value();
    const engine::LogCapture log;
    for (const std::string& text : {std::string(), good.substr(0, 16), std::string(65, '\0'), "0" + good.substr(1)})
        for (const auto& damaged : {id, copy})
        {
            engine::WriteFileSafely(damaged, text);
            Folder.StartAgain();
            Storage storage("progress", "word");
            EXPECT_TRUE(storage.FileDecrypted()) << damaged << ": " << text;
            storage.Save();
            EXPECT_EQ(engine::ReadFile(damaged), good);
        }
    EXPECT_TRUE(log.Lines().empty());

    // Else each save would try to read it.
    std::filesystem::remove(id);
    std::filesystem::create_symlink("/proc/self/mem", id);
    Folder.StartAgain();
    EXPECT_TRUE(Storage("progress", "word").Save());
    EXPECT_EQ(engine::ReadFile(id), good);

    // One whole id is left in both of them.
    engine::WriteFileSafely(id, "");
    engine::WriteFileSafely(copy, "noise" + good.substr(5));
    Folder.StartAgain();
    EXPECT_TRUE(Storage("progress", "word").Save());
    EXPECT_EQ(engine::ReadFile(id), good);
    EXPECT_EQ(engine::ReadFile(copy), good);

    // As earlier versions wrote it.
    std::filesystem::remove(copy);
    engine::WriteFileSafely(id, good.substr(0, 32));
    Folder.StartAgain();
    EXPECT_TRUE(Storage("progress", "word").FileDecrypted());

    // What cannot be read now may be there the next time.
    const auto away = Folder.Path() / "away";
    std::filesystem::rename(id, away);
    std::filesystem::create_directory(id);
    Folder.StartAgain();
    EXPECT_FALSE(Storage("progress", "word").Save());
    std::filesystem::remove(id);
    std::filesystem::rename(away, id);
    Folder.StartAgain();
    EXPECT_TRUE(Storage("progress", "word").FileDecrypted());
}

TEST_F(SavingTest, TwoFirstStartsAgreeOnTheDeviceId)
{
    for (int run = 0; run < 20; ++run)
    {
        for (const char* name : {"device.id", "device.id.old"})
            std::filesystem::remove(Folder.Path() / name);
        std::string ids[4];
        std::vector<std::jthread> starts;
        for (std::string& each : ids)
            starts.emplace_back(
                [&]
                {
                    engine::Device device;
                    device.SetDataFolder(Folder.Path());
                    each = device.Id();
                    device.KeepId();
                });
        starts.clear();
        EXPECT_EQ(std::set<std::string>(std::begin(ids), std::end(ids)).size(), 1u);
    }
}

TEST_F(SavingTest, AStorageThatIsGoneIsNotWritten)
{
    for (const DirtyFlag flag : {DirtyFlag::OnApplicationPause, DirtyFlag::WithinOneSecond, DirtyFlag::OnEndOfFrame})
        Storage("progress", "word").SetDirty(flag);
    Frame(2);
    engine::FrameLoop::Get().SetPaused(true);
    EXPECT_FALSE(std::filesystem::exists(Folder.Path() / "progress.dat"));
}

TEST_F(SavingTest, AMarkBeforeTheStorageIsReadyIsAnError)
{
    class TooEarly : public Progress
    {
        void OnInitialized() override { SetDirty(DirtyFlag::Manual); }
    };
    EXPECT_THROW(JsonDataStorageDirty<TooEarly>("early"), std::logic_error);
    Frame(2);
}

TEST_F(SavingTest, AWorkerNeverOverwritesNewerState)
{
    Storage("progress", "word").Save();
    Storage storage("progress", "word", false);
    int answers = 0;
    storage.Data().Level = 9;
    EXPECT_TRUE(storage.LoadAsync([&](Progress& data) { answers += data.Level; }));
    // The game goes to the background before the load has ended: the player's file must not get the defaults.
    storage.SetDirty(DirtyFlag::Immediate);
    EXPECT_EQ(LevelInFile(), 1);
    EXPECT_FALSE(storage.LoadAsync());
    EXPECT_FALSE(storage.SaveAsync());

    Storage writer("progress", "word");
    writer.Data().Level = 4;
    EXPECT_TRUE(writer.Data().SaveAsync([&] { ++answers; }));
    writer.Data().Level = 5;
    writer.Save();
    EXPECT_EQ(LevelInFile(), 5);
    while (answers < 2)
        Frame();
}

TEST_F(SavingTest, CarriesProgressToAnotherDevice)
{
    JsonDataStorageDirtyExternal<Progress> storage("progress", "word");
    Progress& data = storage.Data();
    data.Level = 6;
    const std::string locked = storage.ExternalSaveData();
    const std::string open = storage.ExternalSaveData(true);
    EXPECT_EQ(open, R"({"Level":6,"AddedLater":7,"Scores":[100]})");

    Folder.UseDevice("another");
    JsonDataStorageDirtyExternal<Progress> target("progress", "word");
    target.Data().AddedLater = 8;
    const engine::LogCapture log;
    for (const std::string& damaged : {std::string(), locked.substr(4), open})
        EXPECT_FALSE(target.ExternalLoadData(damaged, false));
    EXPECT_FALSE(target.ExternalLoadData(R"({"Level":2,"Scores":1})", true, true));
    EXPECT_EQ(target.Data().Level, 1);
    EXPECT_TRUE(target.ExternalLoadData(R"({"Level":2})", true, true));
    EXPECT_EQ(target.Data().AddedLater, 8);
    EXPECT_TRUE(target.ExternalLoadData(locked, false));
    EXPECT_EQ(target.Data().Level, 6);
    EXPECT_TRUE(target.Data().Save()) << "The storage still listens";
}

TEST_F(SavingTest, WithoutAThreadTheFrameWrites)
{
    engine::Clock::Get() = engine::Clock();
    const NoThreads none;
    Storage storage("progress", "word");
    Storage other("other", "word");
    storage.Data().Level = 2;
    storage.SetDirty(DirtyFlag::OnEndOfFrame);
    other.SetDirty(DirtyFlag::OnEndOfFrame);
    Frame();
    EXPECT_EQ(LevelInFile(), 2);
    EXPECT_TRUE(std::filesystem::exists(other.FilePath()));
    EXPECT_TRUE(storage.LoadAsync());
    Frame();
}

/// A folder lies where its file should be.
TEST_F(SavingTest, OneFileThatCannotBeWrittenHoldsUpNoOther)
{
    const engine::LogCapture log;
    Storage storage("progress", "word");
    Storage other("other", "word");
    std::filesystem::create_directory(other.FilePath());
    for (const int level : {2, 3})
    {
        storage.Data().Level = other.Data().Level = level;
        storage.SetDirty(DirtyFlag::OnEndOfFrame);
        other.SetDirty(DirtyFlag::OnEndOfFrame);
        Frame();
        EXPECT_EQ(LevelInFile(), level);
    }
    EXPECT_EQ(log.Lines().size(), 1u);
    storage.Data().Level = 4;
    storage.Save();

    // The game is killed, and the folder gone when it starts again.
    Folder.StartAgain();
    EXPECT_EQ(Storage("other", "word").Data().Level, 3);
    std::filesystem::remove(Folder.Path() / "other.dat");
    Folder.StartAgain();
    EXPECT_EQ(Storage("other", "word").Data().Level, 3);
    EXPECT_EQ(LevelInFile(), 4);
    EXPECT_FALSE(std::filesystem::exists(Folder.Path() / "saves.journal"));
}

/// What a phone does when it needs the memory. The child tells after each save that it is done; whenever it is killed,
/// the next start finds that state or the one that was being written, in all files alike. Every other save has only one
/// file.
TEST_F(SavingTest, SurvivesBeingKilledWhileItSaves)
{
    std::minstd_rand random(1);
    for (int round = 0; round < 300; ++round)
    {
        int pipes[2];
        ASSERT_EQ(pipe(pipes), 0);
        const pid_t child = fork();
        if (child == 0)
        {
            Storage storages[] = {Storage("progress", "word"), Storage("second", "word"), Storage("third", "word")};
            for (int level = storages[0].Data().Level + 1;; ++level)
            {
                for (Storage& each : storages)
                {
                    each.Data().Level = level;
                    each.Data().Scores.assign(1000, level);
                    each.SetDirty(DirtyFlag::WithinOneSecond);
                    if (level % 2 == 1)
                        break;
                }
                SavingManager::WriteNow();
                if (write(pipes[1], &level, sizeof level) < 0)
                    _exit(1);
            }
        }
        close(pipes[1]);
        int done = 0;
        ASSERT_GT(read(pipes[0], &done, sizeof done), 0) << "The child saved nothing";
        const auto end = std::chrono::steady_clock::now() + std::chrono::microseconds(random() % 2000);
        while (std::chrono::steady_clock::now() < end)
            ;
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (read(pipes[0], &done, sizeof done) > 0)
            ;
        close(pipes[0]);

        Folder.StartAgain();
        Storage storage("progress", "word");
        const int level = storage.Data().Level;
        ASSERT_TRUE(level == done || level == done + 1) << level << " after " << done;
        ASSERT_EQ(storage.Data().Scores, std::vector<int>(1000, level));
        for (const char* other : {"second", "third"})
            ASSERT_EQ(Storage(other, "word").Data().Level, std::max(1, level - level % 2)) << other;
    }
    EXPECT_FALSE(std::filesystem::exists(Folder.Path() / "progress.bkp"));
}

} // namespace
