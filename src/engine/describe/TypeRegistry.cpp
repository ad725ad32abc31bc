#include "engine/describe/TypeRegistry.h"

#include "engine/base/Context.h"

#include <algorithm>
#include <cxxabi.h>
#include <fmt/format.h>
#include <stdexcept>

namespace engine
{

const FieldDescription* ClassDescription::FindField(std::string_view name) const
{
    // The last one: a class may describe a field of its base anew.
    const auto at = std::find_if(Fields.rbegin(), Fields.rend(), [&](const auto& field) { return field.Name == name; });
    return at == Fields.rend() ? nullptr : &*at;
}

const MethodDescription* ClassDescription::FindMethod(std::string_view name) const
{
    const auto at =
        std::find_if(Methods.rbegin(), Methods.rend(), [&](const auto& method) { return method.Name == name; });
    return at == Methods.rend() ? nullptr : &*at;
}

void ClassDescription::CallAfterRead(void* object) const
{
    for (const MethodDescription& method : AfterRead)
        method.Call(method, static_cast<char*>(object) + method.Offset, {});
}

TypeRegistry& TypeRegistry::Get()
{
    return Context::Get<TypeRegistry>();
}

void TypeRegistry::AddName(std::string name, const ClassDescription& description)
{
    const auto [at, added] = _names.emplace(std::move(name), &description);
    if (!added && at->second != &description)
        throw std::logic_error(fmt::format("Two classes are called \"{}\"", at->first));
}

void TypeRegistry::AddClass(std::string name, const ClassDescription& description)
{
    AddName(name, description);
    if (!description.Tag.empty())
        AddName(description.Tag, description);
    for (const std::string& alias : description.Aliases)
        AddName(alias, description);
    _classes.insert_or_assign(*description.Type, Entry{&description, std::move(name)});
}

void TypeRegistry::AddEnum(const std::type_info& type, EnumDescription description)
{
    _enums.insert_or_assign(type, std::move(description));
}

bool TypeRegistry::AddAlias(std::string alias, std::string_view existing)
{
    const ClassDescription* description = Find(existing);
    return description && _names.emplace(std::move(alias), description).first->second == description;
}

const ClassDescription* TypeRegistry::Find(std::string_view name) const
{
    // Some writers add the module that a class comes from: "Game.Offer, Game".
    const auto at = _names.find(std::string(name.substr(0, name.find(','))));
    return at == _names.end() ? nullptr : at->second;
}

const ClassDescription* TypeRegistry::Find(const std::type_info& type) const
{
    const auto at = _classes.find(type);
    return at == _classes.end() ? nullptr : at->second.Class;
}

const EnumDescription* TypeRegistry::FindEnum(const std::type_info& type) const
{
    const auto at = _enums.find(type);
    return at == _enums.end() ? nullptr : &at->second;
}

std::string TypeRegistry::NameOf(const std::type_info& type) const
{
    if (const auto at = _classes.find(type); at != _classes.end())
        return at->second.Name;
    if (const EnumDescription* description = FindEnum(type))
        return description->Name;
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                      std::free);
    const std::string_view full = name ? name.get() : type.name();
    // People know classes without their namespace.
    return std::string(full.find('<') == std::string_view::npos ? full.substr(full.rfind(':') + 1) : full);
}

} // namespace engine
