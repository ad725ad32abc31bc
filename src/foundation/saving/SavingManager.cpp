#include "foundation/saving/SavingManager.h"

#include "core/AGame.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/StartThread.h"
#include "foundation/saving/AJsonDataStorage.h"

#include <algorithm>
#include <utility>

namespace vexa
{
namespace
{

constexpr double OneSecond = 1;

SavingManager& Manager()
{
    return engine::Context::Get<SavingManager>();
}

/// Where the process may be killed at any moment.
bool InBackground()
{
    return engine::FrameLoop::Get().Paused();
}

bool IsDue(const IDataStorageDirty* storage)
{
    const SavingTime time = storage->CurrentSavingTime();
    return time == SavingTime::EndOfFrame || (InBackground() && time != SavingTime::None);
}

} // namespace

void SavingBatch::Add(AJsonDataStorage& storage)
{
    auto file = storage.MakeFile();
    if (!file)
        return;
    if (const auto taken = std::ranges::find(Storages, &storage); taken != Storages.end())
        Files[static_cast<std::size_t>(taken - Storages.begin())] = std::move(*file);
    else
    {
        Files.push_back(std::move(*file));
        Storages.emplace_back(&storage);
    }
    // Last: who hears of it may change the object and write again, and that must not come before this.
    storage.ClearMark();
}

void SavingManager::AddDataStorage(IDataStorageDirty& storage)
{
    SavingManager& manager = Manager();
    if (AGame::Instance() && !AGame::IsServiceRegisteredWith<SavingManager>(&manager))
        AGame::RegisterService<SavingManager>(&manager);
    manager._dataStorages.push_back(&storage);
    storage.OnSavingTimeChangeEvent().Add(&manager, &SavingManager::OnSavingTimeChange);
}

void SavingManager::RemoveDataStorage(IDataStorageDirty& storage)
{
    SavingManager& manager = Manager();
    if (std::erase(manager._dataStorages, &storage) == 0)
        return;
    storage.OnSavingTimeChangeEvent().Remove(&manager, &SavingManager::OnSavingTimeChange);
    if (manager._dataStorages.empty())
        AGame::UnregisterService<SavingManager>(&manager);
}

// --- When ---

void SavingManager::OnSavingTimeChange(IDataStorageDirty& storage, SavingTime)
{
    if (IsDue(&storage))
        SetEndOfFrameEnabled(true);
    else if (storage.CurrentSavingTime() == SavingTime::OneSecond)
        _dueTime = std::min(_dueTime, engine::Clock::Get().RealTime() + OneSecond);
}

void SavingManager::SetEndOfFrameEnabled(bool enabled)
{
    if (_endOfFrameEnabled == enabled)
        return;
    _endOfFrameEnabled = enabled;
    _onSwitched.Dispatch(this, enabled);
}

void SavingManager::OnUpdate()
{
    if (_writing.valid() && !IsWriting())
        Finish();
    if (_dueTime < engine::Clock::Get().RealTime())
        SetEndOfFrameEnabled(true);
}

void SavingManager::OnEndOfFrame()
{
    // In the background the process may be killed at any moment; and where time is not real, tests and replays find
    // every file when its frame has ended.
    const bool waits = InBackground() || engine::Clock::Get().IsManual();
    // A disk that is still busy gets the next frame's state instead.
    if (!waits && IsWriting())
        return;
    Write(nullptr, !waits);
    SetEndOfFrameEnabled(std::ranges::any_of(_dataStorages, IsDue));
}

void SavingManager::OnPauseChanged(bool paused)
{
    if (paused)
        WriteNow();
}

void SavingManager::OnQuit()
{
    WriteNow();
    while (!_dataStorages.empty())
        RemoveDataStorage(*_dataStorages.back());
}

// --- How ---

void SavingManager::WriteNow(AJsonDataStorage* inAnyCase)
{
    Manager().Write(inAnyCase, false);
}

void SavingManager::WriteInBackground(AJsonDataStorage* inAnyCase)
{
    Manager().Write(inAnyCase, true);
}

void SavingManager::Write(AJsonDataStorage* inAnyCase, bool inBackground)
{
    Finish();
    _dueTime = std::numeric_limits<double>::infinity();
    if (inAnyCase)
        _batch.Add(*inAnyCase);
    for (std::size_t i = 0; i < _dataStorages.size(); ++i)
        if (_dataStorages[i]->CurrentSavingTime() != SavingTime::None)
            _dataStorages[i]->SaveEventHandle(_batch);
    // A member, for whoever hears that his mark is gone and writes again: what was taken before goes with that.
    SavingBatch batch = std::exchange(_batch, {});
    if (batch.Files.empty())
        return;
    // Of whoever wrote meanwhile.
    Finish();
    _written = std::move(batch.Storages);
    const auto write = [&disk = engine::Context::Get<SaveFiles>(), files = std::move(batch.Files)]() mutable
    {
        disk.Write(files);
        return std::move(files);
    };
    _writing = inBackground ? engine::StartThread(write) : std::async(std::launch::deferred, write);
    if (!inBackground)
        Finish();
}

bool SavingManager::IsWriting() const
{
    return _writing.valid() && _writing.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void SavingManager::Finish()
{
    if (!_writing.valid())
        return;
    const std::vector<SaveFile> files = _writing.get();
    const auto storages = std::exchange(_written, {});
    for (std::size_t i = 0; i < storages.size(); ++i)
        if (AJsonDataStorage* storage = storages[i].Get())
            storage->OnWritten(files[i].Error);
}

void SavingManager::FinishWriting(const AJsonDataStorage& storage)
{
    SavingManager& manager = Manager();
    if (std::find(manager._written.begin(), manager._written.end(), &storage) != manager._written.end())
        manager.Finish();
}

void SavingManager::Forget(const AJsonDataStorage& storage)
{
    SavingManager& manager = Manager();
    const auto found = std::find(manager._written.begin(), manager._written.end(), &storage);
    if (found == manager._written.end())
        return;
    manager._writing.wait();
    *found = nullptr;
}

} // namespace vexa
