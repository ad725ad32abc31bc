#pragma once

#include "engine/base/Ref.h"

#include <cstdint>
#include <glm/vec3.hpp>
#include <memory>
#include <optional>
#include <string>
#include <variant>

namespace engine
{

/// Something handed through a call that does not care what it carries: the arguments of a screen, the result of a
/// window, the parameter of a game event, the argument of a call that content wires up. Nothing, a bool, a number, a
/// text, a place, a reference to an Object, or shared ownership of one.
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
    /// T may be an interface, as in a Ref.
    template <class T>
    requires std::is_polymorphic_v<T> Value(T* object)
    {
        if (auto* carried = dynamic_cast<Object*>(object))
            _value = Ref<Object>(carried);
    }
    template <class T>
    Value(const Ref<T>& object) : Value(object.Get())
    {
    }
    template <class T>
    requires std::derived_from<T, Object> Value(std::shared_ptr<T> object)
    {
        if (object)
            _value = std::shared_ptr<Object>(std::move(object));
    }

    bool IsNone() const { return std::holds_alternative<std::monostate>(_value) || (IsReference() && !AsObject()); }
    explicit operator bool() const { return !IsNone(); }

    /// The carried object when it is a T, or an implementation of the interface T; else null.
    template <class T>
    T* As() const
    {
        return dynamic_cast<T*>(AsObject());
    }
    /// Shared ownership, when it was handed over that way.
    template <class T>
    std::shared_ptr<T> AsShared() const
    {
        auto* shared = std::get_if<std::shared_ptr<Object>>(&_value);
        return shared ? std::dynamic_pointer_cast<T>(*shared) : nullptr;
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
    bool IsReference() const { return std::holds_alternative<Ref<Object>>(_value); }
    Object* AsObject() const
    {
        if (auto* reference = std::get_if<Ref<Object>>(&_value))
            return reference->Get();
        auto* shared = std::get_if<std::shared_ptr<Object>>(&_value);
        return shared ? shared->get() : nullptr;
    }

    std::variant<std::monostate, bool, std::int64_t, double, std::string, glm::vec3, Ref<Object>,
                 std::shared_ptr<Object>>
        _value;
};

} // namespace engine
