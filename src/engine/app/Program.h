#pragma once

#include <functional>
#include <span>
#include <string>

namespace engine
{

/// What makes the engine run this game and no other.
struct ProgramSetup
{
    /// On the window, and of the folder for saved games.
    std::string Title;
    /// What stores know it by.
    std::string ApplicationId;
    std::string Version;
    std::string FirstScene;
    /// Registers classes and start work, and says where content is.
    std::function<void()> Prepare;
};

/// The whole program: reads the command line, opens the window, runs frames until the end. Gives what main returns.
int RunProgram(std::span<const char* const> arguments, const ProgramSetup& setup);

} // namespace engine
