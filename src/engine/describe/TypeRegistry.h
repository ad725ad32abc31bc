#pragma once

#include "engine/describe/TypeDescription.h"

#include <initializer_list>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine
{

struct EnumDescription
{
    std::string Name;
    std::vector<std::pair<std::string, std::int64_t>> Values;
    /// Several values may be set at once.
    bool Flags = false;
};

/// Which classes files may name, and how. Filled once at the start by one function per folder; only what is in here is
/// ever made from a text.
class TypeRegistry
{
public:
    static TypeRegistry& Get();

    template <class T>
    void Add(std::string name)
    {
        static_assert(!std::is_abstract_v<T>, "Use AddAbstract");
        static_assert(std::is_default_constructible_v<T>,
                      "What is made from a file needs a constructor without parameters");
        AddClass(std::move(name), ClassOf<T>());
    }
    /// A class that is never made itself: its name helps messages.
    template <class T>
    void AddAbstract(std::string name)
    {
        AddClass(std::move(name), ClassOf<T>());
    }
    template <class E>
    void AddEnum(std::string name, std::initializer_list<std::pair<const char*, E>> values, bool flags = false)
    {
        EnumDescription description{std::move(name), {}, flags};
        for (const auto& [text, value] : values)
            description.Values.emplace_back(text, static_cast<std::int64_t>(value));
        AddEnum(typeid(E), std::move(description));
    }
    /// An enum of which several values may be set at once: content lists their names.
    template <class E>
    void AddFlags(std::string name, std::initializer_list<std::pair<const char*, E>> values)
    {
        AddEnum<E>(std::move(name), values, true);
    }
    /// A further name for reading. False when `existing` names no class or `alias` another one.
    bool AddAlias(std::string alias, std::string_view existing);

    /// By name, tag or alias; null when there is none.
    const ClassDescription* Find(std::string_view name) const;
    /// By class: `Find(typeid(object))`.
    const ClassDescription* Find(const std::type_info& type) const;
    const EnumDescription* FindEnum(const std::type_info& type) const;

    /// The name that files use, or the compiler's for what has none.
    std::string NameOf(const std::type_info& type) const;

private:
    void AddClass(std::string name, const ClassDescription& description);
    void AddEnum(const std::type_info& type, EnumDescription description);
    void AddName(std::string name, const ClassDescription& description);

    struct Entry
    {
        const ClassDescription* Class;
        std::string Name;
    };
    std::unordered_map<std::type_index, Entry> _classes;
    std::unordered_map<std::type_index, EnumDescription> _enums;
    std::unordered_map<std::string, const ClassDescription*> _names;
};

} // namespace engine
