/*
 * Declares the function that enters the object classes in a TypeRegistry.
 */
#pragma once

#include "engine/base/Described.h"

namespace engine
{

void RegisterObjectTypes(TypeRegistry& types);

} // namespace engine
