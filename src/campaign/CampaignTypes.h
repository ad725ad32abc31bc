#pragma once

#include "engine/base/Described.h"

namespace skarn
{

/// Lets content use the classes of this folder.
void RegisterCampaignTypes(engine::TypeRegistry& types);

} // namespace skarn
