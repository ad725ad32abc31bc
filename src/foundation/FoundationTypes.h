#pragma once

#include "engine/base/Described.h"

namespace vexa
{

/// Tells files about the classes of this folder.
void RegisterFoundationTypes(engine::TypeRegistry& types);

} // namespace vexa
