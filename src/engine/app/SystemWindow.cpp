#include "engine/app/SystemWindow.h"

#include "engine/base/Log.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/ui/widgets/InputField.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <glm/geometric.hpp>
#include <optional>
#include <SDL.h>

namespace engine
{
namespace
{

/// Fingers have numbers from 1 on.
constexpr int MouseFinger = 0;

std::optional<Key> KeyOf(SDL_Keycode code)
{
    switch (code)
    {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
        return Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        return Key::Enter;
    case SDLK_TAB:
        return Key::Tab;
    case SDLK_BACKSPACE:
        return Key::Backspace;
    case SDLK_DELETE:
        return Key::Delete;
    case SDLK_LEFT:
        return Key::Left;
    case SDLK_RIGHT:
        return Key::Right;
    case SDLK_HOME:
        return Key::Home;
    case SDLK_END:
        return Key::End;
    default:
        return std::nullopt;
    }
}

ScreenOrientation OrientationOf(int orientation)
{
    switch (orientation)
    {
    case SDL_ORIENTATION_LANDSCAPE:
        return ScreenOrientation::LandscapeLeft;
    case SDL_ORIENTATION_LANDSCAPE_FLIPPED:
        return ScreenOrientation::LandscapeRight;
    case SDL_ORIENTATION_PORTRAIT_FLIPPED:
        return ScreenOrientation::PortraitUpsideDown;
    default:
        return ScreenOrientation::Portrait;
    }
}

} // namespace

bool SystemWindow::IsPossible()
{
#if defined(__linux__) && !defined(__ANDROID__)
    // Asked beforehand: the libraries complain at length.
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY") && !std::filesystem::exists("/dev/dri"))
        return false;
#endif
    // The other way there is a context that nobody wants is made first: a fifth of the whole start.
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return false;
    // Drivers for windows that nobody sees take any machine.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy" && driver != "evdev";
}

std::vector<std::string> SystemWindow::Languages()
{
    std::vector<std::string> codes;
    SDL_Locale* locales = SDL_GetPreferredLocales();
    for (const SDL_Locale* locale = locales; locale && locale->language; ++locale)
        codes.push_back(locale->country ? std::string(locale->language) + "-" + locale->country : locale->language);
    SDL_free(locales);
    return codes;
}

void SystemWindow::Leave()
{
    SDL_Quit();
}

SystemWindow::SystemWindow(SDL_Window* window) : _window(window)
{
    // A finger is reported once, as what it is.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // The back key of a phone belongs to the game.
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    OpenSensors();
    // Desktops tell anything; phones know their screens.
    const std::string_view platform = SDL_GetPlatform();
    float density = 0;
    if ((platform == "Android" || platform == "iOS") && SDL_GetDisplayDPI(0, &density, nullptr, nullptr) == 0)
        Screen::Get().SetDensity(density);
}

void SystemWindow::OpenSensors()
{
    if (SDL_InitSubSystem(SDL_INIT_SENSOR) != 0)
        return;
    for (int i = 0; i < SDL_NumSensors(); ++i)
        if (const SDL_SensorType type = SDL_SensorGetDeviceType(i); type == SDL_SENSOR_ACCEL || type == SDL_SENSOR_GYRO)
            SDL_SensorOpen(i);
}

void SystemWindow::Read()
{
    // A phone's own keyboard covers half the screen: only while something is typed.
    if (const bool types = InputField::Focused(); types != static_cast<bool>(SDL_IsTextInputActive()))
        types ? SDL_StartTextInput() : SDL_StopTextInput();
    SDL_Event event;
    while (SDL_PollEvent(&event))
        Hear(event);
}

void SystemWindow::Wait()
{
    constexpr int milliseconds = 100;
    SDL_Event event;
    if (SDL_WaitEventTimeout(&event, milliseconds))
        Hear(event);
}

void SystemWindow::Hear(const SDL_Event& event)
{
    switch (event.type)
    {
    case SDL_QUIT:
    case SDL_APP_TERMINATING:
        Application::Get().Quit();
        break;
    case SDL_APP_LOWMEMORY:
        Application::Get().OnLowMemory.DispatchGuarded("Low memory");
        break;
    case SDL_APP_WILLENTERBACKGROUND:
        _inBackground = true;
        Input::Get().CancelTouches();
        break;
    case SDL_APP_DIDENTERFOREGROUND:
        _inBackground = false;
        break;
    case SDL_WINDOWEVENT:
        HearWindow(event);
        break;
    case SDL_DISPLAYEVENT:
        if (event.display.event == SDL_DISPLAYEVENT_ORIENTATION)
            Screen::Get().SetOrientation(OrientationOf(event.display.data1));
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        HearFinger(event);
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEMOTION:
    case SDL_MOUSEWHEEL:
        HearMouse(event);
        break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        HearKey(event);
        break;
    case SDL_TEXTINPUT:
        Input::Get().Type(event.text.text);
        break;
    case SDL_SENSORUPDATE:
        HearSensor(event);
        break;
    default:
        break;
    }
}

void SystemWindow::HearWindow(const SDL_Event& event)
{
    switch (event.window.event)
    {
    case SDL_WINDOWEVENT_FOCUS_LOST:
        _hasFocus = false;
        Input::Get().CancelTouches();
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        _hasFocus = true;
        break;
    case SDL_WINDOWEVENT_MINIMIZED:
        _minimised = true;
        break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
        _minimised = false;
        break;
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        Display::Get().FollowWindow();
        break;
    case SDL_WINDOWEVENT_EXPOSED:
        // A halted game draws nothing on its own.
        if (IsAway())
            Graphics::Get().DrawFrame();
        break;
    case SDL_WINDOWEVENT_LEAVE:
        Input::Get().SetMousePosition(std::nullopt);
        break;
    default:
        break;
    }
}

void SystemWindow::HearFinger(const SDL_Event& event)
{
    const glm::vec2 position = glm::vec2(event.tfinger.x, 1 - event.tfinger.y) * Screen::Get().Size();
    const int finger = FingerNumber(event.tfinger.fingerId);
    if (event.type == SDL_FINGERDOWN)
        return Input::Get().TouchDown(finger, position);
    if (event.type == SDL_FINGERMOTION)
        return Input::Get().TouchMoved(finger, position);
    Input::Get().TouchLifted(finger, position);
    _fingers[static_cast<std::size_t>(finger - 1)] = -1;
}

int SystemWindow::FingerNumber(std::int64_t finger)
{
    constexpr std::int64_t free = -1;
    auto at = std::ranges::find(_fingers, finger);
    if (at == _fingers.end())
        at = std::ranges::find(_fingers, free);
    if (at == _fingers.end())
        at = _fingers.insert(at, free);
    *at = finger;
    return static_cast<int>(at - _fingers.begin()) + 1;
}

glm::vec2 SystemWindow::ToScreen(float x, float y) const
{
    int width = 1;
    int height = 1;
    SDL_GetWindowSize(_window, &width, &height);
    return glm::vec2(x / static_cast<float>(width), 1 - y / static_cast<float>(height)) * Screen::Get().Size();
}

void SystemWindow::HearMouse(const SDL_Event& event)
{
    Input& input = Input::Get();
    if (event.type == SDL_MOUSEWHEEL)
    {
        int x = 0;
        int y = 0;
        SDL_GetMouseState(&x, &y);
        const float direction = event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1.0f : 1.0f;
        input.Wheel(ToScreen(static_cast<float>(x), static_cast<float>(y)), event.wheel.preciseY * direction);
        return;
    }
    if (event.type == SDL_MOUSEMOTION)
    {
        const glm::vec2 at = ToScreen(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
        input.SetMousePosition(at);
        if (event.motion.state & SDL_BUTTON_LMASK)
            input.TouchMoved(MouseFinger, at);
        if (event.motion.state & SDL_BUTTON_RMASK)
            input.SecondaryMoved(at);
        return;
    }
    const glm::vec2 at = ToScreen(static_cast<float>(event.button.x), static_cast<float>(event.button.y));
    const bool down = event.type == SDL_MOUSEBUTTONDOWN;
    if (event.button.button == SDL_BUTTON_LEFT)
        down ? input.TouchDown(MouseFinger, at) : input.TouchLifted(MouseFinger, at);
    else if (event.button.button == SDL_BUTTON_RIGHT)
        down ? input.SecondaryDown(at) : input.SecondaryLifted(at);
}

void SystemWindow::HearKey(const SDL_Event& event)
{
    const std::optional<Key> key = KeyOf(event.key.keysym.sym);
    // Held keys repeat while a text is edited; going back happens once.
    if (!key || (event.key.repeat && *key == Key::Back))
        return;
    event.type == SDL_KEYDOWN ? Input::Get().KeyDown(*key) : Input::Get().KeyUp(*key);
}

void SystemWindow::HearSensor(const SDL_Event& event)
{
    SDL_Sensor* sensor = SDL_SensorFromInstanceID(event.sensor.which);
    const glm::vec3 value(event.sensor.data[0], event.sensor.data[1], event.sensor.data[2]);
    if (SDL_SensorGetType(sensor) == SDL_SENSOR_ACCEL)
    {
        // A device at rest reports the push that holds it up.
        Input::Get().SetGravity(-value / SDL_STANDARD_GRAVITY);
        return;
    }
    // The gyroscope tells how fast the device turns; the sum of it is how it is held.
    const std::uint64_t now = SDL_GetTicks64();
    const float seconds = _attitudeTime ? static_cast<float>(now - _attitudeTime) / 1000 : 0.0f;
    _attitudeTime = now;
    const float angle = glm::length(value) * seconds;
    if (angle > 0)
        _attitude = glm::normalize(_attitude * glm::angleAxis(angle, glm::normalize(value)));
    Input::Get().SetAttitude(_attitude);
}

void SystemWindow::KeepAwake(bool awake)
{
    awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void SystemWindow::MoveToBackground()
{
    SDL_MinimizeWindow(_window);
}

void SystemWindow::OpenAddress(const std::string& address)
{
    if (SDL_OpenURL(address.c_str()) != 0)
        LogWarning("Cannot open {}: {}", address, SDL_GetError());
}

} // namespace engine
