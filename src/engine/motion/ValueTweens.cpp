/*
 * Moves values through a getter and a setter, either towards a goal or out along a punch and back.
 * Each Make builds its tween and passes it to Begun, which enlists it. Begin then reads the start
 * value when the tween first plays, and Show turns a moment into a share of the length, eases it
 * and calls the setter. The template is defined here only, so a further value type needs an
 * instantiation below and its extern line in the header.
 */
#include "engine/motion/Tween.h"

#include <algorithm>
#include <cmath>
#include <concepts>
#include <limits>
#include <numbers>

namespace engine
{
namespace
{

template <class T>
T Between(const T& from, const T& to, float share)
{
    // Both ends exactly, whatever the sums in between lose.
    if (share == 0)
        return from;
    // Shares below 0 or above 1 are let through, so an ease that overshoots carries the value past
    // its ends.
    if (share == 1)
        return to;
    if constexpr (std::integral<T>)
    {
        // The difference is taken in double because to - from could overflow T. Halves go to the
        // even neighbour in the default rounding mode: from 0 to 5 at share 0.5 gives 2.5 and so
        // 2.
        const double value = std::nearbyint(from + (static_cast<double>(to) - static_cast<double>(from)) * share);
        // A swing past the last number stays there.
        constexpr double Least = std::numeric_limits<T>::min();
        if (value <= Least)
            return std::numeric_limits<T>::min();
        // -Least is one more than the largest T and exact as a double, while the largest
        // std::int64_t itself is not. Casting a value from there on would be undefined, so it is
        // caught first.
        return value >= -Least ? std::numeric_limits<T>::max() : static_cast<T>(value);
    }
    else if constexpr (std::same_as<T, Color>)
        return Mix(from, to, share);
    else
        return from + (to - from) * share;
}

/// How far a punch is out at this share of its time: from 0 to 1, back and forth ever less, and at exactly 0 again.
float Swing(float share, int vibrations, float elasticity)
{
    if (share <= 0 || share >= 1)
        return 0;
    // Turning points: out, back, out, ..., out.
    const int turns = 2 * std::max(1, vibrations) - 1;
    // Signed height of turning point i; the points before the first and after the last are the
    // resting value 0. Two vibrations make three turns: 1, then -2/3 times the elasticity, then
    // 1/3.
    const auto turn = [&](int i)
    {
        if (i < 0 || i >= turns)
            return 0.0f;
        const float reach = 1 - static_cast<float>(i) / static_cast<float>(turns);
        return i % 2 == 0 ? reach : -reach * elasticity;
    };
    // The turns split the time into turns + 1 equal stretches. With three turns, share 0.375 gives
    // 1.5: next is 1 and t is 0.5, halfway from the first turn to the second, which at elasticity
    // 1 is 1/6.
    const float at = share * static_cast<float>(turns + 1);
    const int next = static_cast<int>(at);
    const float t = at - static_cast<float>(next);
    constexpr float Pi = std::numbers::pi_v<float>;
    // It is hit: full speed at once, then soft turns.
    const float soft = next == 0 ? std::sin(t * Pi / 2) : (1 - std::cos(t * Pi)) / 2;
    return turn(next - 1) + (turn(next) - turn(next - 1)) * soft;
}

} // namespace

template <class T>
class ValueTween final : public Tween
{
public:
    static TweenHandle Make(std::function<T()> get, std::function<void(const T&)> set, T to, float duration)
    {
        // The constructor is private, which std::make_shared could not reach, hence the plain new.
        return Begun(std::shared_ptr<ValueTween>(new ValueTween(std::move(get), std::move(set), to, duration)));
    }

private:
    ValueTween(std::function<T()> get, std::function<void(const T&)> set, T to, float duration)
        : Tween(duration), _get(std::move(get)), _set(std::move(set)), _from(to), _to(to)
    {
    }

    void Begin() override { _from = _get(); }
    void Show(double time, bool forwards, bool) override
    {
        // Without a length there is nothing to divide by, so the direction picks the end: the goal
        // forwards, the start backwards.
        const float share = _length > 0 ? static_cast<float>(time / _length) : (forwards ? 1.0f : 0.0f);
        _set(Between(_from, _to, Eased(share)));
    }

    std::function<T()> _get;
    std::function<void(const T&)> _set;
    T _from;
    T _to;
};

namespace
{

class PunchTween final : public Tween
{
public:
    static TweenHandle Make(std::function<glm::vec3()> get, std::function<void(const glm::vec3&)> set, glm::vec3 punch,
                            float duration, int vibrations, float elasticity)
    {
        std::shared_ptr<PunchTween> tween(new PunchTween(duration));
        tween->_get = std::move(get);
        tween->_set = std::move(set);
        tween->_punch = punch;
        tween->_vibrations = vibrations;
        tween->_elasticity = elasticity;
        return Begun(std::move(tween));
    }

private:
    // Swing shapes the motion itself, so time runs evenly unless SetEase says otherwise.
    explicit PunchTween(float duration) : Tween(duration) { _ease = Ease::Linear; }

    void Begin() override { _from = _get(); }
    void Show(double time, bool, bool) override
    {
        // Share 1 serves both directions here, since a punch rests at its start value at either
        // end.
        const float share = _length > 0 ? static_cast<float>(time / _length) : 1.0f;
        const float swing = Swing(Eased(share), _vibrations, _elasticity);
        _set(swing == 0 ? _from : _from + _punch * swing);
    }

    std::function<glm::vec3()> _get;
    std::function<void(const glm::vec3&)> _set;
    glm::vec3 _from{0};
    glm::vec3 _punch{0};
    int _vibrations = 1;
    float _elasticity = 1;
};

} // namespace

// The goal takes no part in deducing T, so a plain 1 converts to float when the functions are
// std::function of float.
template <class T>
TweenHandle TweenValue(std::function<T()> get, std::function<void(const T&)> set, std::type_identity_t<T> to,
                       float duration)
{
    return ValueTween<T>::Make(std::move(get), std::move(set), to, duration);
}

template TweenHandle TweenValue(std::function<float()>, std::function<void(const float&)>, float, float);
template TweenHandle TweenValue(std::function<double()>, std::function<void(const double&)>, double, float);
template TweenHandle TweenValue(std::function<std::int32_t()>, std::function<void(const std::int32_t&)>, std::int32_t,
                                float);
template TweenHandle TweenValue(std::function<std::int64_t()>, std::function<void(const std::int64_t&)>, std::int64_t,
                                float);
template TweenHandle TweenValue(std::function<glm::vec2()>, std::function<void(const glm::vec2&)>, glm::vec2, float);
template TweenHandle TweenValue(std::function<glm::vec3()>, std::function<void(const glm::vec3&)>, glm::vec3, float);
template TweenHandle TweenValue(std::function<glm::vec4()>, std::function<void(const glm::vec4&)>, glm::vec4, float);
template TweenHandle TweenValue(std::function<Color()>, std::function<void(const Color&)>, Color, float);

TweenHandle TweenPunch(std::function<glm::vec3()> get, std::function<void(const glm::vec3&)> set, glm::vec3 punch,
                       float duration, int vibrations, float elasticity)
{
    return PunchTween::Make(std::move(get), std::move(set), punch, duration, vibrations, elasticity);
}

} // namespace engine
