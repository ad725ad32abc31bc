#pragma once

#include "engine/app/Application.h"

#include <cstdint>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <vector>

struct SDL_Window;
union SDL_Event;

namespace engine
{

/// Hears what the player's device reports to the window and passes it on: fingers, keys and sensors to Input, the rest
/// to Application.
class SystemWindow : public ISystem
{
public:
    /// Can a window be opened here?
    static bool IsPossible();
    explicit SystemWindow(SDL_Window* window);
    /// The languages that the player reads, the best one first, as codes such as "pt-BR".
    static std::vector<std::string> Languages();
    /// Once the window is closed: gives back what the system lent.
    static void Leave();

    /// Everything that was reported since the last call.
    void Read();
    /// Waits a little for the next report: for a paused game, which has nothing else to do.
    void Wait();
    /// Minimised, behind other windows, or sent to the background.
    bool IsAway() const { return !_hasFocus || _minimised || _inBackground; }

    void KeepAwake(bool awake) override;
    void MoveToBackground() override;
    void OpenAddress(const std::string& address) override;

private:
    void Hear(const SDL_Event& event);
    void HearWindow(const SDL_Event& event);
    void HearFinger(const SDL_Event& event);
    void HearKey(const SDL_Event& event);
    void HearMouse(const SDL_Event& event);
    void HearSensor(const SDL_Event& event);
    void OpenSensors();
    int FingerNumber(std::int64_t finger);
    /// From the window's own units to pixels, y upwards.
    glm::vec2 ToScreen(float x, float y) const;

    SDL_Window* _window;
    bool _hasFocus = true;
    bool _minimised = false;
    bool _inBackground = false;
    /// The place in the list is the number by which the game knows a finger.
    std::vector<std::int64_t> _fingers;
    glm::quat _attitude{1, 0, 0, 0};
    std::uint64_t _attitudeTime = 0;
};

} // namespace engine
