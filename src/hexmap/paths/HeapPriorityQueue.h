#pragma once

#include <utility>
#include <vector>

namespace vexa
{

/// Gives out the item of the lowest priority first. A heap: an item whose priority falls is simply added again.
template <class T>
class HeapPriorityQueue
{
public:
    std::size_t Count() const { return _queue.size(); }

    void Enqueue(T item, int priority)
    {
        _queue.push_back({std::move(item), priority});
        for (std::size_t at = _queue.size() - 1; at > 0;)
        {
            const std::size_t parent = (at - 1) / 2;
            if (_queue[at].Priority >= _queue[parent].Priority)
                break;
            std::swap(_queue[at], _queue[parent]);
            at = parent;
        }
    }

    /// Not on an empty queue.
    T Dequeue()
    {
        T item = std::move(_queue.front().Item);
        _queue.front() = std::move(_queue.back());
        _queue.pop_back();
        for (std::size_t at = 0;;)
        {
            std::size_t child = 2 * at + 1;
            if (child >= _queue.size())
                break;
            if (child + 1 < _queue.size() && _queue[child + 1].Priority < _queue[child].Priority)
                ++child;
            if (_queue[at].Priority <= _queue[child].Priority)
                break;
            std::swap(_queue[at], _queue[child]);
            at = child;
        }
        return item;
    }

private:
    struct PriorityQueueNode
    {
        T Item;
        int Priority;
    };
    std::vector<PriorityQueueNode> _queue;
};

} // namespace vexa
