#pragma once

#include "core/VectorExtensions.h"
#include "engine/base/Random.h"

#include <iterator>
#include <span>
#include <stdexcept>
#include <vector>

namespace vexa
{

/// Draws the numbers 0 to length - 1 in random order, each once and each with one draw.
class RandomIndexEnumerator
{
public:
    RandomIndexEnumerator(std::int32_t length, engine::Random& random);

    /// Draws the next one; false when none is left.
    bool MoveNext();
    /// The one drawn last.
    std::int32_t Current() const { return _current; }
    /// All of them again.
    void Reset();

private:
    engine::Random* _random;
    std::vector<std::int32_t> _indices;
    std::int32_t _restLength = 0;
    std::int32_t _current = 0;
};

/// For range-based loops: `for (int cell : RandomIndexEnumerate(count, random))`. Draws only as far as the loop goes.
class RandomIndexEnumerable
{
public:
    RandomIndexEnumerable(std::int32_t length, engine::Random& random) : _length(length), _random(&random) {}

    class Iterator
    {
    public:
        explicit Iterator(RandomIndexEnumerator draws) : _draws(std::move(draws)) { ++*this; }
        std::int32_t operator*() const { return _draws.Current(); }
        Iterator& operator++()
        {
            _more = _draws.MoveNext();
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return !_more; }

    private:
        RandomIndexEnumerator _draws;
        bool _more = false;
    };
    Iterator begin() const { return Iterator({_length, *_random}); }
    std::default_sentinel_t end() const { return {}; }

private:
    std::int32_t _length;
    engine::Random* _random;
};

/// The items of a list in random order, for range-based loops.
template <class T>
class RandomItemEnumerable
{
public:
    RandomItemEnumerable(std::span<const T> items, engine::Random& random)
        : _items(items), _indices(static_cast<std::int32_t>(items.size()), random)
    {
    }

    class Iterator
    {
    public:
        Iterator(std::span<const T> items, RandomIndexEnumerable::Iterator at) : _items(items), _at(std::move(at)) {}
        const T& operator*() const { return _items[static_cast<std::size_t>(*_at)]; }
        Iterator& operator++()
        {
            ++_at;
            return *this;
        }
        bool operator==(std::default_sentinel_t end) const { return _at == end; }

    private:
        std::span<const T> _items;
        RandomIndexEnumerable::Iterator _at;
    };
    Iterator begin() const { return {_items, _indices.begin()}; }
    std::default_sentinel_t end() const { return {}; }

private:
    std::span<const T> _items;
    RandomIndexEnumerable _indices;
};

class MathHelper
{
public:
    /// Between 0 and 1.
    static float Saturate(float value) { return Clamp(value, 0, 1); }
    static float Limit(float value, float min, float max) { return Clamp(value, min, max); }

    /// Each thread has its own.
    static engine::Random& SharedRandom() { return engine::Random::Shared(); }

    /// Normally distributed around `mu`.
    static float NextGaussian(engine::Random& random, float mu, float sigma);
    static float NextGaussian(float mu, float sigma) { return NextGaussian(SharedRandom(), mu, sigma); }
    /// Length 1, every direction as likely as any other.
    static glm::vec3 NextSphericalRandom(engine::Random& random = SharedRandom());

    static RandomIndexEnumerable RandomIndexEnumerate(std::int32_t length, engine::Random& random)
    {
        return {length, random};
    }
    static RandomIndexEnumerator GetRandomUshortIndexEnumerator(std::uint16_t length)
    {
        return {length, SharedRandom()};
    }

    /// Null for an empty list.
    template <class T>
    static const T* RandomItem(const std::vector<T>& items)
    {
        if (items.empty())
            return nullptr;
        return &items[static_cast<std::size_t>(SharedRandom().Next(static_cast<std::int32_t>(items.size())))];
    }

    /// `count` different items from `startIndex` up to, and without, `endIndex`; -1 stands for the list's end.
    template <class T>
    static std::vector<T> RandomItems(const std::vector<T>& items, std::int32_t count, std::int32_t startIndex = 0,
                                      std::int32_t endIndex = -1, engine::Random* random = nullptr)
    {
        const auto size = static_cast<std::int32_t>(items.size());
        if (endIndex == -1)
            endIndex = size;
        if (count < 0 || startIndex < 0 || endIndex > size || endIndex - startIndex < count)
            throw std::invalid_argument("RandomItems - the range has not as many items");
        RandomIndexEnumerator indices(endIndex - startIndex, random ? *random : SharedRandom());
        std::vector<T> drawn;
        drawn.reserve(static_cast<std::size_t>(count));
        while (static_cast<std::int32_t>(drawn.size()) < count && indices.MoveNext())
            drawn.push_back(items[static_cast<std::size_t>(startIndex + indices.Current())]);
        return drawn;
    }

    /// The list has to outlive the loop.
    template <class T>
    static RandomItemEnumerable<T> RandomItemEnumerate(const std::vector<T>& items,
                                                       engine::Random& random = SharedRandom())
    {
        return {items, random};
    }
};

} // namespace vexa
