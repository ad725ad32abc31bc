#pragma once

#include "engine/base/Described.h"

namespace engine
{

/// Registers all classes of the engine that content may name.
void RegisterEngineTypes(TypeRegistry& types);

} // namespace engine
