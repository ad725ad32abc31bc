#pragma once

#include <functional>
#include <mutex>
#include <vector>

namespace engine
{

/// What workers and the phone's services report waits here until the next frame begins, so that the game hears it
/// on its own thread.
class MainThread
{
public:
    /// From any thread. A weak_ptr or an owner's LifeRef in the closure is the caller's business.
    static void Post(std::function<void()> work);

    /// Runs what was posted so far, in order; one that throws is logged. Called by the frame loop.
    static void RunPosted();
    /// Forgets what waits. For tests.
    static void Clear();

private:
    static std::mutex _mutex;
    static std::vector<std::function<void()>> _posted;
};

} // namespace engine
