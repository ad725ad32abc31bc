#pragma once

#include <csignal>
#include <sys/resource.h>

/// While one of these lives, every write fails in the place where a full disk fails it.
class FullDisk
{
public:
    FullDisk()
    {
        getrlimit(RLIMIT_FSIZE, &_limit);
        _handler = std::signal(SIGXFSZ, SIG_IGN);
        const rlimit none{0, _limit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk()
    {
        setrlimit(RLIMIT_FSIZE, &_limit);
        std::signal(SIGXFSZ, _handler);
    }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    rlimit _limit;
    void (*_handler)(int);
};
