#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Log.h"

#include <utility>
#include <vector>

namespace engine
{

/// What Signal and Event share: listeners that are called in the order in which they were added. Listeners may be
/// added and removed, the list cleared, and any party destroyed, the list included, while it is calling them:
/// a removed or dead listener is never called, an added one from the next dispatch on.
template <class... Args>
class ListenerList : public Object
{
public:
    ListenerList() = default;
    /// Listeners stay with the object that they were added to.
    ListenerList(const ListenerList&) : Object() {}
    ListenerList& operator=(const ListenerList&) { return *this; }
    ~ListenerList() override
    {
        if (_dispatch)
            _dispatch->Orphan(std::move(_entries));
    }

    /// Calls every listener. An exception goes to the caller and leaves the rest uncalled.
    void Dispatch(Args... args)
    {
        Walk([&](const auto& call) { call.Invoke(call, args...); });
    }

    /// Calls every listener; one that throws is logged and does not keep the others from being called.
    void DispatchGuarded(std::string_view where, Args... args)
    {
        Walk([&](const auto& call) { Guard(where, [&] { call.Invoke(call, args...); }); });
    }

    void Clear()
    {
        // Moved out first: what a closure holds may touch this list when it is destroyed.
        if (!_dispatch)
            std::exchange(_entries, {}).clear();
        else
            for (Entry& entry : _entries)
                MarkRemoved(entry);
    }

    bool Empty() const { return Count() == 0; }
    std::size_t Count() const
    {
        std::size_t count = 0;
        for (const Entry& entry : _entries)
            count += !entry.Removed && entry.Listener.IsAlive();
        return count;
    }

protected:
    struct Entry
    {
        Delegate<Args...> Listener;
        bool Removed = false;
    };

    void Append(Delegate<Args...> listener)
    {
        // A list that is never dispatched would keep its dead forever.
        if (!_dispatch && _entries.size() == _entries.capacity())
            Purge();
        _entries.push_back({std::move(listener), false});
    }

    bool Has(const Delegate<Args...>& listener) const
    {
        for (const Entry& entry : _entries)
            if (!entry.Removed && entry.Listener == listener && entry.Listener.IsAlive())
                return true;
        return false;
    }

    bool RemoveNewest(const Delegate<Args...>& listener)
    {
        for (std::size_t i = _entries.size(); i-- > 0;)
        {
            if (_entries[i].Removed || !(_entries[i].Listener == listener))
                continue;
            if (_dispatch)
                MarkRemoved(_entries[i]);
            else
            {
                const Entry removed = std::move(_entries[i]);
                _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(i));
            }
            return true;
        }
        return false;
    }

private:
    /// One running dispatch, on its caller's stack. Keeps the closures alive when the list dies below it.
    struct DispatchFrame
    {
        explicit DispatchFrame(ListenerList& list) : List(&list), Outer(list._dispatch) { list._dispatch = this; }
        ~DispatchFrame()
        {
            if (!List)
                return;
            List->_dispatch = Outer;
            if (!Outer && List->_needsPurge)
                List->Purge();
        }
        void Orphan(std::vector<Entry> entries)
        {
            DispatchFrame* outermost = this;
            for (DispatchFrame* frame = this; frame; frame = frame->Outer)
            {
                frame->List = nullptr;
                outermost = frame;
            }
            outermost->Kept = std::move(entries);
        }

        ListenerList* List;
        DispatchFrame* Outer;
        std::vector<Entry> Kept;
    };

    template <class Each>
    void Walk(Each each)
    {
        DispatchFrame frame(*this);
        const std::size_t count = _entries.size();
        for (std::size_t i = 0; i < count; ++i)
        {
            const Entry& entry = _entries[i];
            if (entry.Removed)
                continue;
            if (!entry.Listener.IsAlive())
            {
                _needsPurge = true;
                continue;
            }
            const auto call = entry.Listener._call;
            each(call);
            if (!frame.List)
                return;
        }
    }

    void MarkRemoved(Entry& entry)
    {
        entry.Removed = true;
        _needsPurge = true;
    }

    void Purge()
    {
        _needsPurge = false;
        std::vector<Entry> dropped;
        std::size_t kept = 0;
        for (std::size_t i = 0; i < _entries.size(); ++i)
        {
            if (_entries[i].Removed || !_entries[i].Listener.IsAlive())
                dropped.push_back(std::move(_entries[i]));
            else if (kept++ != i)
                _entries[kept - 1] = std::move(_entries[i]);
        }
        _entries.resize(kept);
    }

    std::vector<Entry> _entries;
    DispatchFrame* _dispatch = nullptr;
    bool _needsPurge = false;
};

/// Listeners of which each is called once, however often it was added.
template <class... Args>
class Signal : public ListenerList<Args...>
{
public:
    void Add(Delegate<Args...> listener)
    {
        if (!this->Has(listener))
            this->Append(std::move(listener));
    }
    /// An object and its member function, or an owner, which may be null, and a closure.
    template <class C, class M>
    void Add(C object, M method)
    {
        Add(Delegate<Args...>(object, std::move(method)));
    }
    bool Remove(const Delegate<Args...>& listener) { return this->RemoveNewest(listener); }
    template <class C, class M>
    bool Remove(C* object, M method)
    {
        return Remove(Delegate<Args...>(object, method));
    }
};

/// Listeners that are called as often as they were added; removing takes the newest of the equal ones.
template <class... Args>
class Event : public ListenerList<Args...>
{
public:
    void Add(Delegate<Args...> listener) { this->Append(std::move(listener)); }
    /// An object and its member function, or an owner, which may be null, and a closure.
    template <class C, class M>
    void Add(C object, M method)
    {
        Add(Delegate<Args...>(object, std::move(method)));
    }
    bool Remove(const Delegate<Args...>& listener) { return this->RemoveNewest(listener); }
    template <class C, class M>
    bool Remove(C* object, M method)
    {
        return Remove(Delegate<Args...>(object, method));
    }
};

/// Listeners that end together: when this object is destroyed or cleared. For what a component hears only while it
/// is enabled or shown.
class Connections
{
public:
    Connections() = default;
    Connections(const Connections&) = delete;
    Connections& operator=(const Connections&) = delete;
    ~Connections() { Clear(); }

    template <class List, class C, class M>
    void Add(List& list, C* object, M method)
    {
        auto listener = DelegateFor(list, object, method);
        list.Add(listener);
        _ends.push_back([&list, life = list.GetLife(), listener] {
            if (life.Alive())
                list.Remove(listener);
        });
    }

    void Clear()
    {
        auto ends = std::move(_ends);
        _ends.clear();
        for (auto& end : ends)
            end();
    }

private:
    template <class... Args, class C, class M>
    static Delegate<Args...> DelegateFor(ListenerList<Args...>&, C* object, M method)
    {
        return Delegate<Args...>(object, method);
    }

    std::vector<std::function<void()>> _ends;
};

} // namespace engine
