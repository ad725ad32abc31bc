#pragma once

#include "engine/base/Described.h"

namespace skarn
{

/// Registers the game's screens, its windows and what stands on them.
void RegisterGameUiTypes(engine::TypeRegistry& types);

} // namespace skarn
