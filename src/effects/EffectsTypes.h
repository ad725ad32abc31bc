/*
 * Declares the call that takes a type registry for the effects types.
 */
#pragma once

#include "engine/base/Described.h"

namespace pellmore
{

void RegisterEffectsTypes(engine::TypeRegistry& types);

} // namespace pellmore
