#pragma once

#include <atomic>
#include <cerrno>
#include <dlfcn.h>
#include <pthread.h>

/// While one of these lives, the system refuses every thread. Include it in one file of a test program.
class NoThreads
{
public:
    NoThreads() { IsOn = true; }
    ~NoThreads() { IsOn = false; }
    NoThreads(const NoThreads&) = delete;
    NoThreads& operator=(const NoThreads&) = delete;

    static inline std::atomic<bool> IsOn = false;
};

/// In place of the system's own.
extern "C" int pthread_create(pthread_t* thread, const pthread_attr_t* settings, void* (*work)(void*),
                              void* argument) noexcept
{
    static const auto create = reinterpret_cast<decltype(&pthread_create)>(dlsym(RTLD_NEXT, "pthread_create"));
    return NoThreads::IsOn ? EAGAIN : create(thread, settings, work, argument);
}
