#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

namespace vexa
{

/// Something that comes before everything with a higher number.
class IPriorityItem
{
public:
    virtual ~IPriorityItem() = default;
    virtual std::int32_t ItemPriority() const = 0;

    friend bool operator<(const IPriorityItem& a, const IPriorityItem& b)
    {
        return a.ItemPriority() < b.ItemPriority();
    }
};

/// A list whose `Add` keeps the items in their own order, equal ones as they came.
template <class T>
class PriorityList : public std::vector<T>
{
public:
    PriorityList() = default;
    explicit PriorityList(std::size_t capacity) { this->reserve(capacity); }

    void Add(T item)
    {
        const auto behind = std::find_if(this->begin(), this->end(), [&](const T& other) { return item < other; });
        this->insert(behind, std::move(item));
    }
};

} // namespace vexa
