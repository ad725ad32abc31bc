#pragma once

#include "engine/base/Random.h"
#include "support/Thumb.h"

#include <map>
#include <string>

namespace vexa
{
class BaseWindowController;
}

namespace skarn
{

/// Somebody who has never read a manual and plays with one thumb. They look at what the game shows, and only ever tap
/// what a thumb can reach. Wants to go on, but after each level looks around for a while.
class Person : public Thumb
{
public:
    explicit Person(std::int32_t seed) : _random(seed) {}

    /// Does one thing and looks what happens.
    void Step();
    /// In all worlds.
    static int WonLevels();
    /// Where they are, and what they did last.
    std::string Story() const;
    /// How often what was tapped.
    const std::map<std::string, int>& Tapped() const { return _tapped; }

    /// Things to try after each level.
    int Curiosity = 12;

private:
    void PlayLevel();
    void FollowLesson();
    void GoOnFrom(vexa::BaseWindowController& window);
    void GoOnFromPage();
    /// What was tapped least of all that can be reached. False when there is nothing.
    bool TryAnything();
    bool TapAndRemember(engine::Button& button);

    engine::Random _random;
    std::map<std::string, int> _tapped;
    std::vector<std::string> _lastTaps;
    int _curiousLeft = 0;
    int _wonBefore = 0;
    /// Of the level that they try to win. After one they take more care.
    int _losses = 0;
};

} // namespace skarn
