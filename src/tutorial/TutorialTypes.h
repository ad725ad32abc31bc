#pragma once

#include "engine/base/Described.h"

namespace skarn
{

void RegisterTutorialTypes(engine::TypeRegistry& types);

} // namespace skarn
