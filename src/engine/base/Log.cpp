#include "engine/base/Log.h"

#include <algorithm>
#include <mutex>
#include <spdlog/sinks/stdout_sinks.h>
#include <spdlog/spdlog.h>

namespace engine
{

struct LogCapture::Sink
{
    std::vector<std::string> Lines;
};

namespace
{

std::mutex logMutex;
LogCapture::Sink* capture = nullptr;

spdlog::logger& Logger()
{
    static const std::shared_ptr<spdlog::logger> logger = []
    {
        auto made = std::make_shared<spdlog::logger>("game", std::make_shared<spdlog::sinks::stderr_sink_mt>());
        made->set_pattern("%H:%M:%S.%e %L %v");
        return made;
    }();
    return *logger;
}

} // namespace

void LogLine(LogLevel level, std::string_view line)
{
    {
        std::lock_guard lock(logMutex);
        if (capture)
        {
            capture->Lines.emplace_back(line);
            return;
        }
    }
    Logger().log(level == LogLevel::Info      ? spdlog::level::info
                 : level == LogLevel::Warning ? spdlog::level::warn
                                              : spdlog::level::err,
                 "{}", line);
}

void LogCurrentException(std::string_view where)
{
    try
    {
        throw;
    }
    catch (const std::exception& error)
    {
        LogError("{}: {}", where, error.what());
    }
    catch (...)
    {
        LogError("{}: unknown exception", where);
    }
}

LogCapture::LogCapture() : _sink(std::make_unique<Sink>())
{
    std::lock_guard lock(logMutex);
    _previous = capture;
    capture = _sink.get();
}

LogCapture::~LogCapture()
{
    std::lock_guard lock(logMutex);
    capture = _previous;
}

std::vector<std::string> LogCapture::Lines() const
{
    std::lock_guard lock(logMutex);
    return _sink->Lines;
}

bool LogCapture::Has(std::string_view text) const
{
    return std::ranges::any_of(Lines(), [&](const std::string& line) { return line.find(text) != std::string::npos; });
}

} // namespace engine
