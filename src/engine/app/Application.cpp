#include "engine/app/Application.h"

#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"

#include <algorithm>

namespace engine
{

Application& Application::Get()
{
    return Context::Get<Application>();
}

void Application::SetResolutionFactor(float factor)
{
    constexpr float smallest = 0.05f;
    _resolutionFactor = std::clamp(factor, smallest, 1.0f);
}

void Application::SetNeverSleep(bool never)
{
    _neverSleep = never;
    if (_system)
        _system->KeepAwake(never);
}

void Application::AtStart(std::string name, std::function<void()> work)
{
    _startWork.push_back({std::move(name), std::move(work)});
}

void Application::Start()
{
    for (std::size_t i = 0; i < _startWork.size(); ++i)
        Guard([&] { return "At start, " + _startWork[i].Name; }, [&] { _startWork[i].Call(); });
}

void Application::Quit()
{
    FrameLoop::Get().Quit();
}

void Application::MoveToBackground()
{
    if (_system)
        _system->MoveToBackground();
}

void Application::OpenAddress(const std::string& address)
{
    LogInfo("Opening {}", address);
    if (_system)
        _system->OpenAddress(address);
}

void Application::SetSystem(std::unique_ptr<ISystem> system)
{
    _system = std::move(system);
    if (_system)
        _system->KeepAwake(_neverSleep);
}

} // namespace engine
