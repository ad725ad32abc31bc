#pragma once

#include "engine/base/Log.h"

#include <algorithm>

/// What the log says beyond what the services on this machine tell of their work.
inline std::vector<std::string> Complaints(const engine::LogCapture& log)
{
    std::vector<std::string> lines = log.Lines();
    std::erase_if(lines,
                  [](const std::string& line)
                  {
                      return std::ranges::any_of(std::vector{"Analytics:", "Notification ", "Opening "},
                                                 [&](const char* service) { return line.starts_with(service); });
                  });
    return lines;
}
