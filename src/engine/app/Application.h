#pragma once

#include "engine/base/Signal.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine
{

/// What the system around the program can be asked for. A window brings its own; without one nothing happens.
class ISystem
{
public:
    virtual ~ISystem() = default;
    virtual void KeepAwake(bool awake) = 0;
    virtual void MoveToBackground() = 0;
    virtual void OpenAddress(const std::string& address) = 0;
};

/// The program as the player's device sees it: how fast it runs, what it does in the background, how it starts and
/// ends. All of it can be asked and set without a window too.
class Application : public Object
{
public:
    static Application& Get();

    /// Frames per second that the game wants; 0 for the engine's own rate.
    int TargetFrameRate() const { return _targetFrameRate; }
    void SetTargetFrameRate(int framesPerSecond) { _targetFrameRate = framesPerSecond < 0 ? 0 : framesPerSecond; }
    /// Share of the full resolution, for width and height alike, at which the world is drawn.
    float ResolutionFactor() const { return _resolutionFactor; }
    void SetResolutionFactor(float factor);
    /// Frames go on while the application is paused.
    bool RunInBackground() const { return _runInBackground; }
    void SetRunInBackground(bool run) { _runInBackground = run; }
    /// The screen stays lit without touches.
    bool NeverSleep() const { return _neverSleep; }
    void SetNeverSleep(bool never);

    /// Registers work that runs once when the application starts, before the first scene, in the order of adding.
    void AtStart(std::string name, std::function<void()> work);
    /// Runs what was registered. Called by the program; a test calls it to start an application of its own.
    void Start();

    /// What the player asked for from outside, in the game's own words: a level, a page. Empty for nothing.
    const std::string& OpenRequest() const { return _openRequest; }
    void SetOpenRequest(std::string request) { _openRequest = std::move(request); }

    /// Ends the program after this frame.
    void Quit();
    /// On a phone the game leaves the screen and keeps running; on a desktop its window is minimised.
    void MoveToBackground();
    /// Shows a web page or a store's page outside the game.
    void OpenAddress(const std::string& address);

    /// The system is short of memory: give back what can be made again.
    Signal<> OnLowMemory;

    void SetSystem(std::unique_ptr<ISystem> system);

private:
    struct StartWork
    {
        std::string Name;
        std::function<void()> Call;
    };

    int _targetFrameRate = 0;
    float _resolutionFactor = 1;
    bool _runInBackground = false;
    bool _neverSleep = false;
    std::string _openRequest;
    std::vector<StartWork> _startWork;
    std::unique_ptr<ISystem> _system;
};

} // namespace engine
