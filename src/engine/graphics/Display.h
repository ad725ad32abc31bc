#pragma once

#include "engine/graphics/Bitmap.h"

#include <glm/vec2.hpp>
#include <memory>
#include <string>

struct SDL_Window;

namespace engine
{

class AGraphicsDevice;

struct DisplayOptions
{
    std::string Title;
    /// In pixels. A window that does not fit the desktop gets smaller, in the same shape.
    glm::ivec2 Size{1080, 2340};
    /// Draws into memory: no window, no screen needed.
    bool Offscreen = false;
    /// Samples per pixel, for smooth edges.
    int Samples = 4;
};

/// Where the game can be seen: a window, or a picture in memory. It keeps the size in `Screen`. Until it is open, and
/// when it cannot be opened, the game runs without being drawn.
class Display
{
public:
    Display();
    ~Display();
    static Display& Get();

    /// False when nothing can be drawn here; one line in the log says why.
    bool Open(const DisplayOptions& options);
    void Close();
    bool IsOpen() const { return _device != nullptr; }

    /// The picture in memory gets another size. For a window, call `FollowWindow` instead.
    void Resize(glm::ivec2 pixels);
    /// The window has, or may have, another size.
    void FollowWindow();

    /// Shows what was drawn. `Graphics` calls it at the end of its step.
    void Present();
    /// Draws everything as it is now; empty when nothing can be drawn.
    Bitmap Capture() const;

    /// Null when offscreen or closed.
    SDL_Window* Window() const { return _window; }
    /// Null when closed.
    AGraphicsDevice* Device() const { return _device.get(); }

private:
    SDL_Window* _window = nullptr;
    std::unique_ptr<AGraphicsDevice> _device;
};

} // namespace engine
