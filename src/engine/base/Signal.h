#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Log.h"

#include <algorithm>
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
            _dispatch->Orphan(std::move(_listeners));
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
            std::exchange(_listeners, {}).clear();
        else
            for (Delegate<Args...>& listener : _listeners)
                MarkRemoved(listener);
    }

    /// Takes over the listeners of another list, which is empty then: for those that are called only once.
    void TakeFrom(ListenerList& other)
    {
        for (const Delegate<Args...>& listener : other._listeners)
            if (listener.IsAlive())
                Append(listener);
        other.Clear();
    }

    bool Empty() const { return Count() == 0; }
    std::size_t Count() const
    {
        return static_cast<std::size_t>(std::ranges::count_if(_listeners, &Delegate<Args...>::IsAlive));
    }

protected:
    void Append(Delegate<Args...> listener)
    {
        // A list that is never dispatched would keep its dead forever.
        if (!_dispatch && _listeners.size() == _listeners.capacity())
            Purge();
        _listeners.push_back(std::move(listener));
    }

    bool Has(const Delegate<Args...>& listener) const
    {
        return std::ranges::any_of(_listeners, [&](const auto& each) { return each == listener && each.IsAlive(); });
    }

    bool RemoveNewest(const Delegate<Args...>& listener)
    {
        for (std::size_t i = _listeners.size(); i-- > 0;)
        {
            if (!(_listeners[i] == listener) || !_listeners[i].IsAlive())
                continue;
            if (_dispatch)
                MarkRemoved(_listeners[i]);
            else
            {
                const Delegate<Args...> removed = std::move(_listeners[i]);
                _listeners.erase(_listeners.begin() + static_cast<std::ptrdiff_t>(i));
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
        void Orphan(std::vector<Delegate<Args...>> listeners)
        {
            DispatchFrame* outermost = this;
            for (DispatchFrame* frame = this; frame; frame = frame->Outer)
            {
                frame->List = nullptr;
                outermost = frame;
            }
            outermost->Kept = std::move(listeners);
        }

        ListenerList* List;
        DispatchFrame* Outer;
        std::vector<Delegate<Args...>> Kept;
    };

    template <class Each>
    void Walk(Each each)
    {
        DispatchFrame frame(*this);
        const std::size_t count = _listeners.size();
        for (std::size_t i = 0; i < count; ++i)
        {
            const Delegate<Args...>& listener = _listeners[i];
            if (!listener.IsAlive())
            {
                _needsPurge = true;
                continue;
            }
            const auto call = listener._call;
            each(call);
            if (!frame.List)
                return;
        }
    }

    /// Its closure may be running: it stays until the dispatch is over.
    void MarkRemoved(Delegate<Args...>& listener)
    {
        listener._owner = {};
        _needsPurge = true;
    }

    void Purge()
    {
        _needsPurge = false;
        std::vector<Delegate<Args...>> dropped;
        std::size_t kept = 0;
        for (std::size_t i = 0; i < _listeners.size(); ++i)
        {
            if (!_listeners[i].IsAlive())
                dropped.push_back(std::move(_listeners[i]));
            else if (kept++ != i)
                _listeners[kept - 1] = std::move(_listeners[i]);
        }
        _listeners.resize(kept);
    }

    std::vector<Delegate<Args...>> _listeners;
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
        _ends.push_back(
            [&list, life = list.GetLife(), listener]
            {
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
