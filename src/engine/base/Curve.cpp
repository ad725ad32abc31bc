#include "engine/base/Curve.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

namespace engine
{

Curve::Curve(std::vector<CurveKey> keys) : _keys(std::move(keys))
{
    std::ranges::stable_sort(_keys, {}, &CurveKey::Time);
}

Curve Curve::Linear()
{
    return Curve({{0, 0, 1, 1}, {1, 1, 1, 1}});
}

Curve Curve::EaseInOut()
{
    return Curve({{0, 0, 0, 0}, {1, 1, 0, 0}});
}

float Curve::At(float time) const
{
    if (_keys.empty())
        return 0;
    const auto next = std::ranges::upper_bound(_keys, time, {}, &CurveKey::Time);
    if (next == _keys.begin())
        return _keys.front().Value;
    if (next == _keys.end())
        return _keys.back().Value;

    const CurveKey& from = *std::prev(next);
    const CurveKey& to = *next;
    const float length = to.Time - from.Time;
    const float t = (time - from.Time) / length;
    const float t2 = t * t;
    const float t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.Value + (t3 - 2 * t2 + t) * length * from.Out + (3 * t2 - 2 * t3) * to.Value +
           (t3 - t2) * length * to.In;
}

Color Gradient::At(float time) const
{
    if (_keys.empty())
        return Color::White();
    const auto next = _keys.upper_bound(time);
    if (next == _keys.begin())
        return next->second;
    const auto from = std::prev(next);
    if (next == _keys.end())
        return from->second;
    return Mix(from->second, next->second, (time - from->first) / (next->first - from->first));
}

StoredAs<Curve>::Type StoredAs<Curve>::Get(const Curve& curve)
{
    Type keys;
    for (const CurveKey& key : curve.Keys())
        keys.push_back({key.Time, key.Value, key.In, key.Out});
    return keys;
}

void StoredAs<Curve>::Set(Curve& curve, const Type& keys)
{
    std::vector<CurveKey> all;
    for (std::size_t i = 0; i < keys.size(); ++i)
    {
        const std::vector<float>& key = keys[i];
        if (key.size() != 2 && key.size() != 4)
            throw std::invalid_argument(
                "a key of a curve is [time, value] or [time, value, slope before, slope after]");
        if (i > 0 && key[0] <= keys[i - 1][0])
            throw std::invalid_argument("the keys of a curve follow each other in time");
        float slope = 0;
        if (i > 0 && i + 1 < keys.size() && keys[i + 1].size() >= 2)
            slope = (keys[i + 1][1] - keys[i - 1][1]) / (keys[i + 1][0] - keys[i - 1][0]);
        all.push_back(key.size() == 4 ? CurveKey{key[0], key[1], key[2], key[3]}
                                      : CurveKey{key[0], key[1], slope, slope});
    }
    curve = Curve(std::move(all));
}

} // namespace engine
