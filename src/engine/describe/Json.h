#pragma once

#include "engine/describe/JsonDocument.h"
#include "engine/describe/TypeDescription.h"

#include <filesystem>
#include <string>
#include <string_view>

namespace engine
{

struct JsonSettings
{
    bool Indented = false;
    /// Leaves out members that are 0, false or none, but for those that are described as always written.
    bool OmitDefaults = false;
    /// Reading fails at a member that the class does not have, instead of skipping it.
    bool UnknownMembersFail = false;
    /// Reading leaves out list elements of unknown classes, instead of failing.
    bool DropUnknownElements = true;
    /// Reading puts lists and maps in the place of those that are there, instead of adding to them.
    bool ReplaceLists = false;
};

// Main thread only: assets are written as their names and found again.

// The cores, for objects whose class is known only while the game runs.

std::string WriteJson(const FieldType& type, const void* value, const JsonSettings& settings);
std::string WriteJson(const ClassDescription& type, const void* object, const JsonSettings& settings);
void ReadJson(std::string_view text, const FieldType& type, void* value, const JsonSettings& settings);
void ReadJson(std::string_view text, const ClassDescription& type, void* object, const JsonSettings& settings);

/// The description of an object's own class, which may be derived from T, and where that object starts.
const ClassDescription& DescriptionOf(const std::type_info& own, const ClassDescription& declared);

/// Anything that can be a field: a described object, a list of them, a map.
template <class T>
std::string ToJson(const T& value, const JsonSettings& settings = {})
{
    if constexpr (std::is_polymorphic_v<T>)
        return WriteJson(DescriptionOf(typeid(value), ClassOf<T>()), dynamic_cast<const void*>(&value), settings);
    else
        return WriteJson(FieldTypeOf<T>(), &value, settings);
}

/// Reads into an existing object: what the text does not name keeps its value, nested objects are filled in place,
/// lists grow, map entries are set by key. Throws a JsonError of one line that names the place; then what stood before
/// that place has been read.
template <class T>
void FromJson(std::string_view text, T& value, const JsonSettings& settings = {})
{
    if constexpr (std::is_polymorphic_v<T>)
        ReadJson(text, DescriptionOf(typeid(value), ClassOf<T>()), dynamic_cast<void*>(&value), settings);
    else
        ReadJson(text, FieldTypeOf<T>(), &value, settings);
}

void ReadJsonFile(const std::filesystem::path& file, const FieldType& type, void* value);

/// Reads a file that a person wrote. Names that the class does not have fail too, and a JsonError tells file and line.
template <class T>
void ReadJsonFile(const std::filesystem::path& file, T& value)
{
    ReadJsonFile(file, FieldTypeOf<T>(), &value);
}

} // namespace engine
