#pragma once

#include "engine/base/Described.h"

namespace skarn
{

void RegisterServicesTypes(engine::TypeRegistry& types);

} // namespace skarn
