#pragma once

#include <memory>
#include <string>

struct SDL_Window;

namespace engine
{

/// Where the commands of OpenGL ES 3.0 go: a window's back buffer, or nowhere but into our own textures.
class AGlesContext
{
public:
    virtual ~AGlesContext() = default;
    /// Shows the window's back buffer.
    virtual void Swap() {}
    virtual bool HasWindow() const { return false; }

    /// Null, with the reason in `problem`, when there is no driver for it.
    static std::unique_ptr<AGlesContext> ForWindow(SDL_Window* window, std::string& problem);
    static std::unique_ptr<AGlesContext> Offscreen(std::string& problem);
};

} // namespace engine
