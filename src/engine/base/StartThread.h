#pragma once

#include <future>
#include <system_error>
#include <utility>

namespace engine
{

/// The work's result, from a thread of its own. Where the system refuses one, as a phone at its limits does, the work
/// is done before this returns: it takes longer, but nothing is missing.
template <class Work>
std::future<std::invoke_result_t<Work&>> StartThread(Work work)
{
    try
    {
        return std::async(std::launch::async, work);
    }
    catch (const std::system_error&)
    {
        std::packaged_task<std::invoke_result_t<Work&>()> now(std::move(work));
        now();
        return now.get_future();
    }
}

} // namespace engine
