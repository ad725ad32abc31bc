#pragma once

#include "engine/base/Described.h"

namespace skarn
{

/// Lets content and saves use the classes of this folder.
void RegisterProgressTypes(engine::TypeRegistry& types);

} // namespace skarn
