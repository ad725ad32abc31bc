#include "foundation/saving/SavingManager.h"

#include "core/AGame.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"

#include <algorithm>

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

void Write(IDataStorageDirty& storage)
{
    storage.SaveEventHandle(InBackground() ? SavingTime::ApplicationPaused : storage.CurrentSavingTime());
}

} // namespace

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
    manager.Forget(storage);
    if (manager._dataStorages.empty())
        AGame::UnregisterService<SavingManager>(&manager);
}

void SavingManager::Forget(IDataStorageDirty& storage)
{
    std::erase(_endOfFrameDataStorages, &storage);
    std::erase_if(_timers, [&](const OneSecondTimerStamp& timer) { return timer.DataStorage == &storage; });
}

void SavingManager::OnSavingTimeChange(IDataStorageDirty& storage, SavingTime)
{
    Forget(storage);
    const SavingTime time = storage.CurrentSavingTime();
    if (time == SavingTime::EndOfFrame || (InBackground() && time != SavingTime::None))
    {
        _endOfFrameDataStorages.push_back(&storage);
        SetEndOfFrameEnabled(true);
    }
    else if (time == SavingTime::OneSecond)
        _timers.push_back({engine::Clock::Get().RealTime() + OneSecond, &storage});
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
    if (_timers.empty())
        return;
    const double now = engine::Clock::Get().RealTime();
    // From the end: a write takes its timer out of the list, and a new one comes to the end when it fails.
    for (std::size_t i = _timers.size(); i-- > 0;)
        if (i < _timers.size() && _timers[i].TimeStamp < now)
            Write(*_timers[i].DataStorage);
}

void SavingManager::OnEndOfFrame()
{
    for (std::size_t i = _endOfFrameDataStorages.size(); i-- > 0;)
        if (i < _endOfFrameDataStorages.size())
            Write(*_endOfFrameDataStorages[i]);
    if (_endOfFrameDataStorages.empty())
        SetEndOfFrameEnabled(false);
}

void SavingManager::OnPauseChanged(bool paused)
{
    if (paused)
        SaveAllWaiting();
}

void SavingManager::OnQuit()
{
    SaveAllWaiting();
    while (!_dataStorages.empty())
        RemoveDataStorage(*_dataStorages.back());
}

void SavingManager::SaveAllWaiting()
{
    for (std::size_t i = 0; i < _dataStorages.size(); ++i)
        _dataStorages[i]->SaveEventHandle(SavingTime::ApplicationPaused);
}

} // namespace vexa
