#pragma once

#include "engine/base/Described.h"

namespace skarn
{

/// Registers what shows money, and the windows and screens that know about it.
void RegisterMoneyTypes(engine::TypeRegistry& types);

} // namespace skarn
