#pragma once

#include "engine/base/Ref.h"

#include <cstdint>
#include <glm/vec3.hpp>
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>
#include <utility>
#include <variant>

namespace engine
{

/// Something handed through a call that does not care what it carries: the arguments of a screen, the result of a
/// window, the parameter of a game event, the argument of a call that content wires up. Nothing, a bool, a number, a
/// text, a place, a reference to an Object, or shared ownership of an Object or of any other record. What was handed
/// over as const is read as const.
class Value
{
public:
    Value() = default;
    Value(std::nullptr_t) {}
    Value(bool value) : _value(value) {}
    Value(std::int32_t value) : _value(std::int64_t{value}) {}
    Value(std::int64_t value) : _value(value) {}
    Value(float value) : _value(double{value}) {}
    Value(double value) : _value(value) {}
    Value(const char* value) : _value(std::string(value)) {}
    Value(std::string value) : _value(std::move(value)) {}
    Value(const glm::vec3& value) : _value(value) {}
    /// T may be an interface, as in a Ref. What is no Object has to be shared.
    template <class T>
    Value(T* object) : _isConst(std::is_const_v<T>)
    {
        static_assert(std::is_polymorphic_v<T>, "Hand over shared ownership of a record");
        if (object)
            _value = Ref<const Object>(&dynamic_cast<const Object&>(*object));
    }
    template <class T>
    Value(const Ref<T>& object) : Value(object.Get())
    {
    }
    template <class T>
    Value(std::shared_ptr<T> shared) : _isConst(std::is_const_v<T>)
    {
        if (!shared)
            return;
        if constexpr (std::is_polymorphic_v<T>)
            if (auto object = std::dynamic_pointer_cast<const Object>(shared))
            {
                _value = std::move(object);
                return;
            }
        _value = Record{std::move(shared), &typeid(T)};
    }

    bool IsNone() const { return std::holds_alternative<std::monostate>(_value) || (IsReference() && !AsObject()); }
    explicit operator bool() const { return !IsNone(); }

    /// The carried object when it is a T, or an implementation of the interface T; else null. A record that is no
    /// Object is read as exactly the class that it was handed over as.
    template <class T>
    T* As() const
    {
        if (_isConst && !std::is_const_v<T>)
            return nullptr;
        if constexpr (std::is_polymorphic_v<T>)
            if (auto* found = dynamic_cast<const T*>(AsObject()))
                return const_cast<T*>(found);
        if constexpr (std::derived_from<T, Object>)
            return nullptr;
        else
            return AsRecord<T>().get();
    }
    /// Shared ownership, when it was handed over that way.
    template <class T>
    std::shared_ptr<T> AsShared() const
    {
        if (_isConst && !std::is_const_v<T>)
            return nullptr;
        if constexpr (std::is_polymorphic_v<T>)
            if (auto* shared = std::get_if<std::shared_ptr<const Object>>(&_value))
                return std::const_pointer_cast<T>(std::dynamic_pointer_cast<const T>(*shared));
        if constexpr (std::derived_from<T, Object>)
            return nullptr;
        else
            return AsRecord<T>();
    }

    /// For code that is written for any T: AsBool to AsVector for plain values, AsShared for the rest.
    template <class T>
    auto Read() const
    {
        if constexpr (std::is_same_v<T, bool>)
            return AsBool();
        else if constexpr (std::is_integral_v<T>)
        {
            const auto whole = AsInt();
            return whole && std::in_range<T>(*whole) ? std::optional(static_cast<T>(*whole)) : std::nullopt;
        }
        else if constexpr (std::is_floating_point_v<T>)
        {
            const auto real = AsReal();
            return real ? std::optional(static_cast<T>(*real)) : std::nullopt;
        }
        else if constexpr (std::is_same_v<T, std::string>)
            return AsText();
        else if constexpr (std::is_same_v<T, glm::vec3>)
            return AsVector();
        else
            return AsShared<T>();
    }

    std::optional<bool> AsBool() const { return Get<bool>(); }
    std::optional<std::int64_t> AsInt() const { return Get<std::int64_t>(); }
    /// A whole number reads as a real one too.
    std::optional<double> AsReal() const
    {
        if (const auto whole = AsInt())
            return static_cast<double>(*whole);
        return Get<double>();
    }
    std::optional<std::string> AsText() const { return Get<std::string>(); }
    std::optional<glm::vec3> AsVector() const { return Get<glm::vec3>(); }

    bool operator==(const Value&) const = default;

private:
    template <class T>
    std::optional<T> Get() const
    {
        auto* value = std::get_if<T>(&_value);
        return value ? std::optional<T>(*value) : std::nullopt;
    }
    bool IsReference() const { return std::holds_alternative<Ref<const Object>>(_value); }
    const Object* AsObject() const
    {
        if (auto* reference = std::get_if<Ref<const Object>>(&_value))
            return reference->Get();
        auto* shared = std::get_if<std::shared_ptr<const Object>>(&_value);
        return shared ? shared->get() : nullptr;
    }
    template <class T>
    std::shared_ptr<T> AsRecord() const
    {
        auto* record = std::get_if<Record>(&_value);
        if (!record || *record->Type != typeid(T))
            return nullptr;
        return std::static_pointer_cast<T>(std::const_pointer_cast<void>(record->Data));
    }

    struct Record
    {
        std::shared_ptr<const void> Data;
        const std::type_info* Type;
        bool operator==(const Record&) const = default;
    };

    std::variant<std::monostate, bool, std::int64_t, double, std::string, glm::vec3, Ref<const Object>,
                 std::shared_ptr<const Object>, Record>
        _value;
    bool _isConst = false;
};

} // namespace engine
