#pragma once

#include "engine/base/Described.h"

namespace vexa
{

/// Makes the classes of this folder known to content.
void RegisterMapgenTypes(engine::TypeRegistry& types);

} // namespace vexa
