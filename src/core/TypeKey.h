#pragma once

#include <cstddef>
#include <typeinfo>

namespace vexa
{

/// Names a type at run time by a small number, so that what is kept per type (services, event handlers) sits in an
/// array and is found without hashing. The same for the whole run, whatever module or thread asks first.
class TypeKey
{
public:
    explicit TypeKey(const std::type_info& type);
    template <class T>
    static TypeKey Of()
    {
        static const TypeKey key(typeid(T));
        return key;
    }

    std::size_t Index() const { return _index; }
    bool operator==(const TypeKey&) const = default;

private:
    std::size_t _index;
};

} // namespace vexa
