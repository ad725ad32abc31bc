#pragma once

#include "engine/base/Described.h"

namespace engine
{

/// Names what moves things, for content.
void RegisterMotionTypes(TypeRegistry& types);

} // namespace engine
