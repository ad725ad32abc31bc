#pragma once

#include "engine/base/Described.h"

namespace skarn
{

void RegisterTurnsUITypes(engine::TypeRegistry& types);

} // namespace skarn
