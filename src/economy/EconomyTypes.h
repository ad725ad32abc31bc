/*
 * Declares the call that enters the economy's types into a registry.
 */
#pragma once

#include "engine/base/Described.h"

namespace vexa
{

void RegisterEconomyTypes(engine::TypeRegistry& types);

} // namespace vexa
