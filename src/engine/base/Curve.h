#pragma once

#include "engine/base/Color.h"
#include "engine/base/Described.h"

#include <map>
#include <vector>

namespace engine
{

/// A point that a curve runs through, with its slope before and after.
struct CurveKey
{
    float Time = 0;
    float Value = 0;
    float In = 0;
    float Out = 0;
    bool operator==(const CurveKey&) const = default;
};

/// A smooth line through keys, drawn by a designer: an easing, a path, a size over time.
class Curve
{
public:
    Curve() = default;
    /// The keys may come in any order.
    Curve(std::vector<CurveKey> keys);
    /// A straight line from (0, 0) to (1, 1).
    static Curve Linear();
    /// The same, starting and ending at rest.
    static Curve EaseInOut();

    /// Before the first key and after the last one the curve stays level. Without keys it is 0.
    float At(float time) const;

    const std::vector<CurveKey>& Keys() const { return _keys; }
    bool IsEmpty() const { return _keys.empty(); }
    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> _keys;
};

/// Colours along a line, mixed between the keys.
class Gradient
{
public:
    /// White all along.
    Gradient() = default;
    Gradient(std::map<float, Color> keys) : _keys(std::move(keys)) {}

    Color At(float time) const;

    const std::map<float, Color>& Keys() const { return _keys; }
    bool operator==(const Gradient&) const = default;

private:
    std::map<float, Color> _keys;
};

/// A list of keys: [time, value], or [time, value, slope before, slope after]. Without slopes a key between two others
/// follows the line that joins those, and the first and the last lie level.
template <>
struct StoredAs<Curve>
{
    using Type = std::vector<std::vector<float>>;
    static Type Get(const Curve& curve);
    static void Set(Curve& curve, const Type& keys);
};

/// Colours by time: {"0": "#FFFFFF", "1": "#FF8000"}.
template <>
struct StoredAs<Gradient>
{
    using Type = std::map<float, Color>;
    static Type Get(const Gradient& gradient) { return gradient.Keys(); }
    static void Set(Gradient& gradient, const Type& keys) { gradient = Gradient(keys); }
};

} // namespace engine
