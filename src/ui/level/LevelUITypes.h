#pragma once

#include "engine/base/Described.h"

namespace skarn
{

void RegisterLevelUITypes(engine::TypeRegistry& types);

} // namespace skarn
