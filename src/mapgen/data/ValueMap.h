#pragma once

#include "foundation/values/ValueTypes.h"
#include "hexmap/coordinates/CubeCoordinates.h"

#include <cstdint>
#include <stdexcept>
#include <vector>

namespace vexa
{

/// One cell read out of a map.
template <class T>
struct MapEntry
{
    std::int32_t X = 0;
    std::int32_t Y = 0;
    /// The position lies on the map; otherwise Value is the default one.
    bool IsValid = false;
    T Value{};

    MapEntry() = default;
    MapEntry(std::int32_t x, std::int32_t y, T value, bool isValid)
        : X(x), Y(y), IsValid(isValid), Value(std::move(value))
    {
    }

    Position2D Position() const { return {X, Y}; }
    void Set(Position2D position, T value)
    {
        X = position.x;
        Y = position.y;
        Value = std::move(value);
    }
};

/// One value per cell of a rectangular map, row by row from the south.
template <class T>
class ValueMap
{
public:
    using ConstReference = typename std::vector<T>::const_reference;

    explicit ValueMap(vexa::Size size) : _size(Checked(size)), _values(Count(size)) {}
    ValueMap(vexa::Size size, std::vector<T> values) : _size(Checked(size)), _values(std::move(values))
    {
        if (_values.size() != Count(size))
            throw std::invalid_argument("Map size and array value count do not correspond!");
    }

    vexa::Size GetSize() const { return _size; }
    int Width() const { return _size.Width; }
    int Height() const { return _size.Height; }
    int Length() const { return static_cast<int>(_values.size()); }

    const std::vector<T>& Values() const { return _values; }
    /// By flat index, x + y * Width.
    typename std::vector<T>::reference operator[](int index) { return _values[static_cast<std::size_t>(index)]; }
    ConstReference operator[](int index) const { return _values[static_cast<std::size_t>(index)]; }

    ConstReference GetValueAt_noCheck(int x, int y) const { return (*this)[x + y * _size.Width]; }
    void SetValueAt_noCheck(int x, int y, T value) { (*this)[x + y * _size.Width] = std::move(value); }

    /// Only the flat index is tested: a column beyond the last one reads the next row. Throws std::out_of_range.
    ConstReference GetValueAt(int x, int y) const
    {
        const std::int64_t index = x + std::int64_t{y} * _size.Width;
        if (index < 0 || index >= Length())
            throw std::out_of_range("Position is not on the map");
        return (*this)[static_cast<int>(index)];
    }
    /// Off the map nothing happens.
    void SetValueAt(int x, int y, T value)
    {
        if (IsPositionValid(x, y))
            SetValueAt_noCheck(x, y, std::move(value));
    }

    MapEntry<T> GetValueEntryAt_noCheck(int x, int y) const { return {x, y, GetValueAt_noCheck(x, y), true}; }
    MapEntry<T> GetValueEntryAt(int x, int y) const
    {
        return IsPositionValid(x, y) ? GetValueEntryAt_noCheck(x, y) : MapEntry<T>(x, y, T{}, false);
    }
    /// Writes only an entry that was on a map when it was read.
    void SetValueEntry(const MapEntry<T>& entry)
    {
        if (entry.IsValid)
            SetValueAt(entry.X, entry.Y, entry.Value);
    }

    bool IsPositionValid(int x, int y) const { return _size.Contains(x, y); }
    bool IsPositionValid(const MapEntry<T>& entry) const { return IsPositionValid(entry.X, entry.Y); }

    Position2D IndexToPosition(int index) const { return {index % _size.Width, index / _size.Width}; }

private:
    static vexa::Size Checked(vexa::Size size)
    {
        if (size.Width < 0 || size.Height < 0)
            throw std::invalid_argument("ValueMap cannot have size with with a dimension smaller than 1!");
        return size;
    }
    static std::size_t Count(vexa::Size size)
    {
        return static_cast<std::size_t>(size.Width) * static_cast<std::size_t>(size.Height);
    }

    vexa::Size _size;
    std::vector<T> _values;
};

} // namespace vexa
