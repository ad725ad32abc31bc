/*
 * Turns a C++ type into a FieldType, a table of plain data and function pointers, so that code
 * without templates can read, fill and copy a value through a void pointer. FieldTypeOf builds the
 * table once per type and keeps it; MakeFieldType picks the kind and leaves containers, owned
 * records and references to the Describe helpers. Tables of element types are built along with the
 * outer one, while a class is reached through a function that is called later. A caller looks at
 * Kind first, since it tells which pointers are set, and must pass values of exactly the type the
 * table was made for.
 */
#pragma once

#include "engine/base/Color.h"
#include "engine/base/Described.h"
#include "engine/base/FunctionRef.h"
#include "engine/base/Ref.h"
#include "engine/base/Value.h"

#include <array>
#include <cstdint>
#include <glm/fwd.hpp>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace engine
{

struct ClassDescription;
template <class T>
const ClassDescription& ClassOf();

enum class FieldKind : std::uint8_t
{
    Bool,
    Integer,
    Real,
    Text,
    Enum,
    Vector, ///< 2 to 4 floats: {x, y, z, w}.
    IntVector,
    Rotation, ///< A quaternion; in content three Euler angles in degrees.
    Color,
    Carried,  ///< A Value.
    StoredAs, ///< Written and read as another type.
    Reference,
    Record,
    Pointer, ///< An owned record of any class derived from a base.
    List,
    Array,
    Map,
    Optional
};

/// What files, copies and calls by name need to know about the type of a field, without its template.
struct FieldType
{
    FieldKind Kind{};
    std::uint8_t Size = 0; ///< Bytes of a number, components of a vector.
    bool Signed = false;
    const std::type_info* Type = nullptr;
    const FieldType* Element = nullptr;
    const FieldType* Key = nullptr;
    // A function and not a pointer, so that a class may hold a list of itself: building the list's
    // table takes the address of ClassOf without calling it, which ends the recursion.
    const ClassDescription& (*Class)() = nullptr; ///< Of a record, or the declared one of a pointer.

    /// Calls with a fresh value that lives as long as the call.
    void (*WithNew)(FunctionRef<void(void*)>) = nullptr;
    /// Copies the whole value; null when it has to be copied part by part.
    void (*Assign)(void* to, const void* from) = nullptr;

    // What holds elements: lists, arrays, maps (with a key), optional and converted values.
    std::size_t (*Count)(const void* all) = nullptr;
    // `key` is null except in maps. For a stored-as type the element is a passing copy, and what
    // the visitor changes in it is lost.
    void (*Each)(void* all, FunctionRef<void(const void* key, void* element)>) = nullptr;
    // Null for arrays, whose length is fixed, and so is `Add`.
    void (*Clear)(void* all) = nullptr;
    /// Fills a new element and adds it unless `fill` says no.
    void (*Add)(void* all, const void* key, FunctionRef<bool(void* element)> fill) = nullptr;

    // References and owned records.

    const std::type_info* Target = nullptr;
    Object* (*GetObject)(const void* reference) = nullptr;
    /// False when the object is of another class.
    bool (*SetObject)(void* reference, Object* object) = nullptr;
    /// The record that is held, as its own class, or null.
    void* (*Held)(const void* pointer, const std::type_info*& type) = nullptr;
    /// Takes over what `Upcast` gave.
    void (*Hold)(void* pointer, void* base) = nullptr;
    /// Finds out whether a class derives from the declared one: `raise` throws its pointer, and only a handler for one
    /// of its bases catches it. False when it does not; else `base` is the converted pointer.
    bool (*Upcast)(void (*raise)(void*), void* object, void*& base) = nullptr;
};

template <class T>
const FieldType& FieldTypeOf();

namespace detail
{

// Asked first in IsPlain and MakeFieldType, so such a type goes by its stored form even when it is
// also, say, an enum.
template <class T>
concept HasStoredAs = requires
{
    typename StoredAs<T>::Type;
};

// Matches templates whose parameters are all types, such as unique_ptr with its deleter.
// std::array has a number among them and cannot match, hence IsArray below.
template <class T, template <class...> class Family>
inline constexpr bool Is = false;
template <template <class...> class Family, class... Args>
inline constexpr bool Is<Family<Args...>, Family> = true;

template <class T>
inline constexpr int FloatCount = 0;
// Other types keep 0, so `> 0` doubles as the test for a vector of floats.
template <glm::length_t N, glm::qualifier Q>
inline constexpr int FloatCount<glm::vec<N, float, Q>> = N;
template <class T>
inline constexpr int IntCount = 0;
template <glm::length_t N, glm::qualifier Q>
inline constexpr int IntCount<glm::vec<N, int, Q>> = N;
template <class T>
inline constexpr bool IsRotation = false;
template <glm::qualifier Q>
inline constexpr bool IsRotation<glm::qua<float, Q>> = true;

template <class T>
inline constexpr bool IsArray = false;
template <class T, std::size_t N>
inline constexpr bool IsArray<std::array<T, N>> = true;

template <class T>
concept MapLike = requires
{
    typename T::mapped_type;
};
// Maps have a key_type as well, so they must be ruled out here.
template <class T>
concept SetLike = !MapLike<T> && requires
{
    typename T::key_type;
};
// std::string passes this test too, having push_back and clear, so code that asks has to deal with
// text first.
template <class T>
concept ListLike = !SetLike<T> && !MapLike<T> && requires(T all)
{
    all.push_back(std::declval<typename T::value_type>());
    all.clear();
};

/// A value that is the same wherever it stands: a copy is an assignment. References are not, since a copied tree points
/// into itself, nor is anything that owns records.
template <class T>
constexpr bool IsPlain()
{
    // A converted type is plain only if its stored form is plain too. Records and a Value reach
    // the last branch and count as not plain.
    if constexpr (HasStoredAs<T>)
        return std::is_copy_assignable_v<T> && IsPlain<typename StoredAs<T>::Type>();
    else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string> ||
                       std::is_same_v<T, Color> || FloatCount<T> > 0 || IntCount<T> > 0 || IsRotation<T>)
        return true;
    else if constexpr (MapLike<T>)
        return IsPlain<typename T::mapped_type>();
    else if constexpr (SetLike<T> || ListLike<T> || IsArray<T> || Is<T, std::optional>)
        return IsPlain<typename T::value_type>();
    else
        return false;
}

// Catching a pointer converts it as an implicit upcast does, and shifts the address where B is not
// the first base. A class that has B as a private or ambiguous base is not caught and gives false.
template <class B>
bool Upcast(void (*raise)(void*), void* object, void*& base)
{
    try
    {
        // Expected to throw; if it returns, the answer is false.
        raise(object);
    }
    catch (B* caught)
    {
        base = const_cast<std::remove_const_t<B>*>(caught);
        return true;
    }
    catch (...)
    {
    }
    return false;
}

template <class T>
void DescribeElements(FieldType& type)
{
    type.Count = [](const void* all) -> std::size_t { return static_cast<const T*>(all)->size(); };
    if constexpr (MapLike<T>)
    {
        using Element = typename T::mapped_type;
        type.Kind = FieldKind::Map;
        type.Key = &FieldTypeOf<typename T::key_type>();
        type.Element = &FieldTypeOf<Element>();
        type.Clear = [](void* all) { static_cast<T*>(all)->clear(); };
        type.Each = [](void* all, FunctionRef<void(const void*, void*)> visit)
        {
            for (auto& [key, element] : *static_cast<T*>(all))
                visit(&key, &element);
        };
        // The element is filled on the side and goes in once `fill` agrees. A refused one leaves
        // an older entry under that key as it was, an accepted one replaces it whole.
        type.Add = [](void* all, const void* key, FunctionRef<bool(void*)> fill)
        {
            Element element{};
            if (fill(&element))
                static_cast<T*>(all)->insert_or_assign(*static_cast<const typename T::key_type*>(key),
                                                       std::move(element));
        };
    }
    else
    {
        using Element = typename T::value_type;
        // Sets are lists here; the difference shows in Add, which inserts instead of appending.
        type.Kind = IsArray<T> ? FieldKind::Array : FieldKind::List;
        type.Element = &FieldTypeOf<Element>();
        type.Each = [](void* all, FunctionRef<void(const void*, void*)> visit)
        {
            // Set elements are const, and the cast below takes that away to fit the void pointer.
            // A visitor must not change what the set orders or hashes by.
            for (auto&& element : *static_cast<T*>(all))
                if constexpr (std::is_same_v<T, std::vector<bool>>)
                {
                    // vector<bool> hands out proxies, not bools that can be pointed at. So the bit
                    // is copied out, shown to the visitor and written back.
                    bool value = element;
                    visit(nullptr, &value);
                    element = value;
                }
                else
                    visit(nullptr, const_cast<Element*>(&element));
        };
        // An array keeps its N elements, so its values can be set through Each but not added.
        if constexpr (!IsArray<T>)
        {
            type.Clear = [](void* all) { static_cast<T*>(all)->clear(); };
            type.Add = [](void* all, const void*, FunctionRef<bool(void*)> fill)
            {
                Element element{};
                if (!fill(&element))
                    return;
                // A set silently drops an element that it already has.
                if constexpr (SetLike<T>)
                    static_cast<T*>(all)->insert(std::move(element));
                else
                    static_cast<T*>(all)->push_back(std::move(element));
            };
        }
    }
}

template <class B, class P>
void DescribePointer(FieldType& type)
{
    static_assert(std::is_polymorphic_v<B>, "An owned record needs a virtual destructor in its base");
    type.Kind = FieldKind::Pointer;
    type.Target = &typeid(B);
    type.Class = &ClassOf<std::remove_const_t<B>>;
    type.Upcast = &Upcast<B>;
    // The real class and the start of the whole object belong together: with several bases the B
    // part may lie further in, and a description of the real class needs the start. On null
    // `dynamicType` stays untouched.
    type.Held = [](const void* pointer, const std::type_info*& dynamicType) -> void*
    {
        B* held = static_cast<const P*>(pointer)->get();
        if (!held)
            return nullptr;
        dynamicType = &typeid(*held);
        return dynamic_cast<void*>(const_cast<std::remove_const_t<B>*>(held));
    };
    // `base` must be the pointer that came out of Upcast, since a cast from void* shifts nothing.
    // The new P owns the record and the one held before is let go.
    type.Hold = [](void* pointer, void* base) { *static_cast<P*>(pointer) = P(static_cast<B*>(base)); };
}

template <class T>
void DescribeReference(FieldType& type)
{
    type.Kind = FieldKind::Reference;
    type.Target = &typeid(T);
    type.Upcast = &Upcast<T>;
    type.GetObject = [](const void* reference) -> Object*
    {
        T* target = static_cast<const Ref<T>*>(reference)->Get();
        // When T is no Object by its own declaration, it may be an interface. Then dynamic_cast
        // searches the real object for its Object part and gives null if there is none.
        if constexpr (std::derived_from<T, Object>)
            return const_cast<std::remove_const_t<T>*>(target);
        else
            return dynamic_cast<Object*>(target);
    };
    type.SetObject = [](void* reference, Object* object)
    {
        // For an object of another class the reference has already become null when false is
        // returned. A null object is valid input: it clears the reference and gives true.
        T* target = dynamic_cast<T*>(object);
        *static_cast<Ref<T>*>(reference) = target;
        return target || !object;
    };
}

// The order of the cases matters: a stored form wins over all others, bool comes before the other
// arithmetic types, and text before lists, whose test it would pass. What is left over must be a
// class and becomes a record.
template <class T>
FieldType MakeFieldType()
{
    FieldType type;
    type.Type = &typeid(T);
    type.WithNew = [](FunctionRef<void(void*)> use)
    {
        // The braces make numbers 0 and raw pointers null instead of leaving them undefined.
        T value{};
        use(&value);
    };
    if constexpr (IsPlain<T>())
        type.Assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };

    if constexpr (HasStoredAs<T>)
    {
        using Stored = typename StoredAs<T>::Type;
        type.Kind = FieldKind::StoredAs;
        type.Element = &FieldTypeOf<Stored>();
        type.Each = [](void* value, FunctionRef<void(const void*, void*)> visit)
        {
            Stored stored = StoredAs<T>::Get(*static_cast<const T*>(value));
            visit(nullptr, &stored);
        };
        // `fill` starts from the stored form of the current value, so it can change a part and
        // keep the rest. If it refuses, nothing is written back.
        type.Add = [](void* value, const void*, FunctionRef<bool(void*)> fill)
        {
            Stored stored = StoredAs<T>::Get(*static_cast<const T*>(value));
            if (fill(&stored))
                StoredAs<T>::Set(*static_cast<T*>(value), stored);
        };
    }
    else if constexpr (std::is_same_v<T, bool>)
        type.Kind = FieldKind::Bool;
    else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
    {
        type.Kind = std::is_enum_v<T> ? FieldKind::Enum : std::is_integral_v<T> ? FieldKind::Integer : FieldKind::Real;
        type.Size = sizeof(T);
        // is_signed is false for an enum itself, so its underlying type is asked.
        if constexpr (std::is_enum_v<T>)
            type.Signed = std::is_signed_v<std::underlying_type_t<T>>;
        else
            type.Signed = std::is_signed_v<T>;
    }
    else if constexpr (std::is_same_v<T, std::string>)
    {
        type.Kind = FieldKind::Text;
    }
    else if constexpr (FloatCount<T> > 0 || IntCount<T> > 0)
    {
        type.Kind = FloatCount<T> > 0 ? FieldKind::Vector : FieldKind::IntVector;
        // One of the two counts is 0: a vector of three floats gives 3 + 0.
        type.Size = FloatCount<T> + IntCount<T>;
    }
    else if constexpr (IsRotation<T>)
    {
        type.Kind = FieldKind::Rotation;
        type.Size = 4;
    }
    else if constexpr (std::is_same_v<T, Color>)
        type.Kind = FieldKind::Color;
    else if constexpr (std::is_same_v<T, Value>)
        type.Kind = FieldKind::Carried;
    else if constexpr (Is<T, Ref>)
        [&]<class U>(const Ref<U>*) { DescribeReference<U>(type); }(static_cast<const T*>(nullptr));
    else if constexpr (Is<T, std::unique_ptr> || Is<T, std::shared_ptr>)
        DescribePointer<typename T::element_type, T>(type);
    else if constexpr (Is<T, std::optional>)
    {
        using Element = typename T::value_type;
        type.Kind = FieldKind::Optional;
        type.Element = &FieldTypeOf<Element>();
        // Becomes 1 or 0, the number of elements that Each visits.
        type.Count = [](const void* all) -> std::size_t { return static_cast<const T*>(all)->has_value(); };
        type.Clear = [](void* all) { static_cast<T*>(all)->reset(); };
        type.Each = [](void* all, FunctionRef<void(const void*, void*)> visit)
        {
            if (auto& value = *static_cast<T*>(all))
                visit(nullptr, &*value);
        };
        // Adding means replacing here: a value that is already held gives way to the new one.
        type.Add = [](void* all, const void*, FunctionRef<bool(void*)> fill)
        {
            Element element{};
            if (fill(&element))
                *static_cast<T*>(all) = std::move(element);
        };
    }
    else if constexpr (MapLike<T> || SetLike<T> || ListLike<T> || IsArray<T>)
        DescribeElements<T>(type);
    else
    {
        static_assert(std::is_class_v<T>, "A field of this type cannot stand in a file");
        type.Kind = FieldKind::Record;
        type.Class = &ClassOf<T>;
    }
    return type;
}

} // namespace detail

template <class T>
const FieldType& FieldTypeOf()
{
    // Built at first use and never moved, so other tables can keep its address.
    static const FieldType type = detail::MakeFieldType<T>();
    return type;
}

} // namespace engine
