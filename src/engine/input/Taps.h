#pragma once

#include <glm/vec2.hpp>
#include <limits>
#include <vector>

namespace engine
{

/// Which taps something hears.
enum class HeardTaps
{
    /// Those that were meant for it.
    Meant,
    /// Only those that somebody chose who has looked, or on which he insists: for what costs something or leads out of
    /// the game.
    AfterRest,
    /// Also those that only go on, because they hurry what plays.
    All
};

/// Tells whether a tap was meant for what is under it.
///
/// Thumbs tap on in rhythm: to hurry what plays, or because the button before lay in the same place. Taps that follow
/// each other in one place are a series, and one that began before something could be seen is not meant for it, until
/// the player must have noticed it. A tap elsewhere is meant at once.
class Taps
{
public:
    /// So long a thumb goes on before the player notices what it would hit by now.
    static constexpr double SecondsToNotice = 0.8;
    /// Whoever pays has looked for so long,
    static constexpr double SecondsToDecide = 0.5;
    /// with a thumb that has rested for so long
    static constexpr double SecondsToRest = 0.8;
    /// and didn't come down before he can have seen it,
    static constexpr double SecondsToSee = 0.3;
    /// or that has gone on here for so long.
    static constexpr double SecondsToInsist = 1.2;
    /// Between two taps of the slowest rhythm.
    static constexpr double LongestGap = 1;
    /// Whoever rests for so long, and longer than in his rhythm, has looked.
    static constexpr double ShortestRest = 0.5;
    /// In inches: one and the same place for a thumb, though not for two buttons side by side.
    static constexpr float Reach = 0.3f;

    static Taps& Get();

    /// Input reports every finger that comes down.
    void Add(glm::vec2 place);
    /// There is something new to see all over the screen: a window came or went, or it is the player's turn.
    void LookAnew();
    /// The last tap has paid for something. Whoever taps on there pays for nothing more until his thumb has rested.
    void Pay();

    /// The last tap, for something that the player sees since then, in seconds of the real clock.
    bool AreHeard(HeardTaps which, double seenSince = 0) const;
    /// The last tap is one of a series that has gone on since before the player could notice what it hits.
    bool GoOn() const;

private:
    static constexpr double Never = std::numeric_limits<double>::infinity();

    struct Tap
    {
        /// Where its series is by now, and when that began.
        glm::vec2 Place{0};
        double Began = 0;
        double Time = 0;
        /// Since the one before, wherever that was.
        double Rest = 0;
        /// Since when the thumb taps nowhere else without a rest, whatever its rhythm; Never once it has paid.
        double Came = 0;
        /// The last tap here before which it had rested; 0 for none.
        double Rested = 0;
    };

    /// Those that may still go on, the newest last.
    std::vector<Tap> _taps;
    double _lookedAnew = 0;
};

} // namespace engine
