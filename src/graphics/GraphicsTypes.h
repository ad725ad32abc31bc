#pragma once

#include "engine/base/Described.h"

namespace skarn
{

/// Registers what shows a level and its look.
void RegisterGraphicsTypes(engine::TypeRegistry& types);

} // namespace skarn
