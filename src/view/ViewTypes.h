#pragma once

#include "engine/base/Described.h"

namespace vexa
{

void RegisterViewTypes(engine::TypeRegistry& types);

} // namespace vexa
