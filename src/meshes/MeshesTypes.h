#pragma once

#include "engine/base/Described.h"

namespace vexa
{

void RegisterMeshesTypes(engine::TypeRegistry& types);

} // namespace vexa
