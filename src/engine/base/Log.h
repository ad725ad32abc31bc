#pragma once

#include <exception>
#include <fmt/format.h>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

enum class LogLevel
{
    Info,
    Warning,
    Error
};

/// Writes one line to the log, from any thread.
void LogLine(LogLevel level, std::string_view line);

template <class... Args>
void LogInfo(fmt::format_string<Args...> format, Args&&... args)
{
    LogLine(LogLevel::Info, fmt::format(format, std::forward<Args>(args)...));
}

template <class... Args>
void LogWarning(fmt::format_string<Args...> format, Args&&... args)
{
    LogLine(LogLevel::Warning, fmt::format(format, std::forward<Args>(args)...));
}

template <class... Args>
void LogError(fmt::format_string<Args...> format, Args&&... args)
{
    LogLine(LogLevel::Error, fmt::format(format, std::forward<Args>(args)...));
}

/// Logs the exception that is being handled; `where` says whose call it ended. Only inside a catch block.
void LogCurrentException(std::string_view where);

/// Runs `call` at a boundary of the engine: an exception ends that call only, is logged, and the frame goes on.
/// `where` is a text or a function that makes one, called only when something went wrong. True when nothing did.
template <class Where, class Call>
bool Guard(Where&& where, Call&& call)
{
    try
    {
        call();
        return true;
    }
    catch (...)
    {
        if constexpr (std::is_invocable_v<Where>)
            LogCurrentException(where());
        else
            LogCurrentException(where);
        return false;
    }
}

/// Keeps the lines that are logged while it lives instead of printing them, for tests of what the log tells.
class LogCapture
{
public:
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    std::vector<std::string> Lines() const;
    /// True when some line contains `text`.
    bool Has(std::string_view text) const;

    struct Sink;

private:
    Sink* _previous;
    std::unique_ptr<Sink> _sink;
};

} // namespace engine
