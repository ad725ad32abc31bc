#pragma once

#include "engine/base/Described.h"
#include "engine/describe/ClassDescription.h"

#include <concepts>
#include <cstring>
#include <type_traits>

namespace engine
{

/// How a field stands in saved JSON. Content files do not care.
class FieldOptions
{
public:
    explicit FieldOptions(FieldDescription& field) : _field(field) {}

    /// Records in it always say their class, even when it is the declared one.
    FieldOptions& TypeAlways() { return _field.TypeAlways = true, *this; }
    /// Reading replaces what the list holds instead of adding to it.
    FieldOptions& ReplacedOnRead() { return _field.ReplacedOnRead = true, *this; }
    /// Written at 0, false and none even when such values are left out.
    FieldOptions& WrittenAtDefault() { return _field.WrittenAtDefault = true, *this; }
    /// Left out at 0, false and none even when such values are written.
    FieldOptions& OmittedAtDefault() { return _field.OmittedAtDefault = true, *this; }
    /// Never written: for what content says in its own way.
    FieldOptions& ContentOnly() { return _field.ContentOnly = true, *this; }

private:
    FieldDescription& _field;
};

namespace detail
{

template <class M>
MethodStorage Store(M method)
{
    static_assert(sizeof method <= sizeof(MethodStorage));
    MethodStorage storage;
    std::memcpy(storage.Bytes, &method, sizeof method);
    return storage;
}

template <class M>
M Restore(const MethodStorage& storage)
{
    M method;
    std::memcpy(&method, storage.Bytes, sizeof method);
    return method;
}

/// Where a member lies in its class. Pointers to data members are offsets on every platform the game runs on.
template <class C, class M>
std::ptrdiff_t OffsetOf(M C::*member)
{
    static_assert(sizeof member == sizeof(std::ptrdiff_t));
    std::ptrdiff_t offset;
    std::memcpy(&offset, &member, sizeof offset);
    return offset;
}

/// Where the part of a base lies in a class.
template <class C, class B>
std::ptrdiff_t OffsetOfBase()
{
    const std::ptrdiff_t start = 0;
    char B::*first;
    std::memcpy(&first, &start, sizeof first);
    char C::*same = first;
    return OffsetOf(same);
}

/// Puts `from` into a value of the type, as far as it fits; throws a line that says why it does not.
void Convert(const FieldType& type, void* to, const Value& from);

template <class C, class M, class P>
MethodDescription DescribeMethod(M method)
{
    MethodDescription description;
    description.Method = Store(method);
    if constexpr (std::is_void_v<P>)
        description.Call = [](const MethodDescription& self, void* object, const Value&)
        { (static_cast<C*>(object)->*Restore<M>(self.Method))(); };
    else if constexpr (std::is_pointer_v<P>)
    {
        using Target = Ref<std::remove_const_t<std::remove_pointer_t<P>>>;
        description.Parameter = &FieldTypeOf<Target>();
        description.Call = [](const MethodDescription& self, void* object, const Value& argument)
        {
            Target value;
            Convert(*self.Parameter, &value, argument);
            (static_cast<C*>(object)->*Restore<M>(self.Method))(value.Get());
        };
    }
    else
    {
        description.Parameter = &FieldTypeOf<P>();
        description.Call = [](const MethodDescription& self, void* object, const Value& argument)
        {
            P value{};
            Convert(*self.Parameter, &value, argument);
            (static_cast<C*>(object)->*Restore<M>(self.Method))(value);
        };
    }
    return description;
}

} // namespace detail

/// Tells files, copies and calls by name what a class is made of. Handed to the class's own function
/// `static void Describe(engine::TypeDescription<X>& type)`.
template <class C>
class TypeDescription
{
public:
    explicit TypeDescription(ClassDescription& all, std::ptrdiff_t offset = 0) : _all(all), _offset(offset) {}

    /// Takes over the fields and methods of a base, which has a Describe function of its own.
    template <class B>
    requires std::derived_from<C, B>
    void Extends()
    {
        TypeDescription<B> base(_all, _offset + detail::OffsetOfBase<C, B>());
        B::Describe(base);
    }

