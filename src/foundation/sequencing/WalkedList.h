#pragma once

#include <cstddef>
#include <vector>

namespace vexa
{

/// A list that may grow and shrink while it is walked, by several walks at once: each goes on with what stood behind
/// the entry that it is at. Only its first walk allocates.
template <class T>
class WalkedList
{
public:
    class Walk
    {
    public:
        /// `withAdded`: also comes to what is appended after the walk began.
        Walk(WalkedList& list, bool withAdded) : _list(list), _end(withAdded ? none : list.Size())
        {
            list._walks.push_back(this);
        }
        ~Walk() { _list._walks.pop_back(); }
        Walk(const Walk&) = delete;
        Walk& operator=(const Walk&) = delete;

        /// False at the end. `entry` is a copy, so that it outlives its removal.
        bool Next(T& entry)
        {
            if (_next >= _end || _next >= _list.Size())
                return false;
            entry = _list._entries[_next++];
            return true;
        }

    private:
        friend class WalkedList;

        WalkedList& _list;
        std::size_t _next = 0;
        std::size_t _end;
    };

    bool Empty() const { return _entries.empty(); }
    std::size_t Size() const { return _entries.size(); }
    const T& operator[](std::size_t index) const { return _entries[index]; }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

    void Append(T entry) { _entries.push_back(std::move(entry)); }

    void Insert(std::size_t index, T entry)
    {
        _entries.insert(_entries.begin() + static_cast<std::ptrdiff_t>(index), std::move(entry));
        for (Walk* walk : _walks)
        {
            walk->_next += index < walk->_next;
            walk->_end += walk->_end != none && index < walk->_end;
        }
    }

    /// Removes the first entry for which `test` is true and gives it back, or an empty one.
    template <class Test>
    T Take(Test test)
    {
        for (std::size_t i = 0; i < _entries.size(); ++i)
        {
            if (!test(_entries[i]))
                continue;
            T taken = std::move(_entries[i]);
            _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(i));
            for (Walk* walk : _walks)
            {
                walk->_next -= i < walk->_next;
                walk->_end -= walk->_end != none && i < walk->_end;
            }
            return taken;
        }
        return T();
    }

private:
    static constexpr std::size_t none = static_cast<std::size_t>(-1);

    std::vector<T> _entries;
    std::vector<Walk*> _walks;
};

} // namespace vexa
