#pragma once

#include "engine/base/Described.h"

namespace skarn
{

void RegisterOffersTypes(engine::TypeRegistry& types);

} // namespace skarn
