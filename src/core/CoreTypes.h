#pragma once

#include "engine/base/Described.h"

namespace vexa
{

/// Lets content use the classes of this folder.
void RegisterCoreTypes(engine::TypeRegistry& types);

} // namespace vexa
