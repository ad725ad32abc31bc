#pragma once

#include "engine/base/Object.h"

#include <concepts>
#include <cstddef>
#include <stdexcept>

namespace engine
{

/// Points at an object and reads as none as soon as that object is destroyed. T may be an interface, as long as
/// whatever implements it is an Object. Two are equal when both point at the same living object or at none.
template <class T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : _object(object), _life(LifeOf(object)) {}
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : _object(other.Get()), _life(_object ? other.GetLife() : LifeRef())
    {
    }

    /// The object, or null when there is none or it was destroyed.
    T* Get() const { return _life.Alive() ? _object : nullptr; }
    const LifeRef& GetLife() const { return _life; }

    explicit operator bool() const { return _life.Alive(); }
    T* operator->() const { return &Existing(); }
    T& operator*() const { return Existing(); }

    template <class U>
    bool operator==(const Ref<U>& other) const
    {
        return Get() == other.Get();
    }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return !Get(); }

private:
    T& Existing() const
    {
        if (T* object = Get())
            return *object;
        throw std::logic_error("Reference to an object that does not exist");
    }

    static LifeRef LifeOf(T* object)
    {
        if (!object)
            return {};
        if constexpr (std::derived_from<T, Object>)
            return object->GetLife();
        else if (auto* target = dynamic_cast<const Object*>(object))
            return target->GetLife();
        else
            throw std::logic_error("A Ref needs an engine::Object behind the interface");
    }

    T* _object = nullptr;
    LifeRef _life;
};

} // namespace engine