    /// A member that a designer sets or a save holds.
    template <class D, class M>
    requires std::derived_from<C, D> &&(!std::is_function_v<M>)FieldOptions Field(std::string_view name, M D::*member)
    {
        M C::*own = member;
        FieldDescription& field = NewField(name);
        field.Type = &FieldTypeOf<std::remove_const_t<M>>();
        field.Offset = _offset + detail::OffsetOf(own);
        return FieldOptions(field);
    }

    /// A value that is read and written through functions: `type.Property("Alpha", &X::Alpha, &X::SetAlpha)`.
    template <class D, class R, class E, class S, class P>
    requires std::derived_from<C, D> && std::derived_from<C, E>
        FieldOptions Property(std::string_view name, R (D::*get)() const, S (E::*set)(P))
    {
        using Get = R (C::*)() const;
        using Set = S (C::*)(P);
        using Type = std::remove_cvref_t<R>;
        FieldDescription& field = NewField(name);
        field.Type = &FieldTypeOf<Type>();
        field.Offset = _offset;
        field.Getter = detail::Store<Get>(get);
        field.Setter = detail::Store<Set>(set);
        field.Access = [](const FieldDescription& self, void* object, bool write, FunctionRef<void(void*)> use)
        {
            C* owner = reinterpret_cast<C*>(static_cast<char*>(object) + self.Offset);
            Type value = (owner->*detail::Restore<Get>(self.Getter))();
            use(&value);
            if (write)
                (owner->*detail::Restore<Set>(self.Setter))(std::move(value));
        };
        return FieldOptions(field);
    }

    /// A function that content may call by name, with no argument or with one: a number, a text, a bool, an asset.
    template <class D, class R>
    requires std::derived_from<C, D>
    void Method(std::string_view name, R (D::*method)())
    {
        Add(_all.Methods, name, detail::DescribeMethod<C, R (C::*)(), void>(method));
    }
    template <class D, class R, class P>
    requires std::derived_from<C, D>
    void Method(std::string_view name, R (D::*method)(P))
    {
        Add(_all.Methods, name, detail::DescribeMethod<C, R (C::*)(P), std::remove_cvref_t<P>>(method));
    }

    /// Called when all fields of an object have been read, and all references to others wired. An exception is an error
    /// in the file.
    template <class D>
    requires std::derived_from<C, D>
    void AfterRead(void (D::*method)())
    {
        Add(_all.AfterRead, "", detail::DescribeMethod<C, void (C::*)(), void>(method));
    }

    /// The short name that stands in saved JSON for this very class.
    void Tag(std::string_view tag)
    {
        if (typeid(C) == *_all.Type)
            _all.Tag = tag;
    }
    /// An earlier name of this very class, for reading only.
    void Alias(std::string_view alias)
    {
        if (typeid(C) == *_all.Type)
            _all.Aliases.emplace_back(alias);
    }

private:
    FieldDescription& NewField(std::string_view name)
    {
        FieldDescription& field = _all.Fields.emplace_back();
        field.Name = name;
        return field;
    }
    void Add(std::vector<MethodDescription>& methods, std::string_view name, MethodDescription method)
    {
        method.Name = name;
        method.Offset = _offset;
        methods.push_back(std::move(method));
    }

    ClassDescription& _all;
    std::ptrdiff_t _offset;
};

namespace detail
{

/// A class that adds nothing may leave its Describe function to its base.
template <class C, class B>
void DescribeAs(ClassDescription& all, void (*)(TypeDescription<B>&))
{
    TypeDescription<C> type(all);
    if constexpr (std::is_same_v<C, B>)
        C::Describe(type);
    else
        type.template Extends<B>();
}

template <class C>
ClassDescription DescribeClass()
{
    ClassDescription all;
    all.Type = &typeid(C);
    if constexpr (!std::is_abstract_v<C> && std::is_default_constructible_v<C>)
    {
        all.Create = []() -> void* { return new C(); };
        all.Delete = [](void* object) { delete static_cast<C*>(object); };
    }
    if constexpr (std::derived_from<C, Object>)
        all.ToObject = [](void* object) -> Object* { return static_cast<C*>(object); };
    all.Raise = [](void* object) { throw static_cast<C*>(object); };
    if constexpr (requires { &C::Describe; })
        DescribeAs<C>(all, &C::Describe);
    return all;
}

} // namespace detail

template <class T>
const ClassDescription& ClassOf()
{
    static const ClassDescription description = detail::DescribeClass<T>();
    return description;
}

} // namespace engine
