/*
 * Makes a call that is known only by a method's name and a Value. CallMethod looks up the
 * description of the object's dynamic class, finds the method there by name and hands the stored
 * Call function the place it works on together with the argument. Convert writes a Value into
 * storage of a declared type, or throws when the Value does not fit it.
 */
#include "engine/describe/Calls.h"

#include "engine/describe/FieldReader.h"

#include <fmt/format.h>
#include <glm/vec4.hpp>
#include <stdexcept>

namespace engine
{
namespace
{

template <class T>
void Put(void* to, T value)
{
    *static_cast<T*>(to) = value;
}

std::string NameOf(const FieldType& type)
{
    switch (type.Kind)
    {
    case FieldKind::Bool:
        return "true or false";
    case FieldKind::Integer:
        return "whole number";
    case FieldKind::Real:
        return "number";
    case FieldKind::Text:
        return "text";
    default:
        return TypeRegistry::Get().NameOf(type.Target ? *type.Target : *type.Type);
    }
}

} // namespace

const MethodDescription* FindMethod(const Object& object, std::string_view name)
{
    // The typeid of a reference to a polymorphic object is that of the whole object, so methods of
    // derived classes are found too.
    const ClassDescription* description = TypeRegistry::Get().Find(typeid(object));
    return description ? description->FindMethod(name) : nullptr;
}

void detail::Convert(const FieldType& type, void* to, const Value& from)
{
    bool fits = false;
    switch (type.Kind)
    {
    case FieldKind::Carried:
        fits = true, *static_cast<Value*>(to) = from;
        break;
    case FieldKind::Bool:
        if (const auto value = from.AsBool())
            fits = true, Put(to, *value);
        break;
    case FieldKind::Integer:
    case FieldKind::Enum:
        if (const auto value = from.AsInt())
            fits = true, StoreInteger(type, to, *value);
        break;
    case FieldKind::Real:
        // The size tells float from double; a double written into a float would run over what lies
        // behind it.
        if (const auto value = from.AsReal())
            fits = true, type.Size == sizeof(float) ? Put(to, static_cast<float>(*value)) : Put(to, *value);
        break;
    case FieldKind::Text:
        if (auto value = from.AsText())
            fits = true, *static_cast<std::string*>(to) = std::move(*value);
        break;
    case FieldKind::Reference:
        fits = type.SetObject(to, from.As<Object>());
        break;
    default:
        break;
    }
    if (!fits)
        throw std::invalid_argument("the argument is no " + NameOf(type));
}

void CallMethod(Object& object, std::string_view name, const Value& argument)
{
    const MethodDescription* method = FindMethod(object, name);
    if (!method)
        throw std::invalid_argument(
            fmt::format("{} has no method \"{}\"", TypeRegistry::Get().NameOf(typeid(object)), name));
    // Offset counts from the start of the whole object, which dynamic_cast to void* finds. The
    // Object base may lie further in.
    method->Call(*method, static_cast<char*>(dynamic_cast<void*>(&object)) + method->Offset, argument);
}

} // namespace engine
