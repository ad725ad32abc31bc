#pragma once

#include "level/events/LevelEvents.h"

namespace skarn
{

/// How a level ended, for the window that tells it.
struct AfterLevelArgs : engine::Object
{
    explicit AfterLevelArgs(const ShowAfterLevelWindowEvent& result) : Result(result) {}
    ShowAfterLevelWindowEvent Result;
};

} // namespace skarn
