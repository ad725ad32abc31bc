/*
 * Starts OpenGL ES either on an SDL window or through EGL with no window at all. Both factories
 * leave the new context current on the calling thread and return an object that deletes it when
 * destroyed. On failure they return null and put the reason into the problem string.
 */
#include "engine/graphics/gles/GlesContext.h"

#include <cstring>
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <fmt/format.h>
#include <SDL2/SDL.h>

namespace engine
{
namespace
{

// Owns the GL context but not the window, which has to outlive it for Swap.
class WindowContext final : public AGlesContext
{
public:
    WindowContext(SDL_Window* window, SDL_GLContext context) : _window(window), _context(context) {}
    ~WindowContext() override { SDL_GL_DeleteContext(_context); }
    void Swap() override { SDL_GL_SwapWindow(_window); }
    bool HasWindow() const override { return true; }

private:
    SDL_Window* _window;
    SDL_GLContext _context;
};

class OffscreenContext final : public AGlesContext
{
public:
    OffscreenContext(EGLDisplay display, EGLSurface surface, EGLContext context)
        : _display(display), _surface(surface), _context(context)
    {
    }
    ~OffscreenContext() override
    {
        // The context is released first, because EGL puts off destroying one that is still
        // current.
        eglMakeCurrent(_display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(_display, _context);
        if (_surface != EGL_NO_SURFACE)
            eglDestroySurface(_display, _surface);
        // Ends the driver's threads: some still ran while the program tidied up after its end.
        eglTerminate(_display);
        eglReleaseThread();
    }

private:
    EGLDisplay _display;
    EGLSurface _surface;
    EGLContext _context;
};

/// Needs neither a screen nor a window system where the driver can do that.
EGLDisplay FindDisplay()
{
    // Asked without a display, EGL lists what it can do before any display is opened. Drivers that
    // don't know this question return null.
    const char* extensions = eglQueryString(EGL_NO_DISPLAY, EGL_EXTENSIONS);
    if (extensions && std::strstr(extensions, "EGL_MESA_platform_surfaceless"))
    {
        // An extension's function has to be looked up at run time. If that fails, the default
        // display is tried.
        const auto getPlatformDisplay =
            reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
        if (getPlatformDisplay)
            return getPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, nullptr, nullptr);
    }
    return eglGetDisplay(EGL_DEFAULT_DISPLAY);
}

} // namespace

std::unique_ptr<AGlesContext> AGlesContext::ForWindow(SDL_Window* window, std::string& problem)
{
    SDL_GLContext context = SDL_GL_CreateContext(window);
    if (!context)
    {
        problem = SDL_GetError();
        return nullptr;
    }
    // Waits for one screen refresh per swap. It applies to the current context, which SDL has just
    // made this one.
    SDL_GL_SetSwapInterval(1);
    return std::make_unique<WindowContext>(window, context);
}

std::unique_ptr<AGlesContext> AGlesContext::Offscreen(std::string& problem)
{
    const auto fail = [&](const char* step)
    {
        // eglGetError reports only on the latest EGL call, so this has to run directly after the
        // step that failed.
        problem = fmt::format("{} failed with EGL error {:#x}", step, eglGetError());
        return nullptr;
    };
    EGLDisplay display = FindDisplay();
    if (display == EGL_NO_DISPLAY || !eglInitialize(display, nullptr, nullptr))
        return fail("finding a graphics driver");
    eglBindAPI(EGL_OPENGL_ES_API);

    const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_NONE};
    EGLConfig config = nullptr;
    EGLint found = 0;
    // EGL also reports success when no configuration fits, so the count has to be checked too.
    if (!eglChooseConfig(display, wanted, &config, 1, &found) || found == 0)
        return fail("asking for OpenGL ES 3.0");
    const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 3, EGL_NONE};
    EGLContext context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
    if (context == EGL_NO_CONTEXT)
        return fail("starting OpenGL ES 3.0");
    // First without a surface, which a driver may refuse; the pbuffer bit asked for above keeps
    // the way below open.
    if (eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context))
        return std::make_unique<OffscreenContext>(display, EGL_NO_SURFACE, context);

    // Some drivers want a surface, though nobody draws into it.
    const EGLint size[] = {EGL_WIDTH, 1, EGL_HEIGHT, 1, EGL_NONE};
    EGLSurface surface = eglCreatePbufferSurface(display, config, size);
    if (surface == EGL_NO_SURFACE || !eglMakeCurrent(display, surface, surface, context))
        return fail("using OpenGL ES 3.0 without a window");
    return std::make_unique<OffscreenContext>(display, surface, context);
}

} // namespace engine
