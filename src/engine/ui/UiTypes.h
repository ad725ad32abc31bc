#pragma once

#include "engine/base/Described.h"

namespace engine
{

/// What content may use of the user interface.
void RegisterUiTypes(TypeRegistry& types);

} // namespace engine
