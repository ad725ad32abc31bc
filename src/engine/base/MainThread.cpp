#include "engine/base/MainThread.h"

#include "engine/base/Log.h"

namespace engine
{

std::mutex MainThread::_mutex;
std::vector<std::function<void()>> MainThread::_posted;

void MainThread::Post(std::function<void()> work)
{
    std::lock_guard lock(_mutex);
    _posted.push_back(std::move(work));
}

void MainThread::RunPosted()
{
    std::vector<std::function<void()>> work;
    {
        std::lock_guard lock(_mutex);
        work.swap(_posted);
    }
    for (auto& each : work)
        Guard("Posted work", each);
}

void MainThread::Clear()
{
    std::vector<std::function<void()>> dropped;
    std::lock_guard lock(_mutex);
    dropped.swap(_posted);
}

} // namespace engine
