#pragma once

#include <algorithm>

namespace pellmore
{

/// For effects that count frames: sixty a second, whatever the screen shows.
class FrameTicks
{
public:
    /// How many are due after these seconds.
    int Take(float seconds)
    {
        // After a long frame nobody wants to see all that was missed.
        _due = std::min(_due + seconds * 60, 30.0f);
        const int whole = static_cast<int>(_due + 0.001f);
        _due -= static_cast<float>(whole);
        return whole;
    }

private:
    float _due = 0;
};

} // namespace pellmore
