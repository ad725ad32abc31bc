#pragma once

#include "engine/base/Object.h"

#include <concepts>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>

namespace engine
{

/// An object and one of its member functions, or a closure with the object that it belongs to. Two delegates are
/// equal when object and function are; a virtual function counts as one function whichever class of the object's
/// main line of bases names it. A closure equals only its own copies. A delegate of a destroyed Object is dead and
/// does nothing when called.
template <class... Args>
class Delegate
{
public:
    Delegate() = default;

    template <class C, class D, class R, class... P>
    requires std::derived_from<C, D> && std::invocable<R (D::*)(P...), D&, Args...> Delegate(C* object,
                                                                                             R (D::*method)(P...))
    {
        Bind(static_cast<D*>(object), method);
        OwnedBy(object);
    }

    template <class C, class D, class R, class... P>
    requires std::derived_from<C, D> && std::invocable<R (D::*)(P...) const, const D&, Args...>
    Delegate(const C* object, R (D::*method)(P...) const)
    {
        Bind(const_cast<D*>(static_cast<const D*>(object)), method);
        OwnedBy(object);
    }

    /// `owner` may be null: then the closure lives until it is removed.
    template <class C, class F>
    requires std::invocable<F&, Args...> &&(!std::is_member_function_pointer_v<F>)Delegate(const C* owner, F closure)
        : _closure(std::make_shared<std::function<void(Args...)>>(std::move(closure)))
    {
        _call.Receiver = _closure.get();
        _call.Invoke = [](const Call& call, Args... args)
        { (*static_cast<std::function<void(Args...)>*>(call.Receiver))(static_cast<Args>(args)...); };
        if (owner)
            OwnedBy(owner);
        else
            _owner = LifeRef::Endless();
    }

    /// A closure that belongs to nobody.
    template <class F>
    requires std::invocable<F&, Args...> Delegate(std::nullptr_t, F closure)
        : Delegate(static_cast<const Object*>(nullptr), std::move(closure))
    {
    }

    void operator()(Args... args) const
    {
        if (IsAlive())
            _call.Invoke(_call, static_cast<Args>(args)...);
    }

    explicit operator bool() const { return _call.Invoke != nullptr; }
    bool IsAlive() const { return _owner.Alive(); }

    bool operator==(const Delegate& other) const
    {
        return _call.Receiver == other._call.Receiver &&
               std::memcmp(_call.Method, other._call.Method, sizeof _call.Method) == 0;
    }

private:
    template <class...>
    friend class ListenerList;

    /// What a call needs, cheap to copy: a list may grow while one of its entries is being called.
    struct Call
    {
        void* Receiver = nullptr;
        void (*Invoke)(const Call&, Args...) = nullptr;
        unsigned char Method[2 * sizeof(void*)] = {};
    };

    template <class D, class M>
    void Bind(D* receiver, M method)
    {
        static_assert(sizeof method <= sizeof _call.Method);
        _call.Receiver = receiver;
        std::memcpy(_call.Method, &method, sizeof method);
        _call.Invoke = [](const Call& call, Args... args)
        {
            M bound;
            std::memcpy(&bound, call.Method, sizeof bound);
            (static_cast<D*>(call.Receiver)->*bound)(static_cast<Args>(args)...);
        };
    }

    template <class C>
    void OwnedBy(const C* owner)
    {
        const Object* object = nullptr;
        if constexpr (std::derived_from<C, Object>)
            object = owner;
        else if constexpr (std::is_polymorphic_v<C>)
            object = dynamic_cast<const Object*>(owner);
        _owner = object ? object->GetLife() : LifeRef::Endless();
    }

    Call _call;
    LifeRef _owner;
    std::shared_ptr<std::function<void(Args...)>> _closure;
};

} // namespace engine
