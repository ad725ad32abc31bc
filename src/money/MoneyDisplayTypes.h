#pragma once

#include "engine/base/Described.h"

namespace skarn
{

void RegisterMoneyDisplayTypes(engine::TypeRegistry& types);

} // namespace skarn
