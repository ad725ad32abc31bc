#pragma once

#include "engine/describe/FieldType.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// A member function in storage of one size.
struct MethodStorage
{
    unsigned char Bytes[2 * sizeof(void*)] = {};
};

struct FieldDescription
{
    std::string Name;
    const FieldType* Type = nullptr;
    std::ptrdiff_t Offset = 0;
    /// Only of a property: calls with a copy of its value, and sets it afterwards when `write` is true.
    void (*Access)(const FieldDescription&, void* object, bool write, FunctionRef<void(void*)>) = nullptr;
    MethodStorage Getter;
    MethodStorage Setter;

    // How it stands in saved JSON.
    bool TypeAlways = false;
    bool ReplacedOnRead = false;
    bool WrittenAtDefault = false;
    bool OmittedAtDefault = false;
    bool ContentOnly = false;

    /// Calls with the field's value in `object`, which is of the class that this field was found in.
    void Visit(void* object, bool write, FunctionRef<void(void*)> use) const
    {
        if (Access)
            Access(*this, object, write, use);
        else
            use(static_cast<char*>(object) + Offset);
    }
};

struct MethodDescription
{
    std::string Name;
    /// Null when it takes no argument.
    const FieldType* Parameter = nullptr;
    std::ptrdiff_t Offset = 0;
    MethodStorage Method;
    void (*Call)(const MethodDescription&, void* object, const Value& argument) = nullptr;
};

/// What a class told about itself in its Describe function. The same for the whole run; names and which classes content
/// may use are up to the TypeRegistry.
struct ClassDescription
{
    const std::type_info* Type = nullptr;
    /// Stands in saved JSON instead of the class's name.
    std::string Tag;
    /// Earlier names, for reading only.
    std::vector<std::string> Aliases;
    /// Those of the bases come first.
    std::vector<FieldDescription> Fields;
    std::vector<MethodDescription> Methods;
    /// See TypeDescription::AfterRead.
    std::vector<MethodDescription> AfterRead;

    /// Null for abstract classes.
    void* (*Create)() = nullptr;
    void (*Delete)(void*) = nullptr;
    /// Null when the class is no Object.
    Object* (*ToObject)(void*) = nullptr;
    /// Throws the pointer as what it is: see FieldType::Upcast.
    void (*Raise)(void*) = nullptr;

    const FieldDescription* FindField(std::string_view name) const;
    const MethodDescription* FindMethod(std::string_view name) const;

    /// A new one, of a class that is an Object and a T.
    template <class T>
    std::unique_ptr<T> Make() const
    {
        return std::unique_ptr<T>(static_cast<T*>(ToObject(Create())));
    }
    /// Calls what the class wants called, when all fields of `object` have their values.
    void CallAfterRead(void* object) const;
};

} // namespace engine
