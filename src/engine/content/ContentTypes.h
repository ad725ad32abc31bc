/*
 * Declares the one call that enters content types in a registry.
 */
#pragma once

#include "engine/base/Described.h"

namespace engine
{

void RegisterContentTypes(TypeRegistry& types);

} // namespace engine
