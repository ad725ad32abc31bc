#pragma once

#include "engine/describe/TypeRegistry.h"

namespace pellmore
{

/// What files call a value; empty for one that has no name.
template <class E>
std::string EnumName(E value)
{
    if (const engine::EnumDescription* names = engine::TypeRegistry::Get().FindEnum(typeid(E)))
        for (const auto& [name, number] : names->Values)
            if (number == static_cast<std::int64_t>(value))
                return name;
    return {};
}

} // namespace pellmore
