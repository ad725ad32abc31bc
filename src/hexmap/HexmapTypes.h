#pragma once

#include "engine/base/Described.h"

namespace vexa
{

/// Makes the classes of this folder known to content and saves.
void RegisterHexmapTypes(engine::TypeRegistry& types);

} // namespace vexa
