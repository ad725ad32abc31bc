#pragma once

#include <glm/vec2.hpp>
#include <vector>

namespace engine
{

/// Tells whether a tap was meant for what is under it.
///
/// Thumbs tap on in rhythm: to hurry what plays, or because the button before lay in the same place. Taps that follow
/// each other in one place are a series, and one that began before something could be seen is not meant for it, until
/// the player must have noticed it. A tap elsewhere is meant at once.
class Taps
{
public:
    /// Nobody reacts faster to what he sees.
    static constexpr double SecondsToSee = 0.2;
    /// So long a thumb goes on before the player notices what it would hit by now.
    static constexpr double SecondsToNotice = 0.7;
    /// Between two taps of the slowest rhythm. Whoever rests longer has looked.
    static constexpr double LongestGap = 1;
    /// In inches: one and the same place for a thumb, though not for two buttons side by side.
    static constexpr float Reach = 0.3f;

    static Taps& Get();

    /// Input reports every finger that comes down.
    void Add(glm::vec2 place);

    /// The last tap, for something that the player sees since then, in seconds of the real clock.
    bool IsMeant(double seenSince) const;
    /// The same for what costs something: there a series goes on until the thumb rests, however long that takes.
    bool IsMeantToPay(double seenSince) const;

private:
    struct Tap
    {
        /// Where its series is by now, and when that began.
        glm::vec2 Place{0};
        double Began = 0;
        double Time = 0;
    };

    /// Those that may still go on, the newest last.
    std::vector<Tap> _taps;
};

} // namespace engine
