#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <thread>
#include <vector>

namespace vexa
{

/// Work on a thread of its own, one piece at a time. What comes of it is heard on the main thread.
class ThreadJob
{
public:
    ThreadJob() = default;
    ThreadJob(const ThreadJob&) = delete;
    ThreadJob& operator=(const ThreadJob&) = delete;
    /// Waits for threads that still work.
    ~ThreadJob() { Abort(); }

    bool IsRunning() const { return _run != nullptr; }

    /// Aborts what runs and starts `work`, which may touch only what nobody changes meanwhile. The function that it
    /// gives is called on the main thread when the next frame begins. An exception is logged and ends the run.
    void Start(std::function<std::function<void()>()> work);
    /// Nothing will be heard of the present run.
    void Abort();

private:
    struct Run
    {
        ~Run();

        ThreadJob* Job; ///< Null once aborted. For the main thread only.
        std::atomic<bool> Ended = false;
        std::thread Thread;
    };

    std::shared_ptr<Run> _run;
    /// Those that may still work, the aborted ones too.
    std::vector<std::shared_ptr<Run>> _runs;
};

} // namespace vexa
