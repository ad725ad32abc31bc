#pragma once

#include "engine/base/Described.h"

namespace engine
{

/// Names what draws, for content.
void RegisterGraphicsTypes(TypeRegistry& types);

} // namespace engine
