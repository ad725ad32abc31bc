#pragma once

#include <algorithm>
#include <cmath>

namespace engine
{

/// A volume that goes to another one evenly.
class Fade
{
public:
    explicit Fade(float value = 1) : _value(value), _target(value) {}

    float Value() const { return _value; }
    float Target() const { return _target; }

    /// From the volume that it has now; at once when it takes no time.
    void To(float target, float seconds)
    {
        _target = target;
        if (seconds > 0)
            _perSecond = std::abs(target - _value) / seconds;
        else
            _value = target;
    }
    void Step(float seconds)
    {
        const float step = _perSecond * seconds;
        _value += std::clamp(_target - _value, -step, step);
    }

private:
    float _value;
    float _target;
    float _perSecond = 0;
};

} // namespace engine
