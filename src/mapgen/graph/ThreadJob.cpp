#include "mapgen/graph/ThreadJob.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"

#include <system_error>

namespace vexa
{

ThreadJob::Run::~Run()
{
    if (Thread.joinable())
        Thread.join();
}

void ThreadJob::Start(std::function<std::function<void()>()> work)
{
    Abort();
    std::erase_if(_runs, [](const auto& run) { return run->Ended.load(); });

    _run = _runs.emplace_back(std::make_shared<Run>());
    _run->Job = this;
    const auto calculate = [run = _run.get(), keep = std::weak_ptr(_run), work = std::move(work)]
    {
        std::function<void()> done;
        engine::Guard("A calculation of the map generator", [&] { done = work(); });
        engine::MainThread::Post(
            [keep, done = std::move(done)]
            {
                const std::shared_ptr<Run> run = keep.lock();
                if (!run || !run->Job)
                    return;
                run->Job->_run = nullptr;
                if (done)
                    done();
            });
        run->Ended = true;
    };
    try
    {
        _run->Thread = std::thread(calculate);
    }
    catch (const std::system_error&)
    {
        // There is no thread left on the device. The game waits, and hears of the result in the usual way.
        calculate();
    }
}

void ThreadJob::Abort()
{
    if (_run)
        _run->Job = nullptr;
    _run = nullptr;
}

} // namespace vexa
