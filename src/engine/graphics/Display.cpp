/*
 * Opens a window or an offscreen context for OpenGL ES, gives the context to a GlesDevice and
 * keeps the size in Screen. Open first closes what was there, and when it fails it leaves neither
 * window nor device. Afterwards Graphics draws through the device, and Present and Capture bring
 * the result out.
 */
#include "engine/graphics/Display.h"

#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/Screen.h"
#include "engine/graphics/gles/GlesDevice.h"
#include "engine/graphics/Graphics.h"

#include <algorithm>
#include <malloc.h>
#include <SDL2/SDL.h>

namespace engine
{
namespace
{

SDL_Window* OpenWindow(const DisplayOptions& options, std::string& problem)
{
    SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
    {
        problem = SDL_GetError();
        return nullptr;
    }
    // SDL reads these attributes while it makes the window and its context, so they have to be set
    // first.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE, SDL_GL_ALPHA_SIZE})
        SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, options.Samples > 1);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, options.Samples > 1 ? options.Samples : 0);

    // Leaves room for the window's frame.
    glm::vec2 size(options.Size);
    SDL_Rect desktop;
    // One factor for both sides keeps the shape, and the 1 keeps the window from growing. With
    // 1920 x 1040 usable, 1080 x 2340 shrinks by 1040 * 0.94 / 2340, about 0.418, to 451 x 977.
    if (SDL_GetDisplayUsableBounds(0, &desktop) == 0)
        size *= std::min(
            {1.0f, static_cast<float>(desktop.w) * 0.94f / size.x, static_cast<float>(desktop.h) * 0.94f / size.y});
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    const auto open = [&]
    {
        return SDL_CreateWindow(options.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                static_cast<int>(size.x), static_cast<int>(size.y), flags);
    };
    SDL_Window* window = open();
    if (!window)
    {
        // Not every driver has smooth edges.
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, 0);
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, 0);
        window = open();
    }
    if (!window)
        problem = SDL_GetError();
    return window;
}

} // namespace

Display::Display()
{
    Graphics::Get(); // What draws ends after the display.
}

Display::~Display()
{
    Close();
}

Display& Display::Get()
{
    return Context::Get<Display>();
}

bool Display::Open(const DisplayOptions& options)
{
    Close();
    // Several threads read pictures. What one of them lets go, the next one shall use.
    mallopt(M_ARENA_MAX, 1);
    std::string problem;
    std::unique_ptr<AGlesContext> context;
    if (options.Offscreen)
        context = AGlesContext::Offscreen(problem);
    else if ((_window = OpenWindow(options, problem)))
        context = AGlesContext::ForWindow(_window, problem);
    // The window may already be there when only its context failed; Close destroys it. Screen
    // still gets the wanted size, because the game goes on without a picture.
    if (!context)
    {
        LogError("Nothing can be drawn: {}", problem);
        Close();
        Screen::Get().SetSize(options.Size);
        return false;
    }
    _device = std::make_unique<GlesDevice>(std::move(context), options.Samples);
    // This size stands when offscreen. A window replaces it with its drawable size, which differs
    // after shrinking or on a dense screen, and only then can the first frame begin.
    Screen::Get().SetSize(options.Size);
    FollowWindow();
    _device->BeginFrame(glm::ivec2(Screen::Get().Size()), 1);
    return true;
}

void Display::Close()
{
    // The device owns the context made for the window, so it goes first.
    _device.reset();
    if (_window)
        SDL_DestroyWindow(_window);
    _window = nullptr;
}

void Display::Resize(glm::ivec2 pixels)
{
    if (!_window)
        Screen::Get().SetSize(glm::max(pixels, glm::ivec2(1)));
}

void Display::FollowWindow()
{
    if (!_window)
        return;
    glm::ivec2 size{0};
    SDL_GL_GetDrawableSize(_window, &size.x, &size.y);
    // A size without area is passed over, and the last usable one stays.
    if (size.x > 0 && size.y > 0)
        Screen::Get().SetSize(size);
}

void Display::Present()
{
    if (_device)
        _device->Present();
}

Bitmap Display::Capture() const
{
    if (!_device)
        return {};
    // DrawFrame draws nothing when offscreen, so the picture has to be made here before it is
    // read.
    Graphics::Get().DrawPicture();
    return _device->Read(nullptr);
}

} // namespace engine
