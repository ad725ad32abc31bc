#include "mapgen/graph/ThreadJob.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"

namespace vexa
{

ThreadJob::~ThreadJob()
{
    Abort();
    for (const auto& run : _runs)
        run->Thread.join();
}

void ThreadJob::Start(std::function<std::function<void()>()> work)
{
    Abort();
    std::erase_if(_runs,
                  [](const auto& run)
                  {
                      if (run->Ended)
                          run->Thread.join();
                      return !run->Thread.joinable();
                  });

    _run = _runs.emplace_back(std::make_shared<Run>());
    _run->Job = this;
    _run->Thread = std::thread(
        [run = _run.get(), keep = std::weak_ptr(_run), work = std::move(work)]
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
        });
}

void ThreadJob::Abort()
{
    if (_run)
        _run->Job = nullptr;
    _run = nullptr;
}

} // namespace vexa
