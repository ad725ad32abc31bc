#pragma once

#include "hexmap/presets/BiomeTilePreset.h"

namespace skarn
{

/// A biome that a level can choose. The generator only puts it on cells.
class SkarnBiomePreset : public vexa::BiomeTilePreset
{
};

} // namespace skarn
